import { EModifyStatus } from '@api/model/enums';
import { type AnyTripDetail } from '@models/trip/trip-detail';
import { type TripPlan } from '@models/trip/trip-plan';
import { EPageType, EPlanStatus, ETripType } from '@models/trip/trip.enums';
import { type TimeIn } from '@pages/trip/blocks';
import { inZone } from '@shared/dates';
import { groupsOf, reserveText } from './destination-groups';

const { OUT_TRIP, BACK_TRIP, HOTEL, SUBSIDY } = ETripType;
const day = (date: number) => new Date(Date.UTC(2030, 2, date, 2));
const stay = (reason: string, from: number, to: number) => ({
  reason,
  latestArrivalDateTime: day(from),
  earliestGoBackDateTime: day(to),
});

const plan = (changes: object = {}) =>
  ({
    deptCityCode: 'hz',
    arrivalCityCodes: '["bj","cd","hz"]',
    query: { isRoundTrip: true, destinationPlacesInfo: [stay('展会', 1, 3), stay('验收', 4, 6)] },
    ...changes,
  }) as TripPlan;
const detail = (type: ETripType, index: number | undefined, fields: object = {}) =>
  ({ type, budgetInfo: JSON.stringify({ index }), ...fields }) as AnyTripDetail;

const out = detail(OUT_TRIP, 1, { deptCity: { id: 'bj' }, arrivalCity: 'cd', leaveDate: day(4) });
const hotel = detail(HOTEL, 1, { checkInDate: day(4), checkOutDate: day(6) });
const back = detail(BACK_TRIP, 2, { deptCity: 'cd', arrivalCity: 'hz', leaveDate: day(6) });
const allowance = detail(SUBSIDY, 1);

afterEach(() => vi.useRealTimers());

it('groups items by destination, also after an empty one, and puts all others into a last group', () => {
  const astray = [detail(HOTEL, undefined), detail(HOTEL, 5)];
  expect(groupsOf(plan(), [back, ...astray, allowance, hotel, out])).toEqual([
    { reason: '展会', dates: '03月01日-03月03日', cities: [], details: [] },
    { reason: '验收', dates: '03月04日-03月06日', cities: ['bj', 'cd'], details: [out, hotel, allowance] },
    { reason: '返程', dates: '03月06日', cities: ['cd', 'hz'], details: [back] },
    { title: '其他安排', reason: '', dates: '', cities: [], details: astray },
  ]);
});

it('shows the only city of a trip without an origin', () => {
  const alone = { deptCityCode: '', arrivalCityCodes: ['bj'] };
  expect(groupsOf(plan(alone), [])).toMatchObject([{ reason: '展会', cities: ['bj'] }]);
  expect(groupsOf(plan({ ...alone, arrivalCityCode: 'tj' }), [])).toMatchObject([{ cities: ['tj'] }]);
});

it.each<[string, number, object, number, string]>([
  ['on the day of arrival', 4, {}, EPageType.PLAN, '预订交通 预订住宿 预订交通'],
  ['on the last day', 6, { status: EPlanStatus.EXPIRED }, EPageType.PLAN, '- 预订住宿 预订交通'],
  ['a day later', 7, {}, EPageType.PLAN, '- - -'],
  ['without an origin', 1, { deptCityCode: '' }, EPageType.PLAN, '- 预订住宿 -'],
  ['when cancelled', 1, { status: EPlanStatus.CANCEL }, EPageType.PLAN, '- - -'],
  ['while it is modified', 1, { modifyStatus: EModifyStatus.MODIFYING }, EPageType.PLAN, '- - -'],
  ['once it is replaced', 1, { modifyStatus: EModifyStatus.MODIFIED }, EPageType.PLAN, '- - -'],
  ['among invoices', 1, {}, EPageType.INVOICE, '- - -'],
])('offers the right bookings %s', (_, today, changes, view, texts) => {
  vi.setSystemTime(new Date(Date.UTC(2030, 2, today, 15)));
  expect([out, hotel, back].map((each) => reserveText(each, plan(changes), view) ?? '-').join(' ')).toBe(texts);
});

it('offers bookings abroad until the last day ends in that time zone', () => {
  const timeIn: TimeIn = (_, time) => inZone(time, 'America/New_York');
  const offered = () => [out, hotel].map((each) => reserveText(each, plan(), EPageType.PLAN, timeIn) ?? '-').join(' ');
  // In New York, the journey ends on March 3, the hotel stay on March 5.
  vi.setSystemTime(new Date('2030-03-04T12:00+08:00'));
  expect(offered()).toBe('预订交通 预订住宿');
  vi.setSystemTime(new Date('2030-03-06T12:00+08:00'));
  expect(offered()).toBe('- 预订住宿');
  vi.setSystemTime(new Date('2030-03-06T14:00+08:00'));
  expect(offered()).toBe('- -');
});
