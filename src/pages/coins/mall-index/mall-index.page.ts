/*
 * Loads what the mall's start page shows and turns its taps into page changes. On entry, three
 * independent records (slides, coin account, hot goods) reload side by side, while a separate
 * lookup decides whether an activity is on offer. The getters condense the records' states into
 * what the template needs to know: whether the balance is known and whether the goods can be
 * shown. The tap handlers push pages and hand over at most one value, such as a category or an id.
 */
import { Component, inject } from '@angular/core';
import { type PageHooks, PageStack, fetchAhead } from '@app/navigation';
import { ActivityService, activityId } from '@app/services/activity.service';
import { CoinService } from '@app/services/coin.service';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { type LoadState } from '@shared/load-state';
import { LoadedRecord } from '@shared/loaded-record';
import { CfIconComponent } from '@ui/icon/cf-icon.component';
import { PageStateComponent } from '@ui/page-state.component';
import { ToIntegerPipe } from '@ui/pipes/numbers.pipes';
import { TitleBarComponent } from '@ui/title-bar.component';
import { SlidesComponent } from '@ui/slides/slides.component';
import { currentStaff } from '../current-staff';
import { MallGoodsComponent } from '../goods/mall-goods.component';
import { MallService } from '../mall.service';
import { activeDetailPage, cardCouponsPage, mallGoodDetailPage, mallGoodsListPage, orderFormPage } from '../pages';

@Component({
  selector: 'mall-index',
  imports: [
    CfIconComponent,
    IonButton,
    IonButtons,
    IonContent,
    MallGoodsComponent,
    PageStateComponent,
    SlidesComponent,
    TitleBarComponent,
    ToIntegerPipe,
  ],
  templateUrl: './mall-index.page.html',
  styleUrls: ['../banner.scss', './mall-index.page.scss'],
})
export class MallIndexPage implements PageHooks {
  private readonly stack = inject(PageStack);
  private readonly mall = inject(MallService);
  private readonly coins = inject(CoinService);
  private readonly activities = inject(ActivityService);

  protected readonly kinds = [
    { label: '消费类', icon: 'shop' },
    { label: '影音类', icon: 'fun' },
    { label: '出行类', icon: 'car' },
    { label: '高端商务', icon: 'travel-analysis' },
  ];
  /**
   * "首页" goes to the server as the category keyword, so the slides are a category of their own,
   * limited to four items. No `userBalance` is given, so its default of -1 becomes an empty string
   * in the query and price doesn't restrict the result.
   */
  protected readonly slideList = new LoadedRecord(
    async () => (await this.mall.GoodsAllList({ type: '首页', nowPage: 1, pageSize: 4 }))?.resultData,
  );
  /**
   * The staff record is asked for inside the loader, so a reload takes the account id afresh
   * instead of keeping the first one.
   */
  protected readonly coinAccount = new LoadedRecord(async () =>
    this.coins.getCoinAccountByAccountId((await currentStaff()).accountId),
  );
  protected readonly hotList = new LoadedRecord(async () => (await this.mall.GoodsHotList())?.resultData);
  protected showActive = false;
  /**
   * Either undefined, the string "false" or the id of an activity. `goActive` opens a page just
   * for an id.
   */
  private activitId?: string;

  constructor() {
    // Each of these is a lazy import in `pages.ts`, and all three can be reached from here with
    // one tap.
    fetchAhead(mallGoodDetailPage, mallGoodsListPage, cardCouponsPage);
  }

  pageWillEnter(): void {
    // Entry doesn't wait for the data. The records report their own states meanwhile.
    void this.initiate();
  }

  /** Whether the number of coins is known. Without a coin account (`empty`), it is 0. */
  protected get hasCoins(): boolean {
    // Any other state gives false, so a balance that failed to load isn't mistaken for 0.
    return ['filled', 'empty'].includes(this.coinAccount.state);
  }

  /**
   * Also `failed` if the pictures or the coins couldn't be loaded, because these have no error message of their own.
   */
  protected get hotState(): LoadState {
    // Only a failure overrides the hot list. With failed slides and a filled list the result is
    // `failed`; with coins still loading it is `filled`.
    const hasFailed = [this.slideList, this.coinAccount].some(({ state }) => state === 'failed');
    return hasFailed ? 'failed' : this.hotList.state;
  }

  async initiate(): Promise<void> {
    // None of the three is awaited, so a slow or failed request doesn't hold up the others or the
    // activity lookup.
    void this.slideList.reload();
    void this.coinAccount.reload();
    void this.hotList.reload();
    // Sets the id already known, so `goActive` can work before the lookup ends. The string "false"
    // skips the lookup. An error there is just logged, because the rest of the page works without
    // the activity.
    this.activitId = activityId.get() ?? undefined;
    if (this.activitId !== 'false') await this.getActiveStatus().catch(console.error);
  }

  async getActiveStatus(): Promise<void> {
    const running = await this.activities.running();
    // Read again after the request, since the stored id may have changed while it was running.
    const found = activityId.get();
    if (found === 'false') return;
    this.activitId = found ?? undefined;
    this.showActive = !!running;
  }

  typeListPage(TypeList: string): void {
    void this.stack.push(mallGoodsListPage, { TypeList });
  }

  nextDetailPage(goodsId?: string): void {
    if (goodsId) void this.stack.push(mallGoodDetailPage, { goodsId });
  }

  nextCardCoupons(): void {
    void this.stack.push(cardCouponsPage);
  }

  goActive(): void {
    const { activitId } = this;
    // The string "false" is truthy, so it needs a check of its own besides the one for a missing
    // id.
    if (activitId && activitId !== 'false') void this.stack.push(activeDetailPage, { activitId });
  }

  orderlist(): void {
    void this.stack.push(orderFormPage);
  }
}
