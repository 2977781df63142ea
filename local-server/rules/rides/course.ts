import { toFen, toYuan } from '@shared/money';
import { type Position } from '../../../src/car/core/car-order';
import { ECarOrderStatus, EOrderType } from '../../../src/car/core/car.enums';
import { type Database, type Row } from '../../core/database';
import { partOf, wayBetween } from '../../maps/ways';
import { trades } from '../../tables/pay';
import { type Ride, rides } from '../../tables/rides';
import { adjustTrade, closeTrade, onTrade } from '../pay/trades';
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

/** In seconds. A whole ride takes about a minute. */
const durations = { call: 8, pickup: 15, boarding: 6, ride: 27, vainCall: 6 * 60 };

onTrade('ride', {
  paid: (db, { id }) => void setRideStatus(db, db.table(rides).first({ tradeId: id })!.id, WAIT_TAKE),
  expired: (db, { id }) => void setRideStatus(db, db.table(rides).first({ tradeId: id })!.id, PAY_FAILD),
});

/** Also adds the driver and the fare, and plans the next step. Charges nothing. */
export function setRideStatus(
  db: Database,
  id: string,
  status: ECarOrderStatus,
  changes: Partial<Ride> = {},
): Row<Ride> {
  const ride = { ...db.table(rides).need(id), status, since: db.clock.now() };
  const entered = db.table(rides).update(id, { ...withDriverAndFare(ride), ...changes });
  const step = entered.isHeld ? undefined : nextStep(entered);
  if (step) {
    db.clock.after(step.after, () => {
      // Each change replaces the record object. If the current object isn't `entered`, this step is outdated.
      if (db.table(rides).get(id) !== entered) return;
      if (step.to === TIMEOUT) settle(db, entered, 0);
      setRideStatus(db, id, step.to);
    });
  }
  return entered;
}

/** Charges or pays back the difference between a ride's final price and its advance payment. */
export function settle(db: Database, { tradeId, status }: Ride, yuan: number): void {
  if (!tradeId) return;
  const { amount, payment } = db.table(trades).need(tradeId);
  if (status === CONFIRM) closeTrade(db, tradeId);
  else if (payment) adjustTrade(db, tradeId, toFen(yuan) - amount);
}

/** Returns the fee in yuan. */
export function cancelRide(db: Database, ride: Row<Ride>): number {
  const { amount } = cancelTerms(ride);
  settle(db, ride, amount);
  const cancellation = { time: new Date(), person: '乘客', reason: '乘客取消' };
  setRideStatus(db, ride.id, PASSENGER_CANCEL, { price: amount, cancellation });
  return amount;
}

/** Cancelling is free until three minutes after a driver accepts. Later, it costs a share of the estimated price. */
export function cancelTerms({ striveTime, estimatePrice }: Ride): { amount: number; proportion: number } {
  const minutes = striveTime ? (Date.now() - striveTime.getTime()) / 60_000 : 0;
  const proportion = minutes < 3 ? 0 : minutes < 10 ? 10 : 20;
  return { amount: toYuan(Math.round((toFen(estimatePrice) * proportion) / 100)), proportion };
}

/** The ride is booked for later, and the search for a driver hasn't started. */
export const isBooked = ({ orderType, status }: Ride) => orderType === EOrderType.MAKE_TIME && status === WAIT_TAKE;

/**
 * The car's positions a moment ago and now. The car waits for some seconds at each end of its route, so the app can
 * show it there.
 */
export function driverLocations(db: Database, { status, since, from, to }: Ride): Position[] {
  const [start, end] = [from, to].map(spotOf);
  const seconds = (db.clock.now() - since) / 1000;
  const along = (way: ReturnType<typeof wayBetween>, leaves: number, arrives: number) =>
    [seconds - 0.2, seconds].map((time) => positionOf(partOf(way, (time - leaves) / (arrives - leaves)).at(-1)!));

  if (status === WAIT_DRIVER)
    return along(wayBetween({ lat: start.lat + 0.007, lng: start.lng - 0.009 }, start), 0, 12);
  if (status === DRIVERING) return along(wayBetween(start, end), 6, durations.ride - 3);
  if (status === DRIVER_ARRIVE) return [positionOf(start)];
  return status === WAIT_PAY ? [positionOf(end)] : [];
}

function nextStep(ride: Ride): { after: number; to: ECarOrderStatus } | undefined {
  switch (ride.status) {
    case WAIT_TAKE: {
      // The driver of a booked ride starts early enough to arrive on time.
      const untilDue = isBooked(ride) ? (ride.departAt!.getTime() - Date.now()) / 1000 - durations.pickup : 0;
      return ride.agents.some(hasDrivers)
        ? { after: Math.max(untilDue, durations.call), to: WAIT_DRIVER }
        : { after: Math.max(untilDue, durations.vainCall), to: TIMEOUT };
    }
    case WAIT_DRIVER:
      return { after: durations.pickup, to: DRIVER_ARRIVE };
    case DRIVER_ARRIVE:
      return { after: durations.boarding, to: DRIVERING };
    case DRIVERING:
      return { after: durations.ride, to: WAIT_PAY };
    default:
      return undefined;
  }
}

function withDriverAndFare(ride: Ride): Ride {
  if (![WAIT_DRIVER, DRIVER_ARRIVE, DRIVERING, WAIT_PAY, FINISH].includes(ride.status)) return ride;
  const agents = [...ride.agents].sort((a, b) => Number(hasDrivers(b)) - Number(hasDrivers(a)));
  const taken = ride.driver ? ride : { ...ride, agents, driver: driverFor(ride), striveTime: new Date() };
  const hasEnded = ride.status === WAIT_PAY || ride.status === FINISH;
  return hasEnded && !ride.finishTime ? { ...taken, price: fareOf(taken), finishTime: new Date() } : taken;
}
