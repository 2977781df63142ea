import { type BookingContact, type BookingSearch, type BookingSearchParams } from '../core/booking-search';
import { type ShownContact } from '../core/contacts/contacts-info.component';
import { type PlaneLine } from '../core/plane-line';
import { type BookingTraveller, type TravellerCertificate } from '../core/traveller';
import { type PlaneCabin, type PlaneItem } from './plane-records';

/** The passenger of the ticket that the user changes, as stored in the order. */
export type ChangedPassenger = Partial<
  Pick<TravellerCertificate, 'id' | 'fullName' | 'mobile' | 'idNo' | 'certificateType'>
>;

/** With an `originalId`, the user changes a ticket. Then the travellers and the contact come from the old order. */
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
  /** Whether the modal asks the user to accept a new price. */
  isOrderList?: boolean;
}
