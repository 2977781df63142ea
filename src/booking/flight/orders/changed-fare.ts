import { inject } from '@angular/core';
import { Overlays } from '@app/navigation';
import { bookingTap } from '../../core/booking-tap';
import { EOtherOrderStatus } from '../../core/order.enums';
import { planeModelPage } from '../pages';
import { applyAnswer, keepAnswer } from './fare-answers';
import { hasNewPrice } from './list/plane-card';
import { lineOf } from './order-formats';
import { PlaneOrderService } from './plane-order.service';
import { type PlaneOrderEntry } from './plane-orders';

/**
 * Asks whether a flight is still wanted at its new price, and passes the answer on. `seek` looks the orders up again
 * when nothing is heard of it. After a failure the order still asks, and the user can answer again.
 */
export class ChangedFare {
  private readonly service = inject(PlaneOrderService);
  private readonly overlays = inject(Overlays);
  private readonly asking = bookingTap();
  private readonly answering = bookingTap({
    overlay: '提交中',
    outcome: { at: '机票订单', open: () => this.seek() },
  });

  constructor(private readonly seek: () => unknown) {}

  /** Resolves with the order's state from then on, or with nothing when there was no answer. */
  async ask(entry: PlaneOrderEntry): Promise<EOtherOrderStatus | undefined> {
    const order = entry.flightOrderDetailVm;
    let state: EOtherOrderStatus | undefined;
    await this.asking.open(async () => {
      const { ticketPrice, oldTicketPrice } = order;
      const params = { flightDetail: { ...lineOf(order), ticketPrice, oldTicketPrice }, isOrderList: true };
      const modal = this.overlays.modal(planeModelPage, params, { cover: 'clear', label: '价格变动' });
      const { data: isAccepted } = await modal.closed;
      if (typeof isAccepted !== 'boolean') return;
      // An earlier answer, of which nothing was heard at first, may have arrived by now.
      applyAnswer(entry);
      if (!hasNewPrice(order)) return void (state = order.orderStatus);
      const newState = isAccepted ? EOtherOrderStatus.TICKETING : EOtherOrderStatus.CANCELLED;
      if (await this.answering.run(() => this.answer(entry, newState))) state = newState;
    });
    return state;
  }

  private async answer(entry: PlaneOrderEntry, newState: EOtherOrderStatus): Promise<void> {
    const request = { orderNo: entry.flightOrderDetailVm.orderId };
    const isAccepted = newState === EOtherOrderStatus.TICKETING;
    const { status } = await this.service[isAccepted ? 'confirmTrafficOrder' : 'cancelTrafficOrder'](request);
    if (status !== 'SUCCESS') throw new Error('操作失败，请重试');
    keepAnswer(entry, newState);
  }
}
