import { Component, type OnInit, inject } from '@angular/core';
import { PageStack, pageParams } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { LoadedRecord } from '@shared/loaded-record';
import { PageStateComponent } from '@ui/page-state.component';
import { TitleBarComponent } from '@ui/title-bar.component';
import { MallService } from '../mall.service';
import { mallGoodDetailPage, mallGoodsListPage } from '../pages';
import { MallGoodsComponent } from './mall-goods.component';

/** The first twenty goods of a kind. */
@Component({
  selector: 'mall-goods-list',
  imports: [IonContent, MallGoodsComponent, PageStateComponent, TitleBarComponent],
  template: `
    <ion-header [heading]="dataType" />
    <ion-content>
      @for (item of goods.value; track $index) {
        <button type="button" class="cf-card" (click)="nextDetailPage(item.id)">
          <mall-goods [hotItem]="item" />
        </button>
      } @empty {
        <page-state [state]="goods.state" (retry)="goods.retry()" />
      }
    </ion-content>
  `,
})
export class MallGoodsListPage implements OnInit {
  private readonly stack = inject(PageStack);
  private readonly mall = inject(MallService);

  protected readonly dataType = pageParams(mallGoodsListPage).TypeList;
  protected readonly goods = new LoadedRecord(
    async () => (await this.mall.GoodsAllList({ type: this.dataType }))?.resultData ?? [],
  );

  ngOnInit(): void {
    void this.goods.reload();
  }

  nextDetailPage(goodsId: string): void {
    void this.stack.push(mallGoodDetailPage, { goodsId });
  }
}
