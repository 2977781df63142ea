/*
 * Checks the train list and the booking of seats by calling the routes directly. The helpers
 * search between cities by name, flatten the result into single seat offers and turn such an offer
 * into an order. The tests share one database and its clock, so seats taken by an order stay taken
 * until the clock is moved past its expiry.
 */
import { formatDate, HOME_ZONE } from '@shared/dates';
import { chinaTime } from '../core/samples';
import { domesticCities, kilometres } from '../world/cities';
import { searchPlaces } from '../world/places';
import { type Reply, testRoutes } from '../testing/test-routes';

const { db, callRoute } = await testRoutes();
const post = (path: string, body?: object) => callRoute(`POST /chengfan-tmc/train/${path}`, { body });

const idOf = (city: string) => searchPlaces(city)[0].id;
const dayOf = (time: Date) => formatDate(time, 'YYYY-MM-DD', HOME_ZONE);
const search = (from: string, to: string, days = 5): Reply[] =>
  post('list', { fromPlaceId: idOf(from), toPlaceId: idOf(to), date: dayOf(chinaTime(days)) });
/**
 * Takes the first supplier's seats and keeps the train with each, since an order needs both.
 */
const seatsOf = (trains: Reply[]): Reply[] =>
  trains.flatMap((train) => train.tmcSeats[0].items.map((item: Reply) => ({ train, ...item })));

describe('the list of trains', () => {
  it.each(['上海', '北京'])('to %s has three pages, night trains, and seats from none to plenty', (city) => {
    const trains = search('杭州', city);
    const counts = seatsOf(trains).map(({ seatCount }) => seatCount);
    expect(trains.length).toBeGreaterThan(20);
    expect(new Set(trains.map(({ trainNo }) => trainNo)).size).toBe(trains.length);
    // Days written as YYYY-MM-DD compare correctly as strings, so a later arrival day means a
    // night train.
    expect(trains.some((train) => dayOf(train.arrivalTime) > dayOf(train.departureTime))).toBe(true);
    expect(trains.map(({ departurePlace }) => departurePlace.stationChineseName)).toContain('杭州东');
    expect(counts).toContain('A');
    expect(counts.some((count) => count !== 'A')).toBe(true);
    // The same search must give the same trains, fares and seats, or an order could never match
    // what the app has shown.
    expect(search('杭州', city)).toEqual(trains);
  });

  it('is empty only if no train goes there, and contains no train that has already left', () => {
    for (const { id, name } of domesticCities.filter(({ name }) => name !== '哈尔滨')) {
      // Trains from 哈尔滨 are expected up to 2500 km away and none beyond. The name is passed along
      // so that a failure tells which city it was.
      expect(search('哈尔滨', name).length > 0, name).toBe(kilometres(idOf('哈尔滨'), id) <= 2500);
    }
    // Four searches without a result: a city abroad, the same city twice, a past day and a missing
    // body.
    expect([search('杭州', '东京'), search('杭州', '杭州'), search('杭州', '上海', -1), post('list')].flat()).toEqual(
      [],
    );
    // Taken before the search, so a train that leaves while the search runs can't fail the test.
    const asked = new Date();
    expect(search('杭州', '上海', 0).filter(({ departureTime }) => departureTime < asked)).toEqual([]);
  });
});

describe('a new order', () => {
  const passenger = { passengerId: 'guest', passengerName: '赵一', licenseType: 'ID', licenseNo: '3301' };
  // This finds an offer with a known number of free seats: "A" isn't greater than 0, and neither
  // is a sold-out class.
  const lastSeats = () => seatsOf(search('杭州', '北京')).find(({ seatCount }) => seatCount > 0);
  // The changes are spread last, so they replace fields of an order that is otherwise valid.
  const order = ({ train, seatType, price }: Reply, persons: number, changes?: object) =>
    post('order/create', {
      ...{ trainNo: train.trainNo, seatType, ticketPrice: price.value, supplierName: 'meiya' },
      ...{ departureplaceCode: idOf('杭州'), arrivalplaceCode: idOf('北京') },
      ...{ departureTime: train.departureTime.toISOString(), passengers: Array(persons).fill(passenger) },
      ...changes,
    });

  it('reserves its seats until the unpaid order expires', () => {
    const seat = lastSeats();
    // Takes every seat that is left, so one more passenger is refused below.
    const { orderNo } = order(seat, seat.seatCount);
    expect(post('order/list', { sort: 'bookTime' }).list[0].masterOrderDetail).toMatchObject({
      ...{ orderId: orderNo, orderStatus: 10, trainNo: seat.train.trainNo, ticketPrice: seat.price.value },
      departureStation: seat.train.departurePlace.stationChineseName,
    });
    expect(() => order(seat, 1)).toThrow(expect.objectContaining({ code: 501, msg: '余票不足，请选择其他车次或席别' }));
    db.clock.advance(300);
    // The whole offer must be back, with the same train, price and number of seats as before the
    // order.
    expect(lastSeats()).toEqual(seat);
  });

  // Each row spoils one field of a valid order, so the message shows which check refused it.
  it.each([
    [{ ticketPrice: 1 }, '票价已变动，请重新查询'],
    [{ ticketPrice: 'free' }, '票价已变动，请重新查询'],
    [{ trainNo: 'G0' }, '该车次已停止售票，请重新查询'],
    [{ supplierName: 'nobody' }, '该车次已停止售票，请重新查询'],
    [{ departureTime: chinaTime(-1, 12).toISOString() }, '该车次已停止售票，请重新查询'],
    [{ passengers: [] }, '请确认出差人信息'],
    [{ passengers: [{ ...passenger, licenseNo: '' }] }, '请确认出差人信息'],
  ])('with %j is refused', (changes, msg) => {
    expect(() => order(lastSeats(), 1, changes)).toThrow(expect.objectContaining({ msg }));
  });
});
