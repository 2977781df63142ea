import { Injectable, inject } from '@angular/core';
import { PageStack } from '@app/navigation';
import { AlertsService } from '../core/alerts.service';
import { type CarOrder } from '../core/car-order';
import { type CancelReply, CarService } from '../core/car.service';
import { carTap } from '../core/msgbox.service';
import { cancelSuccessPage } from '../pages';
import { RideCall } from './ride-call';

/** The three ways to give up a call that no driver has taken yet. */
@Injectable()
export class CallCancelling {
  private readonly call = inject(RideCall);
  private readonly cars = inject(CarService);
  private readonly alerts = inject(AlertsService);
  private readonly stack = inject(PageStack);
  /** From the tap to the outcome, with the question in between. */
  private readonly asking = carTap();
  private readonly cancelling = carTap({ failure: '操作失败，请重新操作' });

  /** The link under a wait that is still short. It does nothing where the service names a fee. */
  async toCancelCall(): Promise<void> {
    await this.asking.run(async () => {
      const { amount } = await this.cars.getCancelRule(this.order.id);
      if (Number(amount) > 0 || !(await this.alerts.confirmCancel(this.order, '\n'))) return;
      let payPrice: CancelReply['payPrice'];
      const send = async () => ({ payPrice } = await this.send());
      if (!(await this.cancelling.run(send, { overlay: '取消中...', failure: '订单取消失败' }))) return;
      this.call.cancelCallTaxi();
      await this.stack.push(cancelSuccessPage, { payPrice });
    });
  }

  /** Makes room for calling several providers at once. */
  async callMore(): Promise<void> {
    await this.asking.run(async () => {
      this.call.callMoreFlag = true;
      if (await this.alerts.confirm('同时呼叫,将取消当前订单')) await this.cancelOrder();
      this.call.callMoreFlag = false;
    });
  }

  /** After a long wait. */
  async cancelOrderHint(): Promise<void> {
    await this.asking.run(async () => {
      if (await this.alerts.confirmCancel(this.order)) await this.cancelOrder();
    });
  }

  private get order(): CarOrder {
    return this.call.order!;
  }

  private async cancelOrder(): Promise<void> {
    if (!(await this.cancelling.run(() => this.send()))) return;
    if (this.call.callMoreFlag) return this.call.offerAll();
    this.call.carOrder.carOrderStatus = this.order.orderStatus;
    await this.stack.push(cancelSuccessPage);
  }

  private async send(): Promise<CancelReply> {
    const reply = await this.cars.cancelOrder(this.order);
    if (reply.code !== 200) throw new Error('The order was not cancelled');
    return reply;
  }
}
