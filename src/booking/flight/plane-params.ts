import { type BookingContact, type BookingSearch, type BookingSearchParams } from '../core/booking-search';
import { type ShownContact } from '../core/contacts/contacts-info.component';
import { type PlaneLine } from '../core/plane-line';
import { type BookingTraveller, type TravellerCertificate } from '../core/traveller';
import { type PlaneCabin, type PlaneItem } from './plane-records';

/** The passenger of a ticket that is changed, as the order has them. */
export type ChangedPassenger = Partial<
  Pick<TravellerCertificate, 'id' | 'fullName' | 'mobile' | 'idNo' | 'certificateType'>
>;

/** With an `originalId`, travellers and contact are those of the order that is changed. */
export interface PlaneListParams extends Omit<BookingSearchParams, 'travellerList' | 'contact'> {
  travellerList?: readonly BookingTraveller[] | readonly ChangedPassenger[];
  contact?: ShownContact & Pick<BookingContact, 'typedEmail'>;
}

export interface PlaneDetailParams extends Pick<
  PlaneListParams,
  | 'travellerList'
  | 'travellerNote'
  | 'contact'
  | 'orderOptions'
  | 'tripId'
  | 'detailId'
  | 'originalId'
  | 'ticketNo'
  | 'changeReason'
> {
  planeDetail: PlaneItem;
  cabinDetail: PlaneCabin;
  searchObj: BookingSearch;
}

export interface PlaneModelParams {
  flightDetail: PlaneLine;
  getTicket?: boolean;
  /** Asks whether the ticket is wanted at its new price. */
  isOrderList?: boolean;
}
