/*
 * Checks the keyword search from a spot in Shanghai, and that places around a spot are repeatable
 * and sorted.
 */
import { placesAround, searchPlaces } from './places';

const shanghai = { lat: 31.23, lng: 121.47 };
const titles = (keyword: string) => searchPlaces(keyword, shanghai).map(({ title }) => title);

it('finds places nearby by name or street, and places in a city that the keyword names', () => {
  expect(titles('虹桥')).toEqual(['上海虹桥站']);
  expect(titles('北京')).toContain('天安门');
  expect(searchPlaces('杭州酒店', shanghai).map(({ city }) => city)).toEqual(Array(10).fill('杭州'));
  // Landmarks have no house number in their address, so this leaves a made-up place.
  const [{ address }] = placesAround(shanghai).filter((place) => place.address.includes('号'));
  const street = address.replace(/^上海市|\d+号$/g, '');
  expect(searchPlaces(street, shanghai)[0].address).toContain(street);
  expect([titles(''), titles('没有这个地方')]).toEqual([[], []]);
});

it('returns the same places around a spot each time, the nearest first', () => {
  const places = placesAround({ lat: 43.8, lng: 87.6 });
  expect(places).toHaveLength(10);
  expect(placesAround({ lat: 43.8, lng: 87.6 })).toEqual(places);
  // Seen from its own point, the fourth place has distance 0 and must come first.
  const [nearest] = placesAround(places[3].point);
  expect(nearest).toEqual(places[3]);
});
