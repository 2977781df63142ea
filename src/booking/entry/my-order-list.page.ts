/*
 * Shows fixed sample cards in the shared order list frame. The journey kind from the page
 * parameters decides the filters and whether there are cards, and it picks the service and detail
 * pages that `orderDetail` works with. That method opens a booking by its own number, but first
 * has to look up the number of a ticket.
 */
import { Component, inject } from '@angular/core';
import { type PageHandle, type PageHooks, PageStack, pageParams } from '@app/navigation';
import { type JourneyKind, bookingKinds } from '@shared/booking-kinds';
import { PlaneOrderService } from '../flight';
import { reserveDetailPage, reserveOrderDetailPage } from '../flight/pages';
import {
  type OrderCard,
  OrderCardComponent,
  type OrderChoice,
  OrderListFrameComponent,
  OrderRouteComponent,
  picturesKnown,
} from '../orders';
import { TrainReserveService } from '../train';
import { reserveTrainDetailPage, reserveTrainOrderDetailPage } from '../train/pages';
import { myOrderListPage } from './pages';

const all = { name: '全部', value: 'ALL' };

/** The page for a booking of several people, and the page for the ticket of one person. */
const detailPages: Record<
  JourneyKind,
  { booking: PageHandle<{ orderNo: string }>; ticket: typeof reserveOrderDetailPage }
> = {
  plane: { booking: reserveDetailPage, ticket: reserveOrderDetailPage },
  train: { booking: reserveTrainDetailPage, ticket: reserveTrainOrderDetailPage },
};

/**
 * Only the product name depends on the journey kind. The values stay the same for flights and
 * trains.
 */
function filtersOf(orderType: JourneyKind) {
  const { product } = bookingKinds[orderType];
  return [all, { name: `我预订的${product}`, value: 'PROCESSING' }, { name: `我出行的${product}`, value: 'SUCCESS' }];
}

/**
 * Needs at least one traveller, because `names` reads the first. Three travellers give one card
 * with three tickets, titled with the first name only.
 */
const sampleCard = (travellers: string[]): OrderCard => ({
  trade: {},
  offersPayment: false,
  greyed: false,
  stamps: ['change'],
  names: `${travellers[0]}\u00a0经济舱`,
  tickets: travellers.map((name) => ({ orderId: '', name, grade: '经济舱', payPrice: 3000 })),
});

/** Sample order cards. Nothing in the app opens this page, and a tap on a card opens no order. */
@Component({
  selector: 'my-order-list',
  imports: [OrderCardComponent, OrderListFrameComponent, OrderRouteComponent],
  template: `
    <order-list-frame [orders]="choice">
      @for (card of orderList; track card) {
        <order-card people="登机人" when="2018-10-10 06:25 起飞" [card]="card">
          <span class="mark cf-tag">已出票</span>
          <order-route
            kind="plane"
            by="深圳航空 G123"
            from="北京"
            fromPlace="北京国际机场T3"
            to="北京"
            toPlace="北京国际机场T3"
          />
        </order-card>
      }
    </order-list-frame>
  `,
})
export class MyOrderListPage implements PageHooks {
  readonly pageCanEnter = picturesKnown();

  /**
   * The fields below read this one while they are initialized, so it must stay above them. The
   * page can be opened without parameters, and then shows flights.
   */
  private readonly orderType = pageParams(myOrderListPage)?.orderType ?? 'plane';
  private readonly flights = inject(PlaneOrderService);
  private readonly trains = inject(TrainReserveService);
  private readonly stack = inject(PageStack);

  /**
   * The template describes a flight on each card, so the list for trains stays empty.
   */
  protected readonly orderList = this.orderType === 'plane' ? [['张三', '李四', '王五'], ['张三']].map(sampleCard) : [];
  protected readonly choice: OrderChoice = {
    statusList: filtersOf(this.orderType),
    statusSelected: all,
    orderSelected: { name: '默认', value: 'bookTime' },
  };

  /** Opens a booking of several people, or the only ticket. The sample cards don't call this method. */
  async orderDetail({ orderId, passengerName }: { orderId: string; passengerName: string }): Promise<void> {
    const pages = detailPages[this.orderType];
    // The mark "、" separates the names of several people. "张三、李四" opens the booking with the
    // number passed in, while "张三" goes on to the lookup of the ticket.
    if (passengerName.includes('、')) {
      await this.stack.push(pages.booking, { orderNo: orderId });
      return;
    }
    // A failed request is logged and gives undefined, as does a booking without tickets. In both
    // cases no page opens.
    const orderNo = await this.firstTicketOf(orderId).catch(console.error);
    if (orderNo) await this.stack.push(pages.ticket, { orderNo });
  }

  /**
   * The ticket page needs the number of the ticket, not of the booking, so this method reads the
   * booking and takes its first entry.
   */
  private async firstTicketOf(reserveNo: string): Promise<string | undefined> {
    switch (this.orderType) {
      case 'plane':
        return (await this.flights.getReservePlaneDetail({ reserveNo })).orderList[0]?.orderId;
      case 'train':
        return (await this.trains.getReserveTrainDetail({ reserveNo })).trainList[0]?.orderId;
    }
  }
}
