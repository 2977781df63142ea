/*
 * Turns the subject of a search, its sort order and its filters into a request for the hotel
 * service. `conditionsOf` reduces the checked filters to conditions, and `hotelRequest` spreads
 * these over its defaults, so a filter for an area replaces the city's `placeId`. `landmarkOf`
 * decides both whether sorting by distance is offered and whether coordinates are sent.
 */
import { dayIn } from '@shared/dates';
import { type BookingSearchParams } from '../../core/booking-search';
import { type HotelConditions, type HotelListRequest } from '../client/hotel';
import { type CheckedFilter, areaKinds, brandTiers } from '../filter/filter-model';

export type SearchSubject = Pick<BookingSearchParams, 'searchObj' | 'landmark' | 'tripId' | 'detailId'>;

export interface Landmark {
  latitude: number;
  longitude: number;
  name: string;
}

/** The place that the hotels should be near. */
export function landmarkOf({ landmark }: SearchSubject): Landmark | undefined {
  const { latitude, longitude, name } = landmark ?? {};
  // The coordinates are compared with null because 0 is a valid latitude and longitude. A landmark
  // with an empty name counts as none.
  return latitude != null && longitude != null && name ? { latitude, longitude, name } : undefined;
}

export interface HotelSort {
  name: string;
  value: 'location' | 'rating' | 'star';
  sortType: 'asc' | 'desc';
}

/**
 * `HotelSearch` looks for this very object when it presets the sort order, so a copy with the same
 * values isn't preset.
 */
export const recommended: HotelSort = { name: '推荐排序：距离优先', value: 'location', sortType: 'asc' };

export function sortsFor(subject: SearchSubject): HotelSort[] {
  // Without a trip the entry is a copy with a shorter name: it sorts in the same way but isn't
  // preset.
  const nearest = subject.tripId && subject.detailId ? recommended : { ...recommended, name: '距离' };
  return [
    ...(landmarkOf(subject) ? [nearest] : []),
    { name: '评分', value: 'rating', sortType: 'desc' },
    { name: '星级', value: 'star', sortType: 'desc' },
  ];
}

/** If the user has chosen no sort order, hotels near the landmark come first. */
export function hotelRequest(
  subject: SearchSubject,
  nowPage: number,
  sort: HotelSort | undefined,
  filtered: Partial<HotelConditions>,
): HotelListRequest {
  const { inDate, outDate, arriveCity } = subject.searchObj;
  const landmark = landmarkOf(subject);
  // This fallback isn't stored as the chosen order, so `HotelSearch` doesn't load the budget for
  // it.
  const order = sort ?? (landmark && recommended);
  // The dates are midnight in the city's time zone. JSON turns NaN into null, so without a
  // landmark both coordinates are sent as null.
  return {
    paginationOption: { pageSize: 100, nowPage, recordCount: 0, pageCount: 0 },
    conditions: {
      fromDate: dayIn(arriveCity.timezone, inDate).toDate(),
      toDate: dayIn(arriveCity.timezone, outDate).toDate(),
      placeId: arriveCity.id,
      keywords: '',
      locationLongitude: landmark?.longitude ?? NaN,
      locationLatitude: landmark?.latitude ?? NaN,
      companyId: '',
      ...filtered,
    },
    sortOption: { sortField: order?.value ?? '', sortLogic: order?.sortType ?? '' },
    resultData: [],
  };
}

const levels: Partial<Record<string, 'star' | 'rating' | 'distance'>> = {
  hotelStar: 'star',
  score: 'rating',
  distance: 'distance',
};

export const isArea = ({ type }: CheckedFilter): boolean => areaKinds.some((kind) => kind === type);
export const isKeyword = ({ type }: CheckedFilter): boolean => type === 'keyword';

/**
 * If several filters have the same type, only the last one is used, except for brands. The service can't filter by
 * price.
 */
export function conditionsOf(filters: readonly CheckedFilter[]): Partial<HotelConditions> {
  // Holds only the keys that a filter has set, so spreading it leaves the other defaults as they
  // are.
  const conditions: Partial<HotelConditions> = {};
  for (const filter of filters) {
    const { type, id, name } = filter;
    // A level without an `id`, such as '不限' for the score, sets no condition.
    const level = levels[type];
    if (level && id) conditions[level] = Number(id);
    else if (isArea(filter) && id) conditions.placeId = String(id);
    else if (type === 'bed') conditions.bedType = [name];
    else if (brandTiers[type]) conditions.hotelBrand = [...(conditions.hotelBrand ?? []), name];
    else if (isKeyword(filter)) conditions.hotelName = name;
  }
  return conditions;
}
