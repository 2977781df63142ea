/*
 * Loads, saves and looks up the data for negotiated hotel prices. Reading and saving both take the
 * company from the current member, so callers never pass it.
 */
import { Injectable } from '@angular/core';
import { ERR } from '@api/errors';
import { ModelRegistry } from '@api/model';
import { API } from '@api/rpc/client';
import { currentMember } from '@app/services/current-member';
import { AccordHotel } from '@models/company/accord-hotel';
import { type Place } from '@models/place/place';
import { type ListPage, pagerPages } from '@shared/paged-list';

export type AccordCity = Pick<AccordHotel, 'cityName' | 'cityCode'>;

/** The values to save. Missing fields stay unchanged on the server. */
export type Agreement = Partial<AccordCity> & { accordPrice?: number };

@Injectable({ providedIn: 'root' })
export class AccordHotelsService {
  async list(): Promise<ListPage<AccordHotel>> {
    const { company } = await currentMember();
    return pagerPages(ModelRegistry.accordHotel.find({ where: { companyId: company.id } }));
  }

  /** Without `id`, creates a new record. */
  async save(id: string | undefined, agreement: Agreement): Promise<void> {
    const { company } = await currentMember();
    const hotel = id ? await ModelRegistry.accordHotel.get(id) : AccordHotel.create();
    if (!hotel) throw ERR.DATA_NOT_EXIST();
    // `Object.assign` also copies keys whose value is undefined. To keep a field as it is, leave
    // its key out of `agreement`.
    Object.assign(hotel, agreement, { company });
    await hotel.save();
  }

  /** Without `keyword`, returns cities in China. */
  cities(keyword?: string): Promise<Place[] | null> {
    // Only undefined selects the default list. An empty keyword is sent as it is, without the
    // `isAbroad` condition.
    return API.module('place').queryPlace(keyword === undefined ? { keyword: null, isAbroad: false } : { keyword });
  }
}
