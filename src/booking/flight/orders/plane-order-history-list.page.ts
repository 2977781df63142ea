/*
 * Shows the records of a ticket's history as cards and opens the order of a record when its card
 * reports `opened`. The order number comes from the page's parameters, and `LoadedRecord` uses it
 * to load the list through `PlaneOrderService`. Entering the page refreshes that list. The
 * template finds the texts that depend on a record's status in the two label maps.
 */
import { Component, inject } from '@angular/core';
import { type PageHooks, PageStack, pageParams } from '@app/navigation';
import { type Labels } from '@shared/labels';
import { LoadedRecord } from '@shared/loaded-record';
import { TimePipe } from '@ui/pipes/time.pipe';
import { EplaneOrderStatus } from '../../core/order.enums';
import { stateOf } from '../../core/trade';
import { HistoryCardComponent, OrderFrameComponent, OrderRouteComponent, picturesKnown } from '../../orders';
import { planeOrderHistoryListPage, reserveOrderDetailPage } from '../pages';
import { airportText } from '../plan-line/line-texts';
import { PlaneOrderService } from './plane-order.service';

/**
 * Says what the amount on a card means for each status. A status without an entry gives undefined,
 * so its card gets no label text from here.
 */
const amountLabels: Labels = {
  [EplaneOrderStatus.TICKET_REFUND_SUCCESS]: '应退票款',
  [EplaneOrderStatus.SUCCESS_OUT]: '出票费用',
  [EplaneOrderStatus.NEW_SUCCESS_CHANGE]: '改签费用',
};

/**
 * Angular renders undefined as empty text in an interpolation, so a record with another status
 * simply ends after "起飞".
 */
const routeMarks: Labels = { [EplaneOrderStatus.TICKET_REFUND_SUCCESS]: '申改航程' };

/** The history of a ticket: the booking, and each change and refund. */
@Component({
  selector: 'plane-order-history-list',
  imports: [HistoryCardComponent, OrderFrameComponent, OrderRouteComponent, TimePipe],
  template: `
    <order-frame heading="退改历史" [record]="orderList">
      @for (order of orderList.value; track $index) {
        <history-card
          when="{{ order.departureTime | time: 'YYYY-MM-DD HH:mm' }} 起飞 {{ routeMarks[order.orderStatus] }}"
          [state]="stateOf(order)"
          [remark]="order.orderReason ? '自愿退票：' + order.orderReason : ''"
          [updated]="order.updateTime | time: 'YYYY-MM-DD HH:mm:ss'"
          [amountLabel]="amountLabels[order.orderStatus]"
          [amount]="order.payPrice"
          (opened)="orderDetail(order.orderId)"
        >
          <order-route
            kind="plane"
            by="{{ order.airlineName }} {{ order.flightNo }}"
            [from]="order.departureplace"
            [fromPlace]="airportText(order.departurePlaceName, order.departurePlaceTerminal)"
            [to]="order.arrivalplace"
            [toPlace]="airportText(order.arrivalPlaceName, order.arrivalPlaceTerminal)"
          />
        </history-card>
      }
    </order-frame>
  `,
})
export class PlaneOrderHistoryListPage implements PageHooks {
  readonly pageCanEnter = picturesKnown();

  private readonly orderNo = pageParams(planeOrderHistoryListPage).orderNo;
  private readonly service = inject(PlaneOrderService);
  private readonly stack = inject(PageStack);

  /**
   * Stays below `orderNo` and `service`: fields are set from top to bottom, and the loader reads
   * both.
   */
  protected readonly orderList = new LoadedRecord(() => this.service.planeOrderHistoryList({ orderNo: this.orderNo }));
  /**
   * A template reaches only members of its component, so the imported functions and the label maps
   * are repeated as fields.
   */
  protected readonly stateOf = stateOf;
  protected readonly amountLabels = amountLabels;
  protected readonly routeMarks = routeMarks;
  protected readonly airportText = airportText;

  /** The supplier may have answered while the user read a record. */
  pageWillEnter(): void {
    // The promise isn't awaited, so entering the page doesn't wait for the reply.
    void this.orderList.refresh();
  }

  /**
   * Receives the `orderId` of the chosen record, not the number this page was opened with, and
   * passes it on as the `orderNo` of the detail page.
   */
  orderDetail(orderNo: string): void {
    void this.stack.push(reserveOrderDetailPage, { orderNo, history: true });
  }
}
