import { type EModifyStatus } from '@api/model';
import { type Time } from '@shared/dates';
import { type Staff } from '../staff/staff';
import { type PriceLimits, type SubsidyTemplate } from '../trip/trip-detail';
import { type TripQuery } from '../trip/trip-query';
import { type ETripType } from '../trip/trip.enums';
import { type EApproveStatus } from './approval.enums';

/** An approval request as its approvers have it: a plain record of the server's module `tripApprove`. */
export interface TripApprove {
  id: string;
  companyId: string;
  status: EApproveStatus;
  modifyStatus?: EModifyStatus | null;
  /** Staff id of the applicant, in spite of the name. */
  accountId: string;
  /** Whose decision is awaited. */
  approveUserId?: string | null;
  approveUserSnapshot?: Partial<Staff> | null;
  /** The staff member whose decision is awaited, or the snapshot, where the app has looked them up. */
  approveUser?: Partial<Staff> | null;
  submitterSnapshot?: Partial<Staff> | null;
  /** Staff ids of those who have approved at an earlier step, in one text. */
  approvedUsers?: string | null;
  /** A record or its JSON text, like the lists `budgetInfo` and `arrivalCityCodes`. */
  query: TripQuery | string;
  /** Yuan; -1 without a figure. */
  budget: number;
  budgetInfo: BudgetLine[] | string;
  lockBudget?: boolean;
  oldBudget?: number | null;
  staffList: string[];
  staffListSnapshot?: Partial<Staff>[] | null;
  /** Name of the city of departure; none for a hotel alone. */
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
  /** 1 once a rejection has been opened. */
  readNumber?: number | null;
  /** The approved request that this one modifies. */
  oldId?: string | null;
  createdAt?: Date;
  updatedAt?: Date;
}

/** A city in a budget line: its code or its record. */
export type BudgetPlace = string | { id?: string; name?: string; isAbroad?: boolean };

/** What the travel policy gives for one journey, stay or allowance of a request, for all travellers together. */
export interface BudgetLine {
  id?: string;
  /** Place of the line's destination in the application; the way home stands after the last one. */
  index: number;
  /** The kind stands here twice: lines are sorted by `type` and shown by `tripType`. */
  type: ETripType;
  tripType: ETripType;
  /** Yuan; -1 without a figure. */
  price: number | string;
  /** Of a journey. The raw codes are the cities as the applicant chose them. */
  originPlace?: BudgetPlace;
  destination?: BudgetPlace;
  rawDepartPlace?: string;
  rawArrPlace?: string;
  latestArrivalDateTime?: Time;
  earliestGoBackDateTime?: Time;
  /** Of a stay. */
  city?: BudgetPlace;
  cityName?: string;
  rawCity?: string;
  policies?: PriceLimits | null;
  checkInDate?: Time;
  checkOutDate?: Time;
  selectAddress?: { selectName?: string };
  /** Of a stay and of allowances. */
  duringDays?: number;
  /** Of allowances. */
  fromDate?: Time;
  endDate?: Time;
  templates?: (SubsidyTemplate & { price?: number | string })[];
  /** Of a special approval. */
  reason?: string;
  startAt?: string;
  backAt?: string;
}
