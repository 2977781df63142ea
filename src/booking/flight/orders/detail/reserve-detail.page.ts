/*
 * Shows a flight booking with its price, route, tickets and contact. The page loads the booking
 * through LoadedRecord, and viewOf turns the reply into one object from which the template reads
 * everything. The tickets are split there: those that hasTicket accepts become cards that lead to
 * the page of the single order, and if any is left out, all passengers are listed as well. The
 * record is refreshed when the page is entered, and the other methods open dialogs or pages with
 * data from the loaded booking.
 */
import { Component, inject } from '@angular/core';
import { IonFooter } from '@ionic/angular/ion-footer';
import { Overlays, type PageHooks, PageStack, pageParams } from '@app/navigation';
import { LoadedRecord } from '@shared/loaded-record';
import { TimePipe } from '@ui/pipes/time.pipe';
import { priceModelPage } from '../../../budget/pages';
import { ContactsInfoComponent } from '../../../core/contacts/contacts-info.component';
import { OrderInfoComponent } from '../../../core/order-info/order-info.component';
import { EOtherOrderStatus, EplaneOrderStatus } from '../../../core/order.enums';
import { PassengerInfoComponent } from '../../../core/passengers/passenger-info.component';
import { stateOf } from '../../../core/trade';
import { reserveTypePage } from '../../../entry/pages';
import { OrderFrameComponent, OrderHeadingComponent, type OrderStatus, OrderStatusComponent } from '../../../orders';
import { contentDeclarePage } from '../../../orders/pages';
import { reserveDetailPage, reserveOrderDetailPage } from '../../pages';
import { PlanLineComponent } from '../../plan-line/plan-line.component';
import { PlaneOrderService } from '../plane-order.service';
import { type PlanePassengerOrder, type PlaneReserveDetail } from '../plane-orders';

/**
 * Leaves out passengers whose ticket is still awaited or whose state is TICKET_REFUND_FAIL. In all
 * other states the ticket gets its own card.
 */
const hasTicket = ({ orderStatus }: PlanePassengerOrder) =>
  orderStatus !== EOtherOrderStatus.WAIT_TICKET && orderStatus !== EplaneOrderStatus.TICKET_REFUND_FAIL;

/**
 * Runs once for each loaded reply, so the template gets the same prepared lists until the next
 * load.
 */
function viewOf(booking: PlaneReserveDetail) {
  // The amount may be missing: the status then carries 确认中. An amount of 0 still counts as known.
  const { payPrice: amount, orderList } = booking;
  const status: OrderStatus = {
    caption: stateOf(booking),
    amountLabel: '订单总价：',
    amount,
    unsettled: amount == null ? '确认中' : undefined,
    unit: `/${orderList.length}人`,
  };
  // Renames the fields to those that the passenger list expects. This covers everyone in the
  // booking, including those who have a card.
  const passengers = orderList.map(({ passengerName, phoneNumber, idCard, cardType }) => ({
    fullName: passengerName,
    mobile: phoneNumber,
    idNo: idCard,
    certificateType: cardType,
  }));
  // If some tickets aren't shown, the page shows a list of all passengers instead.
  const passengerInfoList = orderList.every(hasTicket) ? undefined : passengers;
  // With three passengers of whom one waits for a ticket, there are two cards and a list of three.
  // If all three have tickets, there are three cards and no list. An empty orderList gives
  // neither, because every is true for an empty array.
  return { booking, status, tickets: orderList.filter(hasTicket), passengerInfoList };
}

/** A flight booking for several people. */
@Component({
  selector: 'reserve-detail',
  imports: [
    ContactsInfoComponent,
    IonFooter,
    OrderFrameComponent,
    OrderHeadingComponent,
    OrderInfoComponent,
    OrderStatusComponent,
    PassengerInfoComponent,
    PlanLineComponent,
    TimePipe,
  ],
  template: `
    @let view = reserveDetail.value;
    <order-frame
      [heading]="view && view.booking.departureName + '—' + view.booking.arrivalName"
      [record]="reserveDetail"
      [callsService]="true"
    >
      @if (view) {
        <order-status [status]="view.status" (priceAsked)="priceModel(view.booking)">
          <p>操作时间：{{ view.booking.operationTime | time: 'YYYY-MM-DD HH:mm' }}</p>
        </order-status>
        <order-heading rules="退改签规则" (rulesAsked)="declarModel(view.booking)">预订航程</order-heading>
        <plan-line class="cf-card padded" [flightList]="view.booking" />
        @for (ticket of view.tickets; track $index) {
          <order-info tripType="plane" [order]="ticket" (detailAsked)="goDetail($event)" />
        }
        @if (view.passengerInfoList; as passengers) {
          <passenger-info tripType="plane" [passengerInfo]="passengers" [create]="true" />
        }
        <contacts-info [contact]="view.booking.contact" />
      }
      <ion-footer class="cf-actions">
        <button type="button" class="cf-button" (click)="reserveConform()">预订完成</button>
      </ion-footer>
    </order-frame>
  `,
})
export class ReserveDetailPage implements PageHooks {
  /**
   * Although the page parameter is called orderNo, it is sent to the service as reserveNo, the
   * number of the whole booking.
   */
  private readonly reserveNo = pageParams(reserveDetailPage).orderNo;
  private readonly service = inject(PlaneOrderService);
  private readonly overlays = inject(Overlays);
  private readonly stack = inject(PageStack);

  /**
   * The loader reads the number and the service at each call, so a refresh asks for the same
   * booking again. The view is built inside it, so the template never sees the raw reply.
   */
  protected readonly reserveDetail = new LoadedRecord(async () =>
    viewOf(await this.service.getReservePlaneDetail({ reserveNo: this.reserveNo })),
  );

  /** The user may have returned or changed a ticket on another page. */
  pageWillEnter(): void {
    // The promise isn't awaited, so entering the page doesn't wait for the reply.
    void this.reserveDetail.refresh();
  }

  /**
   * Takes the amounts from the booking that is shown, without another request. The number of
   * people comes from the length of orderList, so it includes passengers without a card.
   */
  priceModel({ ticketPrice, tax, payPrice, orderList }: PlaneReserveDetail): void {
    const priceDetail = { ticketPrice, tax, payPrice, peopleNum: orderList.length };
    this.overlays.modal(priceModelPage, { priceType: 0, tripType: 'plane', priceDetail }, { cover: 'clear' });
  }

  declarModel({ refundChangeInfo }: PlaneReserveDetail): void {
    this.overlays.modal(contentDeclarePage, { num: 3, refundChangeInfo });
  }

  /**
   * The number comes from the event of a ticket's card, so the next page shows that one order and
   * not the booking.
   */
  goDetail(orderNo: string): void {
    void this.stack.push(reserveOrderDetailPage, { orderNo });
  }

  /**
   * Goes to the start of flight booking with setRoot instead of push, so finishing isn't treated
   * as one more step on top of this page.
   */
  reserveConform(): void {
    void this.stack.setRoot(reserveTypePage, { type: 'plane' });
  }
}
