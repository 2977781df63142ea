import { Component, inject } from '@angular/core';
import { Overlays } from '@app/navigation';
import { TimePipe } from '@ui/pipes/time.pipe';
import { bookingTap } from '../../../core/booking-tap';
import { EOtherOrderStatus } from '../../../core/order.enums';
import {
  OrderCardComponent,
  OrderList,
  OrderListBase,
  OrderListFrameComponent,
  OrderRouteComponent,
} from '../../../orders';
import { planeModelPage, reserveOrderDetailPage } from '../../pages';
import { airportOf, lineOf } from '../order-formats';
import { PlaneOrderService } from '../plane-order.service';
import { type PlaneOrderEntry, type PlaneOrderSummary } from '../plane-orders';
import { hasNewPrice, planeCardOf } from './plane-card';

/** The user's flight orders: to be opened, paid, or taken at a changed price. */
@Component({
  selector: 'plane-order-list',
  imports: [OrderCardComponent, OrderListFrameComponent, OrderRouteComponent, TimePipe],
  template: `
    <order-list-frame [orders]="orders">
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
            <button type="button" class="mark cf-button secondary warn small" (click)="planeModel(order)">
              价格变动
            </button>
          }
          <order-route
            kind="plane"
            by="{{ order.airlineName }} {{ order.flightNo }}"
            [from]="order.departureplace"
            [fromPlace]="airportOf(order.departurePlaceName, order.departurePlaceTerminal)"
            [to]="order.arrivalplace"
            [toPlace]="airportOf(order.arrivalPlaceName, order.arrivalPlaceTerminal)"
          />
        </order-card>
      }
    </order-list-frame>
  `,
})
export class PlaneOrderListPage extends OrderListBase<PlaneOrderEntry> {
  protected readonly orderType = 'plane';
  protected readonly detailPage = reserveOrderDetailPage;
  protected readonly cardOf = planeCardOf;
  protected readonly hasNewPrice = hasNewPrice;
  protected readonly airportOf = airportOf;

  private readonly service = inject(PlaneOrderService);
  private readonly overlays = inject(Overlays);

  protected readonly orders = new OrderList({ reserve: '我预订的机票', travel: '我出行的机票' }, (query) =>
    this.service.getPlaneOrderList(query),
  );

  private readonly asking = bookingTap();
  private readonly answering = bookingTap({
    overlay: '提交中',
    outcome: { at: '机票订单', open: () => this.orders.list.refresh() },
  });

  /** After a failure the card still asks, and the user can answer again. */
  planeModel(order: PlaneOrderSummary): void {
    void this.asking.open(() => this.askAboutPrice(order));
  }

  private async askAboutPrice(order: PlaneOrderSummary): Promise<void> {
    const { orderId: orderNo, ticketPrice, oldTicketPrice } = order;
    const params = { flightDetail: { ...lineOf(order), ticketPrice, oldTicketPrice }, isOrderList: true };
    const modal = this.overlays.modal(planeModelPage, params, { cover: 'clear', label: '价格变动' });
    const { data: isAccepted } = await modal.closed;
    if (typeof isAccepted !== 'boolean') return;

    await this.answering.run(async () => {
      const { status } = await this.service[isAccepted ? 'confirmTrafficOrder' : 'cancelTrafficOrder']({ orderNo });
      if (status !== 'SUCCESS') throw new Error('操作失败，请重试');
      order.orderStatus = isAccepted ? EOtherOrderStatus.TICKETING : EOtherOrderStatus.CANCELLED;
    });
  }
}
