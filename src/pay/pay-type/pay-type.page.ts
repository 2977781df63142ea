/*
 * Lets the user choose an account and pay an order with it. When the page opens, `checkout` loads
 * the trade, and this also starts the countdown. A tap on an account stores it, and `confirmPay`
 * sends its type and id with the trade's id. A paid order leads to the result page, a refused one
 * to a message. `bolConfirm` ties the ways out together: `pageCanLeave` refuses until the order is
 * paid, its timeout is confirmed, or the user gives up or is led to the orders.
 */
import { Component, DestroyRef, type OnInit, inject } from '@angular/core';
import { Overlays, type PageHooks, PagePlace, PageStack, Tap, pageParams } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { bookingKinds } from '@shared/booking-kinds';
import { multiplyMoney } from '@shared/money';
import { Refusal } from '@shared/refusal';
import { PageStateComponent } from '@ui/page-state.component';
import { TitleBarComponent } from '@ui/title-bar.component';
import { AccountLineComponent } from '../account-line.component';
import { type PayAccount } from '../client/trade';
import { MsgboxService } from '../msgbox.service';
import { accountsSheet, payAccountsPage, payResultPage, payTypePage } from '../pages';
import { PayConfigService } from '../pay-config.service';
import { Checkout, isUsable } from './checkout';

/** The payment page for flight, train and hotel orders. */
@Component({
  selector: 'pay-type',
  imports: [AccountLineComponent, IonContent, IonFooter, PageStateComponent, TitleBarComponent],
  templateUrl: './pay-type.page.html',
  styleUrl: './pay-type.page.scss',
})
export class PayTypePage implements OnInit, PageHooks {
  protected readonly order = pageParams(payTypePage)?.order;
  private readonly stack = inject(PageStack);
  private readonly place = inject(PagePlace);
  private readonly overlays = inject(Overlays);
  private readonly msgbox = inject(MsgboxService);
  private readonly host = inject(PayConfigService);

  /**
   * `Checkout` calls `inject`, so it has to be created while this page is being constructed. It
   * also reads `order`, which must therefore stay above it.
   */
  protected readonly checkout = new Checkout(this.order?.tradeId ?? '');
  protected readonly paying = new Tap({
    overlay: '正在支付…',
    toast: (message) => this.tellFailure(message),
    outcome: {
      at: `${bookingKinds[this.order?.orderType ?? 'hotel'].product}订单`,
      open: () => this.leaveForOrders(),
    },
  });
  /**
   * A missing number or 0 counts as one person.
   */
  protected readonly personNum = this.order?.personNum || 1;
  protected currentAccount?: PayAccount;
  protected readonly isUsable = isUsable;
  protected showPrice = false;
  protected isPaid = false;
  /** Whether the user can leave the page without a question. */
  private bolConfirm = false;

  protected get total(): number | undefined {
    const trade = this.checkout.tradeInfo.value;
    // Undefined until the trade has loaded. `payAmount` is for one person, so 120 yuan for 3
    // persons make 360.
    return trade && multiplyMoney(trade.payAmount, this.personNum);
  }

  constructor() {
    // The countdown continues while another page covers this page.
    inject(DestroyRef).onDestroy(() => this.checkout.window.stop());
  }

  ngOnInit(): void {
    // Without an order nothing is loaded, so the countdown doesn't start either.
    if (this.order) void this.checkout.tradeInfo.reload();
  }

  pageCanLeave(): boolean {
    // The question doesn't hold up this method, so the attempt that raises it is refused. Once
    // `giveUp` has set `bolConfirm`, the next attempt succeeds.
    if (!this.bolConfirm) this.askToGiveUp();
    return this.bolConfirm;
  }

  protected isChosen({ id, type }: PayAccount): boolean {
    // Compares fields, not objects, because each load of the trade builds new account objects.
    return this.currentAccount?.type === type && this.currentAccount.id === id;
  }

  protected choseAccount(account: PayAccount): void {
    this.currentAccount = account;
  }

  // Nothing in the app uses this yet.
  /** Shows all accounts of the company, even those that can't be used. */
  async showMore(): Promise<void> {
    const accounts = this.checkout.tradeInfo.value?.companyAccounts;
    if (!accounts?.length) return this.msgbox.log('没有更多账户选择');
    const params = { accounts, currentAccount: this.currentAccount };
    const { data } = await this.overlays.modal(payAccountsPage, params, accountsSheet(accounts.length)).closed;
    if (data) this.choseAccount(data);
  }

  protected async confirmPay(): Promise<void> {
    const { order, currentAccount: account } = this;
    // Checked only before the request. A payment that is already running isn't cut off when the
    // time ends.
    if (this.checkout.window.isTimeOut) return this.tellTimeOut();
    if (!order) return this.msgbox.log('此订单不可支付');
    if (!account) return this.msgbox.log('请选择支付方式');

    await this.paying.run(async () => {
      const outcome = await this.checkout.pay({ tradeId: order.tradeId, payMode: account.type, buyerId: account.id });
      // `pay` resolves even if the payment is refused. Throwing here keeps the order from being
      // marked as paid. Some Alipay failures come without a message, hence the fallback text.
      if (!outcome.isPaid) throw new Refusal('', outcome.message || '支付失败请重新支付');
      this.isPaid = this.bolConfirm = true;
      await this.stack.push(payResultPage, { orderType: order.orderType, status: 'success', orderNo: order.orderId });
    });
  }

  private tellFailure(message: string): void {
    this.msgbox.log(message);
    // Only the text tells that paying again is pointless: "该订单已关闭" matches, "订单未支付" doesn't.
    if (/订单已(支付|关闭)/.test(message)) void this.leaveForOrders();
  }

  private tellTimeOut(): void {
    const buttons = [{ text: '确认', handler: () => (this.bolConfirm = true) }];
    this.overlays.alert({ title: '提示', message: '订单支付超时，请重新下单', buttons, backdropDismiss: false });
  }

  private askToGiveUp(): void {
    const buttons = [{ text: '暂不支付', role: 'cancel', handler: () => this.giveUp() }, { text: '继续支付' }];
    this.overlays.alert({ title: '提示', message: '您确认要取消支付吗？', buttons, backdropDismiss: false });
  }

  /** Closes this page, so the user can't pay the order again. */
  private async leaveForOrders(): Promise<void> {
    // Set before any navigation, so `pageCanLeave` doesn't ask whether to give up.
    this.bolConfirm = true;
    const { orderType = '', orderId = '' } = this.order ?? {};
    await this.host.goOrderDetail({ orderType, orderNo: orderId });
    // Runs only after the order page has opened. If that fails, this page stays.
    await this.place.stack.remove(this.place.index);
  }

  private giveUp(): void {
    this.bolConfirm = true;
    void this.host.goOrderDetail({ orderType: this.order?.orderType ?? '', orderNo: '' });
  }
}
