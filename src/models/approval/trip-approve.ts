import { type EModifyStatus } from '@api/model';

import { type Staff } from '../staff/staff';
import { type TripQuery } from '../trip/trip-query';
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
  /** Staff ids of those who have approved at an earlier step, in one text. */
  approvedUsers?: string | null;
  /** A record or its JSON text, like the lists below. */
  query: TripQuery | string;
  /** Yuan; -1 without a figure. */
  budget: number;
  budgetInfo: Record<string, unknown>[] | string;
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
