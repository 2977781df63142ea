import { type AMap, type FoundPosition, type GeolocationOptions, type LandMap, type LngLat } from '@app/platform/amap';
import { withTimeout } from '@shared/timeouts';
import { type Position } from '../core/car-order';

/** `map` is the map on the screen, and `maps` is the map service's API. */
export interface OpenMap {
  maps: AMap;
  map: LandMap;
}

export type Located = { status: 'complete'; result: FoundPosition } | { status: 'error'; result?: unknown };

export const lngLat = ({ longitude, latitude }: Position): LngLat => [longitude, latitude];

/** The map service's plugin may never load, so there is a timeout. */
export function locate({ maps, map }: OpenMap, options: Partial<GeolocationOptions>): Promise<Located> {
  const located = new Promise<Located>((answer) =>
    maps.plugin('AMap.Geolocation', () => {
      const geolocation = new maps.Geolocation({ enableHighAccuracy: true, timeout: 10_000, ...options });
      map.addControl(geolocation);
      geolocation.getCurrentPosition((status, result) => answer({ status, result }));
    }),
  );
  return withTimeout(located).catch((result) => ({ status: 'error', result }));
}
