/*
 * Checks that `TripDaysPipe` formats the first and last day of a trip in different time zones, and
 * that it leaves out the home city at the end of a round trip.
 */
import { type Place } from '@models/place/place';
import { type TripQuery } from '@models/trip/trip-query';
import { TripDaysPipe } from './trip-cities';

const city = (timezone?: string) => ({ timezone }) as Place;

/**
 * Both times lie near midnight in East Asia, so the zone decides the day: the start is 01:30 on 5
 * March in Shanghai but 18:30 on 4 March in Paris.
 */
const [start, end] = [new Date('2024-03-04T17:30Z'), new Date('2024-03-10T15:30Z')];

// The end is already 00:30 on 11 March in Tokyo. An empty list falls back to `HOME_ZONE`, while an
// undefined one gives no text.
it.each([
  [[city('Asia/shanghai'), city('Asia/Tokyo')], '03-05 至 03-11'],
  [[city('Europe/Paris'), city()], '03-04 至 03-10'],
  [[], '03-05 至 03-10'],
  [undefined, ''],
])('shows the days of a trip to %j in the time zones of its first and last city', (cities, days) => {
  expect(new TripDaysPipe().transform(cities, { startAt: start, backAt: end }, 'MM-DD', ' 至 ')).toBe(days);
});

it('ends a round trip on the day in its last destination, not at home', () => {
  // This is 10 March in New York but 10:00 on 11 March in Shanghai, so using the home city would
  // give 03-11.
  const trip = { startAt: start, backAt: new Date('2024-03-10T22:00-04:00') };
  const query = { isRoundTrip: true, destinationPlacesInfo: [{ destinationPlace: '纽约' }] } as TripQuery;
  const cities = [city('America/New_York'), city('Asia/Shanghai')];
  // The pipe must find the query as an object, as JSON text, and inside the JSON text of `data`.
  const records = [{ query }, { query: JSON.stringify(query) }, { data: JSON.stringify({ query }) }];
  const days = records.map((fields) => new TripDaysPipe().transform(cities, { ...trip, ...fields }, 'MM-DD', ' 至 '));
  expect(days).toEqual(Array(3).fill('03-04 至 03-10'));
});
