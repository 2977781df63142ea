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
 * Asks the user whether to keep a flight at its new price. If the booking service doesn't reply to the user's answer,
 * `showOrders` shows the user's orders.
 */
export class ChangedFare {
  private readonly service = inject(PlaneOrderService);
  private readonly overlays = inject(Overlays);
  private readonly asking = bookingTap();
  private readonly answering = bookingTap({
    overlay: '提交中',
    outcome: { at: '机票订单', open: () => this.showOrders() },
  });

  constructor(private readonly showOrders: () => unknown) {}

  /** Resolves with the order's new state, or with undefined if no answer was sent. */
  async ask(entry: PlaneOrderEntry): Promise<EOtherOrderStatus | undefined> {
    const order = entry.flightOrderDetailVm;
    let state: EOtherOrderStatus | undefined;
    await this.asking.open(async () => {
      const { ticketPrice, oldTicketPrice } = order;
      const params = { flightDetail: { ...lineOf(order), ticketPrice, oldTicketPrice }, isOrderList: true };
      const modal = this.overlays.modal(planeModelPage, params, { cover: 'clear', label: '价格变动' });
      const { data: isAccepted } = await modal.closed;
      if (typeof isAccepted !== 'boolean') return;
      // The reply to an earlier answer of the user may have arrived in the meantime. Then the order already has its new
      // state.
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
