/*
 * Shows the items of one category as buttons that open the detail page. The items are fetched
 * before the page is entered, so the template needs no loading state: it has either items or the
 * empty state. If the request fails, `pageCanEnter` rejects.
 */
import { Component, inject } from '@angular/core';
import { type PageHooks, PageStack, pageParams } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { PageStateComponent } from '@ui/page-state.component';
import { TitleBarComponent } from '@ui/title-bar.component';
import { type Goods } from '../mall';
import { MallService } from '../mall.service';
import { mallGoodDetailPage, mallGoodsListPage } from '../pages';
import { MallGoodsComponent } from './mall-goods.component';

/** Lists the first 20 items of a category. */
@Component({
  selector: 'mall-goods-list',
  imports: [IonContent, MallGoodsComponent, PageStateComponent, TitleBarComponent],
  template: `
    <ion-header [heading]="dataType" />
    <ion-content>
      @for (goods of slideList; track $index) {
        <button type="button" class="cf-card" (click)="nextDetailPage(goods.id)">
          <mall-goods [hotItem]="goods" />
        </button>
      } @empty {
        <page-state state="empty" />
      }
    </ion-content>
  `,
})
export class MallGoodsListPage implements PageHooks {
  private readonly stack = inject(PageStack);
  private readonly mall = inject(MallService);

  /**
   * Serves both as the heading and as the category sent to the mall, so changing the text also
   * changes the request.
   */
  protected readonly dataType = pageParams(mallGoodsListPage).TypeList;
  protected slideList?: Goods[];

  async pageCanEnter(): Promise<boolean> {
    // Requests the list only while the field is unset. A later call keeps the items, even an empty
    // list, since `[]` isn't nullish. After a failed request the field is still unset, so the next
    // call tries again.
    this.slideList ??= (await this.mall.GoodsAllList({ type: this.dataType }))?.resultData ?? [];
    return true;
  }

  nextDetailPage(goodsId: string): void {
    void this.stack.push(mallGoodDetailPage, { goodsId });
  }
}
