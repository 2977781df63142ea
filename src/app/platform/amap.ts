import { settings } from '@settings';
import { loadScript } from '@shared/load-script';

/** Longitude, then latitude. */
export type LngLat = [lng: number, lat: number];

/** What the app uses of the script of the map service for cars. */
export interface AMap {
  Map: new (box: HTMLElement, options: { resizeEnable: boolean; zoom: number }) => LandMap;
  Pixel: new (x: number, y: number) => Pixel;
  Marker: new (options: MarkerOptions) => Marker;
  Polyline: new (options: LineOptions) => Polyline;
  InfoWindow: new (options: { isCustom: boolean; offset: Pixel }) => InfoWindow;

  /** `Driving` and `Geolocation` are there once their plug-in has been loaded. */
  plugin(name: 'AMap.Driving' | 'AMap.Geolocation', loaded: () => void): void;
  /** Draws the routes that it finds on `map`. */
  Driving: new (options: { map: LandMap }) => Driving;
  Geolocation: new (options: GeolocationOptions) => Geolocation;
}

export interface LandMap {
  setCenter(position: LngLat): void;
  /** Without a list, it fits all that is on the map. */
  setFitView(overlays?: Marker[]): void;
  remove(overlay: Marker | Polyline): void;
  addControl(control: Geolocation): void;
  clearInfoWindow(): void;
  destroy(): void;
}

interface MarkerOptions {
  map: LandMap;
  position: LngLat;
  /** The address of its picture. */
  icon: string;
  title?: string;
  /** Where the picture's upper left corner lies, seen from the position. */
  offset?: Pixel;
  /** Turns it the way that it moves. */
  autoRotation?: boolean;
  angle?: number;
}

export type MovingListener = (event: { passedPath: LngLat[] }) => void;

export interface Marker {
  on(type: 'moving', listener: MovingListener): void;
  off(type: 'moving', listener: MovingListener): void;
  /** In kilometres an hour. */
  moveAlong(path: LngLat[], speed: number): void;
}

interface LineOptions {
  map: LandMap;
  path?: LngLat[];
  strokeColor: string;
  strokeWeight: number;
  strokeOpacity?: number;
  /** Marks its direction. */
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
  // These four are on unless they are turned off.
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
  /** `result` is a position only with the status "complete". */
  getCurrentPosition(answer: (status: 'complete' | 'error', result: FoundPosition) => void): void;
}

// The service tells it apart by its class only.
type Pixel = object;

declare global {
  interface Window {
    AMap?: AMap;
  }
}

/** The pictures that the service has ready for markers. */
export const markerPictures = {
  car: `${settings.amap.pictures}/images/car.png`,
  start: `${settings.amap.pictures}/theme/v1.3/markers/n/start.png`,
  end: `${settings.amap.pictures}/theme/v1.3/markers/n/end.png`,
};

/** The map service, once its script can be used. A script that could not be had is asked for again at the next call. */
export async function loadAMap(): Promise<AMap> {
  const { script, key } = settings.amap;
  await loadScript(`${script}?${new URLSearchParams({ v: '1.4.10', key })}`, { isThere: () => window.AMap });
  return window.AMap!;
}
