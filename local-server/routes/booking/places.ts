/*
 * Looks up places by code, text, letter or id, without using the caller's context. Only the list
 * by letter is paged, by slicing the full result.
 */
import { type Routes } from '../../access/operations';
import { EPlaceType, placeOf, placesAbove, placesUnder, searchPlaces } from '../../world/places';

export default {
  'GET /api/v1/place/byCode/:code': (_, { params }) => placeOf(params['code']),

  'GET /api/v1/place/search/:text': (_, { params }) => searchPlaces(params['text']),

  /** `page` is counted from 0 here, but from 1 in the remote module `place`. */
  'GET /api/v1/place/byLetter/:letter'(_, { params, query }) {
    const [limit, page] = [Number(query.get('limit')) || 20, Number(query.get('page')) || 0];
    // With a limit of 20, page 0 takes slice(0, 20) and page 1 slice(20, 40).
    return placesUnder(params['letter'], query.get('isAbroad') === 'true').slice(page * limit, (page + 1) * limit);
  },

  'GET /api/v1/place/:id/parents': (_, { params, query }) =>
    placesAbove(params['id'], Number(query.get('type') ?? EPlaceType.COUNTY)),
} satisfies Routes;
