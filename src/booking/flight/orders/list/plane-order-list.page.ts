/*
 * Lists the flight orders that the user has booked or travels on, and lets them open, pay or
 * answer a new price. The page supplies the flight-specific parts, such as the query, the card and
 * the route, and leaves the common handling to OrderListBase. After an answer, the new state is
 * written straight into the shown entry, so its card changes without waiting for the service.
 */
import { Component, inject } from '@angular/core';
import { TimePipe } from '@ui/pipes/time.pipe';
import {
  OrderCardComponent,
  OrderList,
  OrderListBase,
  OrderListFrameComponent,
  OrderRouteComponent,
} from '../../../orders';
import { reserveOrderDetailPage } from '../../pages';
import { airportText } from '../../plan-line/line-texts';
import { ChangedFare } from '../changed-fare';
import { setState } from '../fare-answers';
import { PlaneOrderService } from '../plane-order.service';
import { type PlaneOrderEntry } from '../plane-orders';
import { hasNewPrice, planeCardOf } from './plane-card';

@Component({
  selector: 'plane-order-list',
  imports: [OrderCardComponent, OrderListFrameComponent, OrderRouteComponent, TimePipe],
  template: `
    <order-list-frame product="机票" [orders]="orders">
      @for (entry of orders.list.items; track entry.flightOrderDetailVm.orderId) {
        @let order = entry.flightOrderDetailVm;
        <order-card
          people="登机人"
          when="{{ order.departureTime | time: 'YYYY-MM-DD HH:mm' }} 起飞"
          [card]="cardOf(entry)"
          (opened)="goDetail(entry, $event)"
          (pay)="orderPay(entry)"
          (expired)="getExpiredTime($event)"
        >
          @if (hasNewPrice(order)) {
            <button type="button" class="mark cf-button secondary warn small" (click)="answerPrice(entry)">
              价格变动
            </button>
          }
          <order-route
            kind="plane"
            by="{{ order.airlineName }} {{ order.flightNo }}"
            [from]="order.departureplace"
            [fromPlace]="airportText(order.departurePlaceName, order.departurePlaceTerminal)"
            [to]="order.arrivalplace"
            [toPlace]="airportText(order.arrivalPlaceName, order.arrivalPlaceTerminal)"
          />
        </order-card>
      }
    </order-list-frame>
  `,
})
export class PlaneOrderListPage extends OrderListBase<PlaneOrderEntry> {
  protected readonly orderType = 'plane';
  protected readonly detailPage = reserveOrderDetailPage;
  /**
   * Angular templates can only reach members of the class, so the imported functions are held in
   * fields.
   */
  protected readonly cardOf = planeCardOf;
  protected readonly hasNewPrice = hasNewPrice;
  protected readonly airportText = airportText;

  private readonly service = inject(PlaneOrderService);

  /**
   * Both tabs load through the same service call; the query tells it which orders to return.
   */
  protected readonly orders = new OrderList({ reserve: '我预订的机票', travel: '我出行的机票' }, (query) =>
    this.service.getPlaneOrderList(query),
  );
  /**
   * ChangedFare gets a way to reload this list, whereas the page of a single order gives it a way
   * back to the list.
   */
  private readonly newFare = new ChangedFare(() => this.orders.list.refresh());

  protected async answerPrice(entry: PlaneOrderEntry): Promise<void> {
    const state = await this.newFare.ask(entry);
    // Compared with undefined and not tested for truth, because a state is a number and 0 is one
    // of them.
    if (state === undefined) return;
    const { list } = this.orders;
    // The list may have been loaded again while the user was deciding, so the entry is looked up
    // anew instead of changing the old object. It may also be gone, in which case there is nothing
    // to update.
    const shown = list.current(entry);
    // Sets the state on the order and on all its tickets, so the price button goes away once the
    // state is no longer PRICE_CHANGED.
    if (shown) setState(shown, state);
    // If the list is still loading, it was requested before the user accepted or refused the new price, and may have
    // the old state.
    if (list.loading) await list.update();
  }
}
