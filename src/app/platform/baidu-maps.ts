import { loadScript } from '@shared/load-script';
import { cachedAnswer } from '@shared/timeouts';
import { settings } from '@settings';

/** A place from the map service. The title may contain HTML. */
export interface MapPlace {
  title: string;
  address: string;
  point: Coordinates;
}

export interface Coordinates {
  lng: number;
  lat: number;
}

/** The part of the map service's script that the app uses. */
export interface BaiduMaps {
  Map: new (box: HTMLElement) => BaiduMap;
  Point: new (lng: number, lat: number) => Coordinates;
  Size: new (width: number, height: number) => Size;
  /** `anchor` is the point of the icon that lies on the position. `imageOffset` moves the picture inside the icon. */
  Icon: new (url: string, size: Size, options?: { anchor?: Size; imageOffset?: Size; imageSize?: Size }) => Icon;
  Marker: new (position: Coordinates, options: { icon: Icon; title?: string }) => Marker;
  /** `content` may contain HTML. */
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
  /** `centre` can also be the name of a city. */
  centerAndZoom(centre: Coordinates | string, zoom: number): void;
  /** Zooms to these positions. `margins` are the free edges in pixels: top, right, bottom and left. */
  setViewport(positions: Coordinates[], options: { margins: number[] }): void;
  setCurrentCity(city: string): void;
  addControl(control: Control): void;
  addOverlay(overlay: Marker | Label): void;
  clearOverlays(): void;
  enableScrollWheelZoom(on: boolean): void;
  /** `overlay` is the marker or label that the user has tapped. */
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
  /** 0 if the last search has found something. */
  getStatus(): number;
}

interface SearchResults {
  getCurrentNumPois(): number;
  getPoi(at: number): MapPlace;
}

// The app needs no members of these objects.
type Size = object;
export type Icon = object;
type Control = object;

declare global {
  interface Window {
    BMap?: BaiduMaps;
    /** The map service calls this function when its script is ready. */
    baidumapinit?: () => void;
  }
}

/** The red marker of the map service. */
export function placeIcon({ Icon, Size }: BaiduMaps): Icon {
  const marker = new URL(settings.baiduMaps.marker, document.baseURI).href;
  return new Icon(marker, new Size(53, 45), { anchor: new Size(10, 25), imageOffset: new Size(10, 0) });
}

export const loadBaiduMaps = cachedAnswer(async (): Promise<BaiduMaps> => {
  const { script, key } = settings.baiduMaps;
  const query = new URLSearchParams({ v: '2.0', ak: key, callback: 'baidumapinit', s: '1' });
  const ready = new Promise<true>((resolve) => (window.baidumapinit = () => resolve(true)));
  await loadScript(`${script}?${query}`, { id: 'baiduMap', isThere: () => ready });
  return window.BMap!;
});
