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

/** A member of staff or an external contact, as the servers give them. */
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

/** Turns the host's records into those of the booking package. */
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

  /** Takes a city or its code; gives nothing for an unknown one. */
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

  /** The documents of one person. Of several of a type, the one that has not changed for longest counts. */
  formatTraveller(stored: readonly IdentityInfo[]): BookingTraveller {
    const newestFirst = stored.map(certificateOf).sort((a, b) => date(b.updatedAt).diff(date(a.updatedAt)));
    return {
      lastCheckType: newestFirst[0]?.certificateType ?? ECertificateType.ID,
      CertificatesObj: Object.fromEntries(newestFirst.map((document) => [document.certificateType, document])),
    };
  }

  /**
   * For one of so many travellers. `city` is a record or a name; its clock counts the nights. A stay that ends on its
   * first day counts as one.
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

  /** For one of so many travellers. */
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

/** A plain record, as the package copies it and writes into it. It has all fields, so that they come back whole. */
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
