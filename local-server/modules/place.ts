/*
 * Answers lookups in the world's place data by code, keyword, parent or letter, without using the
 * caller's context.
 */
import { type Operations } from '../access/operations';
import { type EPlaceType, placeOf, placesAbove, placesUnder, searchPlaces } from '../world/places';

export default {
  getCityInfo: (_, { cityCode }: { cityCode: string }) => placeOf(cityCode) ?? null,

  // Without `isAbroad` the search keeps both domestic and foreign places; false keeps only
  // domestic ones.
  queryPlace: (_, { keyword, isAbroad }: { keyword: string | null; isAbroad?: boolean }) =>
    searchPlaces(keyword ?? '').filter((place) => isAbroad === undefined || place.isAbroad === isAbroad),

  // With `limit` 20, page 2 of the letter list below is the slice from 20 up to 40.
  getParents: (_, { id, type }: { id: string; type?: EPlaceType }) => placesAbove(id, type),

  /** `page` is counted from 1. */
  getCitiesByLetter: (
    _,
    { isAbroad, letter, limit, page }: { isAbroad: boolean; letter: string; limit: number; page: number },
  ) => placesUnder(letter, isAbroad).slice((page - 1) * limit, page * limit),
} satisfies Operations;
