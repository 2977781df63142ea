import { type Place } from '@models/place/place';
import { type Staff } from '@models/staff/staff';
import { type MapRecord } from '@widgets/map/marks';

/** One staff member's trip in one city. */
export interface TripStatisticRecord {
  staffId: string;
  /**
   * The staff ids of the traveller's companions. A companion's record has the same list, which includes the companion's
   * own id.
   */
  accompanyList: string[];
  cityId: string;
  /** City codes, in the order of the trip. */
  placeList: string[];
  startAt: string;
  endAt: string;
  reason: string;
}

export type Traveller = Pick<Staff, 'name' | 'mobile' | 'avatar' | 'avatarColor'>;

export interface MappedTrip extends TripStatisticRecord {
  staff?: Traveller | null;
  city?: Place | null;
  /** The names of `placeList`. */
  route: string;
}

export interface CityMark extends MapRecord {
  place: MappedTrip[];
}

export const mapTitle = '员工分布';

/** Removes the records of companions, because the traveller's card already shows the companions. */
export const ownRecords = (trips: MappedTrip[]): MappedTrip[] =>
  trips.filter(({ staffId, accompanyList }) => !accompanyList.includes(staffId));

/** The names of unknown cities are left out. */
export const routeOf = (placeList: string[], nameOf: (code: string) => string | undefined): string =>
  placeList.map((code, at) => `${placeList[at - 1] ? '-' : ''}${nameOf(code) ?? ''}`).join('');

/**
 * The text on a city's marker. Its number counts people. After a shortened name, a person with two trips counts twice.
 */
function labelOf(trips: MappedTrip[]): string {
  const name = trips[0].staff?.name ?? '';
  if (name.length > 3) return `${name.slice(-3)}..(${trips.length})`;
  return `${name}(${new Set(trips.map(({ staffId }) => staffId)).size})`;
}

/** Creates the markers of the map, none of them selected. Unknown cities get no marker. */
export function marksOf(groups: MappedTrip[][]): CityMark[] {
  return groups.flatMap((place) => {
    const city = place[0]?.city;
    if (!city) return [];
    const { latitude, longitude, name: cityName } = city;
    return { latitude, longitude, cityName, avatar: '', name: labelOf(place), title: mapTitle, place };
  });
}
