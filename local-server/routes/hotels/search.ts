/*
 * Serves the search page for hotels: the paged list of matches, the choices for its filters, and
 * the drawings used as hotel pictures. A search first turns the dates into nights in the time zone
 * of the place, then finds and sorts all matches, and works out prices and pictures just for the
 * hotels on the requested page. The ids of the areas in the filter reply can come back as
 * `placeId` of a search.
 */
import { ERR } from '@api/errors';
import { open, type Routes } from '../../access/operations';
import { type HttpRequest } from '../../core/router';
import { type Area, townOf, whereabouts } from '../../world/hotels/areas';
import { hotelBrands } from '../../world/hotels/hotels';
import { drawScene } from '../../world/hotels/pictures';
import { beds, lowestPrice } from '../../world/hotels/rooms';
import { findHotels, type HotelConditions, type HotelOrder } from '../../world/hotels/search';
import { toSatellite } from '../../maps/coordinates';
import { money, nightsOf, photosOf } from './wire';

interface HotelSearch {
  paginationOption?: { nowPage?: number; pageSize?: number };
  conditions?: HotelConditions & { fromDate?: string; toDate?: string };
  sortOption?: HotelOrder;
}

export default {
  'POST /chengfan-tmc/hotel/list': (_, { body }: HttpRequest<HotelSearch | undefined>) => {
    const conditions = body?.conditions ?? {};
    // Missing or wrong dates are refused here, before the search, because the prices below depend
    // on the nights.
    const nights = nightsOf(conditions.fromDate, conditions.toDate, whereabouts(String(conditions.placeId)).town);
    const found = findHotels(conditions, body?.sortOption ?? {});
    // A missing size, a text that isn't a number and 0 all become 10, and a negative size becomes
    // 1. The page number follows the same pattern with 1, so the slice below never starts before
    // the first hotel.
    const pageSize = Math.max(1, Number(body?.paginationOption?.pageSize) || 10);
    const nowPage = Math.max(1, Number(body?.paginationOption?.nowPage) || 1);
    // The counts cover all matches, not the page: 300 hotels at 100 a page give 3 pages, and page
    // 4 is an empty list.
    return {
      paginationOption: { pageSize, nowPage, recordCount: found.length, pageCount: Math.ceil(found.length / pageSize) },
      resultData: found.slice((nowPage - 1) * pageSize, nowPage * pageSize).map(({ hotel, distance }) => {
        // The list sends converted coordinates, unlike the details of a hotel, which send
        // `hotel.spot` as it is.
        const { lat: latitude, lng: longitude } = toSatellite(hotel.spot);
        return {
          ...{ hotelId: hotel.id, hotelName: hotel.name, star: hotel.star, rating: hotel.rating, distance },
          chineseAddress: hotel.address,
          districtZoneName: hotel.district.name,
          businessZones: hotel.zone ? [hotel.zone.name] : [],
          thumbImage: { url: photosOf(hotel)[0]?.url ?? '' },
          tmcPrice: { price: money(lowestPrice(hotel, nights)) },
          geographicInfo: { latitude, longitude },
        };
      }),
    };
  },

  'GET /chengfan-meringue/getHotelFilterMessage/:id': (_, { params }) => {
    // An unknown town gives empty lists instead of an error.
    const areas = (kind: Area['kind']) => townOf(params['id'])?.areas.filter((area) => area.kind === kind) ?? [];
    return {
      polities: areas('district').map(({ id, name }) => ({ polityId: id, polityName: name })),
      businessZonesNew: areas('zone').map(({ id, name }) => ({ businessZonesId: id, businessZonesName: name })),
      airports: areas('airport').map(({ id, name }) => ({ airportId: id, chineseName: name })),
      trains: areas('station').map(({ id, name }) => ({ trainId: id, trainName: name })),
    };
  },
  'GET /chengfan-meringue/getMaskIndexVm/bedName': () => beds.map((itemName) => ({ itemName })),
  'GET /chengfan-meringue/hotelBrands': () => hotelBrands,

  'GET /hotels/pictures/:scene/:palette': open((_, { params }) => {
    // A scene without a drawing ends in "not found"; a drawing may be cached for one day.
    const drawing = drawScene(params['scene'], Number(params['palette']));
    if (!drawing) throw ERR.NOT_FOUND();
    return new Response(drawing, { headers: { 'Content-Type': 'image/svg+xml', 'Cache-Control': 'max-age=86400' } });
  }),
} satisfies Routes;
