/*
 * Puts a `BMap` object on `window` with classes for maps, overlays, controls, searches and
 * geocoding, then calls the function that this script's address names in `callback`. A map leaves
 * drawing and gestures to a `MapSheet`; taps come back through the sheet's callback and go out as
 * `click` events. An overlay and the sheet share one `Pinned` object, so a drag or a new icon
 * changes the data that the sheet places the element by. Searches and geocoding fetch places from
 * the server and answer through callbacks.
 */
import { sites } from '../world/cities';
import { addControl, controls, type Control } from './controls';
import { MapSheet, type Pinned } from './map-sheet';
import { type Place } from './places';

/**
 * Replaces the map service's own script on all pages except the car pages. Defines only the names that the app uses.
 */

/** This script's address. The service's other addresses are relative to it. */
const source = new URL((document.currentScript as HTMLScriptElement).src);

class Point {
  constructor(
    readonly lng: number,
    readonly lat: number,
  ) {}
}

class Size {
  constructor(
    readonly width: number,
    readonly height: number,
  ) {}
}

interface MapEvent {
  point: Point;
  /** The tapped overlay. Null if the user has tapped the map itself. */
  overlay?: Overlay | null;
}

class EventEmitterBase {
  private readonly listeners: [type: string, listener: (event: MapEvent) => void][] = [];

  addEventListener(type: string, listener: (event: MapEvent) => void): void {
    this.listeners.push([type, listener]);
  }

  tell(type: string, event: MapEvent): void {
    // Loops over a copy, so a listener that is added during an event first hears the next one.
    for (const [wanted, listener] of [...this.listeners]) if (wanted === type) listener(event);
  }
}

class Icon {
  constructor(
    readonly url: string,
    readonly size: Size,
    readonly options: { anchor?: Size; imageOffset?: Size; imageSize?: Size } = {},
  ) {}
}

abstract class Overlay extends EventEmitterBase {
  readonly element = document.createElement('div');
  /**
   * Shared with the sheet, which replaces `spot` in it during a drag. Change its fields, but keep
   * the object itself: taps are matched to overlays by its identity.
   */
  readonly pinned: Pinned;
  map?: BaiduMap;

  constructor(point: Point, corner = { x: 0, y: 0 }) {
    super();
    this.pinned = { element: this.element, spot: point, corner };
  }

  /**
   * Reads the shared `pinned`, so after a drag this is the new position and not the one from the
   * constructor.
   */
  getPosition(): Point {
    const { lng, lat } = this.pinned.spot;
    return new Point(lng, lat);
  }

  show(): void {
    this.element.hidden = false;
  }

  hide(): void {
    this.element.hidden = true;
  }
}

class Marker extends Overlay {
  constructor(point: Point, { icon, title = '' }: { icon: Icon; title?: string }) {
    super(point);
    this.element.title = title;
    this.element.style.cursor = 'pointer';
    this.setIcon(icon);
  }

  /**
   * Puts the icon's anchor on the marker's point. Without an anchor, the icon's centre lies there:
   * a 20 by 30 icon gets the corner (-10, -15).
   */
  setIcon({ url, size, options: { anchor, imageOffset, imageSize } }: Icon): void {
    const [left, top] = [anchor?.width ?? size.width / 2, anchor?.height ?? size.height / 2];
    this.pinned.corner = { x: -left, y: -top };
    Object.assign(this.element.style, {
      width: `${size.width}px`,
      height: `${size.height}px`,
      backgroundImage: `url("${url}")`,
      backgroundRepeat: 'no-repeat',
      backgroundPosition: `${imageOffset?.width ?? 0}px ${imageOffset?.height ?? 0}px`,
      backgroundSize: imageSize ? `${imageSize.width}px ${imageSize.height}px` : 'auto',
    });
    // In the constructor's call, `map` is still unset and nothing happens here. `addOverlay`
    // places the element later.
    this.map?.sheet.place(this.pinned);
  }

  enableDragging(): void {
    // The sheet looks for `onDrop` at each move, so dragging can be enabled before or after
    // `addOverlay`. When this runs, `pinned.spot` already holds the new position.
    this.pinned.onDrop = () => this.tell('dragend', { point: this.getPosition() });
  }
}

class Label extends Overlay {
  /** Like the real service, this takes `content` as HTML. */
  constructor(content: string, { position, offset = new Size(0, 0) }: { position: Point; offset?: Size }) {
    super(position, { x: offset.width, y: offset.height });
    this.element.innerHTML = content;
    this.element.style.whiteSpace = 'nowrap';
  }

  setStyle(style: Partial<CSSStyleDeclaration>): void {
    Object.assign(this.element.style, style);
  }
}

class BaiduMap extends EventEmitterBase {
  readonly sheet: MapSheet;
  private readonly overlays = new Set<Overlay>();

  constructor(box: HTMLElement | string) {
    super();
    this.sheet = new MapSheet(typeof box === 'string' ? document.getElementById(box)! : box, ({ spot, pinned }) => {
      const overlay = [...this.overlays].find((each) => each.pinned === pinned) ?? null;
      const point = new Point(spot.lng, spot.lat);
      // The map's listeners also hear taps on overlays, with the overlay in the event. The
      // overlay's own listeners run after them.
      this.tell('click', { point, overlay });
      overlay?.tell('click', { point });
    });
  }

  centerAndZoom(place: Point | string, zoom: number): void {
    // The text only has to start with a sample city's name, so 杭州市 finds 杭州. Any other text leaves
    // the map where it is.
    const site = typeof place === 'string' && sites.find(({ name }) => place.startsWith(name));
    if (site) this.sheet.show({ lat: site.latitude, lng: site.longitude }, zoom);
    else if (typeof place !== 'string') this.sheet.show(place, zoom);
  }

  /**
   * The margins are pixels in the order above, right, below, left.
   */
  setViewport(points: Point[], { margins }: { margins: [number, number, number, number] }): void {
    this.sheet.showAll(points, margins);
  }

  /**
   * In searches, the real service prefers places in this city. This replacement prefers places near the map's centre.
   */
  setCurrentCity(): void {}

  enableScrollWheelZoom(on = true): void {
    this.sheet.wheelZooms = on;
  }

  addControl({ control }: { control: Control }): void {
    addControl(this.sheet, control);
  }

  addOverlay(overlay: Overlay): void {
    overlay.map = this;
    this.overlays.add(overlay);
    this.sheet.pin(overlay.pinned);
  }

  removeOverlay(overlay: Overlay): void {
    this.overlays.delete(overlay);
    this.sheet.unpin(overlay.pinned);
  }

  clearOverlays(): void {
    // Deleting the current entry of a Set during the loop doesn't make the loop skip the others.
    for (const overlay of this.overlays) this.removeOverlay(overlay);
  }
}

/**
 * Makes a class that pages can call with `new`. Its instances only carry the control, which
 * `BaiduMap.addControl` takes out again.
 */
const controlClass = (control: Control) =>
  class {
    readonly control = control;
  };

/**
 * An answer without `data` counts as no places. A failed request or an unreadable answer rejects,
 * and each caller turns that into its own sign of failure.
 */
async function placesFrom(path: string, query: Record<string, string | number>): Promise<Place[]> {
  const address = new URL(path, source);
  address.search = new URLSearchParams(Object.entries(query).map(([key, value]) => [key, String(value)])).toString();
  const { data } = await (await fetch(address)).json();
  return data ?? [];
}

const [found, nothingFound, unavailable] = [0, 1, 7];

class LocalSearch {
  private status = nothingFound;

  constructor(
    private readonly map: BaiduMap,
    private readonly options: { onSearchComplete(results: SearchResults): void },
  ) {}

  async search(keyword: string): Promise<void> {
    const places = await placesFrom('search', { keyword, ...this.map.sheet.centre }).catch(() => undefined);
    // A failed request and an empty result both give the callback zero places, so only the status
    // tells them apart. It is set before the callback runs, because the callback may ask for it.
    this.status = !places ? unavailable : places.length ? found : nothingFound;
    this.options.onSearchComplete(new SearchResults(places ?? []));
  }

  getStatus(): number {
    return this.status;
  }
}

class SearchResults {
  constructor(private readonly places: Place[]) {}

  getCurrentNumPois(): number {
    return this.places.length;
  }

  getPoi(at: number): Place {
    return this.places[at];
  }
}

class Geocoder {
  async getLocation({ lat, lng }: Point, callback: (answer: { surroundingPois: Place[] } | null) => void) {
    const surroundingPois = await placesFrom('around', { lat, lng }).catch(() => null);
    // Null means that the request failed. An empty list is truthy, so it still arrives as an
    // answer without places.
    callback(surroundingPois && { surroundingPois });
  }
}

Object.assign(window, {
  BMap: {
    Geocoder,
    Icon,
    Label,
    LocalSearch,
    Map: BaiduMap,
    MapTypeControl: controlClass(controls.looks),
    Marker,
    NavigationControl: controlClass(controls.zoom),
    OverviewMapControl: controlClass(controls.overview),
    Point,
    ScaleControl: controlClass(controls.scale),
    Size,
  },
});
// Must come last, because the page's function may use `BMap` at once. If the page has no function
// of that name, nothing is called.
(window as unknown as Record<string, () => void>)[source.searchParams.get('callback') ?? '']?.();
