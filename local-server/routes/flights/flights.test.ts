/*
 * Tests the flight calls on one database whose clock can be moved. The helpers list flights from
 * 杭州 five days ahead, open the cabins of one, and build an order from these replies, so that it
 * carries a price and class really on offer. A test then spoils one detail or lets the order
 * through.
 */
import { formatDate, HOME_ZONE } from '@shared/dates';
import { chinaTime, sampleId } from '../../core/samples';
import { changeOrder } from '../../rules/orders/book';
import { yunling } from '../../samples/people';
import { orders, State } from '../../tables/orders';
import { codeOf, sites } from '../../world/cities';
import { airportsNear } from '../../world/flights/airports';
import { departuresOf } from '../../world/flights/timetable';
import { placesUnder, searchPlaces } from '../../world/places';
import { type Reply, testRoutes } from '../../testing/test-routes';

const { db, callRoute } = await testRoutes();
/**
 * Replies are returned directly and refusals are thrown, so a call expected to fail is wrapped in
 * a function. Without `who`, a default user makes the call.
 */
const ask = (path: string, body: unknown, who?: string) =>
  callRoute(`POST /chengfan-tmc/flight/${path}`, { body, who });

const day = (days: number) => formatDate(chinaTime(days), 'YYYY-MM-DD', HOME_ZONE);
const [from, to] = ['杭州', '北京'].map(codeOf);
const list = (more?: object) => ask('list', { fromPlaceId: from, toPlaceId: to, date: day(5), ...more });
/**
 * The call reads only the first ten characters of `date`, so midnight in UTC doesn't shift the
 * day.
 */
const cabins = ({ flightNo }: Reply, arrivalAirportCode = to) =>
  ask('detail', { departureAirportCode: from, arrivalAirportCode, date: `${day(5)}T00:00:00.000Z`, flightNo })[0]
    .cabins;

/**
 * `persons` repeats the same passenger, which is enough to ask for several seats. The price is the
 * first fee, that of the ticket, because an order with any other is refused.
 */
function orderFor(flight: Reply, cabin: Reply, persons = 1) {
  const passenger = { passengerId: sampleId('staff', yunling, '林晓舟'), passengerName: '林晓舟', licenseNo: 'E1' };
  return {
    ...{ departureplaceCode: from, arrivalplaceCode: to, departureTime: flight.departureTime.toISOString() },
    ...{ flightNo: flight.flightNo, cabinCode: cabin.cabinName, supplierName: cabin.tmc },
    ticketPrice: Number(cabin.feeList[0].price.value),
    passengers: Array(persons).fill(passenger),
    contact: { name: '林晓舟', phone: '13800000002' },
  };
}

it('knows the airport of every city that has one, and has flights between all big cities', () => {
  const places = [...'ABCDEFGHIJKLMNOPQRSTUVWXYZ'].flatMap((letter) => [
    ...placesUnder(letter, false),
    ...placesUnder(letter, true),
  ]);
  // Comparing the exceptions with an empty list makes a failure show the places concerned.
  expect(places.filter(({ id, code }) => code && airportsNear(id)[0].city.id !== id)).toEqual([]);
  // Takes each pair in both directions, since a flight there doesn't prove one back.
  const unserved = sites.flatMap((a) => sites.filter((b) => a !== b && !departuresOf(a.id, b.id, day(5)).length));
  expect(unserved).toEqual([]);
  // 石河子 has no airport of its own here, so the trip starts in 乌鲁木齐.
  expect(departuresOf(searchPlaces('石河子')[0].id, to, day(5))[0].legs[0].from.city.name).toBe('乌鲁木齐');
});

it('offers the same flights of all kinds each time, but none that have already left', () => {
  const flights = list();
  // An order finds its flight again by number, so repeated calls must give the same timetable.
  expect(flights).toEqual(list());
  expect(new Set(flights.map(({ flightNo }: Reply) => flightNo)).size).toBeGreaterThanOrEqual(25);
  for (const kind of ['multipleSegments', 'codeShare', 'stopNumber']) {
    expect(flights.map((flight: Reply) => !!flight[kind])).toContain(true);
  }
  // Null `prices` mean that no fare is left. The list must contain such a flight, or `cabins`
  // would fail on undefined.
  expect(cabins(flights.find(({ prices }: Reply) => !prices))).toEqual([]);
  expect(list({ date: day(-1) })).toEqual([]);
});

it('sells a seat only once, and offers it again when the unpaid order has expired', () => {
  const [flight] = list();
  const [cheapest, next] = cabins(flight);
  // 'A' means more than nine seats.
  expect([cheapest.seatCount, next.seatCount]).toEqual(['2', 'A']);
  // Of the two seats, this order takes one. The order for two is then refused, as only one is
  // left, and the third order takes that one.
  ask('order/create', orderFor(flight, cheapest));
  expect(() => ask('order/create', orderFor(flight, cheapest, 2))).toThrow(expect.objectContaining({ code: 501 }));
  ask('order/create', orderFor(flight, cheapest));
  // The cheapest class is sold out, so the list shows the price of the next.
  expect(list()[0].prices.currency).toEqual(next.feeList[0].price);
  // By now both unpaid orders have expired. The comparison includes `seatCount`, so both seats
  // must be back.
  db.clock.advance(300);
  expect(cabins(flight)[0]).toEqual(cheapest);
});

// Each row spoils one field of an otherwise valid order. `toThrow` looks for the text anywhere in
// the message, so a part of it is enough.
it.each([
  [{ ticketPrice: 1 }, '票价已变动'],
  [{ flightNo: 'CA1' }, '停止销售'],
  [{ departureTime: chinaTime(-1, 9).toISOString() }, '停止销售'],
  [{ departureTime: 'soon' }, '停止销售'],
  [{ passengers: [] }, '出差人'],
  [{ passengers: [{ passengerName: '林晓舟' }] }, '证件号'],
])('refuses an order with %o', (change, message) => {
  const [flight] = list();
  expect(() => ask('order/create', { ...orderFor(flight, cabins(flight)[0]), ...change })).toThrow(message);
});

// An undefined problem means that the order succeeds. The same document can pass for one
// destination and fail for another: HKMTP is accepted for 香港 but not for 台北.
it.each([
  ['ID', '东京', '林晓舟的身份证不能用于杭州—东京的航班，请点击乘机人，改用护照'],
  ['HKMTP', '东京', '林晓舟的港澳通行证不能用于杭州—东京的航班，请点击乘机人，改用护照'],
  ['PASSPORT', '东京', undefined],
  ['ID', '香港', '林晓舟的身份证不能用于杭州—香港的航班，请点击乘机人，改用护照或港澳通行证'],
  ['HKMTP', '香港', undefined],
  ['HKMTP', '北京', undefined],
  ['HKMTP', '台北', '林晓舟的港澳通行证不能用于杭州—台北的航班，请点击乘机人，改用护照'],
  ['OTHERS', '台北', undefined],
])('the result for a passenger with the document %s to %s is: %s', (licenseType, city, problem) => {
  const [{ id: arrivalplaceCode }] = searchPlaces(city);
  const [flight] = list({ toPlaceId: arrivalplaceCode });
  // The destination must be passed on, because `cabins` otherwise asks for flights to 北京.
  const order = orderFor(flight, cabins(flight, arrivalplaceCode)[2]);
  const passengers = [{ ...order.passengers[0], licenseType }];
  const book = () => ask('order/create', { ...order, arrivalplaceCode, passengers });
  if (problem) expect(book).toThrow(expect.objectContaining({ code: 501, msg: problem }));
  else expect(book()).toMatchObject({ status: State.WAIT_CONFIRM });
});

it("changes only the user's own ticket, to a flight of the same airline that isn't cheaper", () => {
  // Relies on the first two flights being of different airlines.
  const [flight, foreign] = list();
  const { orderNo: id } = ask('order/create', orderFor(flight, cabins(flight)[2]));
  // Sets the state directly, without a payment.
  changeOrder(db, id, { status: State.SUCCESS_OUT });
  // The original flight comes first in its airline's list, so the second is another flight.
  const later = list({ airlineCode: flight.airlineCode })[1];
  const change = (other: Reply, at: number, who?: string) =>
    ask('order/change', { ...orderFor(other, cabins(other)[at]), id, changeReason: '会议改期' }, who);

  expect(() => change(foreign, 2)).toThrow('同一航空公司');
  // Class 0 is cheaper than class 2, in which the ticket was bought.
  expect(() => change(later, 0)).toThrow('改签票价不能小于原票价');
  expect(() => change(later, 2, '张伟')).toThrow(expect.objectContaining({ code: 403 }));
  // The change is an order of its own, which refers to the old one by `originNo`.
  expect(db.table(orders).need(change(later, 2).orderNo)).toMatchObject({
    ...{ kind: 'change', status: State.WAIT_CHANGE, originNo: id, reason: '会议改期' },
    flight: { flightNo: later.flightNo },
  });
});
