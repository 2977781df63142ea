/*
 * Tests how `HotelReserveService` adjusts replies, without a server. One mock, `send`, stands for
 * both `get` and `query`: `answering` sets its reply, and its last call reveals the path. The
 * replaced `getCityInfo` returns the id of a city as its time zone, so a test picks a zone through
 * `placeId`.
 */
import { TestBed } from '@angular/core/testing';
import { formatDate } from '@shared/dates';
import { ConfigService } from '../../core/config.service';
import { CFHttpService } from '../../core/http/cf-http.service';
import { HotelReserveService } from './hotel-reserve.service';

const send = vi.fn();
const any = {} as never;

/**
 * The reply stays in place for all later calls until `answering` is called again.
 */
function answering(data: unknown): HotelReserveService {
  send.mockResolvedValue(data);
  return TestBed.inject(HotelReserveService);
}

beforeEach(() => {
  TestBed.configureTestingModule({
    providers: [
      { provide: CFHttpService, useValue: { get: send, query: send } },
      { provide: ConfigService, useValue: { getCityInfo: async (id: string) => ({ timezone: id }) } },
    ],
  });
});

it('rounds distances down to whole metres, and accepts a search result without a list', async () => {
  const found = await answering({ resultData: [{ distance: 1234.9 }, { distance: 0 }, {}] }).getHotelList(any);
  // `toStrictEqual` also fails for a property that is undefined, so it proves that a hotel without
  // a distance does not get one.
  expect(found.resultData).toStrictEqual([{ distance: 1234 }, { distance: 0 }, {}]);
  expect(await answering({ resultData: null }).getHotelList(any)).toEqual({ resultData: null });
});

it('accepts an empty list of orders, but rejects a reply without a list', async () => {
  await expect(answering({ resultData: [] }).getHotelOrderList(any)).resolves.toEqual({ resultData: [] });
  await expect(answering({}).getHotelOrderList(any)).rejects.toThrow();
});

// 19:00 UTC on 5 March is 03:00 on the 6th at UTC+8, which applies without a `placeId`, 04:00 in
// Tokyo, and 14:00 on the 5th in New York.
it.each([
  [undefined, '06 03:00'],
  ['Asia/Tokyo', '06 04:00'],
  ['America/New_York', '05 14:00'],
])("shows an order's times in the time zone of its city (%s)", async (placeId, shown) => {
  const stay = { placeId, checkinTime: '2031-03-05T19:00:00Z', checkoutTime: null };
  // The night has its date as a number of milliseconds and the stay as a text, so both forms are
  // covered.
  const hotels = answering({ ...stay, dayPrice: [{ checkInDate: Date.parse(stay.checkinTime) }] });
  const order = await hotels.getHotelOrderDetail({ orderId: 'a/b' });
  expect(`${send.mock.lastCall}`).toBe('/hotel/order/detail/a%2Fb');
  // Passes a copy, because the service writes the converted times into the reply.
  const [listed] = (await answering({ resultData: [{ ...stay }] }).getHotelOrderList(any)).resultData;
  const [former] = (await answering([{ ...stay }]).hotelOrderHistoryList({ orderNo: '1' }))!;
  const times = [order.checkinTime, order.dayPrice![0].checkInDate, listed.checkinTime, former.checkinTime];
  expect(times.map((time) => formatDate(time, 'DD HH:mm'))).toEqual(Array(4).fill(shown));
  expect(order.checkoutTime).toBeNull();
});

it('converts the ids of all areas except business zones to numbers, and missing lists to empty ones', async () => {
  const { airports, businessZones, trains } = await answering({
    airports: [{ airportId: '12', chineseName: '首都机场' }],
    businessZonesNew: [{ businessZonesId: '012', businessZonesName: '金融街' }],
  }).areaList(77);
  expect([airports, businessZones, trains].map(({ options }) => options.map(({ id }) => id))).toEqual([
    [12],
    ['012'],
    [],
  ]);
  // The text of a call is its arguments joined by commas, so "meringue" is the second argument,
  // not a part of the path.
  expect(`${send.mock.lastCall}`).toBe('/getHotelFilterMessage/77,meringue');
  expect(await answering(null).hotelBrands()).toMatchObject({ options: [], radio: false });
});
