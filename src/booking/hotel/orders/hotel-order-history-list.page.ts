/*
 * Loads the records of one hotel order's history and shows each as a card. The record `orderList`
 * feeds the frame, and the functions from the order rules turn an entry into its dates, state,
 * stamps and amount label. A tap on a card opens the order's detail page in its history form.
 */
import { Component, inject } from '@angular/core';
import { type PageHooks, PageStack, pageParams } from '@app/navigation';
import { LoadedRecord } from '@shared/loaded-record';
import { TimePipe } from '@ui/pipes/time.pipe';
import { HistoryCardComponent, OrderFrameComponent, picturesKnown } from '../../orders';
import { HotelReserveService } from '../client/hotel-reserve.service';
import { hotelOrderHistoryListPage, reserveHotelOrderDetailPage } from '../pages';
import { daysOf, historyCardOf, checkInDays } from './order-rules';

/** The history of a hotel order: the booking, and each request to cancel it. */
@Component({
  selector: 'hotel-order-history-list',
  imports: [HistoryCardComponent, OrderFrameComponent, TimePipe],
  template: `
    <order-frame heading="订单历史" [record]="orderList">
      @for (order of orderList.value; track $index) {
        @let card = cardOf(order);
        <history-card
          when="{{ daysOf(order) }} （{{ checkInDays(order) }}晚）"
          [state]="card.state"
          [stamps]="card.stamps"
          [updated]="order.updateTime | time: 'YYYY-MM-DD HH:mm'"
          [amountLabel]="card.amountLabel"
          [amount]="order.price?.price"
          (opened)="orderDetail(order.orderId)"
        >
          <h2>{{ order.hotelName }}</h2>
        </history-card>
      }
    </order-frame>
  `,
})
export class HotelOrderHistoryListPage implements PageHooks {
  readonly pageCanEnter = picturesKnown();

  private readonly params = pageParams(hotelOrderHistoryListPage);
  private readonly hotels = inject(HotelReserveService);
  private readonly stack = inject(PageStack);

  /**
   * Creating the record only defines how to load it; `pageWillEnter` asks for the data. The page's
   * parameters go to the service as they are.
   */
  protected readonly orderList = new LoadedRecord(() => this.hotels.hotelOrderHistoryList(this.params));
  /**
   * The template can reach members of the class but not imports, so the rule functions are
   * repeated as fields.
   */
  protected readonly cardOf = historyCardOf;
  protected readonly daysOf = daysOf;
  protected readonly checkInDays = checkInDays;

  pageWillEnter(): void {
    void this.orderList.refresh();
  }

  orderDetail(orderNo: string): void {
    // With `isHistory`, the detail page skips the check of the user's rights and never offers to
    // cancel the order.
    void this.stack.push(reserveHotelOrderDetailPage, { orderNo, isHistory: true });
  }
}
