import { LoadedRecord } from '@shared/loaded-record';
import { type HotelReserveService } from '../client/hotel-reserve.service';
import { addLists, newFilterModel } from './filter-model';

type Lists = Parameters<typeof addLists>[1];

/**
 * The filters of a hotel search. The booking service provides the areas, beds and brands. `retry()` loads only the
 * lists that failed.
 */
export class FilterLists extends LoadedRecord<true> {
  constructor(
    hotels: Pick<HotelReserveService, 'areaList' | 'hotelBedType' | 'hotelBrands'>,
    cityId: number,
    readonly model = newFilterModel(),
  ) {
    const missing = new Set<() => Promise<Lists>>([
      async () => ({ areas: await hotels.areaList(cityId) }),
      async () => ({ beds: await hotels.hotelBedType() }),
      async () => ({ brands: await hotels.hotelBrands() }),
    ]);
    super(async () => {
      const fetch = async (get: () => Promise<Lists>) => {
        const lists = await get();
        if (missing.delete(get)) addLists(model, lists);
      };
      const results = await Promise.allSettled([...missing].map(fetch));
      const refused = results.find((result) => result.status === 'rejected');
      if (refused) throw refused.reason;
      return true;
    });
  }
}
