import { type EModifyStatus } from '@api/model/enums';
import { type EAuditStatus, type EPayType } from '@models/trip/invoice.enums';
import { type TripQuery } from '@models/trip/trip-query';
import {
  type EExistStatus,
  type EOrderStatus,
  type EPlanStatus,
  type ETripDetailStatus,
  type ETripType,
} from '@models/trip/trip.enums';
import { table } from '../../core/database';
import { type StaffSnapshot } from '../staffs';
import { type BudgetItem } from './budgets';

/** An approved trip. It has the id of the request that it came from. */
export interface TripPlan {
  planNo: string;
  companyId: string;
  approveId: string;
  /** Staff ids of the applicant and of the one whose trip it is. */
  accountId: string;
  belongTo: string;
  submitterSnapshot: StaffSnapshot;
  staffList: string[];
  staffListSnapshot: StaffSnapshot[];
  query: TripQuery;
  status: EPlanStatus;
  auditStatus: EAuditStatus;
  modifyStatus: EModifyStatus;
  displayStatus: number;
  isRoundTrip: boolean;
  isNeedTraffic: boolean;
  isNeedHotel: boolean;
  isSpecialApprove: boolean;
  isCommit: boolean;
  deptCity: string;
  deptCityCode: string;
  arrivalCity: string;
  arrivalCityCode: string;
  arrivalCityCodes: string[];
  startAt: Date;
  backAt: Date;
  budget: number;
  originalBudget: number;
  expenditure: number;
  personalExpenditure: number;
  orderNoes: string[];
  newCostCenterId?: string;
  projectId?: string | null;
  oldId: string | null;
  /** Its traveller has finished it, and was rewarded for so many yuan `saved`. */
  isSettled?: boolean;
  saved?: number;
  readNumber?: number;
  cancelRemark?: string;
  commitTime?: Date;
  allInvoicesPassTime?: Date;
  auditUser?: string;
  auditRemark?: string;
}

/** What all items of a trip have. The rest is in the table of the item's kind, under the same id. */
export interface TripDetail {
  tripPlanId: string;
  type: ETripType;
  status: ETripDetailStatus;
  existStatus: EExistStatus;
  reserveStatus: EOrderStatus;
  budget: number;
  expenditure: number;
  personalExpenditure: number;
  budgetInfo: BudgetItem;
  reason?: string;
  payType: EPayType;
  orderNo?: string;
  display: boolean;
  auditRemark?: string;
}

interface Journey {
  deptCity: string;
  arrivalCity: string;
  leaveDate: Date;
  deptDateTime?: Date;
  arrivalDateTime?: Date;
}

interface Stay {
  city: string;
  placeName: string;
  checkInDate: Date;
  checkOutDate: Date;
}

interface Subsidy {
  subsidyTemplateId: string;
  subsidyMoney: number;
  startDateTime: Date;
  endDateTime: Date;
  duringDays: number;
}

/** A traveller's part of an item. */
interface TravellerShare {
  staffId: string;
  tripDetailId: string;
  budget: number;
  expenditure: number;
}

/** An item of a trip with the record of its kind. */
export interface Item {
  detail: TripDetail & { id: string; createdAt?: Date };
  kind: (Journey | Stay | Subsidy) & { id: string };
}

/** Plans and their items come from approved requests, and stay. */
const madeHere = { create: null, delete: null };

export const tripPlans = table<TripPlan>('TripPlan', {
  module: 'tripPlan',
  operations: { find: 'listTripPlans', ...madeHere },
  jsonText: ['query', 'orderNoes', 'arrivalCityCodes'],
});

export const tripDetails = table<TripDetail>('TripDetail', {
  module: 'tripPlan',
  operations: madeHere,
});

/** The app fetches the record of an item's kind by the item's id, and does nothing else with it. */
const readOneByOne = { module: 'tripPlan', operations: { find: null, create: null, update: null, delete: null } };

export const tripDetailTraffics = table<Journey>('TripDetailTraffic', readOneByOne);

export const tripDetailHotels = table<Stay>('TripDetailHotel', readOneByOne);

export const tripDetailSubsidies = table<Subsidy>('TripDetailSubsidy', readOneByOne);

export const tripDetailSpecials = table<Partial<Journey>>('TripDetailSpecial', readOneByOne);
export const tripDetailStaffs = table<TravellerShare>('TripDetailStaff', {
  module: 'tripPlan',
  operations: { find: 'getTripDetailsStaff', create: 'saveTripDetailStaff' },
});
