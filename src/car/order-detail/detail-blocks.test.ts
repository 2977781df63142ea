/*
 * Checks which blocks and which action an order's page gets in each state, and when the driver can
 * still be called. Each row of the two tables is a test of its own.
 */
import { type CarOrder } from '../core/car-order';
import { ECarOrderStatus as Status } from '../core/car.enums';
import { blocksOf, diffMoment } from './detail-blocks';

const commont = { score: 4, comment: '好' };

// The text lists the shown blocks in the order in which `blocksOf` returns them, with the action
// at the end.
it.each<[Status, Partial<CarOrder>, string]>([
  [Status.CONFIRM, { driver: {} }, 'call'],
  [Status.WAIT_TAKE, { price: 0 }, 'cancel'],
  [Status.WAIT_DRIVER, { price: 'NaN' }, 'driver service'],
  [Status.DRIVERING, { commont }, 'driver service'],
  [Status.WAIT_PAY, { price: 23.5 }, 'total driver pay'],
  [Status.FINISH, {}, 'driver appraise'],
  [Status.FINISH, { commont }, 'driver appraisal'],
  [Status.CANCEL, {}, 'driver cancellation'],
  [Status.DRIVER_CANCEL, {}, 'driver cancellation'],
  [Status.PASSENGER_CANCEL, { price: 3 }, 'total'],
  [Status.TIMEOUT, {}, ''],
  [Status.PAY_FAILD, { driver: {} }, ''],
  [Status.CANCEL, { driver: {} }, 'cancellation'],
])('the page of an order in state %i with %j shows "%s"', (orderStatus, more, shown) => {
  // `more` comes after the default driver, so a row with `driver: {}` tests an order whose driver
  // is empty.
  const { action, ...blocks } = blocksOf({ orderStatus, driver: { driverName: '王师傅' }, ...more } as CarOrder);
  // An appraisal is an object and not `true`, but it also gives its name here.
  const names = Object.entries(blocks).map(([name, isShown]) => isShown && name);
  expect([...names, action].filter(Boolean).join(' ')).toBe(shown);
});

it.each([
  [Status.FINISH, 29.9, false, true],
  [Status.FINISH, 30, true, false],
  [Status.FINISH, undefined, false, false],
  [Status.FINISH, undefined, true, true],
  [Status.DRIVER_CANCEL, undefined, true, false],
  [Status.WAIT_PAY, 90, false, true],
])(
  'in state %i, %s minutes after the ride, and with %s as the last result, the user can call the driver: %s',
  (orderStatus, minutes, before, can) => {
    // Holds the clock still, so that 30 minutes are exactly 30 when `diffMoment` reads the time.
    vi.setSystemTime(Date.now());
    // Without minutes, `finishTime` stays undefined, and the result depends on `before` if the
    // ride is finished.
    const finishTime = minutes && new Date(Date.now() - minutes * 60_000).toISOString();
    expect(diffMoment({ orderStatus, finishTime } as CarOrder, before)).toBe(can);
    vi.useRealTimers();
  },
);
