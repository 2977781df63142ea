/*
 * Loads one order, follows its status and lets the user call a car for it or cancel it.
 * `orderInit` loads and shows the order and, while a change is still expected, starts the poll,
 * which reports through `statusChanged`. Loaded, polled and locally changed orders all pass
 * through `show`, so the driver and the status match the order. The page must call `orderInit`
 * when it opens and `leave` when it goes, or the poll continues.
 */
import { Injectable, inject } from '@angular/core';
import { pageParams } from '@app/navigation';
import { reasonOr } from '@shared/error-text';
import { LoadedRecord } from '@shared/loaded-record';
import { Refusal } from '@shared/refusal';
import { PrepaymentService } from '../call-car/prepayment.service';
import { AlertsService } from '../core/alerts.service';
import { type CarOrder, type ShownDriver, type ShownStatus, bookedTime, driverOf } from '../core/car-order';
import { ECarOrderStatus, isWithDriver, noDriverHints } from '../core/car.enums';
import { CarService, succeeded } from '../core/car.service';
import { MsgboxService, carTap, rideTap } from '../core/msgbox.service';
import { OrderStatusEmitterService } from '../core/order-status-emitter.service';
import { orderDetailPage } from '../pages';
import { diffMoment } from './detail-blocks';

const { CONFIRM, WAIT_TAKE, PASSENGER_CANCEL } = ECarOrderStatus;
const refused = reasonOr('订单取消失败');
const notLoaded = '订单详情获取失败，重新获取';

/** Keeps the order up to date while its page is shown and the ride isn't over. */
@Injectable()
export class FollowedOrder {
  private readonly orderId = pageParams(orderDetailPage).orderId;
  private readonly cars = inject(CarService);
  private readonly poll = inject(OrderStatusEmitterService);
  private readonly alerts = inject(AlertsService);
  private readonly msgbox = inject(MsgboxService);
  private readonly prepayment = inject(PrepaymentService);
  /**
   * Covers the question and the action after it, while `calling` and `cancelling` cover only the
   * request, so their overlays don't hide the question.
   */
  private readonly asking = carTap();
  private readonly cancelling = rideTap({ overlay: '取消中...', failure: reasonOr('订单取消失败,请重新操作') });
  private readonly calling = rideTap({ overlay: '呼叫中...', failure: reasonOr('叫车失败，请重新操作') });

  readonly order = new LoadedRecord(() => this.cars.getOrderDetail({ id: this.orderId }), {
    failed: (error) => this.msgbox.log(reasonOr(notLoaded)(error)),
  });
  driver: ShownDriver = {};
  /**
   * The object stays the same and only its field changes, so whoever holds it sees the new status.
   */
  readonly carOrder: ShownStatus = { carOrderStatus: ECarOrderStatus.READY_CALL };
  /** Whether the user can call the driver. Only `orderInit` updates this. */
  isShow = false;

  /**
   * Can run again at any time, for example after a refresh or a refused payment.
   */
  async orderInit(): Promise<void> {
    await this.order.reload();
    const { value: order, error, loading } = this.order;
    // After a failed or unfinished load, the page keeps what it showed, and no poll starts here.
    if (!order || error || loading) return;
    this.show(order);
    // An order without a driver or agents is still shown, but it is reported as not loaded, and
    // `isShow` and the poll stay as they were.
    if (!order.driver || !order.agents) return this.msgbox.log(notLoaded);
    this.isShow = diffMoment(order, this.isShow);
    // In other states, such as a finished or cancelled order, no poll is started.
    if ([CONFIRM, WAIT_TAKE].includes(order.orderStatus) || isWithDriver(order.orderStatus)) this.waitDriver(order);
  }

  leave(): void {
    this.poll.cancelTimer(this.orderId);
  }

  /** Pays for the order, because drivers only get paid orders. */
  async toCall(order: CarOrder): Promise<void> {
    await this.asking.run(async () => {
      if (await this.wantsCar(order)) await this.calling.run(() => this.payInAdvance(order));
    });
  }

  /** Cancels an order that no driver has accepted yet. */
  async toCancel(order: CarOrder): Promise<void> {
    await this.asking.run(async () => {
      if (await this.alerts.confirmCancel(order)) await this.cancelling.run(() => this.cancelOrder(order));
    });
  }

  /**
   * Asks only if a different order is running and this one isn't booked for a later time.
   * Otherwise the answer is yes without a question.
   */
  private async wantsCar(order: CarOrder): Promise<boolean> {
    const { hasRunningOrder, carOrderVm } = await this.cars.getUnfinishedOrder();
    if (!hasRunningOrder || carOrderVm?.id === order.id || bookedTime(order)) return true;
    return this.alerts.confirm('您有一个用车订单正在进行，是否再叫一辆车？');
  }

  /** The user can't pay twice, because all payments for a ride have the same `tradeId`. */
  private async payInAdvance(order: CarOrder): Promise<void> {
    const refusal = await this.prepayment.pay(order.tradeId);
    if (refusal) {
      this.alerts.failure(refusal);
      // Load the order again, because another phone may have paid or closed it.
      return this.orderInit();
    }
    // The poll may have replaced the order during the payment, so the newest one counts and not
    // the one from the tap.
    const shown = this.order.value ?? order;
    // A driver may already have accepted the order. Then the newer status stays.
    if (shown.orderStatus === CONFIRM) this.show({ ...shown, orderStatus: WAIT_TAKE });
  }

  private async cancelOrder(order: CarOrder): Promise<void> {
    // Comes before the request, so that a failure here leaves the order uncancelled.
    await this.poll.failIfAccepted(order);
    const reply = await this.cars.cancelOrder(order);
    // A refused cancellation is reported with the reply's message, and the shown status doesn't
    // change.
    if (!succeeded(reply)) return this.msgbox.log(refused(new Refusal('', reply.message ?? '')));
    this.show({ ...(this.order.value ?? order), orderStatus: PASSENGER_CANCEL });
  }

  /**
   * Removes the handler before it adds it, because `orderInit` can run many times and one change
   * must not be handled twice.
   */
  private waitDriver(order: CarOrder): void {
    this.poll.off(order, this.statusChanged);
    this.poll.on(order, this.statusChanged);
  }

  /**
   * A field and not a method, so that `off` gets the same function as `on` and `this` is kept.
   */
  private readonly statusChanged = (order: CarOrder): void => {
    this.show(order);
    const hint = noDriverHints[order.orderStatus];
    if (hint) this.alerts.agentCancelHint(hint);
  };

  /**
   * `driver` and `carOrder` are derived from the order, so a new order must be set here and not
   * directly in `order.value`.
   */
  private show(order: CarOrder): void {
    this.order.value = order;
    this.driver = driverOf(order);
    this.carOrder.carOrderStatus = order.orderStatus;
  }
}
