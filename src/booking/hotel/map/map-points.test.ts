/*
 * Pins down how distance texts become a zoom level, and how points are built from hotels and then
 * converted.
 */
import { type HotelSummary } from '../client/hotel';
import { WgsChangeBaidu, formatLandmark, selectZoom } from './map-points';

// '约3公里' doesn't begin with a number, so it becomes NaN. `Math.max` passes that on despite the 1
// km beside it, each comparison fails, and the result is 11. '9000' has no unit and '公里' no number
// before it, so both count as 0.
it.each([
  [['2.9公里', '800米'], 15],
  [['3000米'], 14],
  [['1公里', '5公里'], 13],
  [['10公里'], 13],
  [['20公里'], 12],
  [['20.5公里'], 11],
  [['约3公里', '1公里'], 11],
  [['9000', '公里', undefined], 15],
  [[], undefined],
])('for the distances %j, the zoom level is %s', (distances, zoom) => {
  expect(selectZoom(distances.map((distance) => ({ distance })))).toBe(zoom);
});

it("converts copies of the hotels' positions, but not the landmark; after a failure, nothing changes", async () => {
  // The hotel at latitude 0 counts as having no position, so just the hotel at 30 and the landmark
  // remain.
  const hotels = [0, 30].map((latitude) => ({ hotelId: `${latitude}`, geographicInfo: { latitude, longitude: 120 } }));
  const points = formatLandmark(hotels as HotelSummary[], { latitude: 31, longitude: 121, name: '西湖' });
  const before = structuredClone(points);

  expect(
    await WgsChangeBaidu(points, async (all) => all.map(({ lng, lat }) => ({ lng: lng + 1, lat: lat + 2 }))),
  ).toMatchObject([
    { hotelId: '30', latitude: 32, longitude: 121 },
    { isLandmark: true, latitude: 31, longitude: 121 },
  ]);
  vi.spyOn(console, 'warn').mockReturnValue();
  expect(await WgsChangeBaidu(points, () => Promise.reject(new Error()))).toEqual(before);
  expect(points).toEqual(before);
});
