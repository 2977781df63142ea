import { getImageUrl } from '@api/image-url';
import { type BaiduMap, type BaiduMaps, type Coordinates, type Marker, placeIcon } from '@app/platform/baidu-maps';
import { type MapRecord, bubblePicture, positionOf, pictureIcon } from './marks';

interface Options {
  /** Without it, the map stays where it is. */
  zoom?: number;
  /** Whether these are cities, of which the user can choose one. */
  areCities: boolean;
  movable: boolean;
  /** The last mark was moved to another position. */
  moved(position: Coordinates): void;
  /** A city was chosen, or none any more. */
  chosen(at?: number): void;
}

/** Width and height of a city's bubble, which stands on its position. */
const citySize = [73, 75];
/** Above, right, below and left of the cities: for their bubbles, and a little more. */
const cityMargins = [85, 45, 30, 45];

/**
 * Puts places or cities on the map, which ends up around the last place, or makes room for all cities. Gives what is to
 * happen when the map is tapped.
 */
export function drawPlaceMarks(
  maps: BaiduMaps,
  map: BaiduMap,
  records: MapRecord[],
  { zoom, areCities, movable, moved, chosen }: Options,
): (hitMark: boolean) => void {
  const marks = new Map<number, Marker>();

  const pictureOf = (record: MapRecord) =>
    (record.avatar && getImageUrl(record.avatar, { keepWebAddress: true })) ||
    (record.name ? bubblePicture(record, 'normal') : undefined);

  const show = (at: number, isChosen: boolean) => {
    const record = records[at];
    record.hasSelected = isChosen;
    const picture = isChosen ? bubblePicture(record, 'chosen') : pictureOf(record);
    const [width, height] = areCities ? citySize : [53, 45];
    marks.get(at)?.setIcon(picture ? pictureIcon(maps, picture, width, height) : placeIcon(maps));
  };

  const tap = (at: number) => {
    const wasChosen = records[at].hasSelected;
    records.forEach((record, other) => record.hasSelected && show(other, false));
    if (!wasChosen) show(at, true);
    chosen(wasChosen ? undefined : at);
  };

  records.forEach((record, at) => {
    const position = positionOf(maps, record);
    if (!position) return;
    if (zoom) map.centerAndZoom(position, zoom);
    const mark = new maps.Marker(position, { icon: placeIcon(maps), title: record.cityName || record.name });
    marks.set(at, mark);
    show(at, false);
    if (areCities) mark.addEventListener('click', () => tap(at));
    if (movable) mark.enableDragging();
    map.addOverlay(mark);
  });
  if (zoom && areCities && marks.size > 1) {
    map.setViewport(
      [...marks.values()].map((mark) => mark.getPosition()),
      { margins: cityMargins },
    );
  }
  const last = [...marks.values()].at(-1);
  last?.addEventListener('dragend', () => moved(last.getPosition()));

  return (hitMark) => {
    if (!areCities || hitMark) return;
    for (const at of marks.keys()) {
      show(at, false);
      chosen();
    }
  };
}
