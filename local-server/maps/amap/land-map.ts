import { MapSheet } from '../map-sheet';
import { type View } from '../street-plan';
import { flatten, spotAt, type Spot } from '../terrain';

export type LngLat = [lng: number, lat: number];

export const spotOf = ([lng, lat]: LngLat): Spot => ({ lat, lng });
export const lngLatOf = ({ lng, lat }: Spot): LngLat => [lng, lat];

export const svg = <Name extends 'svg' | 'polyline'>(name: Name) =>
  document.createElementNS('http://www.w3.org/2000/svg', name);

/** A marker or line on a map. */
export interface Overlay {
  /** The overlay is wholly visible if these positions are. */
  readonly spots: Spot[];
  /** Runs after the map has moved. Absent if `MapSheet` moves the overlay. */
  redraw?(view: View): void;
  takeOff(): void;
}

/** In pixels: the space that `setFitView()` keeps free on every side. */
const margin = 64;

export class LandMap {
  readonly sheet: MapSheet;
  /** Lines such as a car's route, above the streets and below the markers. */
  readonly lines = svg('svg');
  readonly overlays = new Set<Overlay>();
  /** The part of the map that was visible at the last drawing. */
  view?: View;
  infoWindow?: Overlay;

  constructor(box: HTMLElement, { zoom }: { zoom: number }) {
    // `destroy()` removes this element, so `box` is empty for the next map.
    const own = box.appendChild(document.createElement('div'));
    own.style.cssText = 'position: absolute; inset: 0';
    this.sheet = new MapSheet(own, () => {});
    this.sheet.wheelZooms = true;
    this.sheet.show(this.sheet.centre, zoom);
    this.lines.style.cssText = 'position: absolute; width: 100%; height: 100%; pointer-events: none';
    own.append(this.lines);
    this.sheet.onDrawn((view) => {
      this.view = view;
      for (const overlay of this.overlays) overlay.redraw?.(view);
    });
  }

  setCenter(position: LngLat): void {
    this.sheet.show(spotOf(position));
  }

  /** Doesn't zoom if the overlays have only one position. */
  setFitView(overlays: Iterable<Overlay> = this.overlays): void {
    const points = [...overlays].flatMap(({ spots }) => spots).map(flatten);
    if (!points.length) return;
    const [across, down] = (['x', 'y'] as const).map((axis) => {
      const [least, most] = [Math.min, Math.max].map((end) => end(...points.map((point) => point[axis])));
      return { middle: (least + most) / 2, size: most - least };
    });
    const { clientWidth, clientHeight } = this.sheet.box;
    const room = (side: number) => Math.max(side - 2 * margin, margin);
    const scale = Math.min(room(clientWidth) / across.size, room(clientHeight) / down.size);
    const zoom = points.length > 1 ? Math.min(17, 18 + Math.log2(scale)) : undefined;
    this.sheet.show(spotAt({ x: across.middle, y: down.middle }), zoom);
  }

  remove(overlay: Overlay): void {
    this.overlays.delete(overlay);
    overlay.takeOff();
  }

  addControl(control: { addTo(map: LandMap): void }): void {
    control.addTo(this);
  }

  clearInfoWindow(): void {
    this.infoWindow?.takeOff();
  }

  destroy(): void {
    for (const overlay of this.overlays) this.remove(overlay);
    this.sheet.box.remove();
  }
}
