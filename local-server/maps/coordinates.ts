import { type Spot } from './terrain';

/** The hotel list contains GPS coordinates. The map's own coordinates are greater by this many degrees. */
const shift: Spot = { lat: 0.0075, lng: 0.0125 };

export const toSatellite = ({ lat, lng }: Spot): Spot => ({ lat: lat - shift.lat, lng: lng - shift.lng });

/** Converts GPS coordinates ("lng,lat;lng,lat") to the map's own. Status 0 means success. */
export function convert(query: URLSearchParams): { status: number; result?: { x: number; y: number }[] } {
  const pairs = (query.get('coords') ?? '').split(';').map((pair) => pair.split(',').map(parseFloat));
  const isReadable = pairs.every((pair) => pair.length === 2 && pair.every(Number.isFinite));
  if (query.get('from') !== '1' || query.get('to') !== '5' || !isReadable || pairs.length > 100) return { status: 1 };
  return { status: 0, result: pairs.map(([lng, lat]) => ({ x: lng + shift.lng, y: lat + shift.lat })) };
}
