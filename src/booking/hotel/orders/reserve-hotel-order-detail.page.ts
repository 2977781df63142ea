/*
 * Shows one hotel order and lets the user cancel it or book again. `reserveDetail` fetches the
 * order and adds what this user may do with it, so the template works with a finished view. A
 * cancellation passes through a question, the request and the success page; if it doesn't succeed,
 * the order is loaded again. Opened from the history, the page shows the same order without the
 * right to cancel.
 */
import { Component, inject } from '@angular/core';
import { Overlays, type PageHooks, PagePlace, PageStack, pageParams, returnTo } from '@app/navigation';
import { IonFooter } from '@ionic/angular/ion-footer';
import { LoadedRecord } from '@shared/loaded-record';
import { confirmed } from '@ui/confirmed';
import { AmountPipe } from '@ui/pipes/numbers.pipes';
import { TimePipe } from '@ui/pipes/time.pipe';
import { priceModelPage } from '../../budget/pages';
import { BookingExit } from '../../core/booking-exit';
import { bookAgain } from '../../core/booking-result';
import { bookingTap } from '../../core/booking-tap';
import { ContactsInfoComponent } from '../../core/contacts/contacts-info.component';
import { ESupplierNameText } from '../../core/order.enums';
import { HotelPriceListPipe } from '../../core/pipes/lists.pipes';
import {
  OrderFrameComponent,
  OrderHeadingComponent,
  OrderNoticeComponent,
  type OrderQuery,
  OrderStandingService,
  OrderStatusComponent,
} from '../../orders';
import { contentDeclarePage } from '../../orders/pages';
import { CheckInPersonComponent } from '../check-in-person.component';
import { type HotelOrderDetail } from '../client/hotel-order';
import { HotelReserveService } from '../client/hotel-reserve.service';
import {
  hotelOrderHistoryListPage,
  hotelOrderListPage,
  reserveHotelOrderDetailPage,
  reserveHotelSuccessPage,
} from '../pages';
import { findHotelOrders } from './hotel-orders';
import { breakdownOf, cancellationOf, daysOf, checkInDays, hotelCardOf, questionOf, viewOf } from './order-rules';

/** The hotel order of one guest. */
@Component({
  selector: 'reserve-hotel-order-detail',
  imports: [
    AmountPipe,
    CheckInPersonComponent,
    ContactsInfoComponent,
    HotelPriceListPipe,
    IonFooter,
    OrderFrameComponent,
    OrderHeadingComponent,
    OrderNoticeComponent,
    OrderStatusComponent,
    TimePipe,
  ],
  templateUrl: './reserve-hotel-order-detail.page.html',
  styleUrl: './reserve-hotel-order-detail.page.scss',
})
export class ReserveHotelOrderDetailPage implements PageHooks {
  protected readonly params = pageParams(reserveHotelOrderDetailPage);
  private readonly place = inject(PagePlace);
  private readonly stack = inject(PageStack);
  private readonly overlays = inject(Overlays);
  private readonly exit = inject(BookingExit);
  private readonly hotels = inject(HotelReserveService);
  private readonly standings = inject(OrderStandingService);

  /**
   * The access check is part of loading, so the record isn't ready before both requests are done,
   * and a failure of either one fails the load.
   */
  protected readonly reserveDetail = new LoadedRecord(async () =>
    this.viewOf(await this.hotels.getHotelOrderDetail({ orderId: this.params.orderNo })),
  );
  protected readonly ESupplierNameText = ESupplierNameText;
  protected readonly daysOf = daysOf;
  protected readonly checkInDays = checkInDays;
  /**
   * Whether the user has closed the message about a refused refund. The message returns when the page is opened again.
   */
  protected isRead = false;
  /**
   * This tap spans the question and the cancellation that follows, while `cancelling` covers just
   * the request and carries its messages.
   */
  private readonly asking = bookingTap();
  protected readonly cancelling = bookingTap({
    overlay: '退房中',
    failure: '退房失败,请重试！',
    outcome: { at: '酒店订单', open: () => returnTo(this.stack, hotelOrderListPage) },
  });

  pageWillEnter(): void {
    void this.reserveDetail.refresh();
  }

  orderHistory(): void {
    void this.stack.push(hotelOrderHistoryListPage, { orderNo: this.params.orderNo });
  }

  declarModel({ refundChangeInfo }: HotelOrderDetail): void {
    // The terms of this order go along, so the dialog can show the same text that `questionOf`
    // uses in its question.
    this.overlays.modal(contentDeclarePage, { num: 9, refundChangeInfo });
  }

  toPriceModal(order: HotelOrderDetail): void {
    this.overlays.modal(priceModelPage, breakdownOf(order), { cover: 'clear' });
  }

  /**
   * A declined question ends here without a request or a reload. `cancel` reports a refusal by
   * throwing, and a run without success leads to the reload, so the page shows the current state
   * instead of the one that the user tapped.
   */
  async changeTicket(order: HotelOrderDetail): Promise<void> {
    await this.asking.open(async () => {
      if (!(await confirmed(this.overlays, questionOf(order)))) return;
      // The user may have cancelled the order on another phone.
      if (!(await this.cancelling.run(() => this.cancel(order)))) void this.reserveDetail.reload();
    });
  }

  toIndex({ tripId, tripDetailId: detailId }: HotelOrderDetail): void {
    // The order's trip and trip detail tell the new booking what it belongs to.
    this.exit.finishFun(bookAgain('hotel', { tripId, detailId }, this.place));
  }

  /**
   * The imported `viewOf` makes the view from an order and the user's access; this method of the
   * same name finds out the access first.
   */
  private async viewOf(order: HotelOrderDetail) {
    // An order from the history needs no standing, so this return saves that lookup. `due` stays
    // undefined, and `isOwn` false rules out a cancellation.
    if (this.params.isHistory) return viewOf(order, { isOwn: false });
    const { status: orderStatus, orderId, bookingUserId, customers } = order;
    // Name and phone are passed on under neutral names, because the standing service isn't
    // specific to hotels. An order without customers gives an empty list.
    const travellers = (customers ?? []).map(({ customerName: name, customerPhone: phone }) => ({ name, phone }));
    const facts = { orderId, orderStatus, bookingUserId, travellers };
    const find = (query: OrderQuery) => findHotelOrders(this.hotels, query);
    // The service gets the same search and card rules as the list of hotel orders, so what it
    // derives from them follows the list. Its answer goes to `viewOf` as the user's access.
    return viewOf(order, await this.standings.of('hotel', facts, { find, cardOf: hotelCardOf }));
  }

  private async cancel(order: HotelOrderDetail): Promise<void> {
    const reply = await this.hotels.hotelOrderCancel({ orderNo: this.params.orderNo, cancelResult: '' });
    // A request can succeed although the cancellation was refused. Throwing here turns that reply
    // into a failure; otherwise the success page would open for an order that still stands.
    if (!reply.cancelResult) throw new Error('The supplier did not take the cancellation');
    // Waiting for the push keeps the cancellation running until the next page has been opened. Its
    // data comes from the order as it was loaded before the request.
    await this.stack.push(reserveHotelSuccessPage, { orderInfo: cancellationOf(order) });
  }
}
