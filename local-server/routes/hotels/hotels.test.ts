/*
 * Tests the hotel routes through `callRoute`, from the search and the details of a hotel to
 * booking, paying and cancelling. The small helpers at the top build the requests and pull rates
 * and prices out of the replies, and most expectations compare one route's reply with another's
 * instead of with fixed values. All tests share one database and its clock, so orders made and
 * time advanced in one test remain for the next.
 */
import { chinaTime, sampleId } from '../../core/samples';
import { yunling } from '../../samples/people';
import { codeOf, nightPrice } from '../../world/cities';
import { convert } from '../../maps/coordinates';
import { type Reply, testRoutes } from '../../testing/test-routes';

const { db, callRoute } = await testRoutes();
/**
 * Replaces just the first space, so "POST tmc/hotel/list" becomes "POST /chengfan-tmc/hotel/list".
 * The id is passed under both names that the routes use for their parameter.
 */
const ask = (name: string, body?: object, id = '') =>
  callRoute(name.replace(' ', ' /chengfan-'), { body, params: { id, no: id } });

const staffId = sampleId('staff', yunling, '林晓舟');
const beijing = codeOf('北京');
/**
 * Three nights, far enough ahead that the stay is still to come whenever the tests run.
 */
const stay = { fromDate: chinaTime(40).toISOString(), toDate: chinaTime(43).toISOString() };
const landmark = { locationLatitude: 39.9087, locationLongitude: 116.3975 };

/**
 * The page size of 500 is larger than the 300 hotels of the city, so a search without options
 * returns every match on one page.
 */
const search = (conditions = {}, sortOption = {}, paginationOption = { pageSize: 500, nowPage: 1 }): Reply[] =>
  ask('POST tmc/hotel/list', { conditions: { ...stay, placeId: beijing, ...conditions }, sortOption, paginationOption })
    .resultData;
const detailOf = (hotelId: string, days = stay) => ask('POST tmc/hotel/detail', { ...days, hotelId });
const ratesOf = ({ hotelRooms }: Reply): Reply[] => hotelRooms.flatMap(({ items }: Reply) => items);
const pricesOf = (rate: Reply): number[] =>
  rate.dailayHotelRoomInfo.map((each: Reply) => each.dailayCurrencyWithTax.value);

it('has three pages of hotels with different names, both within and above the budget', () => {
  const pages = [1, 2, 3, 4].map((nowPage) => search({}, {}, { pageSize: 100, nowPage }));
  // The empty fourth page shows that there are exactly 300 hotels and that a page past the end is
  // no error.
  expect(pages.map(({ length }) => length)).toEqual([100, 100, 100, 0]);
  expect(new Set(pages.flat().map(({ hotelName }) => hotelName)).size).toBe(300);
  const within = pages.flat().filter(({ tmcPrice }) => tmcPrice.price.value <= nightPrice(beijing));
  expect(within.length).toBeGreaterThan(100);
  expect(within.length).toBeLessThan(260);
});

// Each row pairs a condition with a test of the same rule on a listed hotel. "YQJD" are the pinyin
// initials of 云栖酒店, and the two words of that search must both match. The type of bed isn't in the
// list, so that row asks for the details of each hotel.
it.each<[object, (hotel: Reply) => boolean]>([
  [{ star: 4 }, ({ star }) => star === 4],
  [{ rating: 4.5 }, ({ rating }) => rating >= 4.5],
  [{ distance: 2000 }, ({ distance }) => distance <= 2000],
  [{ hotelName: '云栖' }, ({ hotelName }) => hotelName.includes('云栖')],
  [{ hotelName: 'YQJD 北京' }, ({ hotelName }) => /云栖酒店.*北京/.test(hotelName)],
  [{ hotelBrand: ['逸居', '御帆'] }, ({ hotelName }) => /^(逸居|御帆)/.test(hotelName)],
  [{ bedType: ['特大床'] }, ({ hotelId }) => ratesOf(detailOf(hotelId)).some(({ bedType }) => bedType === '特大床')],
])('finds exactly the hotels that match %j', (conditions, meets) => {
  const found = search({ ...landmark, ...conditions });
  expect(found).not.toEqual([]);
  // Comparing with the filtered full list catches missing hotels as well as wrong ones, and also a
  // changed order. The landmark is in both searches because the distances depend on it.
  expect(found).toEqual(search(landmark).filter(meets));
});

it.each([
  ['location', 'asc', 'distance'],
  ['rating', 'desc', 'rating'],
  ['star', 'desc', 'star'],
])('sorts by %s', (sortField, sortLogic, field) => {
  const values = search(landmark, { sortField, sortLogic }).map((hotel) => hotel[field]);
  expect(values).toEqual([...values].sort((a, b) => (sortLogic === 'asc' ? a - b : b - a)));
  // A list of equal values would pass the check above in either direction, so the ends must
  // differ.
  expect(values[0]).not.toBe(values.at(-1));
});

it.each([beijing, codeOf('合肥')])('has some hotels in each area of the city %s', (city) => {
  const areas = Object.values<Reply[]>(ask('GET meringue/getHotelFilterMessage/:id', undefined, city));
  expect(areas.map(({ length }) => length)).not.toContain(0);
  // The id has another name in each kind of area but is always the first property. A count of 0 or
  // 300 would mean that the area is empty or doesn't narrow the search.
  const counts = areas.flat().map((area) => search({ placeId: Object.values(area)[0] }).length);
  expect(counts.filter((count) => count === 0 || count === 300)).toEqual([]);
});

it("gives positions that the map converts to the hotel's position on the map", () => {
  // The list sends converted coordinates and the details send the hotel's own. Converting the
  // first must lead back to the second, to about six decimals.
  const [{ hotelId, geographicInfo }] = search();
  const { latitude, longitude } = detailOf(hotelId);
  const coords = `${geographicInfo.longitude},${geographicInfo.latitude}`;
  expect(convert(new URLSearchParams({ coords, from: '1', to: '5' }))).toEqual({
    status: 0,
    result: [{ x: expect.closeTo(longitude, 6), y: expect.closeTo(latitude, 6) }],
  });
});

// Each case is one night, whether 24 hours pass or, from 18:00 to 9:00, just 15.
it.each([
  ['midnight', 0, 0],
  ['an evening to the next morning', 18, 9],
  ['late at night', 23, 23],
])('counts the nights of a stay by days in China, from %s', (_, from, to) => {
  const days = { fromDate: chinaTime(40, from).toISOString(), toDate: chinaTime(41, to).toISOString() };
  // Noon in China is 04:00 UTC on the same date, so cutting the ISO text gives the Chinese day.
  // Midnight in China would give the day before.
  const [checkInDate, checkOutDate] = [40, 41].map((at) => chinaTime(at, 12).toISOString().slice(0, 10));
  const detail = detailOf(`${beijing}-1`, days);
  expect(detail).toMatchObject({ checkInDate, checkOutDate });
  expect(pricesOf(ratesOf(detail)[0])).toHaveLength(1);
});

it('counts the nights of a stay abroad, and its times, in the local time zone', () => {
  const newYork = '5128581';
  // Both times are midnight in New York, but summer time starts on 9 March, so the two nights last
  // 47 hours. Dividing the hours by 24 and rounding down would give one night. The deadline is on
  // the day before the change and still has the offset -05:00.
  const [fromDate, toDate] = ['2031-03-08T05:00:00Z', '2031-03-10T04:00:00Z'];
  const detail = detailOf(`${newYork}-1`, { fromDate, toDate });
  expect(detail).toMatchObject({ checkInDate: '2031-03-08', checkOutDate: '2031-03-10' });
  expect(search({ placeId: newYork, fromDate, toDate })).not.toEqual([]);
  expect(ratesOf(detail)[0].cancelPenaltyEndDate).toEqual(new Date('2031-03-08T18:00:00-05:00'));
});

it('lists each hotel at the price of its cheapest rate', () => {
  const hotels = search();
  // The minimum is taken over every night of every rate, not over the totals of the stay.
  const cheapest = hotels.map(({ hotelId }) => Math.min(...ratesOf(detailOf(hotelId)).flatMap(pricesOf)));
  expect(cheapest).toEqual(hotels.map(({ tmcPrice }) => tmcPrice.price.value));
});

describe('a booking', () => {
  /** An order for rooms at a rate that has two free rooms. */
  function request(guests: number, days = stay) {
    const isScarce = (rate: Reply) => rate.roomCount === 2 && rate.available;
    // Functions instead of results, so that `find` asks for details only until the first hotel
    // fits. The past stay in the refusals below passes here too, since the details accept past
    // dates.
    const details = search().map(
      ({ hotelId }) =>
        () =>
          detailOf(hotelId, days),
    );
    const detail = details.find((get) => get().hotelRooms[0].items.some(isScarce))!();
    const [{ roomTypeId, items }] = detail.hotelRooms;
    const rate = items.find(isScarce);
    const guest = { customerId: staffId, customerName: '林晓舟', customerPhone: '13800000002' };
    const { hotelId, checkInDate, checkOutDate } = detail;
    const room = { hotelId, checkInDate, checkOutDate, roomTypeId, roomTypeProductId: rate.roomProductTypeId };
    return { rate, body: { ...room, roomCount: guests, customers: Array(guests).fill(guest), contact: guest } };
  }
  const create = (body: object) => ask('POST tmc/hotel/order/create', body);

  it('has the prices shown, and reserves its rooms until the unpaid order expires', () => {
    // Takes both free rooms, so that the same rate must show 0 rooms afterwards.
    const { rate, body } = request(2);
    const order = ask('GET tmc/hotel/order/detail/:no', undefined, create(body).orderNo);
    expect(order).toMatchObject({ status: 10, hotelId: body.hotelId, checkinTime: chinaTime(40, 14) });
    expect(order.dayPrice.map(({ price }: Reply) => price)).toEqual(pricesOf(rate));

    // A function, because the rate is asked for twice: while the order holds the rooms, and after
    // the clock has moved past its expiry.
    const now = () => ratesOf(detailOf(body.hotelId)).find((each) => each.roomProductTypeId === body.roomTypeProductId);
    expect(now()).toMatchObject({ roomCount: 0, available: false });
    db.clock.advance(301);
    expect(now()).toMatchObject({ roomCount: 2, available: true });
  });

  it('costs the first night if it is cancelled too late', () => {
    const detail = detailOf(`${beijing}-1`, {
      fromDate: chinaTime(0).toISOString(),
      toDate: chinaTime(2).toISOString(),
    });
    const [{ roomTypeId, items }] = detail.hotelRooms;
    const { roomProductTypeId } = items[1];
    // `request` supplies the customer, the contact and the room count. The hotel and the dates are
    // then replaced by those of the stay that starts today, which is too late to cancel for free.
    const body = { ...request(1).body, ...detail, roomTypeId, roomTypeProductId: roomProductTypeId };
    const { orderNo, tradeId } = create(body);
    ask('POST pay/trade/pay', {
      tradeId,
      payMode: 'CREDIT_ACCOUNT',
      buyerId: sampleId('moneyAccount', '云岭智能差旅授信'),
    });
    ask('POST tmc/hotel/order/cancel/:no', undefined, orderNo);
    db.clock.advance(10);
    // The stay has two nights, so the first price is kept as the fee and the second is paid back.
    const [poundage, refundPrice] = pricesOf(items[1]);
    expect(ask('GET tmc/hotel/order/detail/:no', undefined, orderNo)).toMatchObject({
      status: 27,
      poundage,
      refundPrice,
    });
  });

  // The bodies are functions, so that they are built inside the test. Three guests match three
  // rooms and fail just on the two that are free, while one guest for two rooms fails on the
  // mismatch before.
  it.each<[string, () => object]>([
    ['剩余房间数量不足', () => request(3).body],
    ['入住人数与房间数不符', () => ({ ...request(1).body, roomCount: 2 })],
    ['该房型暂不可预订', () => ({ ...request(1).body, roomTypeProductId: 'x' })],
    ['入住或离店日期有误', () => ({ ...request(1).body, checkOutDate: 'x' })],
    ['入住日期已过，请重新选择', () => request(1, { ...stay, fromDate: chinaTime(-1).toISOString() }).body],
  ])('is refused with the message %s', (msg, body) => {
    expect(() => create(body())).toThrow(expect.objectContaining({ msg }));
  });
});

it('has more than two pages of sample orders, all in existing hotels', () => {
  const conditions = { selectTerms: 'reserve', orderStatus: [4, 10, 11, 12, 13, 14, 27, 28] };
  const { resultData } = ask('POST tmc/hotel/order/list', { conditions, paginationOption: { pageSize: 100 } });
  // Makes sure that the loop below has orders to check.
  expect(resultData.length).toBeGreaterThan(20);
  for (const { hotelId, hotelName } of resultData) expect(detailOf(hotelId).hotelName).toBe(hotelName);
});
