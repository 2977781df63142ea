import { type MapPlace } from '@app/platform/baidu-maps';
import { type MapRecord } from './marks';

export type { MapPlace };

/** The options with which the user picks a landmark. The map also stores the chosen position in this object. */
export interface LandmarkOptions extends MapRecord {
  /** A callback for the chosen landmark. `idx` is the index of the destination that it belongs to. */
  done?(landmark: MapPlace, idx?: number): unknown;
}

export interface MapParams {
  options: LandmarkOptions;
  /** The name of the city. */
  value?: string;
}
