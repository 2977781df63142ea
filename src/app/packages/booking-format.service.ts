import { Injectable, inject } from '@angular/core';
import { CityService } from '@app/services/city.service';
import { type Place } from '@models/place/place';
import { type IdentityInfo } from '@models/staff/identity-info';
import { ECertificateType } from '@models/staff/staff.enums';
import { type BookingCity, type BookingTraveller } from './entry-services';

/** Turns the host's records into those of the booking package. */
@Injectable({ providedIn: 'root' })
export class BookingFormatService {
  private readonly cities = inject(CityService);

  /** Takes a city or its code; gives nothing for an unknown one. */
  async formatToBookingCity(city?: Place | string | null): Promise<BookingCity | undefined> {
    const found = typeof city === 'string' ? await this.cities.fetchCityMap(city) : city;
    if (!found) return undefined;
    const { name, id, isAbroad, latitude, letter, longitude, parentId, pinyin, timezone } = found;
    return { name, id, shortName: '', isAbroad, latitude, letter, longitude, parentId, pinyin, timezone };
  }

  /** The documents of one person. Of several of a type, the one that has not changed for longest counts. */
  formatTraveller(documents: readonly IdentityInfo[]): BookingTraveller {
    const newestFirst = [...documents].sort((a, b) => Number(b.updatedAt) - Number(a.updatedAt));
    return {
      lastCheckType: newestFirst[0]?.certificateType ?? ECertificateType.ID,
      CertificatesObj: Object.fromEntries(newestFirst.map((document) => [document.certificateType, document])),
    };
  }
}
