import { Component, inject } from '@angular/core';
import { IonFooter } from '@ionic/angular/ion-footer';
import { Overlays, PagePlace, type PageHooks, PageStack, pageParams, returnTo } from '@app/navigation';
import { LoadedRecord } from '@shared/loaded-record';
import { TimePipe } from '@ui/pipes/time.pipe';
import { priceModelPage } from '../../../budget/pages';
import { bookAgain } from '../../../core/booking-result';
import { bookingTap } from '../../../core/booking-tap';
import { BookingExit } from '../../../core/booking-exit';
import { ContactsInfoComponent } from '../../../core/contacts/contacts-info.component';
import { PassengerInfoComponent } from '../../../core/passengers/passenger-info.component';
import {
  OrderFrameComponent,
  OrderHeadingComponent,
  OrderNoticeComponent,
  type OrderQuery,
  OrderStandingService,
  OrderStatusComponent,
} from '../../../orders';
import { contentDeclarePage, refundChangeTicketPage } from '../../../orders/pages';
import { planeOrderHistoryListPage, planeOrderListPage, reserveOrderDetailPage } from '../../pages';
import { PlanLineComponent } from '../../plan-line/plan-line.component';
import { ChangedFare } from '../changed-fare';
import { hasNewPrice, planeCardOf } from '../list/plane-card';
import { PlaneOrderService } from '../plane-order.service';
import { type PlaneOrderEntry } from '../plane-orders';
import { OrderView } from './order-view';

/**
 * The flight order of one passenger. A page opened from the order's history has no buttons for a refund or a change.
 */
@Component({
  selector: 'reserve-order-detail',
  imports: [
    ContactsInfoComponent,
    IonFooter,
    OrderFrameComponent,
    OrderHeadingComponent,
    OrderNoticeComponent,
    OrderStatusComponent,
    PassengerInfoComponent,
    PlanLineComponent,
    TimePipe,
  ],
  templateUrl: './reserve-order-detail.page.html',
  styles: `
    .refused {
      margin-bottom: var(--cf-gap);

      p {
        display: flex;
        flex-wrap: wrap;
        justify-content: space-between;
      }
    }
  `,
})
export class ReserveOrderDetailPage implements PageHooks {
  private readonly params = pageParams(reserveOrderDetailPage);
  private readonly service = inject(PlaneOrderService);
  private readonly standings = inject(OrderStandingService);
  private readonly exit = inject(BookingExit);
  private readonly overlays = inject(Overlays);
  private readonly stack = inject(PageStack);
  private readonly place = inject(PagePlace);
  /**
   * Marks the message about a refund or change as read. A failure isn't shown, because the message then appears again
   * when the user next opens the order.
   */
  private readonly marking = bookingTap({ keepsPageUsable: true, isTold: () => true });

  private readonly book = {
    find: (query: OrderQuery) => this.service.getPlaneOrderList(query),
    cardOf: planeCardOf,
  };
  protected readonly history = !!this.params.history;
  protected readonly reserveDetail = new LoadedRecord(async () => {
    const order = await this.service.getReservePlaneOrderDetail({ reserveNo: this.params.orderNo });
    const standing = this.history ? undefined : await this.standings.ofTicket('plane', order, this.book);
    // After the user's answer to a new price, the service may still send the old state here. The order's entry in the
    // list already has the new state.
    if (hasNewPrice(order) && standing?.entry) order.orderStatus = standing.entry.flightOrderDetailVm.orderStatus;
    return new OrderView(order, standing);
  });
  private readonly newFare = new ChangedFare(() => returnTo(this.stack, planeOrderListPage));
  /** Whether the user has closed the message about a refund or change. */
  protected isRead = false;

  /** The user may have returned or changed the ticket on another page. */
  pageWillEnter(): void {
    void this.reserveDetail.refresh();
  }

  orderHistory(): void {
    void this.stack.push(planeOrderHistoryListPage, { orderNo: this.params.orderNo });
  }

  priceModel({ breakdown }: OrderView): void {
    this.overlays.modal(priceModelPage, breakdown, { cover: 'clear' });
  }

  declarModel({ order }: OrderView): void {
    this.overlays.modal(contentDeclarePage, { num: 3, refundChangeInfo: order.refundChangeInfo });
  }

  changeTicket(view: OrderView, changeType: 0 | 1): void {
    void this.stack.push(refundChangeTicketPage, view.request(changeType));
  }

  async answerPrice(booking: PlaneOrderEntry): Promise<void> {
    if (await this.newFare.ask(booking)) await this.reserveDetail.restart();
  }

  reserveConform({ order }: OrderView): void {
    this.exit.finishFun(bookAgain('plane', { tripId: order.tripId, detailId: order.tripDetailId }, this.place));
  }

  read({ order }: OrderView): void {
    this.isRead = true;
    void this.marking.run(async () => {
      await this.service.planeOrderisRead({ orderNo: order.orderId });
      await this.reserveDetail.reload();
    });
  }
}
