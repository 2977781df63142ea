/*
 * Checks a wish for a ride, opens the trade for its advance payment and stores the ride as
 * `CONFIRM`. All refusals come before the first change, so a refused wish neither cancels an
 * earlier ride nor opens a trade. From then on, the trade handlers in `course.ts` find the ride by
 * its `tradeId` and move it on. The queries for the current and the next booked ride share one
 * list, which leaves out rides called for someone else.
 */
import { ERR } from '@api/errors';
import { date, formatDate, HOME_ZONE } from '@shared/dates';
import { toFen } from '@shared/money';
import { randomInt } from 'node:crypto';
import { type Position, type RidePlace } from '../../../src/car/core/car-order';
import { ECarOrderStatus, EOrderType, isWithDriver } from '../../../src/car/core/car.enums';
import { type OrderRequest } from '../../../src/car/core/ride-requests';
import { type Context } from '../../access/context';
import { type Row } from '../../core/database';
import { metresBetween } from '../../maps/ways';
import { ridePolicies } from '../../tables/ride-policies';
import { type Ride, rides } from '../../tables/rides';
import { alertingRefusal } from '../orders/book';
import { openTrade } from '../pay/trades';
import { cancelRide, isBooked } from './course';
import { pricesOf } from './fleet';
import { spotOf } from './spots';

const { CONFIRM, WAIT_TAKE, WAIT_PAY } = ECarOrderStatus;
/**
 * In metres.
 */
const longestRide = 200_000;

/** The conversion to snake_case and back changes `deviceUUID` to `deviceUuid`. */
export type RideRequest = Partial<Omit<OrderRequest, 'deviceUUID'>> & { deviceUuid?: string };

/** The new ride waits for its advance payment. The app's price estimate is ignored. */
export function orderRide(context: Context, wish: RideRequest): Row<Ride> {
  const { db, staff } = context;
  // The cast checks nothing. An unknown car type is refused below because it has no prices.
  const route = {
    ...checkedEnds(wish.from, wish.to),
    carType: wish.carType as Ride['carType'],
    agents: listOf(wish.agents),
  };
  const prices = pricesOf(route);
  // A missing or non-text name or phone becomes '', which the check below refuses.
  const passengers = listOf(wish.passengers).map((each) => ({ name: textOf(each?.name), phone: textOf(each?.phone) }));
  const isForLater = wish.orderType === EOrderType.MAKE_TIME;
  const departAt = date(textOf(wish.departAt));
  // If three agents are wanted but only two offer the car type, there are two prices and the order
  // is refused. The first condition is for an empty list of agents, where both lengths are 0.
  if (!prices.length || prices.length < route.agents.length) throw ERR.INVALID_ARGUMENT('agents');
  if (!passengers.length || passengers.some(({ name, phone }) => !name || !phone))
    throw ERR.INVALID_ARGUMENT('passengers');
  // Without a policy the status is undefined, so that is refused, too.
  if (db.table(ridePolicies).get(staff.ridePolicyId)?.status !== 1) throw alertingRefusal('您没有可用的用车制度');
  if (isForLater && !departAt.isAfter(Date.now())) throw alertingRefusal('预约时间已过，请重新选择');
  // Only a ride for now, for the user, is blocked by a running one. Bookings and rides for others
  // may overlap with it.
  if (!isForLater && !wish.isInsteadCall && runningRide(context))
    throw alertingRefusal('您有未完成的用车订单，请先处理');
  // The dearest of the wanted agents sets the advance payment. With prices of 32 and 30.1 it is 32
  // yuan, and `settle` later evens out the difference from the final price.
  const estimatePrice = Math.max(...prices);
  // A limit of 0 or none means that there is no limit.
  if (staff.carLimit && estimatePrice > staff.carLimit)
    throw alertingRefusal(`预估费用超出用车限额${staff.carLimit}元，请重新选择`);
  const orderType = isForLater ? EOrderType.MAKE_TIME : EOrderType.NOW;
  // Cancels earlier rides that weren't paid. Otherwise, two cars could come for one passenger.
  if (!wish.isInsteadCall) {
    // An unpaid booking survives an order for now, and the reverse, because only rides of the same
    // order type are cancelled. As no driver has accepted them, this is free and just closes their
    // trades.
    for (const ride of ownRides(context)) {
      if (ride.status === CONFIRM && ride.orderType === orderType) cancelRide(db, ride);
    }
  }

  // The trade comes first because the ride stores its id.
  const trade = openTrade(db, {
    purpose: 'ride',
    subject: '用车',
    payers: [staff.id],
    amount: toFen(estimatePrice),
    persons: 1,
  });
  // `CONFIRM` has no timed next step, so the ride stays there until it is paid, expires or is
  // cancelled. `departAt` must be set for every booking, since `nextStep` computes the start of
  // the driver from it.
  return db.table(rides).create({
    ...route,
    staffId: staff.id,
    companyId: staff.companyId,
    orderNo: `${formatDate(Date.now(), 'YYYYMMDDHHmm', HOME_ZONE)}${randomInt(1000, 10_000)}`,
    status: CONFIRM,
    since: db.clock.now(),
    orderType,
    cityId: textOf(wish.cityId),
    orderLocation: {
      longitude: Number(wish.orderLocation?.longitude) || 0,
      latitude: Number(wish.orderLocation?.latitude) || 0,
    },
    passengers,
    isInsteadCall: wish.isInsteadCall === true,
    isInsured: wish.isInsured === true,
    deviceUuid: textOf(wish.deviceUuid),
    estimatePrice,
    price: 0,
    tradeId: trade.id,
    createTime: new Date(),
    departAt: isForLater ? departAt.toDate() : undefined,
  });
}

/** The user's current ride, from its advance payment until its fare is confirmed. */
export function runningRide(context: Context): Row<Ride> | undefined {
  // A booked ride counts only once its status moves past `WAIT_TAKE`, so until then it doesn't
  // block an order for now.
  return ownRides(context).find(
    (ride) => isWithDriver(ride.status) || ride.status === WAIT_PAY || (ride.status === WAIT_TAKE && !isBooked(ride)),
  );
}

/** The next ride that the user has booked for later. */
export function bookedRide(context: Context): Row<Ride> | undefined {
  // `ownRides` sorts by departure, so the first match is the earliest.
  return ownRides(context).find(isBooked);
}

/**
 * Throws if either end has no valid position or if they are more than 200 km apart.
 */
export function checkedEnds(start: RidePlace | undefined, end: RidePlace | undefined): Pick<Ride, 'from' | 'to'> {
  const [from, to] = [start, end].map((place) => ({
    displayName: textOf(place?.displayName),
    address: textOf(place?.address),
    ...checkedPosition(place?.latitude, place?.longitude),
  }));
  if (metresBetween(spotOf(from), spotOf(to)) > longestRide) throw alertingRefusal('起点与终点相距过远，请重新选择');
  return { from, to };
}

export function checkedPosition(lat: unknown, lng: unknown): Position {
  // `Number(null)` and `Number([])` are 0, which would pass as a real coordinate. Objects
  // therefore become NaN.
  const [latitude, longitude] = [lat, lng].map((value) => (typeof value === 'object' ? NaN : Number(value)));
  // Written as a negation because comparisons with NaN are false. `latitude > 90` would let NaN
  // through.
  if (!(Math.abs(latitude) <= 90 && Math.abs(longitude) <= 180)) throw ERR.INVALID_ARGUMENT('location');
  return { latitude, longitude };
}

const ownRides = ({ db, staff }: Context) =>
  db.table(rides).find({ where: { staffId: staff.id, isInsteadCall: false }, order: [['departAt', 'asc']] });

/**
 * Request fields may have any type at run time, whatever `RideRequest` declares.
 */
const textOf = (value: unknown) => (typeof value === 'string' ? value : '');
const listOf = <T>(value: T[] | undefined) => (Array.isArray(value) ? value : []);
