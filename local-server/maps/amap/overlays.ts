/*
 * Draws markers, lines and info windows on a `LandMap`. Markers and windows are elements pinned to
 * the map's sheet, which moves them with the map. Lines are SVG shapes that have to be redrawn for
 * each new view. Markers and lines add themselves to `map.overlays` when they are made, while a
 * window is held in `map.infoWindow`.
 */
import { type Position } from '@shared/gestures';
import { type Pinned } from '../map-sheet';
import { type View } from '../street-plan';
import { flatten, type Spot } from '../terrain';
import { lengthOf, partOf } from '../ways';
import { lngLatOf, spotOf, svg, type LandMap, type LngLat, type Overlay } from './land-map';

type MovingListener = (event: { passedPath: LngLat[] }) => void;

interface MarkerOptions {
  map: LandMap;
  position: LngLat;
  icon: string;
  title?: string;
  offset?: Position;
  autoRotation?: boolean;
  angle?: number;
}

/** In milliseconds. A car's animation must end before the car's next position arrives. */
const longestMove = 2800;

export class Marker implements Overlay {
  private readonly picture = new Image();
  private readonly pinned: Pinned;
  private readonly listeners = new Set<MovingListener>();
  /**
   * The animation frame requested last, kept so that it can be cancelled.
   */
  private frame = 0;

  constructor(private readonly options: MarkerOptions) {
    const { map, position, icon, title = '', offset, angle = 0 } = options;
    Object.assign(this.picture, { src: icon, alt: title, draggable: false });
    this.picture.style.cssText = `display: block; max-width: none; rotate: ${angle}deg`;
    // Without an offset, the lower edge of the picture is at the position.
    if (!offset) this.picture.style.translate = '-50% -100%';
    this.pinned = { element: document.createElement('div'), spot: spotOf(position), corner: offset ?? { x: 0, y: 0 } };
    this.pinned.element.append(this.picture);
    map.overlays.add(this);
    map.sheet.pin(this.pinned);
  }

  /**
   * Follows the marker as it moves, so `setFitView()` uses its current position.
   */
  get spots(): Spot[] {
    return [this.pinned.spot];
  }

  on(_: 'moving', listener: MovingListener): void {
    this.listeners.add(listener);
  }

  off(_: 'moving', listener: MovingListener): void {
    this.listeners.delete(listener);
  }

  moveAlong(path: LngLat[], kilometresAnHour: number): void {
    const way = path.map(spotOf);
    // Metres divided by kilometres an hour, times 3600, are milliseconds: 20 metres at 36 km/h
    // take 2000. Longer moves are cut to `longestMove` and simply look faster.
    const duration = Math.min((lengthOf(way) / kilometresAnHour) * 3600, longestMove);
    const start = performance.now();
    const step = () => {
      // A path without length would divide by zero, so it counts as finished at once.
      const share = duration ? (performance.now() - start) / duration : 1;
      this.moveTo(partOf(way, share));
      if (share < 1) this.frame = requestAnimationFrame(step);
    };
    // Ends an earlier move, as two animations would pull the marker back and forth.
    cancelAnimationFrame(this.frame);
    step();
  }

  takeOff(): void {
    // A frame still waiting would otherwise go on placing a marker that is no longer on the map.
    cancelAnimationFrame(this.frame);
    this.options.map.sheet.unpin(this.pinned);
  }

  private moveTo(passed: Spot[]): void {
    const [from, to] = passed.slice(-2).map(flatten);
    // With a single position, or two equal ones, there is no direction, and the picture keeps its
    // last angle.
    if (this.options.autoRotation && to && (to.x !== from.x || to.y !== from.y)) {
      // Map heights grow upwards, but CSS turns clockwise, hence `from.y - to.y`. Driving right
      // gives 0 and driving up gives -90 degrees, so the picture has to point right by itself.
      this.picture.style.rotate = `${Math.atan2(from.y - to.y, to.x - from.x)}rad`;
    }
    this.pinned.spot = passed.at(-1)!;
    this.options.map.sheet.place(this.pinned);
    for (const listener of this.listeners) listener({ passedPath: passed.map(lngLatOf) });
  }
}

interface LineOptions {
  map: LandMap;
  path?: LngLat[];
  strokeColor: string;
  strokeWeight: number;
  strokeOpacity?: number;
}

export class Polyline implements Overlay {
  spots: Spot[] = [];
  private readonly element = svg('polyline');
  private readonly map: LandMap;

  constructor({ map, path = [], strokeColor, strokeWeight, strokeOpacity = 1 }: LineOptions) {
    this.map = map;
    this.element.style.cssText = `fill: none; stroke-linecap: round; stroke-linejoin: round; stroke-width: ${strokeWeight}`;
    this.element.setAttribute('stroke', strokeColor);
    this.element.setAttribute('opacity', `${strokeOpacity}`);
    map.overlays.add(this);
    map.lines.append(this.element);
    this.setPath(path);
  }

  setPath(path: LngLat[]): void {
    this.spots = path.map(spotOf);
    // Before the map's first drawing there is no view. The line then appears when the map draws
    // and calls `redraw`.
    if (this.map.view) this.redraw(this.map.view);
  }

  redraw({ middle, scale, width, height }: View): void {
    // Measures from the middle of the view. With a width of 400, a scale of 2 and a point 10 units
    // right of the middle, x is 200 + 20 = 220. For y the sign is reversed, as pixels count
    // downwards.
    const points = this.spots
      .map(flatten)
      .map(({ x, y }) => [width / 2 + (x - middle.x) * scale, height / 2 - (y - middle.y) * scale]);
    this.element.setAttribute('points', points.join(' '));
  }

  takeOff(): void {
    this.element.remove();
  }
}

/** Shows an element above a position. A map has only one such window at a time. */
export class InfoWindow {
  /**
   * One element for the window's whole life. Opening it again moves it into a new pin.
   */
  private readonly content = document.createElement('div');

  constructor(private readonly options: { offset: Position }) {
    this.content.style.translate = '-50% -100%';
  }

  setContent(content: HTMLElement): void {
    this.content.replaceChildren(content);
  }

  open(map: LandMap, position: LngLat): void {
    const pinned = { element: document.createElement('div'), spot: spotOf(position), corner: this.options.offset };
    pinned.element.append(this.content);
    map.clearInfoWindow();
    map.sheet.pin(pinned);
    // The window isn't in `map.overlays`, so `setFitView()` ignores it by default.
    map.infoWindow = { spots: [], takeOff: () => map.sheet.unpin(pinned) };
  }
}
