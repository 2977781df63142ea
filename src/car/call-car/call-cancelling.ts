import { Injectable, inject } from '@angular/core';
import { PagePlace } from '@app/navigation';
import { reasonOr } from '@shared/error-text';
import { Refusal } from '@shared/refusal';
import { AlertsService } from '../core/alerts.service';
import { type CarOrder } from '../core/car-order';
import { type CancelReply, CarService, succeeded } from '../core/car.service';
import { carTap, rideTap } from '../core/msgbox.service';
import { OrderStatusEmitterService } from '../core/order-status-emitter.service';
import { cancelSuccessPage } from '../pages';
import { RideCall } from './ride-call';

/** The three ways to cancel an order that no driver has accepted yet. */
@Injectable()
export class CallCancelling {
  private readonly call = inject(RideCall);
  private readonly cars = inject(CarService);
  private readonly poll = inject(OrderStatusEmitterService);
  private readonly alerts = inject(AlertsService);
  private readonly place = inject(PagePlace);
  /** Busy while the app asks the user and cancels the order. */
  private readonly asking = carTap();
  private readonly cancelling = rideTap({ overlay: '取消中...', failure: reasonOr('操作失败，请重新操作') });

  async toCancelCall(): Promise<void> {
    await this.asking.run(async () => {
      const { amount } = await this.cars.getCancelRule(this.order.id);
      if (Number(amount) > 0) return this.alerts.failure('现在取消会产生费用，无法免费取消');
      if (!(await this.alerts.confirmCancel(this.order, '\n'))) return;
      let payPrice: CancelReply['payPrice'];
      const send = async () => ({ payPrice } = await this.send());
      if (await this.cancelling.run(send, { failure: reasonOr('订单取消失败') })) {
        await this.place.giveWayTo(cancelSuccessPage, { payPrice });
      }
    });
  }

  /** Cancels the order, so the user can call several providers at once. */
  async callMore(): Promise<void> {
    await this.asking.run(async () => {
      this.call.callMoreFlag = true;
      const agrees = await this.alerts.confirm('同时呼叫,将取消当前订单');
      // The order may have ended while the user read the question. Then `callMoreFlag` is false.
      if (agrees && this.call.callMoreFlag && (await this.cancelOrder())) this.call.offerAll();
      this.call.callMoreFlag = false;
    });
  }

  /** The page offers this after five minutes without a driver. */
  async cancelOrderHint(): Promise<void> {
    await this.asking.run(async () => {
      if (!(await this.alerts.confirmCancel(this.order)) || !(await this.cancelOrder())) return;
      await this.place.giveWayTo(cancelSuccessPage);
    });
  }

  private get order(): CarOrder {
    return this.call.order!;
  }

  private cancelOrder(): Promise<boolean> {
    return this.cancelling.run(() => this.send());
  }

  private async send(): Promise<CancelReply> {
    const { order } = this;
    await this.poll.failIfAccepted(order);
    const reply = await this.cars.cancelOrder(order);
    if (reply.code !== 200 || (reply.status && !succeeded(reply))) throw new Refusal('', reply.message ?? '');
    return reply;
  }
}
