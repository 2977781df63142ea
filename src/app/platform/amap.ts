import { settings } from '@settings';
import { loadScript } from '@shared/load-script';

/** Longitude, then latitude. */
export type LngLat = [lng: number, lat: number];

/** The part of the map service's script that the app uses, for rides by car. */
export interface AMap {
  Map: new (box: HTMLElement, options: { resizeEnable: boolean; zoom: number }) => LandMap;
  Pixel: new (x: number, y: number) => Pixel;
  Marker: new (options: MarkerOptions) => Marker;
  Polyline: new (options: LineOptions) => Polyline;
  InfoWindow: new (options: { isCustom: boolean; offset: Pixel }) => InfoWindow;

  /** `Driving` and `Geolocation` are undefined until their plug-in has been loaded. */
  plugin(name: 'AMap.Driving' | 'AMap.Geolocation', loaded: () => void): void;
  /** Searches for driving routes, and draws them on `map`. */
  Driving: new (options: { map: LandMap }) => Driving;
  Geolocation: new (options: GeolocationOptions) => Geolocation;
}

export interface LandMap {
  setCenter(position: LngLat): void;
  /** Zooms to these markers. Without a list, zooms to all markers and lines. */
  setFitView(overlays?: Marker[]): void;
  remove(overlay: Marker | Polyline): void;
  addControl(control: Geolocation): void;
  clearInfoWindow(): void;
  destroy(): void;
}

interface MarkerOptions {
  map: LandMap;
  position: LngLat;
  /** The address of the marker's picture. */
  icon: string;
  title?: string;
  /** Distance from the position to the upper left corner of the picture. */
  offset?: Pixel;
  /** Whether the picture turns in the direction of its movement. */
  autoRotation?: boolean;
  angle?: number;
}

export type MovingListener = (event: { passedPath: LngLat[] }) => void;

export interface Marker {
  on(type: 'moving', listener: MovingListener): void;
  off(type: 'moving', listener: MovingListener): void;
  /** `speed` is in kilometres per hour. */
  moveAlong(path: LngLat[], speed: number): void;
}

interface LineOptions {
  map: LandMap;
  path?: LngLat[];
  strokeColor: string;
  strokeWeight: number;
  strokeOpacity?: number;
  /** Whether arrows show the direction of the line. */
  showDir?: boolean;
}

export interface Polyline {
  setPath(path: LngLat[]): void;
}

interface InfoWindow {
  setContent(content: HTMLElement): void;
  open(map: LandMap, position: LngLat): void;
}

export interface Driving {
  search(from: LngLat, to: LngLat): void;
}

export interface GeolocationOptions {
  enableHighAccuracy: boolean;
  /** In milliseconds. */
  timeout: number;
  buttonPosition?: 'RB';
  buttonOffset?: Pixel;
  zoomToAccuracy?: boolean;
  // These four options are true by default.
  showButton?: boolean;
  showMarker?: boolean;
  showCircle?: boolean;
  panToLocation?: boolean;
}

export interface FoundPosition {
  position: { lat: number; lng: number };
  formattedAddress?: string;
  addressComponent?: { street?: string; streetNumber?: string };
}

export interface Geolocation {
  /** `result` contains a position only if `status` is "complete". */
  getCurrentPosition(answer: (status: 'complete' | 'error', result: FoundPosition) => void): void;
}

// The app needs no members of this object.
type Pixel = object;

declare global {
  interface Window {
    AMap?: AMap;
  }
}

export const markerPictures = {
  car: `${settings.amap.pictures}/images/car.png`,
  start: `${settings.amap.pictures}/theme/v1.3/markers/n/start.png`,
  end: `${settings.amap.pictures}/theme/v1.3/markers/n/end.png`,
};

/** After a failure, the next call tries again. */
export async function loadAMap(): Promise<AMap> {
  const { script, key } = settings.amap;
  await loadScript(`${script}?${new URLSearchParams({ v: '1.4.10', key })}`, { isThere: () => window.AMap });
  return window.AMap!;
}
