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

/** An approved trip, with the same id as its approval request. */
export interface TripPlan {
  planNo: string;
  companyId: string;
  approveId: string;
  /** The staff ids of the applicant and of the trip's owner. */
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
  /** The trip is closed, and its reward was paid. `saved` is the unspent part of the budget, in yuan. */
  isSettled?: boolean;
  saved?: number;
  readNumber?: number;
  cancelRemark?: string;
  commitTime?: Date;
  allInvoicesPassTime?: Date;
  auditUser?: string;
  auditRemark?: string;
}

/**
 * The common fields of journeys, stays and allowances. The table for the item's kind has the other fields, under the
 * same id.
 */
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

/** One traveller's share of a journey, stay or allowance. */
interface TravellerShare {
  staffId: string;
  tripDetailId: string;
  budget: number;
  expenditure: number;
}

/** A journey, stay or allowance. `detail` has the common fields, `kind` the others. */
export interface Item {
  detail: TripDetail & { id: string; createdAt?: Date };
  kind: (Journey | Stay | Subsidy) & { id: string };
}

/** Trips are made from approval requests, so the app can't create or delete them. */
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

/** The app only reads these records, one by one. */
const readOneByOne = { module: 'tripPlan', operations: { find: null, create: null, update: null, delete: null } };

export const tripDetailTraffics = table<Journey>('TripDetailTraffic', readOneByOne);

export const tripDetailHotels = table<Stay>('TripDetailHotel', readOneByOne);

export const tripDetailSubsidies = table<Subsidy>('TripDetailSubsidy', readOneByOne);

export const tripDetailSpecials = table<Partial<Journey>>('TripDetailSpecial', readOneByOne);
export const tripDetailStaffs = table<TravellerShare>('TripDetailStaff', {
  module: 'tripPlan',
  operations: { find: 'getTripDetailsStaff', create: 'saveTripDetailStaff' },
});
