/*
 * Stands in for the map service's control that finds the user's position. `getCurrentPosition`
 * asks the browser, falls back to a sample position, shows the result on the map and answers with
 * an address. `addTo` must come first for anything to be shown, but an answer is given without it
 * too.
 */
import { sites } from '../../world/cities';
import { addControl, button } from '../controls';
import { type Pinned } from '../map-sheet';
import { addressAt } from '../places';
import { type Spot } from '../terrain';
import { type LandMap } from './land-map';

interface Options {
  enableHighAccuracy: boolean;
  timeout: number;
  zoomToAccuracy?: boolean;
  showButton?: boolean;
  showMarker?: boolean;
  panToLocation?: boolean;
}

/** Used if the browser gives no position. Near the centre of the first sample city. */
const samplePosition = { lat: sites[0].latitude + 0.03, lng: sites[0].longitude + 0.02 };

/** Each map has only one button and one dot, even with several `Geolocation` controls. */
const dots = new WeakMap<LandMap, Pinned>();
const withButton = new WeakSet<LandMap>();

export class Geolocation {
  private map?: LandMap;

  constructor(private readonly options: Options) {}

  addTo(map: LandMap): void {
    this.map = map;
    // Only the first control that wants a button adds one. `map` is set before this, so later
    // controls can still show positions.
    if (this.options.showButton === false || withButton.has(map)) return;
    withButton.add(map);
    const locate = button('◎', '回到我的位置', () => void this.getCurrentPosition(() => {}));
    locate.style.fontSize = '18px';
    addControl(map.sheet, { corner: 'BR', fill: (corner) => corner.append(locate) });
  }

  /**
   * The status is 'complete' even if the browser refused, because the sample position takes over.
   */
  async getCurrentPosition(answer: (status: 'complete', result: object) => void): Promise<void> {
    const position = (await this.askBrowser()) ?? samplePosition;
    const { city, street, streetNumber } = addressAt(position);
    this.show(position);
    answer('complete', {
      position,
      formattedAddress: `${city && `${city}市`}${street}${streetNumber}`,
      addressComponent: { street, streetNumber },
    });
  }

  private askBrowser(): Promise<Spot | undefined> {
    // The first answer settles the promise and later ones have no effect. After four seconds
    // without an answer, the position is undefined.
    return new Promise((answer) => {
      // The browser's own timeout only starts when the user has allowed or refused access to the position.
      setTimeout(answer, 4000);
      navigator.geolocation.getCurrentPosition(
        ({ coords }) => answer({ lat: coords.latitude, lng: coords.longitude }),
        () => answer(undefined),
        this.options,
      );
    });
  }

  private show(spot: Spot): void {
    const { map, options } = this;
    if (!map) return;
    // Without `zoomToAccuracy`, the map moves but keeps its zoom.
    if (options.panToLocation !== false) map.sheet.show(spot, options.zoomToAccuracy ? 16 : undefined);
    if (options.showMarker === false) return;
    const before = dots.get(map);
    // The old dot may come from another control, as dots are kept for each map.
    if (before) map.sheet.unpin(before);
    const dot = { element: document.createElement('div'), spot, corner: { x: -10, y: -10 } };
    Object.assign(dot.element, { role: 'img', ariaLabel: '我的位置' });
    dot.element.style.cssText = `width: 14px; height: 14px; border: 3px solid #fff; border-radius: 50%;
      background: #488aff; box-shadow: 0 0 0 14px #488aff2e, 0 1px 4px #0005`;
    dots.set(map, dot);
    map.sheet.pin(dot);
  }
}
