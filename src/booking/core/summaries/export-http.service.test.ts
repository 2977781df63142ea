/*
 * Checks `ExportHttpService` from the query it gets to the requests it sends and the orders it
 * returns. `ask` replaces the HTTP and config services, starts `concatOrderList` and hands back
 * its promise together with the log of requests. Replies are matched to requests by order alone,
 * so each test must list them in the order in which the service asks.
 */
import { TestBed } from '@angular/core/testing';
import { type PackageReply, dataOf } from '@shared/package-client';
import { type UrlPath } from '@shared/url-path';
import { inZone } from '@shared/dates';
import { ConfigService } from '../config.service';
import { CFHttpService } from '../http/cf-http.service';
import { ExportHttpService, type SummaryQuery } from './export-http.service';

const ok = (data: unknown) => ({ code: 200, msg: '', data });

/** The service answers the first request with the first of `replies`, and so on. */
function ask(query: SummaryQuery, ...replies: unknown[]) {
  const sent: [string, unknown][] = [];
  // `push` returns the new length of `sent`, so the first request gets `replies[1 - 1]`, the
  // second `replies[2 - 1]`.
  const answer = async (path: UrlPath, body: unknown) =>
    dataOf(replies[sent.push([`${path}`, body]) - 1] as PackageReply<unknown>);
  const getCityInfo = async () => ({ timezone: 'America/New_York' });
  TestBed.configureTestingModule({
    providers: [
      { provide: CFHttpService, useValue: { query: answer } },
      { provide: ConfigService, useValue: { getCityInfo } },
    ],
  });
  return { sent, summaries: TestBed.inject(ExportHttpService).concatOrderList(query) };
}

it("returns trains, flights and hotels in their cities' time zones, with only the fields that the host needs", async () => {
  const train = { orderId: '1', departurePlace: '杭州', orderStatus: 3 };
  const flight = { orderId: '2', departureplace: '纽约', departureTime: '2024-01-01T01:00:00Z', payPrice: 0 };
  const hotel = { orderId: '3', placeName: '纽约', checkinTime: '2024-01-02T19:00:00Z', orderState: 12 };
  // These fields are mixed into orders and tickets and must not come out again: `toEqual` fails on
  // an extra key that has a value.
  const secret = { passengerCertNumber: '3301', departureplaceCode: '5128581' };
  const tickets = [
    { orderId: '1', passengerName: '林晓舟', ...secret },
    { orderId: '1-2', passengerName: '李娜娜', ...secret },
  ];
  const { summaries } = ask(
    { tripId: 't' },
    ok({ list: [{ masterOrderDetail: { ...train, ...secret }, orderDetails: tickets }] }),
    ok({ list: [{ flightOrderDetailVm: { ...flight, ...secret }, orderDetailVms: null }] }),
    ok({
      resultData: [{ ...hotel, ...secret, placeId: '5128581', customers: [{ orderId: '3', customerName: '林晓舟' }] }],
    }),
  );
  // `toEqual` ignores keys that are undefined, so the train's missing price and the flight's
  // missing state aren't listed. The flight's price of 0 must survive.
  expect(await summaries).toEqual([
    {
      ...{ ...train, state: '出票成功' },
      tickets: [
        { orderId: '1', name: '林晓舟' },
        { orderId: '1-2', name: '李娜娜' },
      ],
    },
    { ...flight, departureTime: inZone(flight.departureTime, 'America/New_York'), tickets: [] },
    {
      ...{ ...hotel, state: '已确认' },
      checkinTime: inZone(hotel.checkinTime, 'America/New_York'),
      tickets: [{ orderId: '3', name: '林晓舟' }],
    },
  ]);
});

it("returns the travellers on a trip's orders, even if the service leaves out fields", async () => {
  const { sent } = ask(
    { tripId: 't' },
    ok({ list: null }),
    ok({ list: [{ masterOrderDetail: { orderId: '1', departurePlace: '杭州', passengerName: '林晓舟,李娜娜' } }] }),
    ok({ resultData: [{ orderId: '3', placeName: '北京', orderState: 12, customers: [{ customerName: '张伟' }] }] }),
  );
  // `ask` has already sent a request. Emptying the log makes the next request take the first reply
  // again. `getTripOrders` then asks for flights, trains and hotels, in this order.
  sent.length = 0;
  expect(await TestBed.inject(ExportHttpService).getTripOrders('t')).toMatchObject([
    { places: ['杭州', undefined], tickets: [{ name: '林晓舟' }, { name: '李娜娜' }] },
    { places: ['北京'], orderStatus: 12, tickets: [{ name: '张伟' }] },
  ]);
});

it.each([
  [{ tripId: 't' }, { tripId: 't' }],
  [
    { tripId: 't', staffId: 's' },
    { staffId: 's', mark: 'home' },
  ],
])('converts the query %j to the conditions %j', async (query, conditions) => {
  // A reply of null and an empty list both mean that there are no orders.
  const { sent, summaries } = ask(query, ok(null), ok({ list: [] }), ok(null));
  expect(await summaries).toEqual([]);
  const paginationOption = { nowPage: 1, pageSize: 10 };
  expect(sent).toEqual([
    ['/train/order/list', { ...paginationOption, ...conditions }],
    ['/flight/order/list', { ...paginationOption, ...conditions }],
    [
      '/hotel/order/list',
      { paginationOption, sortOption: { sortField: 'bookingTime', sortLogic: 'desc' }, conditions },
    ],
  ]);
});

// The refusal is rejected by `dataOf`. The reply without a list fails later, when its missing
// `list` is read.
it.each([
  ['a refusal', { code: 7, msg: '繁忙', data: {} }],
  ['a reply without its list', ok({})],
])('rejects after %s, and sends no further request', async (_, flights) => {
  const { sent, summaries } = ask({ tripId: 't' }, ok({ list: [] }), flights);
  await expect(summaries).rejects.toBeDefined();
  // Trains and flights were requested. The failure stops the chain before the hotels.
  expect(sent).toHaveLength(2);
});
