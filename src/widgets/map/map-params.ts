import { type MapPlace } from '@app/platform/baidu-maps';
import { type MapRecord } from './marks';

export type { MapPlace };

/** The map writes the position that the user chooses into this object. */
export interface LandmarkOptions extends MapRecord {
  /** `idx` is the index of the destination to which the landmark belongs. */
  done?(landmark: MapPlace, idx?: number): unknown;
}

export interface MapParams {
  options: LandmarkOptions;
  /** The name of the city. */
  value?: string;
}
