/*
 * Finds cities and places for the ride app. One group of routes lists cities by id, keyword or
 * first letter and adds their parents; the other finds the city nearest to a position and searches
 * for places within a city. Both get a city by id through cityOf, which turns an unknown id into
 * DATA_NOT_EXIST. Distances are measured from a city's middle, and reach limits how far from it a
 * position may be.
 */
import { ERR } from '@api/errors';
import { hotCities } from '@shared/hot-cities';
import { type Routes } from '../../access/operations';
import { checkedPosition } from '../../rules/rides/ordering';
import { positionOf, spotOf } from '../../rules/rides/spots';
import { EPlaceType, type Place, placeOf, placesAbove, placesUnder, searchPlaces } from '../../world/places';
import { landmarks, placesWithin } from '../../maps/places';
import { type Spot } from '../../maps/terrain';
import { metresBetween } from '../../maps/ways';

/** A city's cars drive up to this many metres from its centre. */
const reach = 100_000;

/**
 * Collected once when the module loads, so looking up a position only has to filter this list.
 */
const cities = [...'ABCDEFGHIJKLMNOPQRSTUVWXYZ'].flatMap((letter) => placesUnder(letter, false));
const middleOf = ({ latitude = 0, longitude = 0 }: Place): Spot => ({ lat: latitude, lng: longitude });

export default {
  // Routes of the place server, for the cities in which users can order a car.
  'GET /proj/svr-place/city/hotCities': () => hotCities.domestic.map(({ id }) => withParents(cityOf(id))),
  'GET /proj/svr-place/city/:id': (_, { params }) => withParents(cityOf(params['id'])),
  'GET /proj/svr-place/city/search': (_, { query }) =>
    searchPlaces(query.get('keyword') ?? '')
      .filter(({ isAbroad }) => !isAbroad)
      .map(withParents),
  /** Pages count from 1. */
  'GET /proj/svr-place/city/getCitiesByLetter': (_, { query }) => {
    // Page 2 with a limit of 20 gives positions 20 to 39. A missing or zero page becomes 1, and a
    // missing or zero limit becomes 20.
    const [page, limit] = [Math.max(Number(query.get('page')) || 1, 1), Number(query.get('limit')) || 20];
    return placesUnder(query.get('letter') ?? '', false)
      .slice((page - 1) * limit, page * limit)
      .map(withParents);
  },

  // Routes of the car service, for places in a city.
  'GET /chengfan-tmc/car/cities/location/:lat/:lng': (_, { params }) => {
    const spot = spotOf(checkedPosition(params['lat'], params['lng']));
    const away = (city: Place) => metresBetween(middleOf(city), spot);
    // A city exactly at the limit no longer counts. When several are within reach, the one with
    // the closest middle wins.
    const [nearest] = cities.filter((city) => away(city) < reach).sort((a, b) => away(a) - away(b));
    if (!nearest) throw ERR.DATA_NOT_EXIST();
    const { id, name, latitude, longitude } = nearest;
    return { id, name, latitude, longitude };
  },
  /** Converts a position to the map's coordinates, which are the same here. */
  'GET /chengfan-tmc/car/cities/Amap/:lat/:lng': (_, { params }) => checkedPosition(params['lat'], params['lng']),
  /** Well-known places come first. */
  'GET /chengfan-tmc/car/cities/search/:cityId/:keyword': (_, { params: { cityId, keyword } }) => {
    const middle = middleOf(cityOf(cityId));
    const away = ({ point }: { point: Spot }) => metresBetween(point, middle);
    // Landmarks count within half the reach, 50 km from the city's middle.
    const known = landmarks.filter((place) => away(place) < reach / 2);
    // Landmarks keep their own order, and only the other places are sorted by distance, in a copy
    // because sort changes its array. The keyword filter must run before the cut to 20, or matches
    // further down would be lost.
    return [...known, ...[...placesWithin(middle, 15)].sort((a, b) => away(a) - away(b))]
      .filter(({ title, address }) => `${address}${title}`.includes(keyword.trim()))
      .slice(0, 20)
      .map(({ title, address, point }) => ({
        displayName: title,
        address: address.endsWith('号') ? address : address + title,
        ...positionOf(point),
      }));
  },
} satisfies Routes;

function cityOf(id: string): Place {
  const city = placeOf(id);
  if (!city) throw ERR.DATA_NOT_EXIST();
  return city;
}

/**
 * The country is left out of the parents.
 */
const withParents = (city: Place) => ({
  ...city,
  parents: placesAbove(city.id).filter(({ type }) => type !== EPlaceType.COUNTRY),
});
