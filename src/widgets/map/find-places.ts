/*
 * Turns two callback-style queries of the map service, by keyword and by position, into promises
 * of places. An answer without places resolves with an empty list, whereas a failure rejects.
 */
import { type BaiduMap, type BaiduMaps, type Coordinates, type MapPlace } from '@app/platform/baidu-maps';

/**
 * From this status code on, the search has failed. Lower codes mean that the search worked, even if it found nothing.
 */
const firstFailure = 4;

export function searchPlaces(maps: BaiduMaps, map: BaiduMap, keyword: string): Promise<MapPlace[]> {
  return new Promise((resolve, reject) => {
    const search = new maps.LocalSearch(map, {
      onSearchComplete(found) {
        const status = search.getStatus();
        if (status >= firstFailure) return reject(new Error(`The map service answered a search with ${status}`));
        // `found` is read only when the status is 0. A status of 2, for example, gives a count of
        // 0, so `getPoi` is never called and the result is empty.
        const count = (status === 0 && found?.getCurrentNumPois()) || 0;
        resolve(Array.from({ length: count }, (_, at) => found!.getPoi(at)));
      },
    });
    search.search(keyword);
  });
}

export function placesAround(maps: BaiduMaps, position: Coordinates): Promise<MapPlace[]> {
  return new Promise((resolve, reject) => {
    new maps.Geocoder().getLocation(position, (answer) => {
      if (answer) resolve(answer.surroundingPois ?? []);
      else reject(new Error('The map service knows nothing of this position'));
    });
  });
}
