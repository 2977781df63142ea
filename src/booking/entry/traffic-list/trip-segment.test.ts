/*
 * Tests the days, the budget and the failures of `segmentOf`. The helper `open` calls it with a
 * complete journey and a host whose requests succeed, and each case replaces only what it is
 * about. The clock stands at 5 March 2026, so days before that are in the past.
 */
import { type BookingSearchParams } from '../../core/booking-search';
import { EBudgetType } from '../../core/booking.enums';
import { type CurrentUser } from '../../core/host-callbacks';
import { withoutDocument } from '../../core/traveller';
import { type SegmentSource, segmentOf } from './trip-segment';

const userWith = (budgetType: number) => async () => ({ companyInfo: { budgetType } }) as CurrentUser;
/**
 * A function, so the rejected promise arises only when the request is made and not while the cases
 * are being set up.
 */
const fails = () => Promise.reject(new Error('offline'));

function open(params: Partial<BookingSearchParams>, host: Partial<SegmentSource> = {}, date = '2026-03-10') {
  const searchObj = { arriveCity: { id: 'bj', name: '北京' }, date };
  return segmentOf(
    {
      searchObj,
      contact: { name: '', mobile: '' },
      tripId: 'trip',
      detailId: 'item',
      travellerIds: ['lin'],
      ...params,
    },
    {
      getBudgetDetail: async () => ({ type: 'OUTTRIP', detailId: 'item', price: 680 }),
      getCurrentUserInfo: userWith(EBudgetType.DETAIL),
      getTraveller: async (id) => withoutDocument({ id, name: '', mobile: '' }),
      getUserInfo: async (ids) => ids.map((id) => ({ id, name: '', mobile: '' })),
      getAvailableRangeDate: async () => ({ days: 3 }),
      ...host,
    },
  );
}

beforeEach(() => {
  vi.setSystemTime(new Date('2026-03-05T15:00:00+08:00'));
  // `segmentOf` logs a failed request for the user's data, which would otherwise clutter the test
  // output.
  vi.spyOn(console, 'error').mockImplementation(() => {});
});
afterEach(() => void vi.useRealTimers());

// Days in the past become today. For 6 March, three days back would be 3 March, so the range
// starts on 5 March. For 20 February both ends have passed, so only today is left. Zero or fewer
// days give no range.
it.each([
  ['2026-03-10', 3, ['03-07', '03-13']],
  ['2026-03-06', 3, ['03-05', '03-09']],
  ['2026-03-03', 3, ['03-05', '03-06']],
  ['2026-02-20', 3, ['03-05', '03-05']],
  ['2026-03-10', 0, undefined],
  ['2026-03-10', -1, undefined],
])('a journey on %s that may move by %i days can be booked for the days %j', async (date, days, area) => {
  const { dateArea } = await open({}, { getAvailableRangeDate: async () => ({ days }) }, date);
  expect(dateArea && [dateArea.min, dateArea.max].map((day) => day.format('MM-DD'))).toEqual(area);
});

// Without a trip, the budget request is set to fail, so the result 0 also proves that it isn't
// sent.
it.each<[string, Partial<BookingSearchParams>, Partial<SegmentSource>, number | undefined]>([
  ['an item of a trip', {}, {}, 680],
  ['no trip', { tripId: '', detailId: '' }, { getBudgetDetail: fails }, 0],
  ['a company with one budget for the whole trip', {}, { getCurrentUserInfo: userWith(1) }, undefined],
  ["a user whose data couldn't be loaded", {}, { getCurrentUserInfo: fails }, undefined],
])('the page shows the right budget for %s', async (_, params, host, budget) => {
  expect((await open(params, host)).budget).toBe(budget);
});

// The request for the user's data isn't listed, because its failure is caught and only hides the
// budget.
it.each(['getBudgetDetail', 'getTraveller', 'getAvailableRangeDate'])('rejects if %s fails', async (lookup) => {
  await expect(open({}, { [lookup]: fails })).rejects.toThrow('offline');
});
