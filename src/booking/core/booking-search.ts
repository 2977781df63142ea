import { type BookingKind } from '@shared/booking-kinds';
import { type ETripType } from './booking.enums';
import { type BookingTraveller } from './traveller';

/** Popular cities and cities from the booking start page have only `id` and `name`. */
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
  /** The city's regions, such as its province and country, the nearest first. */
  parents?: BookingCity[];
}

/** Days are written "YYYY-MM-DD". */
export interface BookingSearch {
  /** Set only by the booking start page, for the page where the user chooses travellers. */
  type?: BookingKind;
  /** Only a journey has `departCity` and `date`, only a hotel stay has `inDate` and `outDate`. */
  departCity?: BookingCity;
  date?: string;
  /** The destination of a journey, or the city of a stay. */
  arriveCity: BookingCity;
  inDate?: string;
  outDate?: string;
}

/** A search request for flights or trains. The place ids are city ids. */
export interface JourneyQuery {
  fromPlaceId: string;
  toPlaceId: string;
  date: string;
}

export function queryOf({ departCity, arriveCity, date = '' }: BookingSearch): JourneyQuery {
  return { fromPlaceId: departCity?.id ?? '', toPlaceId: arriveCity.id, date };
}

/** The journey as page titles show it: "杭州—北京". */
export function routeOf({ departCity, arriveCity }: BookingSearch): string {
  return `${departCity?.name ?? ''}—${arriveCity.name}`;
}

/** The person whom the supplier calls about an order. */
export interface BookingContact {
  name: string;
  mobile: string;
  companyId?: string;
  /**
   * The address that the user typed into the last booking form. The next form of the same search starts with this
   * address.
   */
  typedEmail?: string;
}

/**
 * The payer and the reason of the trip. A search from the host app has only `costCenterId`; the other fields are empty.
 */
export interface OrderOptions {
  organizeType: 'DEPARTMENT' | 'PROJECT' | '';
  organizeId: string;
  /** Undefined if the department or project has no cost centre. */
  costCenterId?: string;
  /** `causeType` is the name of the chosen reason, `cause` is the user's own text. */
  causeType: string;
  cause: string;
}

/** Parameters that only the list of flights has, for changing a ticket. */
interface TicketChange {
  isChangeTicket: boolean;
  /** The number of the order whose ticket is changed. */
  originalId: string;
  ticketNo: string;
  changeReason: string;
  originalTicketPrice: number;
  airlineCode: string;
}

/**
 * The parameters of the list of flights, trains or hotels. The booking form gets the same `contact` object, not a copy,
 * so `typedEmail` is kept. Without an approved trip, the fields about the trip are empty or undefined.
 */
export interface BookingSearchParams extends Partial<TicketChange> {
  searchObj: BookingSearch;
  /** The travellers, either with their documents or only as ids (see `travellersOf`). */
  travellerList?: BookingTraveller[];
  travellerIds?: string[];
  /** A text for the booking form: who on the same trip already has a ticket, a room or an order. */
  travellerNote?: string;
  contact: BookingContact;
  /** Undefined if the user changes a ticket. */
  orderOptions?: OrderOptions;
  tripId?: string;
  /** The id of the trip's item. For flights, either field may have it. Trains and hotels read only `detailId`. */
  tripDetailId?: string;
  detailId?: string;
  tripType?: ETripType | number | '';
  /** The days planned for the stay, which may differ from the days in `searchObj`. */
  plannedStay?: Pick<BookingSearch, 'inDate' | 'outDate'>;
  /** The place that the hotel should be near. All fields are null if the user chose no place. */
  landmark?: { latitude: number | null; longitude: number | null; name: string | null };
}
