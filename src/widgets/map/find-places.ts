import { type BaiduMap, type BaiduMaps, type Coordinates, type MapPlace } from '@app/platform/baidu-maps';

/** What the map service finds for a keyword, its best places first; nothing when it finds none. */
export function searchPlaces(maps: BaiduMaps, map: BaiduMap, keyword: string): Promise<MapPlace[] | undefined> {
  return new Promise((resolve) => {
    const search = new maps.LocalSearch(map, {
      onSearchComplete(found) {
        if (!found || search.getStatus() !== 0) return resolve(undefined);
        resolve(Array.from({ length: found.getCurrentNumPois() }, (_, at) => found.getPoi(at)));
      },
    });
    search.search(keyword);
  });
}

/** What lies around a position. */
export function placesAround(maps: BaiduMaps, position: Coordinates): Promise<MapPlace[] | undefined> {
  return new Promise((resolve) => {
    new maps.Geocoder().getLocation(position, (answer) => resolve(answer?.surroundingPois));
  });
}
