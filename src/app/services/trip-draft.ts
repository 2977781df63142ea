import { type Place } from '@models/place/place';
import { type EFeeCollectedType } from '@models/trip/trip.enums';

/** A department or project that pays for a trip. One that comes back from storage is a plain record. */
export interface FeeCollector {
  id: string;
  name: string;
  managerId?: string | null;
}

/** An approver or a cost centre, as far as the form reads it. The whole record is stored and sent. */
export interface Named {
  id: string;
  name?: string;
}

/** One of the company's reason templates; without an id, the entry for all other reasons. */
export interface ChosenReason {
  id?: string | null;
  reason: string;
}

/** A stay of a trip. Times are ISO texts, with an offset or in UTC; the history keeps none. */
export interface DestinationDefine {
  destinationPlace?: Place | null;
  /** The latest arrival, and the earliest leaving. */
  beginDate: string | null;
  endDate: string | null;
  reason: string;
  reasonTemplate?: ChosenReason | null;
  subsidy?: unknown;
  /** Where the landmark is, as "latitude,longitude", and its name. */
  hotelPlace?: string;
  businessDistrict?: unknown;
  hotelName?: string;
}

/** The record behind the application form. */
export interface TripDefine {
  /** A record without a begin never expires. */
  beginDate?: string | null;
  endDate?: string | null;
  destinationList: DestinationDefine[];
  project?: string;
  projectName?: string;
  /** Staff ids of the travellers. */
  staffList?: string[];
  origin?: Place | null;
  goBackPlace?: Place | null;
  /** Whether the travellers return, and whether they need flights or trains. */
  round: boolean;
  traffic?: boolean;
  /** The stored record is offered once more, at the next entry of the form. */
  regenerate?: boolean;
  feeCollectedType?: EFeeCollectedType;
  feeCollected?: FeeCollector;
  approveUser?: Named;
  newCostCenter?: Named;
}

/** The record as it is stored. One that was built from a query names its payer and cost centre by their ids. */
export interface StoredTrip extends Omit<TripDefine, 'feeCollected'> {
  feeCollected?: FeeCollector | string;
  newCostCenterId?: string;
}
