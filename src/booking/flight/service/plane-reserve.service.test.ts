/*
 * Tests `PlaneReserveService` together with the real conversions and the real airline cache; only
 * the HTTP service and the city information are replaced. Each test sets the next replies in
 * `flights` or `seatClasses`, and `dataOf` unwraps them as in a real request, so replies with an
 * error code reject.
 */
import { TestBed } from '@angular/core/testing';
import { type Time, formatDate } from '@shared/dates';
import { dataOf } from '@shared/package-client';
import { ConfigService } from '../../core/config.service';
import { CFHttpService } from '../../core/http/cf-http.service';
import { PlaneOrderService } from '../orders/plane-order.service';
import { type CabinReply } from './plane-replies';
import { type CabinQuery, type PlaneQuery, PlaneReserveService } from './plane-reserve.service';
import { cabin, flight, segment } from '../testing/sample-replies';

const [flights, seatClasses] = [vi.fn(), vi.fn()];
const ok = (data: unknown) => ({ code: 200, data });
let planes: PlaneReserveService;

beforeEach(() => {
  // The reset also removes the replies set by earlier tests, so the default below has to come
  // after it.
  vi.resetAllMocks();
  seatClasses.mockResolvedValue(ok([]));
  // Of the requests made here, only the one for seat classes names a project, which is how the two
  // mocks are told apart.
  const query = async (_: unknown, body: unknown, project?: string) =>
    dataOf(await (project ? seatClasses(body) : flights()));
  const getCityInfo = async (id: string) => ({ timezone: id === '纽约' ? 'America/New_York' : 'Asia/Shanghai' });
  // `get` is there for `PlaneOrderService`, which one of the tests uses to load an order.
  TestBed.configureTestingModule({
    providers: [
      { provide: CFHttpService, useValue: { query, get: async () => dataOf(await flights()) } },
      { provide: ConfigService, useValue: { getCityInfo } },
    ],
  });
  // TestBed creates new services for each test, so the airline cache starts empty and no test sees
  // the names of another.
  planes = TestBed.inject(PlaneReserveService);
});

/**
 * Sends the given cabins through `getPlaneDetail`. The query can be empty because the mock does
 * not look at it.
 */
function cabinsOf(...cabins: CabinReply[]) {
  flights.mockResolvedValue(ok([{ cabins }]));
  return planes.getPlaneDetail({} as CabinQuery, 'CA');
}

it('lists flights that have segments, with empty texts for missing data', async () => {
  const shared = segment('杭州', '武汉', { codeShareAirline: { chineseAcronymMedium: '东航' } });
  flights.mockResolvedValue(
    ok([
      flight({ codeShareFlightNo: 'MU5101', segments: [shared, segment('武汉', '北京', { intervalTime: 1800 })] }),
      flight({ segments: [] }),
      flight({ prices: null, segments: [segment('杭州', '北京', { airline: null, aircraft: null })] }),
    ]),
  );
  // The three flights of the reply must give exactly two, since `toMatchObject` also compares the
  // length of arrays. The one without segments is gone.
  expect(await planes.getPlaneList({} as PlaneQuery)).toMatchObject([
    {
      prices: '530',
      // The duration of both flights, and of the wait between them in 武汉.
      intervalTime: 7200,
      codeShareFlightNo: '东航MU5101',
      segments: [{ airline: { chineseName: '国航' } }, {}],
    },
    {
      prices: '',
      orderMode: '',
      segments: [{ airline: { chineseName: '', code: '' }, aircraft: { code: '', shape: '' } }],
    },
  ]);
});

it("shows departure and arrival in the cities' time zones, both in the list and in orders", async () => {
  // 04:00 UTC is 12:00 in 杭州, and 18:30 UTC is 13:30 in 纽约, where winter time still applies on
  // this day.
  const [departureTime, arrivalTime] = ['2026-03-01T04:00:00Z', '2026-03-01T18:30:00Z'];
  const seen = (...times: Time[]) => times.map((time) => formatDate(time, 'MM-DD HH:mm'));
  flights.mockResolvedValue(ok([flight({ departureTime, arrivalTime })]));
  const [found] = await planes.getPlaneList({ fromPlaceId: '杭州', toPlaceId: '纽约', date: '2026-03-01' });
  expect(seen(found.depDateTime, found.arrDateTime)).toEqual(['03-01 12:00', '03-01 13:30']);
  expect(found.intervalTime).toBe(14.5 * 3600);

  // The order goes the other way with the same two moments, so both days change: the departure is
  // at 23:00 on the day before, the arrival at 02:30 on the day after.
  const codes = { departureplaceCode: '纽约', arrivalplaceCode: '杭州' };
  flights.mockResolvedValue(ok({ ...codes, departureTime, arrivalTime, flightDetail: '{}' }));
  const order = await TestBed.inject(PlaneOrderService).getReservePlaneOrderDetail({ reserveNo: '1' });
  expect(seen(order.departureTime, order.flightList[0].arrivalTime)).toEqual(['02-28 23:00', '03-02 02:30']);
});

it('adds up all fees except service and discount for the price of a cabin', async () => {
  // The amounts mix texts and numbers, as both must be added correctly. The fare '1000.10' comes
  // back as '1000.1', because it passes through a number.
  const fees = { TICKET: '1000.10', FUEL: 50.2, MANTAINACE: '50', SERVICE: 20, DISCOUNT: -100, OTHER: 5 };
  expect(await cabinsOf(cabin(fees), cabin({}))).toMatchObject([
    { totalPrice: 1105.3, ticketPrice: '1000.1', price: fees },
    { totalPrice: 0, ticketPrice: '' },
  ]);
});

it('formats discounts in tenths, such as 7.5折', async () => {
  // 120 and 100 are at or above the full fare. 99.6 is below it, although it rounds to 100.
  const cabins = await cabinsOf(...[120, 100, 99.6, 80, '75', 42.6, 0].map((discount) => cabin({}, { discount })));
  expect(cabins.map(({ discount }) => discount).join(' ')).toBe('全价 全价 10折 8折 7.5折 4.3折 0折');
});

it("uses the airline's names for classes, and requests them until the reply is a list", async () => {
  const names = [
    { airlineSeatCode: 'W', airlineSeatLevel: '超级经济舱' },
    { airlineSeatCode: 'Y', airlineSeatLevel: '' },
  ];
  // The first reply is an error and the second is an object instead of a list. Neither may be
  // cached, so the third call has to ask again.
  seatClasses.mockResolvedValueOnce({ code: 500, msg: '忙', data: {} }).mockResolvedValueOnce(ok({ error: '忙' }));
  seatClasses.mockResolvedValue(ok(names));
  const ask = () => cabinsOf(cabin({}, { cabinName: 'W' }), cabin({}));
  await expect(ask()).rejects.toMatchObject({ msg: '忙' });
  await expect(ask()).rejects.toThrow();
  await ask();
  // The fourth call uses the cached names, hence only three requests below. W has a name from the
  // airline; the name for Y is empty, so the general one is used.
  expect((await ask()).map(({ cabinName, cabinCode }) => cabinName + cabinCode)).toEqual(['超级经济舱W', '经济舱Y']);
  expect(seatClasses.mock.calls).toEqual(Array(3).fill([[{ airlineCode: 'CA' }]]));
});
