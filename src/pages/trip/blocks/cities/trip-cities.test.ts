import { type Place } from '@models/place/place';
import { TripDaysPipe } from './trip-cities';

const city = (timezone?: string) => ({ timezone }) as Place;

it.each([
  [[city('Asia/shanghai'), city('Asia/Tokyo')], '03-05 至 03-11'],
  [[city('Europe/Paris'), city()], '03-04 至 03-10'],
  [[], '03-05 至 03-10'],
  [undefined, ''],
])('dates a trip to %j on the clocks of its first and last city', (cities, days) => {
  expect(new TripDaysPipe().transform(cities, '2024-03-04T17:30Z', '2024-03-10T15:30Z', 'MM-DD', ' 至 ')).toBe(days);
});
