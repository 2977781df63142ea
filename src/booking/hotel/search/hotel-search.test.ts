/*
 * Runs `HotelSearch` against a fake source and checks the requests that it sends and the hotels
 * that its list then holds. `setUp` records the requests and lets a test supply the hotels for a
 * page, the budget, and the rules of the list or the map. Tests change the sort order, the filters
 * or the clock between loads, because much of the behaviour depends on what was loaded before.
 */
import { daysBetween } from '@shared/dates';
import { type HotelListRequest, type HotelSummary } from '../client/hotel';
import { detailParams } from '../detail/detail-params';
import { type CheckedFilter } from '../filter/filter-model';
import { type SearchSubject } from './hotel-request';
import { HotelSearch, type SearchRules, listRules, mapRules, searchKeyword } from './hotel-search';

const landmark = { latitude: 39.9, longitude: 116.4, name: '天安门' };
/**
 * A stay of two nights without a trip, a landmark or a time zone.
 */
const free = { searchObj: { arriveCity: { id: '77', name: '北京' }, inDate: '2031-03-05', outDate: '2031-03-07' } };
const forTrip = { ...free, landmark, tripId: 't', detailId: 'd' };
const byRating = { name: '评分', value: 'rating', sortType: 'desc' } as const;

/**
 * The id defaults to the price, so a list of ids also shows which prices were kept.
 */
const hotel = (value: number | string, hotelId = `${value}`): HotelSummary => ({
  ...{ hotelId, hotelName: hotelId, star: 3 },
  tmcPrice: { price: { value } },
});
/**
 * The page is part of the id, so different pages have no hotel in common.
 */
const many = (count: number, page: number) => Array.from({ length: count }, (_, at) => hotel(300, `${page}-${at}`));
/**
 * Filters get the same `timesTamp` unless a test sets it, and the stable sort then keeps them in
 * the given sequence.
 */
const filter = (type: string, name: string, more = {}): CheckedFilter => ({
  type,
  name,
  flag: true,
  timesTamp: 1,
  ...more,
});
const range = filter('price', '价格', { price: { lowerPrice: 300, upperPrice: 800 } });

type Answer = (page: number, request: HotelListRequest) => HotelSummary[] | null | Promise<HotelSummary[]>;

function setUp(
  answer: Answer,
  { subject = free as SearchSubject, rules = listRules as SearchRules, dayPrice = '' } = {},
) {
  const requests: HotelListRequest[] = [];
  // `getHotelList` looks up `source.answer` at each call, so a test can replace the answer
  // halfway.
  const source = {
    answer,
    getBudget: vi.fn(async () => dayPrice),
    failed: vi.fn(),
    async getHotelList(request: HotelListRequest) {
      requests.push(request);
      return { resultData: await source.answer(request.paginationOption.nowPage, request) };
    },
  };
  const search = new HotelSearch(source, subject, rules);
  const { list } = search;
  const ids = () => list.items.map(({ hotelId }) => hotelId);
  // Empties the record, so a call returns only the pages requested since the previous call.
  const pages = () => requests.splice(0).map(({ paginationOption }) => paginationOption.nowPage);
  return { search, list, source, ids, pages };
}

const lost = () => Promise.reject(new Error('lost'));
/**
 * Shows the conditions as JSON would carry them: dates become texts and NaN becomes null.
 */
const onWire = (search: HotelSearch) => JSON.parse(JSON.stringify(search.request().conditions));

afterEach(() => vi.useRealTimers());
beforeEach(() => {
  // The keyword is stored outside the search, so without this a test could inherit it from the one
  // before.
  searchKeyword.remove();
  vi.spyOn(console, 'error').mockReturnValue();
});

// The map and a landmark without a complete trip preset nothing, yet still sort by location. An
// empty name or a missing latitude means that there is no landmark, and then the sort field is
// empty.
it.each([
  [forTrip, listRules, '推荐排序：距离优先,评分,星级', '推荐排序：距离优先', 'location'],
  [forTrip, mapRules, '推荐排序：距离优先,评分,星级', undefined, 'location'],
  [{ ...forTrip, detailId: '' }, listRules, '距离,评分,星级', undefined, 'location'],
  [{ ...forTrip, landmark: { ...landmark, name: '' } }, listRules, '评分,星级', undefined, ''],
  [{ ...free, landmark: { ...landmark, latitude: null } }, listRules, '评分,星级', undefined, ''],
])('offers the sort orders for a trip and its landmark (%#)', (subject, rules, names, chosen, sortField) => {
  const { search } = setUp(() => [], { subject, rules });
  expect(search.sortDefaultList.map(({ name }) => name).join()).toBe(names);
  expect(search.sortSelected?.name).toBe(chosen);
  expect(search.request().sortOption.sortField).toBe(sortField);
});

it('sends the conditions of all filters; the map leaves out areas and the keyword', async () => {
  // '双床' is listed before '大床' but has the later `timesTamp`. Sorting puts it last, and the last
  // filter for beds wins.
  const all = [
    ...[filter('hotelStar', '四星', { id: '4' }), filter('score', '不限'), filter('trains', '北京南站', { id: 7701 })],
    ...[
      filter('bed', '双床', { timesTamp: 3 }),
      filter('bed', '大床'),
      filter('lowBrand', '甲'),
      filter('lowBrand', '乙'),
    ],
    ...[filter('keyword', '云栖'), range],
  ];
  // The source repeats the same twenty hotels for any page. None of them passes `range`, as 300
  // equals its lower limit, and loading ends because the second page has no new hotel.
  const [list, map] = [listRules, mapRules].map((rules) => setUp(() => many(20, 1), { rules }).search);
  const { fromDate, toDate, ...bare } = onWire(list);
  expect([fromDate, toDate]).toEqual([
    new Date('2031-03-05T00:00:00+08:00').toJSON(),
    new Date('2031-03-07T00:00:00+08:00').toJSON(),
  ]);
  const searchObj = { ...free.searchObj, arriveCity: { id: '3', name: '纽约', timezone: 'America/New_York' } };
  const abroad = onWire(setUp(() => [], { subject: { searchObj } }).search);
  // New York is five hours behind UTC in early March, so midnight there is 05:00 UTC.
  expect([abroad.fromDate, abroad.toDate]).toEqual(['2031-03-05T05:00:00.000Z', '2031-03-07T05:00:00.000Z']);
  expect(bare).toEqual({ placeId: '77', keywords: '', companyId: '', locationLongitude: null, locationLatitude: null });

  for (const search of [list, map]) await search.filterDone({ flag: true, filter: all });
  const asked = { ...bare, fromDate, toDate, star: 4, bedType: ['双床'], hotelBrand: ['甲', '乙'] };
  // The area '7701' replaces the city '77'. The map below keeps the city, and its `unset` values
  // remain where no filter has replaced them.
  expect(onWire(list)).toEqual({ ...asked, placeId: '7701', hotelName: '云栖' });
  expect(onWire(map)).toEqual({ ...asked, hotelName: '', rating: 0, distance: 0 });

  // `deleteFilter` compares by identity, so this has to be the same object that was passed in.
  // Without the area, `placeId` falls back to '77'.
  await list.deleteFilter(all[2]);
  expect(onWire(list)).toEqual({ ...asked, hotelName: '云栖' });
});

it('keeps the last keyword when other filters change, until the user removes it or resets all filters', async () => {
  const { search } = setUp(() => many(20, 1));
  const chips = () => search.checkedFilters.map(({ name }) => name).join();
  // A minute in the future, so this filter sorts after the keyword however fast the test runs.
  const later = { flag: true, filter: [filter('bed', '大床', { timesTamp: Date.now() + 60_000 })] };
  await search.searchFor('云');
  await search.filterDone(later);
  // Renames the keyword that is already checked, which keeps its old `timesTamp` and so its place
  // before '大床'.
  await search.searchFor('云栖');
  expect(chips()).toBe('云栖,大床');

  // Removes the stored keyword too. Otherwise the next `filterDone` would bring it back.
  await search.deleteFilter(search.checkedFilters[0]);
  await search.filterDone(later);
  expect(chips()).toBe('大床');

  await search.searchFor('云');
  // With `flag` false the filters that come along are ignored, so `range` isn't applied either.
  await search.filterDone({ flag: false, filter: [range] });
  expect([chips(), searchKeyword.get()]).toEqual(['', undefined]);
});

it('sorted by distance, hides hotels above the budget until the user wants to see them', async () => {
  // Pages 1 and 2 each have one hotel just below the budget of 333.33… and one just above it. Page
  // 3 is empty and ends the list.
  const answer: Answer = (page) => (page < 3 ? [hotel('333.33', `fits${page}`), hotel(333.34, `above${page}`)] : []);
  const { search, list, ids } = setUp(answer, { subject: forTrip, dayPrice: '333.3333333333333' });
  const toTheEnd = async () => {
    while (list.hasMore) await list.more();
  };
  await list.reload();
  // 'above1' is already hidden here, but the count stays 0 while there are more pages.
  expect([ids(), search.countAboveBudget]).toEqual([['fits1'], 0]);
  await toTheEnd();
  expect([ids(), search.countAboveBudget]).toEqual([['fits1', 'fits2'], 2]);
  // The hidden hotels are added at the end and not put back into their places. The reload below
  // hides them again.
  list.showAll();
  expect([ids(), search.countAboveBudget]).toEqual([['fits1', 'fits2', 'above1', 'above2'], 0]);

  await list.reload();
  expect(ids()).toEqual(['fits1']);
  // Sorted by rating, the search doesn't ask for the budget, so nothing is hidden and the hotels
  // keep the sequence of the source.
  await search.getSort(byRating);
  await toTheEnd();
  expect([ids(), search.countAboveBudget]).toEqual([['fits1', 'above1', 'fits2', 'above2'], 0]);
});

// None of these texts gives a number above 0, so no hotel counts as too expensive.
it.each(['', '0', 'NaN'])('shows all hotels if the budget is "%s"', async (dayPrice) => {
  const { list, ids } = setUp(() => [hotel(300)], { subject: forTrip, dayPrice });
  await list.reload();
  expect(ids()).toEqual(['300']);
});

it('requests the budget and the hotels at the same time, and shows no hotels before both have loaded', async () => {
  const { list, source, pages } = setUp(() => many(20, 1), { subject: forTrip });
  // Only the first request for the budget fails. The hotels were requested all the same, and
  // `retry` asks for both again.
  source.getBudget.mockImplementationOnce(lost);
  await list.reload();
  expect([pages(), list.state]).toEqual([[1], 'failed']);
  await list.retry();
  expect([pages(), list.state]).toEqual([[1], 'filled']);
});

// 300 and 800 equal the limits and are left out. The map also puts the most expensive hotel first.
it.each([
  [listRules, ['301', '799']],
  [mapRules, ['799', '301']],
])('shows only hotels between the two prices, also after a refresh (%#)', async (rules, kept) => {
  const { search, list, ids } = setUp(() => [hotel(300), hotel('301'), hotel(799), hotel(800)], { rules });
  await search.getFilterData([range], false);
  expect(ids()).toEqual(kept);
  await list.reload();
  await list.more();
  expect(ids()).toEqual(kept);
});

it('treats the price "¥1500+" as no upper limit', async () => {
  const { search, ids } = setUp(() => [hotel(300), hotel(301), hotel(1500), hotel('2800.5')]);
  // An upper limit of 1500 is dropped, so 1500 itself and 2800.5 stay. The lower limit still
  // leaves out 300.
  await search.getFilterData([{ ...range, price: { lowerPrice: 300, upperPrice: 1500 } }], false);
  expect(ids()).toEqual(['301', '1500', '2800.5']);
});

it('keeps its message during a refresh, and shows a failure if the refresh fails', async () => {
  const { search, list, source } = setUp((page) => (page === 1 ? [hotel(900)] : []), {
    subject: forTrip,
    dayPrice: '600',
  });
  await list.reload();
  source.answer = lost;
  const pull = list.reload();
  // The refresh has started but not finished, so the count still comes from the first load, where
  // 900 was above 600.
  expect(search.countAboveBudget).toBe(1);
  await pull;
  expect([search.countAboveBudget, list.state]).toEqual([0, 'failed']);
});

it('loads more pages until a hotel matches, and stops after a page without new hotels', async () => {
  // Pages 1 and 2 cost 100 and don't match; from page 3 on the price is 400. Page 5 repeats the id
  // '4', so it has no new hotel and ends the list.
  const { search, list, ids, pages } = setUp((page) => [hotel(page < 3 ? 100 : 400, `${Math.min(page, 4)}`)]);
  await search.getFilterData([range], false);
  expect([pages(), ids(), list.state]).toEqual([[1, 2, 3], ['3'], 'filled']);
  await list.more();
  await list.more();
  // Sends no request, because page 5 has already ended the list.
  await list.more();
  expect([pages(), ids(), list.hasMore]).toEqual([[4, 5], ['3', '4'], false]);
});

it('after midnight, a reload and an opened hotel leave out the past night, but further pages do not', async () => {
  const at = (time: string) => vi.setSystemTime(new Date(time));
  // A copy, because the search moves `inDate` in the object that it is given.
  const searchObj = { ...free.searchObj };
  const nights: number[] = [];
  const answer: Answer = (page, { conditions: { fromDate, toDate } }) => {
    nights.push(daysBetween(fromDate, toDate));
    return [hotel(300, `${page}`)];
  };
  const { search, list } = setUp(answer, { subject: { searchObj } });
  at('2031-03-05T23:59:00+08:00');
  await list.reload();
  at('2031-03-06T00:01:00+08:00');
  await list.more();
  const booking = { searchObj, contact: { name: '', mobile: '' }, defaultTime: {} };
  expect(detailParams(booking, '1').hotelObj.fromDate).toBe('2031-03-06');
  await list.reload();
  // Requests nothing, as the stay is the one that was last requested. The nights are therefore 2
  // for the first load, 2 for the further page and 1 for the reload.
  await search.followStay();
  expect([nights, searchObj.inDate]).toEqual([[2, 2, 1], '2031-03-06']);
});

it('ignores pages that were requested with the old sort order', async () => {
  let arrive!: (hotels: HotelSummary[]) => void;
  // Unsorted, page 1 answers at once, while page 2 waits until the test calls `arrive`. Sorted
  // requests get hotel 1.
  const { search, list, ids, pages } = setUp((page, { sortOption }) =>
    sortOption.sortField ? [hotel(1)] : page === 1 ? [hotel(2)] : new Promise((resolve) => (arrive = resolve)),
  );
  await list.reload();
  const more = list.more();
  // The request goes out only after an `await` in the search, so `arrive` isn't set as soon as
  // `more` returns.
  await vi.waitFor(() => expect(arrive).toBeDefined());
  await search.getSort(byRating);
  // The order is already chosen, so this sends no further request.
  await search.getSort(byRating);
  arrive([hotel(3)]);
  await more;
  expect([pages(), ids()]).toEqual([[1, 2, 1], ['1']]);
});

it("keeps the map's hotels if a request fails, and loads at least twenty", async () => {
  // Pages of seven hotels give 7, 14 and then 21, so three pages are needed to reach twenty.
  const { search, list, source, ids, pages } = setUp((page) => many(7, page), { rules: mapRules });
  await search.filterDone({ flag: true, filter: [] });
  source.answer = lost;
  await search.getSort(byRating);
  // The new sort order asks for page 1 once and fails. The 21 old hotels stay, and the source is
  // told of the failure once.
  expect([pages(), ids().length, source.failed.mock.calls.length]).toEqual([[1, 2, 3, 1], 21, 1]);
  expect(list.error).toBeDefined();
});
