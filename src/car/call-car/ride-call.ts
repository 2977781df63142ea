import { Injectable, inject } from '@angular/core';
import { pageParams } from '@app/navigation';
import { date } from '@shared/dates';
import { reasonOr } from '@shared/error-text';
import { LoadedRecord } from '@shared/loaded-record';
import { AlertsService } from '../core/alerts.service';
import { type CarOrder, type ShownDriver, type ShownStatus, bookedTime, driverOf } from '../core/car-order';
import { type EBusinessCarType, ECarOrderStatus, noDriverHints } from '../core/car.enums';
import { CarService } from '../core/car.service';
import { ConfigService } from '../core/config.service';
import { CurrentGeolocationService } from '../core/current-geolocation.service';
import { type Estimates } from '../core/estimates';
import { rideTap } from '../core/msgbox.service';
import { OrderStatusEmitterService } from '../core/order-status-emitter.service';
import { rideOf } from '../core/ride-requests';
import { isAhead, since } from '../core/times';
import type { AMapComponent } from '../map/a-map.component';
import { callCarPage } from '../pages';
import { PrepaymentService } from './prepayment.service';
import { type RidePanel, panelFor } from './ride-panel';
import { choseOnly } from './ticks';
import { WaitCounter } from './wait-counter';

const { READY_CALL, CONFIRM, WAIT_TAKE, WAIT_DRIVER, DRIVER_ARRIVE, DRIVERING, WAIT_PAY } = ECarOrderStatus;

/** After these milliseconds without a reply, the page no longer knows whether a driver has accepted the order. */
const maxReplyAge = 15_000;

export type RideMap = Pick<AMapComponent, 'addressIcon' | 'setCenter' | 'setView' | 'withCar' | 'locateQuietly'>;

/** The state of one ride, from the offers to the end. The page only displays this state. */
@Injectable()
export class RideCall {
  private readonly params = pageParams(callCarPage);
  private readonly cars = inject(CarService);
  private readonly host = inject(ConfigService);
  private readonly prepayment = inject(PrepaymentService);
  private readonly poll = inject(OrderStatusEmitterService);
  private readonly passengers = inject(CurrentGeolocationService);
  private readonly alerts = inject(AlertsService);
  private readonly calling = rideTap({ overlay: '呼叫中...', failure: reasonOr('叫车失败，请重新操作') });

  /** Undefined until the page's view exists. */
  map?: RideMap;
  /** Undefined until the user has called a car. */
  order = 'order' in this.params ? this.params.order : undefined;
  driver: ShownDriver = this.order ? driverOf(this.order) : {};
  readonly hasRunningOrder = !!this.order;
  readonly ride = 'order' in this.params ? rideOf(this.params.order) : this.params;
  readonly carOrder: ShownStatus = { carOrderStatus: this.order?.orderStatus ?? READY_CALL };
  readonly estimates = new LoadedRecord(() => this.loadEstimates());
  readonly counter = new WaitCounter();
  /** True after the user has tapped 继续等待. Then the page suggests neither more providers nor cancelling. */
  isWating = false;
  /** True while the app asks whether to cancel the order and call more providers, and while it cancels the order. */
  callMoreFlag = false;
  /** When the latest reply about the order arrived. 0 at first, because the page may be opened with an outdated order. */
  private repliedAt = 0;

  get status(): ECarOrderStatus {
    return this.carOrder.carOrderStatus;
  }

  get panel(): RidePanel {
    const providers = this.ride.creatOrderParam.agents.length;
    // At first and after the phone has slept, the page suggests nothing until a reply says that no driver has accepted.
    const seconds = since(this.repliedAt) < maxReplyAge ? this.counter.currentWaitTime : 0;
    return panelFor(this.status, { seconds, isWating: this.isWating, providers });
  }

  /** The future departure time of a booked ride. Until then, the page shows no waiting time. */
  get comesAt(): string | undefined {
    const time = this.order && [WAIT_TAKE, WAIT_DRIVER].includes(this.status) ? bookedTime(this.order) : undefined;
    return isAhead(time) ? time : undefined;
  }

  /** The service's reason, or an empty text. */
  get whyNoOffers(): string {
    return reasonOr('')(this.estimates.error);
  }

  /** A page that was opened for an existing order needs offers only when the user calls a car again. */
  get needsEstimates(): boolean {
    return !this.hasRunningOrder || this.status === READY_CALL;
  }

  enter(): void {
    const { order } = this;
    if (order) this.waitDriver(order, order.orderStatus === WAIT_DRIVER ? order.striveTime : order.createTime);
  }

  /** Doesn't cancel the order. */
  leave(): void {
    this.counter.clearTimer();
    if (this.order) this.poll.cancelTimer(this.order);
    this.map?.withCar((car) => car.removeMarker());
  }

  async initTaxiList(): Promise<void> {
    await this.estimates.reload();
    if (this.hasRunningOrder && this.status === READY_CALL) this.choseCurrentCarTypeAll();
  }

  /** Orders the ticked offers. */
  async call(carType: EBusinessCarType): Promise<void> {
    const request = this.ride.creatOrderParam;
    if (!request.agents.length) return;
    await this.calling.run(async () => {
      Object.assign(request, { carType, appTime: new Date() });
      const { ruleId, limitedPrice } = await this.host.getRule();
      const order = await this.cars.callCar(Object.assign(request, { ruleId, limitedPrice }));
      // Drivers only get paid orders, so the offers stay on the screen until the payment succeeds.
      const refusal = order.orderStatus === CONFIRM && (await this.prepayment.pay(order.tradeId));
      if (refusal) this.alerts.failure(refusal);
      else this.callTaxi(order);
    });
  }

  /** Used after a call that found no driver or was cancelled. */
  cancelCallTaxi(): void {
    this.callMoreFlag = false;
    this.counter.clearTimer();
    this.map?.addressIcon();
  }

  /** Shows the offers again, and ticks all providers of the first ride type. */
  offerAll(): void {
    this.cancelCallTaxi();
    this.choseCurrentCarTypeAll();
    if (this.order) this.poll.cancelTimer(this.order);
    this.order = undefined;
    this.carOrder.carOrderStatus = READY_CALL;
  }

  private async loadEstimates(): Promise<Estimates> {
    const estimates = await this.cars.getBusinessCarList(this.ride.callParam);
    if (!estimates.businessCarList.length) throw new Error('No provider offers this ride');
    return estimates;
  }

  private choseCurrentCarTypeAll(): void {
    const taxiList = this.estimates.value?.businessCarList ?? [];
    choseOnly(taxiList[0]?.children ?? [], taxiList, this.ride.creatOrderParam);
  }

  private callTaxi(order: CarOrder): void {
    // If no driver accepted the previous order, its poll is still running.
    if (this.order) this.poll.cancelTimer(this.order);
    this.callMoreFlag = false;
    this.order = order;
    // The page shows this status immediately, before the first reply of the poll.
    this.carOrder.carOrderStatus = WAIT_TAKE;
    this.map?.setCenter();
    this.waitDriver(order, new Date());
    // If the order needs no advance payment, a driver may already have accepted it, so show its status.
    if (order.orderStatus !== CONFIRM) this.poll.emit(order);
  }

  private waitDriver(order: CarOrder, callTime: Date | string | null | undefined): void {
    const isFollowed = this.poll.on(
      order,
      (news) => this.statusChanged(news),
      (news) => this.carMoved(news),
    );
    if (isFollowed) this.startCounter(order, callTime);
  }

  /** The waiting time of a booked ride doesn't start before the booked time. */
  private startCounter(order: CarOrder, callTime: Date | string | null | undefined): void {
    const booked = bookedTime(order);
    this.counter.waitTime(booked && !date(callTime).isAfter(booked) ? booked : callTime);
  }

  private statusChanged(order: CarOrder): void {
    const [before, status] = [this.status, order.orderStatus];
    this.order = order;
    this.driver = driverOf(order);
    this.carOrder.carOrderStatus = status;

    const hint = noDriverHints[status];
    if (hint)
      return this.callMoreFlag ? this.offerAll() : this.alerts.agentCancelHint(hint, () => this.host.callAgain());

    if (status !== CONFIRM && status !== WAIT_TAKE) this.counter.clearTimer();
    if (status === WAIT_DRIVER) {
      this.setCarPosition(order);
      this.startCounter(order, order.striveTime ?? new Date());
    }
    if (this.callMoreFlag) return;
    if (status === DRIVER_ARRIVE || status === DRIVERING) this.map?.setView();
    if (status === DRIVERING) {
      void this.locatePassenger(order);
      this.map?.withCar((car) => car.removePickupTrail());
    }
    if (status === WAIT_PAY && before !== DRIVERING) this.forgetPickup();
  }

  /** The app was in the background during the whole ride, so the map still shows the car on its way to the user. */
  private forgetPickup(): void {
    this.map?.withCar((car) => {
      car.removePickupTrail();
      car.removeMarker();
    });
    this.map?.addressIcon();
  }

  /**
   * Called before `statusChanged`. So at the first reply after the ride has begun, `this.status` is still the old
   * status, and no line is drawn.
   */
  private carMoved(order: CarOrder): void {
    this.repliedAt = Date.now();
    if (order.orderStatus === WAIT_DRIVER || order.orderStatus === DRIVER_ARRIVE) this.setCarPosition(order);
    const newest = order.driverLocations?.at(-1);
    if (newest && this.status === DRIVERING) this.map?.withCar((car) => car.drawRide(newest));
  }

  private setCarPosition({ driverLocations }: CarOrder): void {
    this.map?.withCar((car) => car.setCarPosition(driverLocations ?? []));
  }

  private async locatePassenger({ id }: CarOrder): Promise<void> {
    const located = await this.map?.locateQuietly();
    if (located?.status !== 'complete') return;
    const { lat, lng } = located.result.position;
    this.passengers.currentGeolocation[id] = { passenger_clat: lat, passenger_clng: lng };
  }
}
