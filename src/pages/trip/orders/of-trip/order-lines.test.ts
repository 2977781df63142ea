/*
 * Checks the route title of a trip and the texts on an order's card, using `routeOf` and
 * `linesOf`.
 */
import { type BookingOrderSummary } from '@app/packages/entry-services';
import { type TripCities } from '@pages/trip/blocks';
import { linesOf, routeOf } from './order-lines';

const [shanghai, canton] = [{ name: '上海' }, { name: '广州' }] as TripCities;

// Null and undefined differ here. A null city leaves a gap between two dashes, while one undefined
// city removes all cities and leaves only the origin.
it.each<[string, TripCities | undefined, string]>([
  ['北京', [shanghai, canton], '北京-上海-广州'],
  ['北京', [null, canton], '北京--广州'],
  ['北京', [shanghai, undefined], '北京'],
  ['北京', undefined, '北京'],
  ['', [shanghai, canton], '杭州杭州'],
])('names the route from "%s" through %j as "%s"', (deptCity, cities, route) => {
  expect(routeOf({ deptCity, arrivalCity: '杭州' }, cities)).toBe(route);
});

/**
 * Holds both spellings of the places with different values. A flight must give 杭州-北京 and a train
 * 南京-上海, so reading the wrong spelling fails the test.
 */
const order = {
  ...{ departureplace: '杭州', arrivalplace: '北京', departurePlace: '南京', arrivalPlace: '上海', placeName: '成都' },
  ...{ departureTime: '2019-03-04 08:00', checkinTime: '2019-03-05 14:00', checkoutTime: '2019-03-07 12:00' },
  state: '待支付',
};

it.each([
  ['FLIGHT', { kind: 'plane', icon: 'plane', name: '杭州-北京', state: '待支付', days: '03-04' }],
  ['TRAIN', { kind: 'train', icon: 'train', name: '南京-上海', state: '待支付', days: '03-04' }],
  ['HOTEL', { kind: 'hotel', icon: 'hotle', name: '成都', state: '待支付', days: '03-05至03-07' }],
  ['CAR', {}],
])('reads the right fields of an order of the category %s', (orderCategory, lines) => {
  expect(linesOf({ ...order, orderCategory } as unknown as BookingOrderSummary)).toEqual(lines);
});
