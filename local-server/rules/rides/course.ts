import { toFen, toYuan } from '@shared/money';
import { type Position } from '../../../src/car/core/car-order';
import { ECarOrderStatus, EOrderType } from '../../../src/car/core/car.enums';
import { type Database, type Row } from '../../core/database';
import { partOf, wayBetween } from '../../maps/ways';
import { trades } from '../../tables/pay';
import { type Ride, rides } from '../../tables/rides';
import { adjustTrade, closeTrade, whenTraded } from '../pay/trades';
import { driverFor, fareOf, hasDrivers } from './fleet';
import { positionOf, spotOf } from './spots';

const {
  CONFIRM,
  PAY_FAILD,
  PASSENGER_CANCEL,
  TIMEOUT,
  WAIT_TAKE,
  WAIT_DRIVER,
  DRIVER_ARRIVE,
  DRIVERING,
  WAIT_PAY,
  FINISH,
} = ECarOrderStatus;

/** How long each state lasts, in seconds: a whole ride takes about a minute. */
const lasts = { call: 8, pickup: 15, boarding: 6, ride: 27, vainCall: 6 * 60 };

whenTraded('ride', {
  paid: (db, { id }) => void enter(db, db.table(rides).first({ tradeId: id })!.id, WAIT_TAKE),
  expired: (db, { id }) => void enter(db, db.table(rides).first({ tradeId: id })!.id, PAY_FAILD),
});

/** Brings a ride into a state, with all that a ride has there, and plans its next step. No money moves. */
export function enter(db: Database, id: string, status: ECarOrderStatus, changes: Partial<Ride> = {}): Row<Ride> {
  const ride = { ...db.table(rides).need(id), status, since: db.clock.now() };
  const entered = db.table(rides).update(id, { ...completed(ride), ...changes });
  const step = entered.isHeld ? undefined : nextStep(entered);
  if (step) {
    db.clock.after(step.after, () => {
      // A record is replaced whenever it changes.
      if (db.table(rides).get(id) !== entered) return;
      if (step.to === TIMEOUT) settle(db, entered, 0);
      enter(db, id, step.to);
    });
  }
  return entered;
}

/** Has the company pay that much for a ride in the end, whatever it has paid in advance. */
export function settle(db: Database, { tradeId, status }: Ride, yuan: number): void {
  if (!tradeId) return;
  const { amount, payment } = db.table(trades).need(tradeId);
  if (status === CONFIRM) closeTrade(db, tradeId);
  else if (payment) adjustTrade(db, tradeId, toFen(yuan) - amount);
}

/** Gives up a ride for its passenger, and tells what that has cost. */
export function cancelRide(db: Database, ride: Row<Ride>): number {
  const { amount } = cancelTerms(ride);
  settle(db, ride, amount);
  const cancellation = { time: new Date(), person: '乘客', reason: '乘客取消' };
  enter(db, ride.id, PASSENGER_CANCEL, { price: amount, cancellation });
  return amount;
}

/** What it costs to cancel now: nothing for three minutes after a driver has taken it, then a share of the estimate. */
export function cancelTerms({ striveTime, estimatePrice }: Ride): { amount: number; proportion: number } {
  const minutes = striveTime ? (Date.now() - striveTime.getTime()) / 60_000 : 0;
  const proportion = minutes < 3 ? 0 : minutes < 10 ? 10 : 20;
  return { amount: toYuan(Math.round((toFen(estimatePrice) * proportion) / 100)), proportion };
}

/** Booked, and no driver is looked for yet. */
export const isBooked = ({ orderType, status }: Ride) => orderType === EOrderType.MAKE_TIME && status === WAIT_TAKE;

/** Where the car was a moment ago, and where it is. It stands a little at each end of a way, so that the app sees it there. */
export function driverLocations(db: Database, { status, since, from, to }: Ride): Position[] {
  const [start, end] = [from, to].map(spotOf);
  const seconds = (db.clock.now() - since) / 1000;
  const along = (way: ReturnType<typeof wayBetween>, leaves: number, arrives: number) =>
    [seconds - 0.2, seconds].map((time) => positionOf(partOf(way, (time - leaves) / (arrives - leaves)).at(-1)!));

  if (status === WAIT_DRIVER)
    return along(wayBetween({ lat: start.lat + 0.007, lng: start.lng - 0.009 }, start), 0, 12);
  if (status === DRIVERING) return along(wayBetween(start, end), 6, lasts.ride - 3);
  if (status === DRIVER_ARRIVE) return [positionOf(start)];
  return status === WAIT_PAY ? [positionOf(end)] : [];
}

function nextStep(ride: Ride): { after: number; to: ECarOrderStatus } | undefined {
  switch (ride.status) {
    case WAIT_TAKE: {
      // The driver of a booked ride sets off so as to be there on time.
      const untilDue = isBooked(ride) ? (ride.departAt!.getTime() - Date.now()) / 1000 - lasts.pickup : 0;
      return ride.agents.some(hasDrivers)
        ? { after: Math.max(untilDue, lasts.call), to: WAIT_DRIVER }
        : { after: Math.max(untilDue, lasts.vainCall), to: TIMEOUT };
    }
    case WAIT_DRIVER:
      return { after: lasts.pickup, to: DRIVER_ARRIVE };
    case DRIVER_ARRIVE:
      return { after: lasts.boarding, to: DRIVERING };
    case DRIVERING:
      return { after: lasts.ride, to: WAIT_PAY };
    default:
      return undefined;
  }
}

/** With a driver and a fare, from the states on that have them. */
function completed(ride: Ride): Ride {
  if (![WAIT_DRIVER, DRIVER_ARRIVE, DRIVERING, WAIT_PAY, FINISH].includes(ride.status)) return ride;
  const agents = [...ride.agents].sort((a, b) => Number(hasDrivers(b)) - Number(hasDrivers(a)));
  const taken = ride.driver ? ride : { ...ride, agents, driver: driverFor(ride), striveTime: new Date() };
  const hasEnded = ride.status === WAIT_PAY || ride.status === FINISH;
  return hasEnded && !ride.finishTime ? { ...taken, price: fareOf(taken), finishTime: new Date() } : taken;
}
