import { Injectable, inject } from '@angular/core';
import { CityService } from '@app/services/city.service';
import { type Place } from '@models/place/place';
import { type IdentityInfo } from '@models/staff/identity-info';
import { type TripDetailHotel } from '@models/trip/trip-detail-hotel';
import { type TripDetailTraffic } from '@models/trip/trip-detail-traffic';
import { ETripType } from '@models/trip/trip.enums';
import { shareOf } from '@shared/budget-shares';
import { HOME_ZONE, type Time, date, daysBetween, formatDate, inZone } from '@shared/dates';
import { pick } from '@shared/pick';
import { ECertificateType } from '../../booking/core/booking.enums';
import type {
  BookingCity,
  BookingPerson,
  BookingTraveller,
  DetailBudget,
  ExternalContact,
  TravellerCertificate,
} from './entry-services';

/** A member of staff or an external contact, as the servers send them. */
export interface PersonRecord {
  id: string;
  name: string;
  mobile?: string | null;
  avatar?: string | null;
}

interface ContactRecord extends PersonRecord, Pick<ExternalContact, 'companyId' | 'companyName' | 'sex'> {
  operatorId?: string | null;
  type?: number | null;
  birthday?: unknown;
  avatarColor?: string | null;
  identityCode?: string | null;
  createdAt?: Date | string;
  updatedAt?: Date | string;
  deletedAt?: Date | string | null;
}

const ofCity = ['name', 'id', 'isAbroad', 'latitude', 'letter', 'longitude', 'parentId', 'timezone'] as const;
const ofContact = ['companyId', 'createdAt', 'operatorId', 'sex', 'updatedAt'] as const;

/** Converts the app's records to those of the booking package. */
@Injectable({ providedIn: 'root' })
export class BookingFormatService {
  private readonly cities = inject(CityService);

  transformCityList(cities: readonly Place[]): BookingCity[] {
    return cities.map((city) => ({ ...pick(city, ...ofCity), parents: city.parents ?? [] }));
  }

  formatLetterCities(cities: readonly Place[]): BookingCity[] {
    return cities.map((city) => pick(city, ...ofCity, 'pinyin', 'parents'));
  }

  formatICity(city: Place & { shortName?: string }): BookingCity {
    return pick(city, ...ofCity, 'pinyin', 'shortName');
  }

  /** `city` is a record or the code of a city. */
  async formatToBookingCity(city?: Place | string | null): Promise<BookingCity | undefined> {
    const found = typeof city === 'string' ? await this.cities.fetchCityMap(city) : city;
    return found ? { ...this.formatICity(found), shortName: '' } : undefined;
  }

  formatToIStaffList(people: readonly PersonRecord[] | null): BookingPerson[] {
    return (people ?? []).map(personOf);
  }

  getExternalStaff(contacts: readonly ContactRecord[] | null): ExternalContact[] {
    return (contacts ?? []).map((contact) => ({ ...personOf(contact), ...pick(contact, ...ofContact, 'deletedAt') }));
  }

  getExternalStaffIdInfo(contact: ContactRecord): ExternalContact {
    return {
      ...pick(contact, 'name', 'id', 'birthday', 'avatar', 'avatarColor', 'identityCode', 'companyName', 'type'),
      ...pick(contact, ...ofContact),
      mobile: contact.mobile ?? '',
    };
  }

  formatTraveller(stored: readonly IdentityInfo[]): BookingTraveller {
    const newestFirst = stored.map(certificateOf).sort((a, b) => date(b.updatedAt).diff(date(a.updatedAt)));
    return {
      lastCheckType: newestFirst[0]?.certificateType ?? ECertificateType.ID,
      CertificatesObj: Object.fromEntries(newestFirst.map((document) => [document.certificateType, document])),
    };
  }

  /**
   * The budget for one of the `travellers`. `city` is a record or a name. Nights are counted in the city's time zone,
   * and a stay without a night counts as one night.
   */
  formatHotelDetailBudget(detail: TripDetailHotel, city?: Place | string | null, travellers = 1): DetailBudget {
    const there = (time: Time) => inZone(time, typeof city === 'string' ? undefined : city?.timezone);
    const nights = daysBetween(there(detail.checkInDate), there(detail.checkOutDate));
    const price = shareOf(detail.budget, travellers);
    return {
      type: 'HOTEL',
      detailId: detail.id,
      price,
      dayPrice: String(price / (nights > 0 ? nights : 1)),
      cityName: typeof city === 'string' ? city : (city?.name ?? ''),
    };
  }

  formatTrafficDetailBudget(
    detail: TripDetailTraffic,
    from?: Place | null,
    to?: Place | null,
    travellers = 1,
  ): DetailBudget {
    return {
      type: detail.type === ETripType.OUT_TRIP ? 'OUTTRIP' : 'BACKTRIP',
      detailId: detail.id,
      price: shareOf(detail.budget, travellers),
      deptcityName: from?.name ?? '',
      arrivalCityName: to?.name ?? '',
    };
  }
}

function personOf({ name, id, mobile, avatar }: PersonRecord): BookingPerson {
  return { name, id, mobile: mobile ?? '', userFace: avatar };
}

/**
 * A plain object, because the booking package copies and changes the document. Fields that the package doesn't use are
 * kept, too, because it sends back the whole document. Only two timestamps and the expiry date are left out.
 */
function certificateOf(stored: IdentityInfo): TravellerCertificate {
  const { createdAt: _c, deletedAt: _d, expiryDate: _e, ...fields } = stored.toJSON();
  return {
    ...(fields as object as TravellerCertificate),
    certificateType: stored.certificateType as number,
    lastName: stored.lastName ?? '',
    firstName: stored.firstName ?? '',
    mobile: stored.mobile ?? '',
    birthday: formatDate(stored.birthday, 'YYYY-MM-DD', HOME_ZONE),
  };
}
