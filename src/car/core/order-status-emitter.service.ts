import { Injectable, inject } from '@angular/core';
import { type CarOrder } from './car-order';
import { ECarOrderStatus, isCancelled } from './car.enums';
import { CarService } from './car.service';
import { CurrentGeolocationService } from './current-geolocation.service';

type OrderListener = (order: CarOrder) => void;

interface Poll {
  /** The record of whoever asked first. It gets each new status. */
  order: CarOrder;
  statusListeners: OrderListener[];
  positionListener?: OrderListener;
  timer?: ReturnType<typeof setInterval>;
  isAsking?: boolean;
}

const interval = 3000;

/** From these states an order does not move on by itself. */
const isSettled = (status: ECarOrderStatus) =>
  isCancelled(status) || status === ECarOrderStatus.WAIT_PAY || status === ECarOrderStatus.FINISH;

/** Follows orders while they run: one poll for each, however many listen. */
@Injectable({ providedIn: 'root' })
export class OrderStatusEmitterService {
  private readonly cars = inject(CarService);
  private readonly passengers = inject(CurrentGeolocationService);
  private readonly polls = new Map<string, Poll>();

  /** `onStatus` hears of each new status. `onPosition` hears of every answer; an order has only its first one. */
  on(order: CarOrder, onStatus: OrderListener, onPosition?: OrderListener): void {
    const poll = this.polls.get(order.id) ?? { order, statusListeners: [] };
    this.polls.set(order.id, poll);
    poll.statusListeners.push(onStatus);
    poll.positionListener ??= onPosition;
    this.startFetch(order.id);
  }

  startFetch(id: string): void {
    const poll = this.polls.get(id);
    if (poll) poll.timer ??= setInterval(() => this.ask(poll), interval);
  }

  off({ id }: CarOrder, onStatus: OrderListener): void {
    const poll = this.polls.get(id);
    if (poll) poll.statusListeners = poll.statusListeners.filter((listener) => listener !== onStatus);
  }

  /** Drops the status listeners. The poll goes on. */
  emptyListners({ id }: CarOrder): void {
    const poll = this.polls.get(id);
    if (poll) poll.statusListeners = [];
  }

  emit(order: CarOrder): void {
    for (const listener of [...(this.polls.get(order.id)?.statusListeners ?? [])]) listener(order);
  }

  emitCarPosition(order: CarOrder): void {
    this.polls.get(order.id)?.positionListener?.(order);
  }

  /** Ends the poll. Its listeners hear nothing more, not even of an answer that is on its way. */
  cancelTimer(order: CarOrder | string): void {
    const id = typeof order === 'string' ? order : order.id;
    clearInterval(this.polls.get(id)?.timer);
    this.polls.delete(id);
  }

  private async ask(poll: Poll): Promise<void> {
    if (poll.isAsking) return;
    const { id } = poll.order;
    const at = this.passengers.currentGeolocation[id];
    const passenger = at && { passengerLatitude: at.passenger_clat, passengerLongitude: at.passenger_clng };
    poll.isAsking = true;
    // After a failure the next tick asks again.
    const answer = await this.cars.getOrderDetail({ id, ...passenger }).catch(() => null);
    poll.isAsking = false;
    if (!answer || this.polls.get(id) !== poll) return;

    this.emitCarPosition(answer);
    if (answer.orderStatus !== poll.order.orderStatus) {
      poll.order.orderStatus = answer.orderStatus;
      this.emit(answer);
    }
    if (isSettled(answer.orderStatus)) this.cancelTimer(id);
  }
}
