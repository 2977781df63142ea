import { Injectable, inject } from '@angular/core';
import { Refusal } from '@shared/refusal';
import { withTimeout } from '@shared/timeouts';
import { Work, runDetached } from '@shared/work';
import { type CarOrder } from './car-order';
import { ECarOrderStatus, isCancelled, isWithDriver } from './car.enums';
import { CarService } from './car.service';
import { CurrentGeolocationService } from './current-geolocation.service';
import { wasAlerted } from './http/car.interceptor';

type OrderListener = (order: CarOrder) => void;

interface Follower {
  listener: OrderListener;
  /**
   * The page or the `Tap` task that added the listener. After the page has closed or the task has ended, the listener
   * isn't called.
   */
  work?: Work;
}

interface Poll {
  /** The order object of the first listener. Its `orderStatus` is kept up to date. */
  order: CarOrder;
  followers: Follower[];
  positionFollower?: Follower;
  timer?: ReturnType<typeof setInterval>;
  /** The latest request, until its reply arrives or `replyTimeout` is over. */
  request?: Promise<CarOrder>;
}

const interval = 3000;
/** After these milliseconds without a reply, the next tick sends a new request. */
const replyTimeout = 10_000;

/** Whether the status no longer changes by itself. */
const isSettled = (status: ECarOrderStatus) =>
  isCancelled(status) || status === ECarOrderStatus.WAIT_PAY || status === ECarOrderStatus.FINISH;

const tell = ({ listener, work }: Follower, order: CarOrder) =>
  work ? work.run(() => listener(order)) : listener(order);

/** All listeners of an order share one poll, which stops at the latest when the last of their pages closes. */
@Injectable({ providedIn: 'root' })
export class OrderStatusEmitterService {
  private readonly cars = inject(CarService);
  private readonly passengers = inject(CurrentGeolocationService);
  private readonly polls = new Map<string, Poll>();

  constructor() {
    // The timers of a sleeping phone stand still, so on the user's return the app asks at once. `document.hidden` isn't
    // checked, because some web views report it wrongly.
    const askAll = () => this.polls.forEach((poll) => void this.ask(poll));
    runDetached(() => document.addEventListener('visibilitychange', askAll));
  }

  /**
   * Calls `onStatus` for each new status, and `onPosition` after each reply. If several pages follow an order, only the
   * first page's `onPosition` is called. Returns false if the calling page is already closed.
   */
  on(order: CarOrder, onStatus: OrderListener, onPosition?: OrderListener): boolean {
    const work = Work.current;
    if (work?.isOver) return false;
    const poll: Poll = this.polls.get(order.id) ?? { order, followers: [] };
    this.polls.set(order.id, poll);
    poll.followers.push({ listener: onStatus, work });
    if (onPosition) poll.positionFollower ??= { listener: onPosition, work };
    this.startFetch(order.id);
    return true;
  }

  startFetch(id: string): void {
    const poll = this.polls.get(id);
    if (poll) poll.timer ??= runDetached(() => setInterval(() => poll.request ?? this.ask(poll), interval));
  }

  off({ id }: CarOrder, onStatus: OrderListener): void {
    const poll = this.polls.get(id);
    if (poll) poll.followers = poll.followers.filter(({ listener }) => listener !== onStatus);
  }

  emit(order: CarOrder): void {
    for (const follower of [...(this.polls.get(order.id)?.followers ?? [])]) tell(follower, order);
  }

  emitCarPosition(order: CarOrder): void {
    const follower = this.polls.get(order.id)?.positionFollower;
    if (follower) tell(follower, order);
  }

  /** Stops the poll. Even a reply that is still on its way doesn't reach the listeners. */
  cancelTimer(order: CarOrder | string): void {
    const id = typeof order === 'string' ? order : order.id;
    clearInterval(this.polls.get(id)?.timer);
    this.polls.delete(id);
  }

  /**
   * Call this just before you cancel an order that was waiting for a driver. Throws if a driver has accepted the order
   * in the meantime, because cancelling may then cost money. If the status can't be loaded, the latest known status
   * counts, and cancelling must be free.
   */
  async failIfAccepted({ id }: CarOrder): Promise<void> {
    const order = await withTimeout(this.cars.getOrderDetail({ id }), replyTimeout).catch((error) => {
      // The user has read in an alert that the cancellation has failed.
      if (wasAlerted(error)) throw error;
    });
    if (!order) {
      const { amount } = await this.cars.getCancelRule(id);
      if (amount == null || amount > 0) throw new Refusal('', '取消可能产生费用，订单未取消');
    }
    const poll = this.polls.get(id);
    const latest = order ?? poll?.order;
    if (!latest || !isWithDriver(latest.orderStatus)) return;
    if (order && poll) this.update(poll, order);
    throw new Refusal('', '司机已接单，订单未取消');
  }

  private async ask(poll: Poll): Promise<void> {
    const { id } = poll.order;
    poll.followers = poll.followers.filter(({ work }) => !work?.isOver);
    if (!poll.followers.length) return this.cancelTimer(id);
    const at = this.passengers.currentGeolocation[id];
    const passenger = at && { passengerLatitude: at.passenger_clat, passengerLongitude: at.passenger_clng };
    const request = withTimeout(this.cars.getOrderDetail({ id, ...passenger }), replyTimeout);
    poll.request = request;
    // A failed request is ignored, because the timer soon sends the next one.
    const answer = await request.catch(() => null);
    // A newer reply has arrived, or a newer request was sent.
    if (poll.request !== request) return;
    poll.request = undefined;
    if (answer && this.polls.get(id) === poll) this.update(poll, answer);
  }

  private update(poll: Poll, answer: CarOrder): void {
    poll.request = undefined;
    this.emitCarPosition(answer);
    if (answer.orderStatus !== poll.order.orderStatus) {
      poll.order.orderStatus = answer.orderStatus;
      this.emit(answer);
    }
    if (isSettled(answer.orderStatus)) this.cancelTimer(poll.order);
  }
}
