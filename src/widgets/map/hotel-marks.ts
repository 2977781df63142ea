import { type BaiduMap, type BaiduMaps, type Coordinates, type Marker, placeIcon } from '@app/platform/baidu-maps';
import { escapeMarkup } from '@shared/escape-markup';
import { type MapRecord, positionOf } from './marks';

interface Report {
  hotel(hotel: MapRecord): void;
  /** Called with true if no hotel is chosen after the tap. */
  blank(isBlank: boolean): void;
}

/**
 * Shows hotels, and the landmark near which they are. Call the returned function after each tap on the map, to deselect
 * the hotel.
 */
export function drawHotelMarks(
  maps: BaiduMaps,
  map: BaiduMap,
  hotels: MapRecord[],
  report: Report,
): (hitMark: boolean) => void {
  const { Icon, Size } = maps;
  const picture = (name: string) => new URL(`assets/images/${name}.svg`, document.baseURI).href;
  // The anchor is the tip of the marker.
  const small = new Icon(picture('hotel-mark'), new Size(24, 30), { anchor: new Size(12, 30) });
  const big = new Icon(picture('hotel-mark-big'), new Size(26, 30), { anchor: new Size(13, 30) });

  const marks = new Map<number, Marker>();
  let chosen: number | undefined;
  /** 1 while the chosen hotel's marker is small, because the user has tapped the hotel again, or the map. */
  let taps = 0;

  const tap = (at: number, mark: Marker) => {
    report.hotel(hotels[at]);
    if (at !== chosen) {
      if (chosen !== undefined) marks.get(chosen)?.setIcon(small);
      mark.setIcon(big);
      chosen = at;
      taps = 0;
      return;
    }
    taps = (taps + 1) % 2;
    mark.setIcon(taps ? small : big);
    report.blank(!!taps);
  };

  hotels.forEach((hotel, at) => {
    const position = positionOf(maps, hotel);
    if (!position) return;
    if (hotel.hadLandmark) return drawLandmark(maps, map, position, nameOf(hotel));
    const mark = new maps.Marker(position, { icon: small, title: nameOf(hotel) });
    mark.addEventListener('click', () => tap(at, mark));
    marks.set(at, mark);
    map.addOverlay(mark);
  });

  return (hitMark) => {
    for (const [at, mark] of marks) {
      report.blank(!hitMark);
      if (hitMark) continue;
      mark.setIcon(small);
      chosen = at;
      taps = 1;
    }
  };
}

const nameOf = ({ name, hotelName, hotelCNName }: MapRecord) => name || hotelName || hotelCNName || '';

/** A tap on the landmark's red marker hides or shows its name. */
function drawLandmark(maps: BaiduMaps, map: BaiduMap, position: Coordinates, name: string): void {
  const label = new maps.Label(escapeMarkup(name), { position, offset: new maps.Size(-58, -50) });
  label.setStyle({
    color: '#222222',
    fontSize: '12px',
    background: '#fff',
    border: '0',
    padding: '5px 10px',
    borderRadius: '5px',
    boxShadow: '0 0 4px 1px #888888',
  });
  let isNamed = true;
  const marker = new maps.Marker(position, { icon: placeIcon(maps), title: name });
  marker.addEventListener('click', () => {
    isNamed = !isNamed;
    if (isNamed) label.show();
    else label.hide();
  });
  map.addOverlay(marker);
  map.addOverlay(label);
}
