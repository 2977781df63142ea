/*
 * Answers the ride app's requests, from the price estimate through ordering, cancelling, paying
 * and rating to the lists of rides. Handlers that get a ride's id from the app load it through
 * ownRide, which admits the person who ordered it and its passengers. Cancelling, paying and
 * rating then check the ride's status before they change anything. Whole rides are sent through
 * shown, which picks the reply's fields from the stored row. The control route at the end skips
 * the ownership check and sets the status directly.
 */
import { ERR, ERROR_CODE_C } from '@api/errors';
import { settings } from '../../../src/settings';
import { formatDate, HOME_ZONE } from '@shared/dates';
import { ECarOrderStatus } from '../../../src/car/core/car.enums';
import { type Appraisal, type EstimateRequest, type OrderQuery } from '../../../src/car/core/ride-requests';
import { type Context } from '../../access/context';
import { type Database, type Row } from '../../core/database';
import { open, type Routes } from '../../access/operations';
import { type HttpRequest } from '../../core/router';
import { alertingRefusal } from '../../rules/orders/book';
import { cancelRide, cancelTerms, driverLocations, setRideStatus, settle } from '../../rules/rides/course';
import { offersFor } from '../../rules/rides/fleet';
import { bookedRide, checkedEnds, orderRide, type RideRequest, runningRide } from '../../rules/rides/ordering';
import { type Ride, rides } from '../../tables/rides';

type Sent<Body> = HttpRequest<Partial<Body> | undefined>;
type OfRide = Sent<{ id: string }>;
type Times = Partial<Record<'createTime' | 'departAt' | 'striveTime' | 'finishTime', string | number>>;

const { CONFIRM, WAIT_TAKE, WAIT_DRIVER, DRIVER_ARRIVE, DRIVERING, WAIT_PAY, FINISH } = ECarOrderStatus;
const done = { code: 200, status: 'SUCCESS' };
/**
 * Returned, not thrown: the caller has to read status to notice that nothing was done.
 */
const notDone = (message: string) => ({ status: 'FAIL', message });

export default {
  'POST /chengfan-tmc/car/order/estimate-list': (_, { body }: Sent<EstimateRequest>) => offersOf(body),

  'POST /chengfan-tmc/car/order/estimate-price': (_, { body }: Sent<EstimateRequest>) =>
    offersOf(body).find(({ type }) => type === body?.carType)?.agentList ?? [],

  'POST /chengfan-tmc/car/order/create': (context, { body }: Sent<RideRequest>) =>
    shown(context.db, orderRide(context, body ?? {})),

  'POST /chengfan-tmc/car/order/detail': (context, { body }: OfRide) => shown(context.db, ownRide(context, body?.id)),

  'GET /chengfan-tmc/car/order/:id/cancel/confirm': (context, { params }) =>
    cancelTerms(ownRide(context, params['id'])),

  'POST /chengfan-tmc/car/order/cancel': (context, { body }: OfRide) => {
    const ride = ownRide(context, body?.id);
    // Cancelling is possible up to WAIT_DRIVER. Once the driver has arrived, the refusal's text
    // depends on how far the ride has got.
    if (![CONFIRM, WAIT_TAKE, WAIT_DRIVER].includes(ride.status)) throw alertingRefusal(reasonNotCancellable(ride));
    return { ...done, payPrice: cancelRide(context.db, ride) };
  },

  'POST /chengfan-tmc/car/order/pay': (context, { body }: OfRide) => {
    const ride = ownRide(context, body?.id);
    // Paying is possible in WAIT_PAY alone, so a repeated request for a finished ride can't settle
    // it twice.
    if (ride.status !== WAIT_PAY) return notDone(ride.status === FINISH ? '费用已确认，请勿重复操作' : '行程尚未结束');
    try {
      // Settling comes before the change of status. If it throws, the ride stays in WAIT_PAY and
      // can be paid later.
      settle(context.db, ride, ride.price);
    } catch (error) {
      // Refusals with an error code become a FAIL reply with their message; other errors are
      // passed on unchanged.
      if (error instanceof ERROR_CODE_C) return notDone(error.msg);
      throw error;
    }
    setRideStatus(context.db, ride.id, FINISH);
    return done;
  },

  'POST /chengfan-tmc/car/order/comment': (context, { body }: Sent<Appraisal>) => {
    const ride = ownRide(context, body?.id);
    const { score = 0, comment } = body!;
    // A missing score becomes 0 and is refused. The comparison is strict, so 4.5 and the string
    // "5" are refused too.
    if (![1, 2, 3, 4, 5].includes(score)) throw ERR.INVALID_ARGUMENT('score');
    // The comment must be a string, but it may be empty. Exactly 40 characters are still accepted.
    if (typeof comment !== 'string' || comment.length > 40) throw ERR.INVALID_ARGUMENT('comment');
    if (ride.status !== FINISH) return notDone('确认费用后才能评价');
    // A ride is rated once; a second rating is refused and leaves the first one as it was.
    if (ride.appraisal) return notDone('该订单已评价');
    context.db.table(rides).update(ride.id, { appraisal: { score, comment } });
    return done;
  },

  'POST /chengfan-tmc/car/order/self': (context, { body }: Sent<OrderQuery>) => {
    const { db, staff } = context;
    // Pages count from 1: index 2 with size 10 gives the rides at positions 10 to 19. A missing,
    // zero or non-numeric index becomes 1, and such a size becomes 10.
    const [index, size] = [Math.max(Number(body?.index) || 1, 1), Number(body?.size) || 10];
    // Filter 1 keeps the rides the caller ordered, filter 2 those in which the caller is a
    // passenger, and other values keep both. A ride that fits both ways is still listed once,
    // because a single pass tests both conditions.
    const all = db
      .table(rides)
      .find({ order: [['createTime', body?.desc ? 'desc' : 'asc']] })
      .filter(
        (ride) => (body?.filter !== 2 && ride.staffId === staff.id) || (body?.filter !== 1 && isRider(context, ride)),
      );
    // The amount counts the matches before the page is cut out, so the app can tell how many pages
    // there are.
    return {
      amount: all.length,
      carOrderVmlist: all.slice((index - 1) * size, index * size).map((ride) => shown(db, ride)),
    };
  },

  'GET /chengfan-tmc/car/order/self/running': (context) => offered(context.db, runningRide(context)),
  'GET /chengfan-tmc/car/order/self/book': (context) => offered(context.db, bookedRide(context)),

  /** For tests. Without an `id`, changes the newest ride. The ride then keeps this status, unless `goesOn` is true. */
  'POST /_control/ride': open(
    ({ db }, { body }: Sent<{ id: string; status: ECarOrderStatus; goesOn: boolean } & Times>) => {
      // Whatever remains in the body besides these three fields is taken as a time and converted
      // to a Date below.
      const { id, status, goesOn, ...times } = body ?? {};
      const ride = db.table(rides).need(id ?? db.table(rides).find().at(-1)?.id);
      const dates = Object.fromEntries(Object.entries(times).map(([name, time]) => [name, new Date(time)]));
      // Without a status the ride keeps its present one, so a request can change just the times.
      return shown(db, setRideStatus(db, ride.id, status ?? ride.status, { ...dates, isHeld: !goesOn }));
    },
  ),
} satisfies Routes;

function reasonNotCancellable({ status }: Ride): string {
  if (status === DRIVER_ARRIVE) return '司机已到达，不能取消订单';
  return status === DRIVERING ? '行程已开始，不能取消订单' : '该订单已结束或已取消';
}

/**
 * The default lets a request without a body reach checkedEnds, which then decides about the
 * missing ends.
 */
function offersOf(request: Partial<EstimateRequest> = {}) {
  const { from, to } = checkedEnds(request.fromLocation, request.toLocation);
  return offersFor(from, to);
}

/**
 * Passengers are stored with a phone number, not a staff id, so the number identifies them. The
 * company must match as well; an equal number in another company isn't enough.
 */
const isRider = ({ staff }: Context, { companyId, passengers }: Ride) =>
  companyId === staff.companyId && passengers.some(({ phone }) => phone === staff.mobile);

/**
 * Loads a ride for the caller or throws FORBIDDEN. Call it before looking at the status, so that
 * outsiders learn nothing about the ride's progress.
 */
function ownRide(context: Context, id?: string): Row<Ride> {
  const ride = context.db.table(rides).need(id);
  if (ride.staffId !== context.staff.id && !isRider(context, ride)) throw ERR.FORBIDDEN();
  return ride;
}

/**
 * Having no such ride is a normal answer here: hasRunningOrder is false and carOrderVm is
 * undefined.
 */
const offered = (db: Database, ride?: Row<Ride>) => ({ hasRunningOrder: !!ride, carOrderVm: ride && shown(db, ride) });

function shown(db: Database, ride: Row<Ride>) {
  // The fields are listed by name, so a new column of the table isn't sent until it is added here.
  // The ride's staffId and companyId stay out of the reply this way.
  const { id, orderNo, orderType, cityId, from, to, orderLocation, passengers, isInsteadCall, isInsured } = ride;
  const { carType, agents, estimatePrice, price, tradeId, deviceUuid, cancellation } = ride;
  const { createTime, departAt, striveTime, finishTime } = ride;
  return {
    ...{ id, orderNo, orderType, cityId, from, to, orderLocation, passengers, isInsteadCall, isInsured },
    ...{ carType, agents, estimatePrice, price, tradeId, deviceUuid, createTime, departAt, striveTime, finishTime },
    orderStatus: ride.status,
    deviceIp: '127.0.0.1',
    driver: ride.driver ?? {},
    driverLocations: driverLocations(db, ride),
    // This is the customer service's number, so nobody who tries the app calls the police.
    emergencyHelpUrl: ride.status === DRIVERING ? `tel:${settings.customerServicePhone}` : undefined,
    commont: ride.appraisal,
    ...(cancellation && {
      orderCancelTime: formatDate(cancellation.time, 'YYYY-MM-DD HH:mm', HOME_ZONE),
      orderCancelPerson: cancellation.person,
      orderCancelReason: cancellation.reason,
    }),
  };
}
