import { type Place } from '@models/place/place';
import { type EFeeCollectedType } from '@models/trip/trip.enums';

/** A department or project that pays for a trip. */
export interface FeeCollector {
  id: string;
  name: string;
  managerId?: string | null;
}

/** An approver or a cost centre. The form needs only these fields, but the whole record is stored and sent. */
export interface Named {
  id: string;
  name?: string;
}

/** A reason for the trip from the company's templates. The entry for other reasons has no id. */
export interface ChosenReason {
  id?: string | null;
  reason: string;
}

/** One stop of a trip. The times are ISO strings with an offset or in UTC. In `tripHistory`, they are null. */
export interface DestinationDefine {
  destinationPlace?: Place | null;
  /** `beginDate` is the latest arrival at this stop, `endDate` the earliest departure. */
  beginDate: string | null;
  endDate: string | null;
  reason: string;
  reasonTemplate?: ChosenReason | null;
  subsidy?: unknown;
  /** `hotelPlace` is the position of a landmark as "latitude,longitude", and `hotelName` its name. */
  hotelPlace?: string;
  businessDistrict?: unknown;
  hotelName?: string;
}

/** The data of the trip application form. */
export interface TripDefine {
  /** The stored form expires a day after this date, or never if there is no date. */
  beginDate?: string | null;
  endDate?: string | null;
  destinationList: DestinationDefine[];
  project?: string;
  projectName?: string;
  /** Staff ids of the travellers. */
  staffList?: string[];
  origin?: Place | null;
  goBackPlace?: Place | null;
  /** `round`: whether the travellers return. `traffic`: whether they need flights or trains. */
  round: boolean;
  traffic?: boolean;
  /** Whether the stored data fills the form the next time. */
  regenerate?: boolean;
  feeCollectedType?: EFeeCollectedType;
  feeCollected?: FeeCollector;
  approveUser?: Named;
  newCostCenter?: Named;
}

/** If the data comes from an earlier trip application, the payer and the cost centre are only ids. */
export interface StoredTrip extends Omit<TripDefine, 'feeCollected'> {
  feeCollected?: FeeCollector | string;
  newCostCenterId?: string;
}
