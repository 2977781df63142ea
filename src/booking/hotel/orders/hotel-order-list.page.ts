/*
 * Supplies the hotel-specific parts of an order list: how to find the orders, what their cards
 * show and which detail page belongs to them. The handlers for opening, paying and expiry that the
 * template calls are inherited from `OrderListBase`.
 */
import { Component, inject } from '@angular/core';
import { OrderCardComponent, OrderList, OrderListBase, OrderListFrameComponent } from '../../orders';
import { type HotelOrderSummary } from '../client/hotel-order';
import { HotelReserveService } from '../client/hotel-reserve.service';
import { reserveHotelOrderDetailPage } from '../pages';
import { findHotelOrders } from './hotel-orders';
import { daysOf, hotelCardOf, checkInDays } from './order-rules';

@Component({
  selector: 'hotel-order-list',
  imports: [OrderCardComponent, OrderListFrameComponent],
  template: `
    <order-list-frame product="酒店" [orders]="orders">
      @for (order of orders.list.items; track order.orderId) {
        <order-card
          people="入住人"
          when="{{ daysOf(order) }} （{{ checkInDays(order) }}晚）"
          [card]="cardOf(order)"
          (opened)="goDetail(order, $event)"
          (pay)="orderPay(order)"
          (expired)="getExpiredTime($event)"
        >
          <h2>{{ order.hotelName }}</h2>
        </order-card>
      }
    </order-list-frame>
  `,
})
export class HotelOrderListPage extends OrderListBase<HotelOrderSummary> {
  protected readonly orderType = 'hotel';
  protected readonly detailPage = reserveHotelOrderDetailPage;
  protected readonly cardOf = hotelCardOf;
  protected readonly daysOf = daysOf;
  protected readonly checkInDays = checkInDays;
  /**
   * The callback uses `hotels`, which is initialized further down. That works because the field is
   * read when a query runs, not when the callback is created; a direct read here would give
   * undefined.
   */
  protected readonly orders = new OrderList({ reserve: '我预订的酒店', travel: '我入住的酒店' }, (query) =>
    findHotelOrders(this.hotels, query),
  );

  private readonly hotels = inject(HotelReserveService);
}
