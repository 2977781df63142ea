/*
 * Tests the rules for trip cards as pure functions, with plain objects in place of full plans and
 * items. The first two tables cover which parts a card shows and how its costs compare with the
 * budget. The other two cover dates, where a fake `timeIn` puts the city `NY` in New York's time
 * zone. One of them also fixes the clock, which `afterEach` releases again.
 */
import { EModifyStatus } from '@api/model/enums';
import { EAuditStatus } from '@models/trip/invoice.enums';
import { type AnyTripDetail } from '@models/trip/trip-detail';
import { type TripPlan } from '@models/trip/trip-plan';
import { EPlanStatus, ETripType } from '@models/trip/trip.enums';
import { inZone } from '@shared/dates';
import { canReserve, cardParts, timeText, totalsOf } from './card-rules';

const { WAIT_RESERVE, RESERVED, COMPLETE, EXPIRED, NO_BUDGET } = EPlanStatus;
const { NORMAL, MODIFYING, MODIFIED } = EModifyStatus;
const { OUT_TRIP, BACK_TRIP, HOTEL } = ETripType;

// The expected text joins the visible parts in a fixed order: state, modification, amount, totals,
// lines. With `isForInvoices` the `oldId` has no effect, and `EAuditStatus.PASS` has no tag, so
// only `reimbursement` remains in the last row.
it.each([
  [false, { status: WAIT_RESERVE, oldId: 'a' }, '待预订 修改已同意 budget lines'],
  [false, { status: WAIT_RESERVE, oldId: 'a', modifyStatus: MODIFYING }, '待预订 修改审批中 budget lines'],
  [false, { status: RESERVED }, '已预订 totals'],
  [false, { status: COMPLETE }, '已完成 totals'],
  [false, { status: EXPIRED }, '已失效 budget'],
  [false, { status: NO_BUDGET }, 'budget'],
  [true, { status: WAIT_RESERVE, auditStatus: EAuditStatus.WAIT_COMMIT, oldId: 'a' }, '待传票 reimbursement'],
  [true, { status: COMPLETE, auditStatus: EAuditStatus.INVOICE_NOT_PASS }, '审核不通过'],
  [true, { status: RESERVED, auditStatus: EAuditStatus.INVOICE_PASS }, '已完成 totals'],
  [true, { status: RESERVED, auditStatus: EAuditStatus.PASS }, 'reimbursement'],
])('for invoices %s, the card of %j shows: %s', (isForInvoices, plan, expected) => {
  // A row's own fields override these, since they are spread later.
  const usual = { auditStatus: EAuditStatus.NO_NEED_AUDIT, modifyStatus: NORMAL };
  const { state, modification, amount, totals, lines } = cardParts({ ...usual, ...plan }, isForInvoices);
  const shown = [state?.text, modification?.text, amount, totals && 'totals', lines && 'lines'];
  expect(shown.filter(Boolean).join(' ')).toBe(expected);
});

// A trip that isn't over has a label for the difference but no amount, hence `undefined` in the
// first row. The row with 911.9 expects exactly 88.1, without stray floating-point digits. Costs
// equal to the budget count as a saving of 0.
it.each([
  [1000, 600, false, ['预订总价(￥) 600', '节省(￥) undefined']],
  [1000, 911.9, true, ['实际支出(￥) 911.9', '节省(￥) 88.1']],
  [500, 500, true, ['实际支出(￥) 500', '节省(￥) 0']],
  [500, 650.5, true, ['实际支出(￥) 650.5', '超支(￥) 150.5']],
])('compares a budget of %d with costs of %d (trip over: %s)', (budget, spent, isOver, expected) => {
  const [, ...figures] = totalsOf(budget, spent, isOver);
  expect(figures.map(({ label, amount }) => `${label} ${amount}`)).toEqual(expected);
});

const timeIn = (city: unknown, time: unknown) => inZone(time as string, city === 'NY' ? 'America/New_York' : null);

// The clock stands at 09:00 on March 5 at UTC+8, which is 20:00 on March 4 in New York. A journey
// at 20:00+08:00 on March 4 leaves at 07:00 New York time that same day, so it can still be booked
// there, though by Chinese time it was yesterday.
it.each<[string, object, EModifyStatus, boolean]>([
  ['a journey of this morning', { type: BACK_TRIP, leaveDate: '2030-03-05T08:00+08:00' }, NORMAL, true],
  ['a journey of last night', { type: BACK_TRIP, leaveDate: '2030-03-04T23:00+08:00' }, NORMAL, false],
  ['a stay that ends today', { type: HOTEL, checkOutDate: '2030-03-05T00:00+08:00' }, NORMAL, true],
  // In New York it is still the evening of March 4.
  ['a stay that ends in New York today', { type: HOTEL, city: 'NY', checkOutDate: '2030-03-04' }, NORMAL, true],
  ['an arrival in New York', { type: OUT_TRIP, arrivalCity: 'NY', leaveDate: '2030-03-04T20:00+08:00' }, NORMAL, true],
  ['a departure from New York', { type: BACK_TRIP, deptCity: 'NY', leaveDate: '2030-03-04T20:00+08:00' }, NORMAL, true],
  ['an item without a date', { type: HOTEL }, NORMAL, false],
  ['an item of a plan under modification', { type: OUT_TRIP, leaveDate: '2030-03-09' }, MODIFYING, false],
  ['an item of a replaced plan', { type: OUT_TRIP, leaveDate: '2030-03-09' }, MODIFIED, false],
])('knows whether %s can be booked', (_, item, modifyStatus, expected) => {
  // Without fake timers, Vitest replaces only the date, and timers keep running normally.
  vi.setSystemTime(new Date('2030-03-05T09:00+08:00'));
  expect(canReserve(item as AnyTripDetail, { modifyStatus }, timeIn)).toBe(expected);
});

afterEach(() => vi.useRealTimers());

it.each([
  [OUT_TRIP, '最晚到达：12月29日 18:00'],
  [BACK_TRIP, '最早离开：12月30日 09:00'],
  [HOTEL, '入住日期：12月29日-12月30日 1晚'],
])('shows the times of an item of kind %i in the time zone of its place', (type, expected) => {
  // At UTC+8 the first time would be 07:00 on December 30, so a missing conversion shows up in the
  // text. Only 15 hours lie between the two, yet the stay counts as one night because the date
  // changes once.
  const [arrival, leaving] = ['2029-12-29T18:00:00-05:00', '2029-12-30T09:00:00-05:00'];
  const stay = { destinationPlace: 'NY', latestArrivalDateTime: arrival, earliestGoBackDateTime: leaving };
  // `index` 0 points to the first entry of `destinationPlacesInfo`. There is no `duringDays`, so
  // the nights have to be counted from the dates.
  const item = { type, city: 'NY', checkInDate: arrival, checkOutDate: leaving, budgetInfo: { index: 0 } };
  const plan = { query: { destinationPlacesInfo: [stay] } };
  expect(timeText(item as never as AnyTripDetail, plan as TripPlan, timeIn)).toBe(expected);
});
