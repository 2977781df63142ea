import { type EModifyStatus } from '@api/model';
import { type Time } from '@shared/dates';
import { type Staff } from '../staff/staff';
import { type PriceLimits, type SubsidyTemplate } from '../trip/trip-detail';
import { type TripQuery } from '../trip/trip-query';
import { type ETripType } from '../trip/trip.enums';
import { type EApproveStatus } from './approval.enums';

/** The approvers' record of an approval request. The server sends it as a plain object, so there is no entity class. */
export interface TripApprove {
  id: string;
  companyId: string;
  status: EApproveStatus;
  modifyStatus?: EModifyStatus | null;
  /** Staff id of the applicant, not an account id. */
  accountId: string;
  /** Staff id of the approver who decides next. */
  approveUserId?: string | null;
  approveUserSnapshot?: Partial<Staff> | null;
  /** Added by the app: the staff record of `approveUserId`, or else `approveUserSnapshot`. */
  approveUser?: Partial<Staff> | null;
  submitterSnapshot?: Partial<Staff> | null;
  /** Staff ids of the approvers of earlier steps, in one text. */
  approvedUsers?: string | null;
  /** An object, or its JSON text. `budgetInfo` and `arrivalCityCodes` can be JSON texts too. */
  query: TripQuery | string;
  /** In yuan. -1 if unknown or hidden. */
  budget: number;
  budgetInfo: BudgetLine[] | string;
  lockBudget?: boolean;
  oldBudget?: number | null;
  staffList: string[];
  staffListSnapshot?: Partial<Staff>[] | null;
  /** Name of the departure city. Not set for a mere hotel stay. */
  deptCity?: string | null;
  deptCityCode?: string | null;
  arrivalCityCodes: string[] | string;
  arrivalCityCode?: string | null;
  isRoundTrip?: boolean;
  startAt?: Date | null;
  backAt?: Date | null;
  isSpecialApprove?: boolean;
  specialApproveRemark?: string | null;
  approveRemark?: string | null;
  cancelRemark?: string | null;
  /** 1 after the approver, not the applicant, has opened the rejected request. */
  readNumber?: number | null;
  /** Id of the approved request that this request modifies. */
  oldId?: string | null;
  createdAt?: Date;
  updatedAt?: Date;
}

/** A city: its code, or an object. */
export type BudgetPlace = string | { id?: string; name?: string; isAbroad?: boolean };

/** The budget of a journey, hotel stay or allowance, for all travellers together. */
export interface BudgetLine {
  id?: string;
  /** Index of the destination in the trip application. The journey home comes after the last destination. */
  index: number;
  /** Same value as `tripType`. The app sorts the lines by `type` and displays them by `tripType`. */
  type: ETripType;
  tripType: ETripType;
  /** In yuan. -1 if unknown or hidden. */
  price: number | string;

  // Only for flights and trains. The app displays the `raw` places, if set, instead of `originPlace` and `destination`.
  originPlace?: BudgetPlace;
  destination?: BudgetPlace;
  rawDepartPlace?: string;
  rawArrPlace?: string;
  latestArrivalDateTime?: Time;
  earliestGoBackDateTime?: Time;

  // Only for hotel stays:
  city?: BudgetPlace;
  cityName?: string;
  rawCity?: string;
  policies?: PriceLimits | null;
  checkInDate?: Time;
  checkOutDate?: Time;
  selectAddress?: { selectName?: string };

  /** Nights of a stay, or days with an allowance. */
  duringDays?: number;

  // Only for allowances:
  fromDate?: Time;
  endDate?: Time;
  templates?: (SubsidyTemplate & { price?: number | string })[];

  // Only for special approvals:
  reason?: string;
  startAt?: string;
  backAt?: string;
}
