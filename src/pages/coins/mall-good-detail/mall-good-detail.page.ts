/*
 * Shows an item of the coin mall and exchanges coins for its voucher. Before the page is entered,
 * it loads the coin account and the item, and creates the `Exchange` that holds the steps and the
 * price. `exchange` first tries to collect a voucher that may already be paid, and only then
 * creates an order, asks for confirmation and pays. Afterwards a modal just closes, while a normal
 * page shows the success page and moves on to the tab page.
 */
import { Component, inject } from '@angular/core';
import { ModalRef, Navigation, Overlays, type PageHooks, PagePlace, Tap, pageParams } from '@app/navigation';
import { type CoinAccount, CoinService } from '@app/services/coin.service';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { tabIndexPage } from '@pages/home/pages';
import { reasonOr } from '@shared/error-text';
import { sumMoney } from '@shared/money';
import { confirmed } from '@ui/confirmed';
import { TitleBarComponent } from '@ui/title-bar.component';
import { CallCustomServiceComponent } from '@widgets/call-service/call-custom-service.component';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { currentStaff } from '../current-staff';
import { GoodsDescriptionComponent } from '../goods/goods-description.component';
import { type Goods, usageLines } from '../mall';
import { MallService } from '../mall.service';
import { cardCouponsPage, exchangeSuccessPage, mallGoodDetailPage, useExplainPage } from '../pages';
import { Exchange } from './exchange';

export interface GoodsDetailParams {
  goodsId: string;
  /** Both 0 and 1 hide the button to exchange coins. */
  paid?: number | string;
  /** Set if the page is a modal, which closes after the exchange. */
  fromPage?: 'model';
}

const failure = reasonOr('兑换失败，请重新操作');

@Component({
  selector: 'mall-good-detail',
  imports: [CallCustomServiceComponent, GoodsDescriptionComponent, IonContent, IonFooter, TitleBarComponent],
  templateUrl: './mall-good-detail.page.html',
  styleUrl: '../banner.scss',
})
export class MallGoodDetailPage implements PageHooks {
  private readonly params = pageParams(mallGoodDetailPage);
  private readonly place = inject(PagePlace);
  /**
   * Optional, because the page also opens outside a modal. `closeModel` then does nothing.
   */
  private readonly modal = inject(ModalRef, { optional: true });
  private readonly navigation = inject(Navigation);
  private readonly overlays = inject(Overlays);
  private readonly msgbox = inject(MsgboxService);
  private readonly coins = inject(CoinService);
  private readonly mall = inject(MallService);

  /** Busy from the tap until the success message, including the confirmation dialog. */
  protected readonly asking = new Tap({ failure });
  private readonly exchanging = new Tap({
    overlay: '正在兑换…',
    failure,
    outcome: { at: '我的卡包', open: () => this.place.giveWayTo(cardCouponsPage) },
  });
  protected readonly isModal = this.params.fromPage === 'model';
  /**
   * Compared as text, so the number 0 and the text '0' are treated alike. Without `paid`, the text
   * is 'undefined' and the button is offered.
   */
  protected readonly isOffered = !['0', '1'].includes(`${this.params.paid}`);
  protected goods!: Goods;
  protected remarks: string[] = [];
  private steps!: Exchange;
  private coinAccount: CoinAccount | null = null;

  async pageCanEnter(): Promise<boolean> {
    const staff = await currentStaff();
    this.coinAccount = await this.coins.getCoinAccountByAccountId(staff.accountId);
    const goods = await this.mall.GetGoodsDetail(this.params.goodsId);
    this.remarks = usageLines(goods);
    this.goods = goods;
    // Uses the id that the page was opened with. It is part of the key of the stored order, so the
    // same parameter finds an unfinished exchange again.
    this.steps = new Exchange(this.mall, staff.id, { ...goods, id: this.params.goodsId });
    return true;
  }

  /** In coins. An order that may already be paid keeps its old price. */
  protected get price(): number {
    return sumMoney([this.steps.price]);
  }

  protected get shortfall(): number {
    // With a price of 300 and a balance of 120, 180 coins are missing. A balance of 500 gives
    // -200, which becomes 0. A missing account counts as 0 coins. For an order that may be paid,
    // the balance may already be reduced, so nothing is reported as missing.
    return this.steps.mayBePaid ? 0 : Math.max(sumMoney([this.price, -(this.coinAccount?.balance ?? 0)]), 0);
  }

  async exchange(): Promise<void> {
    await this.asking.run(async () => {
      // Kept apart from the result of `run`, because a request can succeed and still bring no
      // voucher if the order turns out to be unpaid.
      let hasCard = false;
      const collect = async () => (hasCard = await this.steps.collect());
      // If collecting fails, stop here: it isn't known whether the coins are spent, so the user
      // shouldn't be asked to pay.
      if (this.steps.mayBePaid && !(await this.exchanging.run(collect))) return;
      if (!hasCard && !(await this.buy())) return;
      if (!this.isModal) return this.showSuccess();
      this.msgbox.log('兑换成功');
      this.closeModel();
    });
  }

  closeModel(): void {
    void this.modal?.close();
  }

  useExplain(): void {
    this.overlays.modal(useExplainPage, undefined);
  }

  private async buy(): Promise<boolean> {
    // The order comes before the question. If the user declines, it stays unpaid, and the next
    // attempt uses it again if the price is the same.
    await this.steps.begin();
    return (await this.confirm()) && this.exchanging.run(() => this.steps.payAndCollect());
  }

  private confirm(): Promise<boolean> {
    const message = `花费${this.price}帆币，是否确认兑换？`;
    return confirmed(this.overlays, { title: '确认兑换', message, yes: '确认' });
  }

  private async showSuccess(): Promise<void> {
    // The choice 我的卡包 gives `{ toCard: 1 }`, so the tab page gets `{ tabIndex: 2, toCard: 1 }`. If
    // the page is closed without a choice, `data` adds nothing.
    const { data } = await this.overlays.modal(exchangeSuccessPage, { cardName: this.goods.name }).closed;
    // `setRoot` also closes the mall if it is open in a modal.
    await this.navigation.rootStack.setRoot(tabIndexPage, { tabIndex: 2, ...data });
  }
}
