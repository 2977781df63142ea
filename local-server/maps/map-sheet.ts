/*
 * Draws a street plan on a canvas that fills a box, and keeps HTML elements pinned to spots on it.
 * The view is `middle`, in flat metres, and `zoom`; gestures, the wheel and the public methods
 * change these and end in `refresh`. That moves the pinned elements at once, but leaves the canvas
 * and the followers to the next animation frame. Flat y grows to the north while screen y grows
 * downwards, so conversions between them flip the sign.
 */
import { followGestures, type Gesture, type Position } from '@shared/gestures';
import { drawPlan, palettes, type View } from './street-plan';
import { flatten, spotAt, type Spot } from './terrain';

export interface Pinned {
  element: HTMLElement;
  spot: Spot;
  /** The element's upper left corner in pixels, relative to `spot`. */
  corner: Position;
  /** Runs when the user drops the element. Without this callback, the element can't be dragged. */
  onDrop?: () => void;
}

/** `pinned` is the element that the user has tapped. */
export interface Tap {
  spot: Spot;
  pinned?: Pinned;
}

const [furthest, nearest] = [3, 19];

/** At zoom 18, one pixel is one metre. Each further step shows everything twice as large. */
const scaleOf = (zoom: number) => 2 ** (zoom - 18);

/** A map that users can move and zoom, for the stand-ins of Baidu Maps and Amap. */
export class MapSheet {
  readonly box: HTMLElement;
  wheelZooms = false;
  private colours = palettes.day;
  private readonly plan = document.createElement('canvas');
  private readonly pins = new Set<Pinned>();
  private middle = flatten({ lat: 39.91, lng: 116.4 });
  private zoom = 11;
  /**
   * The requested animation frame, kept so that a newer `refresh` can cancel it.
   */
  private drawing = 0;
  /**
   * Reset at each press and set when the map's gesture starts or a pin moves, so that the click
   * after a drag doesn't count as a tap.
   */
  private dragged = false;
  /** Callbacks that run after each drawing. */
  private readonly followers: ((view: View) => void)[] = [];

  constructor(
    box: HTMLElement,
    private readonly tapped: (tap: Tap) => void,
  ) {
    this.box = box;
    // Drops whatever the box contained. The plan comes first, so elements appended later lie above
    // it.
    box.replaceChildren(this.plan);
    // `isolation` keeps the z-index of the controls from competing with the rest of the page.
    Object.assign(box.style, { overflow: 'hidden', isolation: 'isolate', userSelect: 'none' });
    // The plan and the pins are positioned absolutely and need the box as their reference. A
    // position that the page has set is kept.
    if (getComputedStyle(box).position === 'static') box.style.position = 'relative';
    Object.assign(this.plan.style, { position: 'absolute', inset: 0, width: '100%', height: '100%' });

    // A box without a size isn't painted, so this also brings the first drawing once the box gets
    // one.
    new ResizeObserver(() => this.refresh()).observe(box);
    this.listen();
    this.refresh();
  }

  show(spot: Spot, zoom = this.zoom): void {
    this.middle = flatten(spot);
    this.zoom = Math.min(Math.max(zoom, furthest), nearest);
    this.refresh();
  }

  /**
   * Zooms in as far as possible while all spots are visible. The numbers are the pixels to keep free around the spots.
   */
  showAll(spots: Spot[], [above, right, below, left]: [number, number, number, number]): void {
    const places = spots.map(flatten);
    const [xs, ys] = [places.map(({ x }) => x), places.map(({ y }) => y)];
    const [west, east, south, north] = [Math.min(...xs), Math.max(...xs), Math.min(...ys), Math.max(...ys)];
    const { clientWidth, clientHeight } = this.box;
    // The minimum of one metre prevents a division by zero for a single spot, which then ends up
    // at the nearest zoom.
    const widest = (clientWidth - left - right) / Math.max(east - west, 1);
    const highest = (clientHeight - above - below) / Math.max(north - south, 1);
    // Rounds down, as a larger scale would push spots out of view. With 800 free pixels for 3000
    // metres, the logarithm is about -1.9, which gives zoom 16 and a width of 750 pixels.
    const zoom = Math.max(furthest, Math.min(nearest, Math.floor(18 + Math.log2(Math.min(widest, highest)))));
    const scale = scaleOf(zoom);
    // Unequal margins shift the middle. With 100 pixels on the right, none on the left and a scale
    // of 0.25, it moves 200 metres east, so the spots appear 50 pixels further left.
    const x = (west + east + (right - left) / scale) / 2;
    const y = (south + north + (above - below) / scale) / 2;
    this.show(spotAt({ x, y }), zoom);
  }

  zoomBy(steps: number): void {
    // The wheel and pinches leave fractions, so this rounds first: one step in from 11.25 gives
    // 12.
    this.show(spotAt(this.middle), Math.round(this.zoom) + steps);
  }

  get centre(): Spot {
    return spotAt(this.middle);
  }

  set look(look: keyof typeof palettes) {
    this.colours = palettes[look];
    this.refresh();
  }

  pin(pinned: Pinned): void {
    // From the box's upper left corner, the transform in `place` alone decides the position.
    Object.assign(pinned.element.style, { position: 'absolute', left: 0, top: 0 });
    this.pins.add(pinned);
    this.box.append(pinned.element);
    this.place(pinned);
    this.letMove(pinned);
  }

  unpin(pinned: Pinned): void {
    this.pins.delete(pinned);
    pinned.element.remove();
  }

  onDrawn(follower: (view: View) => void): void {
    this.followers.push(follower);
    // Lets a new follower run on the next frame instead of waiting for the map to change.
    this.refresh();
  }

  private letMove(pinned: Pinned): void {
    let last: Gesture;
    // Keeps the press from the box's bubbling listeners, so the map doesn't move along with a
    // draggable element.
    pinned.element.addEventListener('pointerdown', (event) => pinned.onDrop && event.stopPropagation());
    followGestures(pinned.element, {
      start: (gesture) => (last = gesture),
      move: (gesture) => {
        if (!pinned.onDrop) return;
        this.dragged = true;
        const { x, y } = flatten(pinned.spot);
        const scale = scaleOf(this.zoom);
        // Only the movement since `last` counts. The spot is replaced and not modified, so the
        // page's own point object keeps its values.
        pinned.spot = spotAt({
          x: x + (gesture.deltaX - last.deltaX) / scale,
          y: y - (gesture.deltaY - last.deltaY) / scale,
        });
        last = gesture;
        this.place(pinned);
      },
      end: () => pinned.onDrop?.(),
    });
  }

  private listen(): void {
    let last: Gesture;
    followGestures(this.box, {
      start: (gesture) => {
        this.dragged = true;
        last = gesture;
      },
      move: (gesture) => {
        const scale = scaleOf(this.zoom);
        this.middle.x -= (gesture.deltaX - last.deltaX) / scale;
        this.middle.y += (gesture.deltaY - last.deltaY) / scale;
        // Fingers twice as far apart make one zoom step. Without a pinch the step is 0, but the
        // call is still needed, because it refreshes the map after the move.
        this.zoomAt(gesture.center, Math.log2(gesture.scale / last.scale));
        last = gesture;
      },
      end: () => {},
    });
    // The capture phase comes before a pin's handler can stop the event, so presses on pins reset
    // the flag too.
    this.box.addEventListener('pointerdown', () => (this.dragged = false), { capture: true });
    this.box.addEventListener(
      'wheel',
      (event) => {
        if (!this.wheelZooms) return;
        // Stops the page from scrolling, which works only in a listener that isn't passive.
        event.preventDefault();
        this.zoomAt({ x: event.clientX, y: event.clientY }, -Math.sign(event.deltaY) * 0.25);
      },
      { passive: false },
    );
    this.box.addEventListener('click', ({ clientX, clientY, target }) => {
      const pinned = [...this.pins].find(({ element }) => element.contains(target as Node));
      // Clicks on controls hit neither a pin nor the plan, so they are ignored here.
      if (this.dragged || (!pinned && target !== this.plan)) return;
      this.tapped({ spot: spotAt(this.under({ x: clientX, y: clientY })), pinned });
    });
  }

  /**
   * Keeps the point under `position` in place. If the scale goes from 1 to 2, a point 100 pixels
   * right of the centre is 100 metres east before and 50 after, so the middle moves 50 metres
   * east.
   */
  private zoomAt(position: Position, steps: number): void {
    const before = this.under(position);
    this.zoom = Math.min(Math.max(this.zoom + steps, furthest), nearest);
    const after = this.under(position);
    this.middle = { x: this.middle.x + before.x - after.x, y: this.middle.y + before.y - after.y };
    this.refresh();
  }

  private under({ x, y }: Position) {
    const { left, top, width, height } = this.box.getBoundingClientRect();
    const scale = scaleOf(this.zoom);
    return {
      x: this.middle.x + (x - left - width / 2) / scale,
      y: this.middle.y - (y - top - height / 2) / scale,
    };
  }

  refresh(): void {
    // Several calls before the next frame lead to one drawing, which reads the latest state.
    cancelAnimationFrame(this.drawing);
    for (const pinned of this.pins) this.place(pinned);
    this.drawing = requestAnimationFrame(() => {
      const { clientWidth: width, clientHeight: height } = this.box;
      const view = { middle: this.middle, scale: scaleOf(this.zoom), width, height };
      paint(this.plan, view, this.colours);
      for (const follow of this.followers) follow(view);
    });
  }

  /** Moves an element on the screen after its spot or the map has changed. */
  place({ element, spot, corner }: Pinned): void {
    const { x, y } = flatten(spot);
    const scale = scaleOf(this.zoom);
    const left = this.box.clientWidth / 2 + (x - this.middle.x) * scale + corner.x;
    const top = this.box.clientHeight / 2 - (y - this.middle.y) * scale + corner.y;
    element.style.transform = `translate(${Math.round(left)}px, ${Math.round(top)}px)`;
  }
}

export function paint(canvas: HTMLCanvasElement, view: View, colours = palettes.day): void {
  if (!view.width || !view.height) return;
  // Setting the size clears the canvas and resets its transform, so the scaling below doesn't add
  // up over drawings.
  canvas.width = view.width * devicePixelRatio;
  canvas.height = view.height * devicePixelRatio;
  const context = canvas.getContext('2d')!;
  context.scale(devicePixelRatio, devicePixelRatio);
  drawPlan(context, view, colours);
}
