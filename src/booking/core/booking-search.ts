import { type BookingKind } from '@shared/booking-kinds';
import { type ETripType } from './booking.enums';
import { type BookingTraveller } from './traveller';

/** A city as the host gives it. Hot cities, and those of the package's own start page, have id and name only. */
export interface BookingCity {
  id: string;
  name: string;
  shortName?: string;
  code?: string | null;
  isAbroad?: boolean;
  latitude?: number;
  longitude?: number;
  letter?: string;
  parentId?: string | null;
  pinyin?: string;
  timezone?: string;
  /** The province or country that it lies in, the nearest first. */
  parents?: BookingCity[];
}

/** What is looked for. Days are written "YYYY-MM-DD". */
export interface BookingSearch {
  /** Only the start page sets it, for the page of the travellers. */
  type?: BookingKind;
  /** Of a journey. */
  departCity?: BookingCity;
  date?: string;
  /** Where a journey goes, or the city of a stay. */
  arriveCity: BookingCity;
  inDate?: string;
  outDate?: string;
}

/** What the booking service is asked for flights or trains: the ids of two cities, and a day. */
export interface JourneyQuery {
  fromPlaceId: string;
  toPlaceId: string;
  date: string;
}

export function queryOf({ departCity, arriveCity, date = '' }: BookingSearch): JourneyQuery {
  return { fromPlaceId: departCity?.id ?? '', toPlaceId: arriveCity.id, date };
}

/** A journey as titles name it: "杭州—北京". */
export function routeOf({ departCity, arriveCity }: BookingSearch): string {
  return `${departCity?.name ?? ''}—${arriveCity.name}`;
}

/** Whom the supplier calls about an order. */
export interface BookingContact {
  name: string;
  mobile: string;
  companyId?: string;
  /** The address as typed on a booking form, for the next one of the same search. */
  typedEmail?: string;
}

/** Who pays and why. It goes into the order as it is; the host fills in the cost centre only. */
export interface OrderOptions {
  organizeType: 'DEPARTMENT' | 'PROJECT' | '';
  organizeId: string;
  /** Missing where the department or project has none. */
  costCenterId?: string;
  /** The name of the chosen reason, and what the user wrote for it. */
  causeType: string;
  cause: string;
}

/** What makes the list of flights look for a replacement of a ticket. */
interface TicketChange {
  isChangeTicket: boolean;
  /** The order that is changed. */
  originalId: string;
  ticketNo: string;
  changeReason: string;
  originalTicketPrice: number;
  airlineCode: string;
}

/**
 * What a list of flights, trains or hotels starts with. It is handed on by reference. The trip's fields are empty or
 * missing where no approved trip stands behind the search.
 */
export interface BookingSearchParams extends Partial<TicketChange> {
  searchObj: BookingSearch;
  /** Who travels: with their documents, or by their ids alone (see `travellersOf`). */
  travellerList?: BookingTraveller[];
  travellerIds?: string[];
  /** What the form says about those who travel along and are not booked for. */
  travellerNote?: string;
  contact: BookingContact;
  /** A change of a ticket has none. */
  orderOptions?: OrderOptions;
  tripId?: string;
  /** The trip's item. Flights know it by this name, and by `detailId` where it is missing. */
  tripDetailId?: string;
  detailId?: string;
  tripType?: ETripType | number | '';
  /** The days that the trip plans for a stay, where others are looked for. How far the stay may move counts from them. */
  plannedStay?: Pick<BookingSearch, 'inDate' | 'outDate'>;
  /** The place that a hotel should be near; all null where none was chosen. */
  landmark?: { latitude: number | null; longitude: number | null; name: string | null };
}
