import { loadScript } from '@shared/load-script';
import { keptOnceKnown } from '@shared/patience';
import { settings } from '@settings';

/** A place as the map service gives it. Its title may hold markup. */
export interface MapPlace {
  title: string;
  address: string;
  point: Coordinates;
}

export interface Coordinates {
  lng: number;
  lat: number;
}

/** What the app uses of the map service's script. */
export interface BaiduMaps {
  Map: new (box: HTMLElement) => BaiduMap;
  Point: new (lng: number, lat: number) => Coordinates;
  Size: new (width: number, height: number) => Size;
  /** `anchor` is the point of the icon that lies on the position, `imageOffset` shifts the picture inside it. */
  Icon: new (url: string, size: Size, options?: { anchor?: Size; imageOffset?: Size; imageSize?: Size }) => Icon;
  Marker: new (position: Coordinates, options: { icon: Icon; title?: string }) => Marker;
  /** Takes markup. */
  Label: new (content: string, options: { position: Coordinates; offset?: Size }) => Label;
  NavigationControl: new () => Control;
  ScaleControl: new () => Control;
  MapTypeControl: new () => Control;
  OverviewMapControl: new () => Control;
  LocalSearch: new (map: BaiduMap, options: { onSearchComplete(found?: SearchResults): void }) => LocalSearch;
  Geocoder: new () => {
    getLocation(position: Coordinates, callback: (answer: { surroundingPois?: MapPlace[] } | null) => void): void;
  };
}

export interface BaiduMap {
  /** Also takes the name of a city. */
  centerAndZoom(centre: Coordinates | string, zoom: number): void;
  /** Makes room for all positions. `margins` stay free around them: above, right, below and left, in pixels. */
  setViewport(positions: Coordinates[], options: { margins: number[] }): void;
  setCurrentCity(city: string): void;
  addControl(control: Control): void;
  addOverlay(overlay: Marker | Label): void;
  clearOverlays(): void;
  enableScrollWheelZoom(on: boolean): void;
  /** `overlay` is the marker or label that was hit. */
  addEventListener(type: 'click', listener: (event: { point: Coordinates; overlay?: unknown }) => void): void;
}

export interface Marker {
  getPosition(): Coordinates;
  setIcon(icon: Icon): void;
  enableDragging(): void;
  addEventListener(type: 'click' | 'dragend', listener: () => void): void;
}

export interface Label {
  setStyle(style: Record<string, string>): void;
  show(): void;
  hide(): void;
}

interface LocalSearch {
  search(keyword: string): void;
  /** 0 after a search that found something. */
  getStatus(): number;
}

interface SearchResults {
  getCurrentNumPois(): number;
  getPoi(at: number): MapPlace;
}

// The service tells these apart by their classes only.
type Size = object;
export type Icon = object;
type Control = object;

declare global {
  interface Window {
    BMap?: BaiduMaps;
    /** The map service calls it once its script can be used. */
    baidumapinit?: () => void;
  }
}

/** The service's red marker. */
export function placeIcon({ Icon, Size }: BaiduMaps): Icon {
  const marker = new URL(settings.baiduMaps.marker, document.baseURI).href;
  return new Icon(marker, new Size(53, 45), { anchor: new Size(10, 25), imageOffset: new Size(10, 0) });
}

/** The map service, once its script can be used. */
export const loadBaiduMaps = keptOnceKnown(async (): Promise<BaiduMaps> => {
  const { script, key } = settings.baiduMaps;
  const query = new URLSearchParams({ v: '2.0', ak: key, callback: 'baidumapinit', s: '1' });
  const ready = new Promise<true>((resolve) => (window.baidumapinit = () => resolve(true)));
  await loadScript(`${script}?${query}`, { id: 'baiduMap', isThere: () => ready });
  return window.BMap!;
});
