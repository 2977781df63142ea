/*
 * Shows the train order of one passenger and offers at most one action: a refund, or a new booking
 * after the ticket couldn't be issued. `reserveDetail` joins the order with the user's standing
 * towards it, and the heading and the action are both derived from that joined record. The
 * `history` parameter switches off the standing lookup and the action. Closing the message about a
 * refund runs through `read`, which marks it here first, then tells the service and loads the
 * record again.
 */
import { Component, inject } from '@angular/core';
import { Overlays, PagePlace, type PageHooks, PageStack, pageParams } from '@app/navigation';
import { IonFooter } from '@ionic/angular/ion-footer';
import { LoadedRecord } from '@shared/loaded-record';
import { priceModelPage } from '../../budget/pages';
import { BookingExit } from '../../core/booking-exit';
import { bookAgain } from '../../core/booking-result';
import { bookingTap } from '../../core/booking-tap';
import { ContactsInfoComponent } from '../../core/contacts/contacts-info.component';
import { OrderInfoComponent } from '../../core/order-info/order-info.component';
import { PassengerInfoComponent } from '../../core/passengers/passenger-info.component';
import { stateOf } from '../../core/trade';
import {
  OrderFrameComponent,
  OrderHeadingComponent,
  OrderNoticeComponent,
  type OrderQuery,
  OrderStandingService,
  OrderStatusComponent,
} from '../../orders';
import { contentDeclarePage, refundChangeTicketPage } from '../../orders/pages';
import { reserveTrainOrderDetailPage, trainOrderHistoryListPage } from '../pages';
import { trainInfoOf } from '../train';
import { TrainInfoComponent } from '../train-info.component';
import { TrainReserveService } from '../train-reserve.service';
import { type ReserveTrainOrderDetail } from './train-order';
import * as rules from './train-order-rules';
import { findTrainOrders } from './train-orders';

/**
 * The train order of one passenger. A page opened from the order's history has no buttons for a refund or a new
 * booking.
 */
@Component({
  selector: 'reserve-train-order-detail',
  imports: [
    ContactsInfoComponent,
    IonFooter,
    OrderFrameComponent,
    OrderHeadingComponent,
    OrderInfoComponent,
    OrderNoticeComponent,
    OrderStatusComponent,
    PassengerInfoComponent,
    TrainInfoComponent,
  ],
  templateUrl: './reserve-train-order-detail.page.html',
})
export class ReserveTrainOrderDetailPage implements PageHooks {
  private readonly params = pageParams(reserveTrainOrderDetailPage);
  private readonly trains = inject(TrainReserveService);
  private readonly standings = inject(OrderStandingService);
  private readonly exit = inject(BookingExit);
  private readonly overlays = inject(Overlays);
  private readonly stack = inject(PageStack);
  private readonly place = inject(PagePlace);
  private readonly reading = bookingTap({ keepsPageUsable: true, isTold: () => true });

  /**
   * What `ofTicket` gets besides the order: a way to search the train orders, and the rule that
   * turns a booking into a card.
   */
  private readonly book = { find: (query: OrderQuery) => findTrainOrders(this.trains, query), cardOf: rules.cardOf };
  protected readonly rules = rules;
  protected readonly trainInfoOf = trainInfoOf;
  /**
   * Callers may leave the parameter out, and `!!` turns that into false.
   */
  protected readonly history = !!this.params.history;
  /**
   * The requests run one after the other, because the standing is looked up with the loaded order.
   * The second spread wins over fields of the same name in the order. A history record gets
   * `isOwn: false` without a second request. If either request fails, the loader fails as a whole
   * and gives no half-filled record.
   */
  protected readonly reserveDetail = new LoadedRecord(async () => {
    const order = await this.trains.getReserveTrainOrderDetail({ reserveNo: this.params.orderNo });
    return {
      ...order,
      ...(this.history ? { isOwn: false } : await this.standings.ofTicket('train', order, this.book)),
    };
  });
  /** Whether the user has closed the message about a refund. */
  protected isRead = false;

  /**
   * Only a loaded history record with a text for its state replaces the general title. In the
   * other cases the `&&` chain is falsy and `||` supplies the title.
   */
  protected get heading(): string {
    const order = this.reserveDetail.value;
    return (this.history && order && stateOf(order)) || '火车票订单详情';
  }

  /**
   * `isOwn` matters for the refund alone: an order with `isOwn` false can still offer a new
   * booking if issuing the ticket failed. There is no action until the record has loaded. `run`
   * keeps the order that was checked here, so the tap acts on that same order.
   */
  protected get action(): { text: string; isSecondary?: boolean; run(): void } | undefined {
    const order = this.reserveDetail.value;
    if (!order || this.history) return undefined;
    if (order.isOwn && rules.canRefund(order))
      return { text: '退票', isSecondary: true, run: () => this.changeTicket(order) };
    return rules.hasFailed(order) ? { text: '重新预订', run: () => this.toIndex(order) } : undefined;
  }

  /** The user may have returned the ticket on another page. */
  pageWillEnter(): void {
    void this.reserveDetail.refresh();
  }

  /**
   * `isRead` changes before the request starts, so the page needn't wait for the service to hide
   * the message.
   */
  protected read({ orderId }: ReserveTrainOrderDetail): void {
    this.isRead = true;
    void this.reading.run(async () => {
      // The order matters: a reload before the service has noted the reading could bring back
      // `call` as true. If this request fails, the reload is skipped.
      await this.trains.trainOrderisRead({ orderNo: orderId });
      await this.reserveDetail.reload();
    });
  }

  protected priceModel(order: ReserveTrainOrderDetail): void {
    this.overlays.modal(priceModelPage, rules.breakdownOfOrder(order, this.history), { cover: 'clear' });
  }

  protected declarModel({ refundChangeInfo }: ReserveTrainOrderDetail): void {
    this.overlays.modal(contentDeclarePage, { num: 5, refundChangeInfo });
  }

  /**
   * Uses the number from the parameters instead of the record, so it doesn't depend on a finished
   * load.
   */
  protected orderHistory(): void {
    void this.stack.push(trainOrderHistoryListPage, { orderNo: this.params.orderNo });
  }

  private changeTicket(order: ReserveTrainOrderDetail): void {
    void this.stack.push(refundChangeTicketPage, rules.refundOf(order));
  }

  /**
   * Leaves through `BookingExit`, unlike the other ways out of this page, which push onto the
   * stack. An id that the service didn't send arrives here as an empty text, not as null.
   */
  private toIndex({ tripId, tripDetailId }: ReserveTrainOrderDetail): void {
    this.exit.finishFun(bookAgain('train', { tripId, detailId: tripDetailId }, this.place));
  }
}
