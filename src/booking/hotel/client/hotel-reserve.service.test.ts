import { TestBed } from '@angular/core/testing';
import { CFHttpService } from '../../core/http/cf-http.service';
import { HotelReserveService } from './hotel-reserve.service';

const send = vi.fn();
const any = {} as never;

function answering(data: unknown): HotelReserveService {
  send.mockResolvedValue({ code: 200, msg: '', data });
  return TestBed.inject(HotelReserveService);
}

beforeEach(() => {
  TestBed.configureTestingModule({
    providers: [{ provide: CFHttpService, useValue: { $httpGet: send, $httpPost: send } }],
  });
});

it('cuts distances to whole metres, and takes a search without a list', async () => {
  const found = await answering({ resultData: [{ distance: 1234.9 }, { distance: 0 }, {}] }).getHotelList(any);
  expect(found.resultData).toStrictEqual([{ distance: 1234 }, { distance: 0 }, {}]);
  expect(await answering({ resultData: null }).getHotelList(any)).toEqual({ resultData: null });
});

it('takes an empty list of orders, but not a reply without one', async () => {
  await expect(answering({ resultData: [] }).getHotelOrderList(any)).resolves.toEqual({ resultData: [] });
  await expect(answering({}).getHotelOrderList(any)).rejects.toThrow();
});

it("reads an order's times where they are set", async () => {
  const time = '2031-03-05T06:00:00Z';
  const reply = { checkinTime: time, orderReturnDate: null, dayPrice: [{ checkInDate: Date.parse(time) }] };
  expect(await answering(reply).getHotelOrderDetail({ orderId: 'a/b' })).toStrictEqual({
    checkinTime: new Date(time),
    orderReturnDate: null,
    dayPrice: [{ checkInDate: new Date(time) }],
  });
  expect(`${send.mock.lastCall}`).toBe('/hotel/order/detail/a%2Fb');
});

it('makes numbers of the ids of all areas but business zones, and empty lists of what is missing', async () => {
  const { airports, businessZones, trains } = await answering({
    airports: [{ airportId: '12', chineseName: '首都机场' }],
    businessZonesNew: [{ businessZonesId: '012', businessZonesName: '金融街' }],
  }).areaList(77);
  expect([airports, businessZones, trains].map(({ options }) => options.map(({ id }) => id))).toEqual([
    [12],
    ['012'],
    [],
  ]);
  expect(`${send.mock.lastCall}`).toBe('/getHotelFilterMessage/77,meringue');
  expect(await answering(null).hotelBrands()).toMatchObject({ options: [], radio: false });
});
