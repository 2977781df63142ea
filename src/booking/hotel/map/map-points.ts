import { type toBaiduCoordinates } from '@app/platform/baidu-coordinates';
import { type HotelSummary } from '../client/hotel';
import { type Landmark } from '../search/hotel-request';

export interface MapPoint extends Landmark {
  hotelId?: string;
  /** True for the landmark, whose position needs no conversion, and which the user can't select. */
  isLandmark?: boolean;
  /** The distance from the landmark, with the unit 公里 or 米. A distance without a unit is ignored. */
  distance?: string;
  /** Whether the hotel is selected. */
  status?: boolean;
}

export function formatLandmark(hotels: readonly HotelSummary[], landmark?: Landmark): MapPoint[] {
  const points = hotels.flatMap(({ geographicInfo, hotelName: name, hotelId, distance }): MapPoint[] => {
    const { latitude, longitude } = geographicInfo ?? {};
    if (!latitude || !longitude) return [];
    return [{ latitude, longitude, name, hotelId, isLandmark: false, distance: `${distance ?? ''}`, status: false }];
  });
  return landmark ? [...points, { ...landmark, isLandmark: true }] : points;
}

/**
 * Returns copies of the points with the map's coordinates. If the conversion fails, the copies keep the GPS positions.
 */
export async function WgsChangeBaidu(
  points: readonly MapPoint[],
  convert: typeof toBaiduCoordinates,
): Promise<MapPoint[]> {
  const positions = points.map(({ longitude, latitude }) => ({ lng: longitude, lat: latitude }));
  const moved = await convert(positions).catch((error) => void console.warn(error));
  return points.map((point, at) =>
    moved && !point.isLandmark ? { ...point, longitude: moved[at].lng, latitude: moved[at].lat } : { ...point },
  );
}

/** The zoom level at which the furthest hotel is visible. */
export function selectZoom(points: readonly Pick<MapPoint, 'distance'>[]): number | undefined {
  if (!points.length) return undefined;
  const furthest = Math.max(0, ...points.map(({ distance }) => kilometresIn(distance ?? '')));
  if (furthest < 3) return 15;
  if (furthest < 5) return 14;
  if (furthest <= 10) return 13;
  return furthest <= 20 ? 12 : 11;
}

function kilometresIn(distance: string): number {
  if (distance.indexOf('公里') > 0) return parseFloat(distance);
  return distance.indexOf('米') > 0 ? parseFloat(distance) / 1000 : 0;
}
