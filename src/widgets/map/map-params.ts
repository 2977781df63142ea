import { type MapPlace } from '@app/platform/baidu-maps';
import { type MapRecord } from './marks';

export type { MapPlace };

/** What a page gives to let the user pick a landmark. The map keeps the position in it too. */
export interface LandmarkOptions extends MapRecord {
  /** Gets the landmark, and which of several destinations it is for. */
  done?(landmark: MapPlace, idx?: number): unknown;
}

/** The parameters of the map page. */
export interface MapParams {
  options: LandmarkOptions;
  /** The name of the city. */
  value?: string;
}
