import { type HotelListRequest, type HotelSummary } from '../client/hotel';
import { type CheckedFilter } from '../filter/filter-model';
import { type SearchSubject } from './hotel-request';
import { HotelSearch, type SearchRules, listRules, mapRules, searchKeyword } from './hotel-search';

const landmark = { latitude: 39.9, longitude: 116.4, name: '天安门' };
const free = { searchObj: { arriveCity: { id: '77', name: '北京' }, inDate: '2031-03-05', outDate: '2031-03-07' } };
const forTrip = { ...free, landmark, tripId: 't', detailId: 'd' };
const byRating = { name: '评分', value: 'rating', sortType: 'desc' } as const;

const hotel = (value: number | string, hotelId = `${value}`): HotelSummary => ({
  ...{ hotelId, hotelName: hotelId, star: 3 },
  tmcPrice: { price: { value } },
});
const many = (count: number, page: number) => Array.from({ length: count }, (_, at) => hotel(300, `${page}-${at}`));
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
  const source = {
    answer,
    prepare: vi.fn(async () => ({ dayPrice })),
    failed: vi.fn(),
    async getHotelList(request: HotelListRequest) {
      requests.push(request);
      return { resultData: await source.answer(request.paginationOption.nowPage, request) };
    },
  };
  const search = new HotelSearch(source, subject, rules);
  const ids = () => search.hotelList.map(({ hotelId }) => hotelId);
  const pages = () => requests.splice(0).map(({ paginationOption }) => paginationOption.nowPage);
  return { search, source, ids, pages };
}

const lost = () => Promise.reject(new Error('lost'));
const onWire = (search: HotelSearch) => JSON.parse(JSON.stringify(search.request().conditions));

beforeEach(() => {
  searchKeyword.remove();
  vi.spyOn(console, 'error').mockReturnValue();
});

it.each([
  [forTrip, listRules, '推荐排序：距离优先,评分,星级', '推荐排序：距离优先', 'location'],
  [forTrip, mapRules, '推荐排序：距离优先,评分,星级', undefined, 'location'],
  [{ ...forTrip, detailId: '' }, listRules, '距离,评分,星级', undefined, 'location'],
  [{ ...forTrip, landmark: { ...landmark, name: '' } }, listRules, '评分,星级', undefined, ''],
  [{ ...free, landmark: { ...landmark, latitude: null } }, listRules, '评分,星级', undefined, ''],
])('offers the sorts that fit trip and landmark (%#)', (subject, rules, names, chosen, sortField) => {
  const { search } = setUp(() => [], { subject, rules });
  expect(search.sortDefaultList.map(({ name }) => name).join()).toBe(names);
  expect(search.sortSelected?.name).toBe(chosen);
  expect(search.request().sortOption.sortField).toBe(sortField);
});

it('sends what the filters ask for; the map leaves out areas and keyword', async () => {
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
  const [list, map] = [listRules, mapRules].map((rules) => setUp(() => many(20, 1), { rules }).search);
  const { fromDate, toDate, ...bare } = onWire(list);
  expect([fromDate, toDate]).toEqual([
    new Date('2031-03-05T00:00:00+08:00').toJSON(),
    new Date('2031-03-07T00:00:00+08:00').toJSON(),
  ]);
  const searchObj = { ...free.searchObj, arriveCity: { id: '3', name: '纽约', timezone: 'America/New_York' } };
  const abroad = onWire(setUp(() => [], { subject: { searchObj } }).search);
  expect([abroad.fromDate, abroad.toDate]).toEqual(['2031-03-05T05:00:00.000Z', '2031-03-07T05:00:00.000Z']);
  expect(bare).toEqual({ placeId: '77', keywords: '', companyId: '', locationLongitude: null, locationLatitude: null });

  for (const search of [list, map]) await search.filterDone({ flag: true, filter: all });
  const asked = { ...bare, fromDate, toDate, star: 4, bedType: ['双床'], hotelBrand: ['甲', '乙'] };
  expect(onWire(list)).toEqual({ ...asked, placeId: '7701', hotelName: '云栖' });
  expect(onWire(map)).toEqual({ ...asked, hotelName: '', rating: 0, distance: 0 });

  await list.deleteFilter(all[2]);
  expect(onWire(list)).toEqual({ ...asked, hotelName: '云栖' });
});

it('keeps one keyword through the filter panel, until its chip goes or all is reset', async () => {
  const { search } = setUp(() => many(20, 1));
  const chips = () => search.checkedFilters.map(({ name }) => name).join();
  const later = { flag: true, filter: [filter('bed', '大床', { timesTamp: Date.now() + 60_000 })] };
  await search.searchFor('云');
  await search.filterDone(later);
  await search.searchFor('云栖');
  expect(chips()).toBe('云栖,大床');

  await search.deleteFilter(search.checkedFilters[0]);
  await search.filterDone(later);
  expect(chips()).toBe('大床');

  await search.searchFor('云');
  await search.filterDone({ flag: false, filter: [range] });
  expect([chips(), searchKeyword.get()]).toEqual(['', undefined]);
});

it('keeps to the budget only in loads that are sorted by distance', async () => {
  const answer: Answer = (page) => (page === 1 ? [hotel('333.33'), hotel(333.34), ...many(19, 1)] : [hotel(900)]);
  const { search, ids } = setUp(answer, { subject: forTrip, dayPrice: '333.3333333333333' });
  await search.start();
  await search.more();
  expect(ids().filter((id) => !id.startsWith('1-'))).toEqual(['333.33', '900']);
  await search.refresh();
  expect(ids()).toContain('333.34');
  await search.getSort(byRating);
  expect(ids()).toContain('333.34');
});

it.each([
  [listRules, ['301', '799']],
  [mapRules, ['799', '301']],
])('keeps the prices between the bounds, also after a refresh (%#)', async (rules, kept) => {
  const { search, ids } = setUp(() => [hotel(300), hotel('301'), hotel(799), hotel(800)], { rules });
  await search.getFilterData([range], false);
  expect(ids()).toEqual(kept);
  await search.refresh();
  await search.more();
  expect(ids()).toEqual(kept);
});

describe('the top-up', () => {
  it('goes on until there are twenty hotels, and scrolling goes on from there', async () => {
    const { search, ids, pages } = setUp((page) => many(7, page));
    await search.start();
    await search.more();
    expect(pages()).toEqual([1, 2, 3, 4]);
    expect(ids().filter((id) => id.endsWith('-0'))).toEqual(['1-0', '2-0', '3-0', '4-0']);
    await search.getSort(byRating);
    await search.getSort(byRating);
    expect(pages()).toEqual([1]);
  });

  it('ends with the twentieth page, as when there is no budget', async () => {
    const { search, pages } = setUp((page) => many(30, page), { subject: forTrip, dayPrice: '0' });
    await search.start();
    expect([pages().length, search.state]).toEqual([20, 'empty']);
  });

  it('stops at a page that fails, and goes on with that one', async () => {
    const { search, source, ids, pages } = setUp((page) => (page === 2 ? lost() : many(7, page)));
    await search.start();
    expect([pages(), ids().length, search.state]).toEqual([[1, 2], 7, 'failed']);
    source.answer = (page) => many(7, page);
    await search.retry!();
    expect([pages(), ids().length, search.state]).toEqual([[2, 3], 21, 'filled']);
  });

  it('is dropped for another sort', async () => {
    let arrive!: (hotels: HotelSummary[]) => void;
    const { search, ids, pages } = setUp((page, { sortOption }) =>
      sortOption.sortField ? [hotel(1)] : page === 1 ? [hotel(2)] : new Promise((resolve) => (arrive = resolve)),
    );
    const start = search.start();
    await vi.waitFor(() => expect(arrive).toBeDefined());
    await search.getSort(byRating);
    arrive([hotel(3)]);
    await start;
    expect([pages(), ids()]).toEqual([[1, 2, 1], ['1']]);
  });
});

it('asks for no hotels until the start has succeeded', async () => {
  const { search, source, pages } = setUp(() => many(20, 1));
  source.prepare.mockImplementationOnce(lost);
  await search.start();
  await search.more();
  expect([pages(), search.state]).toEqual([[], 'failed']);
  await search.retry!();
  expect([pages(), search.state]).toEqual([[1], 'filled']);
});

it('keeps its hotels when scrolling or a refresh fails, skips no page, and empties with an empty reply', async () => {
  const { search, source, ids, pages } = setUp((page) => many(20, page));
  await search.start();
  source.answer = lost;
  await search.more();
  await search.refresh();
  expect([source.failed.mock.calls.length, ids().length, search.state]).toEqual([2, 20, 'filled']);

  source.answer = () => null;
  await search.more();
  await search.more();
  await search.refresh();
  expect([pages(), search.state]).toEqual([[1, 2, 1, 2, 3, 1], 'empty']);
});

it("leaves the map's hotels where a load fails, and tops nothing up there", async () => {
  const { search, source, ids, pages } = setUp(() => [hotel(1)], { rules: mapRules });
  await search.filterDone({ flag: true, filter: [] });
  source.answer = lost;
  await search.getSort(byRating);
  expect([pages(), ids()]).toEqual([[1, 1], ['1']]);
});
