/*
 * Holds what the order lists of the booking kinds share: refreshing, opening an order, paying and
 * closing expired trades. A subclass supplies the list, the detail page and `cardOf`, which turns
 * a loaded entry into the card that the methods here work on. The list is polled while an order is
 * in progress, and also refreshed whenever the page is entered.
 */
import { Directive, inject } from '@angular/core';
import { type PageHandle, type PageHooks, PagePlace, PageStack } from '@app/navigation';
import { type Time } from '@shared/dates';
import { type BookingKind } from '@shared/booking-kinds';
import { type PagedList } from '@shared/paged-list';
import { pollWhile, reloadOnReturn } from '@ui/polling';
import { PayPageService } from '../../../pay/pay-page.service';
import { BookingExit } from '../../core/booking-exit';
import { isInProgress } from '../../core/order.enums';
import { reserveTypePage } from '../../entry/pages';
import { payOrderOf } from '../detail/order-standing';
import { type OrderDetailParams } from '../pages';
import { picturesKnown } from '../../core/pictures-known';
import { type OrderCard } from './order-card.component';
import { type OrderList } from './order-list';
import { closeTrades, isClosed } from '../../core/trade';

/** `PlaneOrderListPage` shows how to use this class. */
@Directive()
export abstract class OrderListBase<Entry> implements PageHooks {
  readonly pageCanEnter = picturesKnown();

  /**
   * A subclass sets these fields after the constructor below has run, so the constructor may use
   * them only inside callbacks.
   */
  protected abstract readonly orderType: BookingKind;
  protected abstract readonly orders: OrderList<Entry>;
  protected abstract readonly detailPage: PageHandle<OrderDetailParams>;
  protected abstract readonly cardOf: (entry: Entry) => OrderCard;

  private readonly exit = inject(BookingExit);
  private readonly payment = inject(PayPageService);
  private readonly stack = inject(PageStack);
  private readonly place = inject(PagePlace);

  constructor() {
    // While the list is loading, it doesn't count as busy, so polling doesn't ask for an update on
    // top of a running load.
    const isBusy = ({ items, loading }: PagedList<Entry>) =>
      !loading && items.some((entry) => isInProgress(this.cardOf(entry).state));
    pollWhile(
      () => isBusy(this.orders.list),
      () => this.orders.list.update(),
    );
    reloadOnReturn(() => this.orders.list.update());
  }

  /** The user may have paid or returned a ticket on another page. */
  pageWillEnter(): void {
    void this.orders.list.refresh();
  }

  /**
   * Only called when the user goes back, not when a logout closes the page. Going back also leaves the booking pages,
   * unless the booking start page is open below.
   */
  pageCanLeave(): boolean {
    // If no page is below, this is true as well, so the booking pages are left in that case too.
    const isLeft = this.place.below?.handle !== reserveTypePage;
    if (isLeft) this.exit.finishFun({ redirectTo: 'home', option: { type: this.orderType, isBack: true } });
    return true;
  }

  goDetail(entry: Entry, orderNo: string): void {
    // An order whose trade is closed doesn't open.
    if (!isClosed(this.cardOf(entry).trade)) void this.stack.push(this.detailPage, { orderNo });
  }

  orderPay(entry: Entry): void {
    void this.payment.pay(payOrderOf(this.orderType, this.cardOf(entry)));
  }

  /**
   * `cardOf` must pass on the trade object of the loaded entry. With a copy, closing the trade
   * here wouldn't reach the list.
   */
  getExpiredTime(endTime: Time): void {
    const trades = this.orders.list.items.map((entry) => this.cardOf(entry).trade);
    closeTrades(trades, endTime);
  }
}
