import { getImageUrl } from '@api/image-url';
import { type BaiduMap, type BaiduMaps, type Coordinates, type Marker, placeIcon } from '@app/platform/baidu-maps';
import { type MapRecord, bubblePicture, positionOf, pictureIcon } from './marks';

interface Options {
  /** Without a zoom level, the map doesn't move. */
  zoom?: number;
  /** Whether the records are cities. The user can choose one of them. */
  areCities: boolean;
  movable: boolean;
  /** Called when the user has dragged the marker of the last record. */
  moved(position: Coordinates): void;
  /** Called with the index of the chosen city, or without one if the user has deselected it. */
  chosen(at?: number): void;
}

/** Width and height of a city's bubble, in pixels. */
const citySize = [73, 75];
/** The space for the cities' bubbles at the edges of the map, in pixels: top, right, bottom and left. */
const cityMargins = [85, 45, 30, 45];

/**
 * Marks the records. With `zoom`, also moves the map to the last place, or shows all cities. Call the returned function
 * after each tap on the map, to deselect the city.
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
