/*
 * Fills the empty trips tab with a button to apply for a trip and a list of recommended goods. The
 * goods are requested once the component is initialized, and the rest of the tab doesn't wait for
 * them. Taps push the matching page onto the `PageStack`.
 */
import { Component, type OnInit, inject } from '@angular/core';
import { PageStack } from '@app/navigation';
import { MallGoodsComponent, MallService } from '@pages/coins';
import { mallGoodDetailPage } from '@pages/coins/pages';
import { createPage } from '@pages/trip/application/pages';
import { LoadedRecord } from '@shared/loaded-record';

/** The trips tab of a user without recent trips, with offers from the coin mall. */
@Component({
  selector: 'no-trip',
  imports: [MallGoodsComponent],
  template: `
    <div class="cf-state">
      <img src="assets/images/empty.svg" alt="" />
      <h2>最近没有行程~</h2>
      <p>最近一个月的行程信息展示在这里</p>
      <button type="button" class="cf-button" (click)="apply()">我要出差</button>
    </div>
    <h2 class="cf-section">推荐卡券</h2>
    @for (goods of hotList.value; track $index) {
      <button type="button" class="cf-card" (click)="nextDetailPage(goods.id)"><mall-goods [hotItem]="goods" /></button>
    }
  `,
  styles: `
    .cf-state {
      padding-block: var(--cf-gap-xl) 0;
    }
  `,
})
export class NoTripComponent implements OnInit {
  private readonly stack = inject(PageStack);
  private readonly mall = inject(MallService);

  protected readonly hotList = new LoadedRecord(async () => (await this.mall.GoodsHotList())?.resultData);

  ngOnInit(): void {
    void this.hotList.reload();
  }

  protected apply(): void {
    void this.stack.push(createPage);
  }

  protected nextDetailPage(goodsId?: string): void {
    // Goods without an id are still shown, but a tap on them does nothing, because the detail page
    // is opened by id.
    if (goodsId) void this.stack.push(mallGoodDetailPage, { goodsId });
  }
}
