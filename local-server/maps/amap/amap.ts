import { wayBetween } from '../ways';
import { Geolocation } from './geolocation';
import { LandMap, lngLatOf, spotOf, type LngLat } from './land-map';
import { InfoWindow, Marker, Polyline } from './overlays';

/** Replaces the map service's own script on the car pages. Defines only the names that the app uses. */

class Pixel {
  constructor(
    readonly x: number,
    readonly y: number,
  ) {}
}

class Driving {
  private route?: Polyline;

  constructor(private readonly options: { map: LandMap }) {}

  search(from: LngLat, to: LngLat): void {
    const { map } = this.options;
    this.route ??= new Polyline({ map, strokeColor: '#1fa552', strokeWeight: 6 });
    this.route.setPath(wayBetween(spotOf(from), spotOf(to)).map(lngLatOf));
    map.setFitView([this.route]);
  }
}

const plugins = { 'AMap.Driving': { Driving }, 'AMap.Geolocation': { Geolocation } };

const AMap = {
  InfoWindow,
  Map: LandMap,
  Marker,
  Pixel,
  Polyline,
  /** As in the real service, a plug-in's class only exists after this call. */
  plugin(name: keyof typeof plugins, loaded: () => void): void {
    Object.assign(AMap, plugins[name]);
    setTimeout(loaded);
  },
};

Object.assign(window, { AMap });
