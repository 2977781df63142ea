/*
 * Lists train bookings in two groups, those the user made and those the user travels on, with one
 * card for each booking. `OrderList` fetches the entries through `findTrainOrders`, and `cardOf`
 * turns each entry into the content of its card. Taps, payment and expiry are handled by methods
 * inherited from `OrderListBase`.
 */
import { Component, inject } from '@angular/core';
import {
  OrderCardComponent,
  OrderList,
  OrderListBase,
  OrderListFrameComponent,
  OrderRouteComponent,
} from '../../orders';
import { reserveTrainOrderDetailPage } from '../pages';
import { TrainReserveService } from '../train-reserve.service';
import { type TrainBookingReply } from './train-order';
import { cardOf, minuteOf } from './train-order-rules';
import { findTrainOrders } from './train-orders';

/** Tickets that were booked together share a card. */
@Component({
  selector: 'train-order-list',
  imports: [OrderCardComponent, OrderListFrameComponent, OrderRouteComponent],
  template: `
    <order-list-frame product="火车票" [orders]="orders">
      @for (entry of orders.list.items; track entry.masterOrderDetail.orderId) {
        @let train = entry.masterOrderDetail;
        <order-card
          people="乘车人"
          [card]="cardOf(entry)"
          [when]="minuteOf(train.departureTime) + ' 出发'"
          [namesOpen]="true"
          (opened)="goDetail(entry, $event)"
          (pay)="orderPay(entry)"
          (expired)="getExpiredTime($event)"
        >
          <order-route kind="train" [from]="train.departureStation" [to]="train.arrivalStation" [by]="train.trainNo" />
        </order-card>
      }
    </order-list-frame>
  `,
})
export class TrainOrderListPage extends OrderListBase<TrainBookingReply> {
  private readonly trains = inject(TrainReserveService);

  /**
   * Neither this class nor its template reads this field or `detailPage`. They serve the base
   * class, which has the handlers such as `goDetail` and `orderPay`.
   */
  protected readonly orderType = 'train';
  protected readonly detailPage = reserveTrainOrderDetailPage;
  protected readonly cardOf = cardOf;
  protected readonly minuteOf = minuteOf;
  /**
   * Both groups share one search function, so whatever tells them apart has to be in `query`.
   */
  protected readonly orders = new OrderList({ reserve: '我预订的火车票', travel: '我出行的火车票' }, (query) =>
    findTrainOrders(this.trains, query),
  );
}
