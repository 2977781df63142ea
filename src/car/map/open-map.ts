import { type AMap, type FoundPosition, type GeolocationOptions, type LandMap, type LngLat } from '@app/platform/amap';
import { inTime } from '@shared/patience';
import { type Position } from '../core/car-order';

/** A map on the screen, with the service that draws on it. */
export interface OpenMap {
  maps: AMap;
  map: LandMap;
}

/** How a positioning has ended. */
export type Located = { status: 'complete'; result: FoundPosition } | { status: 'error'; result?: unknown };

export const lngLat = ({ longitude, latitude }: Position): LngLat => [longitude, latitude];

/** Asks once where the device is. The service's plug-in for that may never come. */
export function locate({ maps, map }: OpenMap, options: Partial<GeolocationOptions>): Promise<Located> {
  const located = new Promise<Located>((answer) =>
    maps.plugin('AMap.Geolocation', () => {
      const geolocation = new maps.Geolocation({ enableHighAccuracy: true, timeout: 10_000, ...options });
      map.addControl(geolocation);
      geolocation.getCurrentPosition((status, result) => answer({ status, result }));
    }),
  );
  return inTime(located).catch((result) => ({ status: 'error', result }));
}
