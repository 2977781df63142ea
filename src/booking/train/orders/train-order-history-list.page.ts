/*
 * Lists the records of one train ticket as cards and opens a record in the order page. The page
 * parameters go unchanged to the service as the request, and `pageWillEnter` refreshes the list on
 * each visit. The state, the times and the label of the amount come from shared rules, which the
 * fields below make available to the inline template.
 */
import { Component, inject } from '@angular/core';
import { type PageHooks, PageStack, pageParams } from '@app/navigation';
import { LoadedRecord } from '@shared/loaded-record';
import { stateOf } from '../../core/trade';
import { HistoryCardComponent, OrderFrameComponent, OrderRouteComponent, picturesKnown } from '../../orders';
import { reserveTrainOrderDetailPage, trainOrderHistoryListPage } from '../pages';
import { TrainReserveService } from '../train-reserve.service';
import { amountLabels, minuteOf } from './train-order-rules';

/** The history of a train ticket: the booking, and each request for a refund. */
@Component({
  selector: 'train-order-history-list',
  imports: [HistoryCardComponent, OrderFrameComponent, OrderRouteComponent],
  template: `
    <order-frame heading="订单历史" [record]="orderList">
      @for (order of orderList.value; track order) {
        <history-card
          [when]="minuteOf(order.departureTime) + ' 出发'"
          [state]="stateOf(order)"
          [updated]="minuteOf(order.updateTime)"
          [amountLabel]="amountLabels[order.orderStatus]"
          [amount]="order.payPrice"
          (opened)="orderDetail(order.orderId)"
        >
          <order-route kind="train" [from]="order.departureStation" [to]="order.arrivalStation" [by]="order.trainNo" />
        </history-card>
      }
    </order-frame>
  `,
})
export class TrainOrderHistoryListPage implements PageHooks {
  readonly pageCanEnter = picturesKnown();

  private readonly params = pageParams(trainOrderHistoryListPage);
  private readonly trains = inject(TrainReserveService);
  private readonly stack = inject(PageStack);

  protected readonly orderList = new LoadedRecord(() => this.trains.trainOrderHistoryList(this.params));
  protected readonly stateOf = stateOf;
  /**
   * Has entries for two states only: a finished refund and an issued ticket. In other states the
   * card gets undefined as its label.
   */
  protected readonly amountLabels = amountLabels;
  protected readonly minuteOf = minuteOf;

  /** The supplier may have answered while the user read a record. */
  pageWillEnter(): void {
    void this.orderList.refresh();
  }

  /**
   * With `history: true` the order page offers no refund or new booking, skips the lookup of the
   * user's standing, and uses the state of the order as its heading.
   */
  protected orderDetail(orderNo: string): void {
    void this.stack.push(reserveTrainOrderDetailPage, { orderNo, history: true });
  }
}
