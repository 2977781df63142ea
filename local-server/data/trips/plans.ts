/*
 * Defines the tables of approved trips and their items, and turns a request into new records for
 * them. An item is split in two: a detail with what all kinds share, and a record of its kind
 * under the same id. newPlan comes first, since newItems needs the plan's id and query along with
 * the request's budget items. Both only build objects, so storing them is left to the caller. The
 * tables' own rows are cut from the sample trips along the same split.
 */
import { EModifyStatus } from '@api/model/enums';
import { EPayType, EAuditStatus } from '@models/trip/invoice.enums';
import { EExistStatus, EOrderStatus, EPlanStatus, ETripDetailStatus, ETripType } from '@models/trip/trip.enums';
import { type TripQuery } from '@models/trip/trip-query';
import { date } from '@shared/dates';
import { table } from '../../core/database';
import { sampleId } from '../../core/samples';
import { type StaffSnapshot } from '../staffs';
import { type BudgetItem } from './budget';
import { cityOf } from './cities';
import { type Approve } from './requests';
import { sampleTrips } from './samples';

/** An approved trip. It has the id of the request that it came from. */
export interface TripPlan {
  /**
   * newPlan reads the first eight characters of the id as a hexadecimal number, so an id starting
   * with 0000002a gives CL42. The id has to start with a hexadecimal digit, or the number becomes
   * NaN.
   */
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
  /**
   * Set by newPlan for round trips only, to the code of the place where the way home ends; empty
   * otherwise. arrivalCity holds the name of the last destination instead.
   */
  arrivalCityCode: string;
  /**
   * All destinations in order, then for a round trip with a known origin the place it returns to.
   */
  arrivalCityCodes: string[];
  startAt: Date;
  backAt: Date;
  budget: number;
  originalBudget: number;
  expenditure: number;
  personalExpenditure: number;
  orderNoes: string[];
  newCostCenterId?: string;
  /**
   * What the query's feeCollected names, but only if its feeCollectedType is truthy; otherwise
   * null.
   */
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
  /**
   * Allowances of one destination share the same budget item, whose price is their sum; the share
   * of a single one is in `budget`.
   */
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
  /**
   * For the way out this is the latest time to arrive, for the way back the earliest time to
   * leave.
   */
  leaveDate: Date;
  deptDateTime?: Date;
  arrivalDateTime?: Date;
}

interface Stay {
  /**
   * The place's code; its readable name is in placeName.
   */
  city: string;
  placeName: string;
  checkInDate: Date;
  checkOutDate: Date;
}

interface Subsidy {
  subsidyTemplateId: string;
  /**
   * The amount for all travellers and days, not the daily rate.
   */
  subsidyMoney: number;
  startDateTime: Date;
  endDateTime: Date;
  duringDays: number;
}

/** An item of a trip with the record of its kind. */
export interface Item {
  detail: TripDetail & { id: string; createdAt?: Date };
  kind: (Journey | Stay | Subsidy) & { id: string };
}

/**
 * Sample trips without a plan add no row here.
 */
export const tripPlans = table<TripPlan>('TripPlan', () => sampleTrips().flatMap(({ plan }) => plan ?? []), {
  jsonText: ['query', 'orderNoes', 'arrivalCityCodes'],
});

export const tripDetails = table<TripDetail>('TripDetail', () =>
  sampleTrips().flatMap(({ items }) => items.map(({ detail }) => detail)),
);

/**
 * Picks the kind records by the type of their detail. The cast is unchecked, so the types passed
 * must match K, or a table gets rows of another shape.
 */
const ofKind = <K extends object>(...types: ETripType[]) =>
  sampleTrips()
    .flatMap(({ items }) => items)
    .filter(({ detail }) => types.includes(detail.type))
    .map(({ kind }) => kind as unknown as K & { id: string });

export const tripDetailTraffics = table<Journey>('TripDetailTraffic', () =>
  ofKind(ETripType.OUT_TRIP, ETripType.BACK_TRIP),
);
export const tripDetailHotels = table<Stay>('TripDetailHotel', () => ofKind(ETripType.HOTEL));
export const tripDetailSubsidies = table<Subsidy>('TripDetailSubsidy', () => ofKind(ETripType.SUBSIDY));
export const tripDetailSpecials = table<Partial<Journey>>('TripDetailSpecial', () => ofKind(ETripType.SPECIAL_APPROVE));

/** The trip plan that an approved request becomes, with nothing booked yet. */
export function newPlan(approve: Approve & { id: string }): TripPlan & { id: string } {
  const { id, submitter, data, arrivalCityCodes } = approve;
  const { query, budgets } = data;
  // Serves as both the current and the original budget, which start out equal.
  const budget = budgets.reduce((sum, { price }) => sum + price, 0);
  const has = (type: ETripType) => budgets.some((item) => item.type === type);
  return {
    id,
    planNo: `CL${parseInt(id.slice(0, 8), 16)}`,
    companyId: approve.companyId,
    approveId: id,
    accountId: submitter,
    belongTo: submitter,
    submitterSnapshot: approve.submitterSnapshot,
    staffList: approve.staffList,
    staffListSnapshot: approve.staffListSnapshot,
    query,
    status: EPlanStatus.WAIT_RESERVE,
    auditStatus: EAuditStatus.NO_NEED_AUDIT,
    modifyStatus: EModifyStatus.NORMAL,
    displayStatus: 1,
    isRoundTrip: approve.isRoundTrip,
    isNeedTraffic: has(ETripType.OUT_TRIP),
    isNeedHotel: has(ETripType.HOTEL),
    isSpecialApprove: false,
    isCommit: false,
    deptCity: approve.deptCity,
    deptCityCode: query.originPlace ?? '',
    arrivalCity: cityOf(query.destinationPlacesInfo[query.destinationPlacesInfo.length - 1].destinationPlace).name,
    arrivalCityCode: query.isRoundTrip ? (query.goBackPlace ?? query.originPlace ?? '') : '',
    arrivalCityCodes,
    startAt: approve.startAt,
    backAt: approve.backAt,
    budget,
    originalBudget: budget,
    expenditure: 0,
    personalExpenditure: 0,
    orderNoes: [],
    newCostCenterId: query.newCostCenterId,
    projectId: query.feeCollectedType ? query.feeCollected : null,
    oldId: approve.oldId,
  };
}

/** The items of a new plan: one for each journey and stay, and one for each kind of allowance. */
export function newItems({ id: tripPlanId, query }: TripPlan & { id: string }, budgets: BudgetItem[]): Item[] {
  return budgets.flatMap((budgetInfo) => {
    // The way home has an index one past the last destination, so it finds no destination below
    // and its reason stays empty.
    const { index, type } = budgetInfo;
    const item = (budget: number, kind: object, ...name: string[]): Item => {
      // Several allowances come from one budget item, so their template id is added to keep the
      // ids apart. Journeys and stays need no addition, having one item each.
      const id = sampleId('tripDetail', budgetInfo.id, ...name);
      // Allowances need no booking and are executable at once, while journeys and stays wait to be
      // reserved.
      const detail = {
        id,
        tripPlanId,
        type,
        status: type === ETripType.SUBSIDY ? ETripDetailStatus.EXECUTABLE : ETripDetailStatus.WAIT_RESERVE,
        existStatus: EExistStatus.NORMAL,
        reserveStatus: EOrderStatus.WAIT_SUBMIT,
        budget,
        expenditure: 0,
        personalExpenditure: 0,
        budgetInfo,
        reason: query.destinationPlacesInfo[index]?.reason ?? '',
        payType: EPayType.INITIAL_VALUE,
        display: true,
      };
      // The id goes last so that it overrides one in `kind`; detail and kind record are matched by
      // it.
      return { detail, kind: { ...kind, id } as Item['kind'] };
    };
    // For example, two travellers staying two nights on the standard terms are paid for three
    // days: 100 and 50 yuan a day become two items of 600 and 300. Terms without allowances give
    // no item at all.
    if (type === ETripType.SUBSIDY) {
      const { fromDate: startDateTime, endDate: endDateTime, duringDays, templates = [] } = budgetInfo;
      return templates.map(({ id, price }) =>
        item(price, { subsidyTemplateId: id, subsidyMoney: price, startDateTime, endDateTime, duringDays }, id),
      );
    }
    if (type === ETripType.HOTEL) {
      const { rawCity: city, cityName: placeName, checkInDate, checkOutDate } = budgetInfo;
      return [item(budgetInfo.price, { city, placeName, checkInDate, checkOutDate })];
    }
    // Whatever is neither allowance nor stay is treated as a journey, and a missing duration
    // counts as 0.
    const { rawDepartPlace: deptCity, rawArrPlace: arrivalCity, leaveDate, duration = 0 } = budgetInfo;
    // The way out ends by the time that was applied for, the way back starts then.
    const departure = date(leaveDate).subtract(type === ETripType.OUT_TRIP ? duration : 0, 'minute');
    // With a duration of 125 minutes, a way out due at 10:00 departs at 07:55, and a way back from
    // 18:00 arrives at 20:05.
    const times = { deptDateTime: departure.toDate(), arrivalDateTime: departure.add(duration, 'minute').toDate() };
    return [item(budgetInfo.price, { deptCity, arrivalCity, leaveDate, ...times })];
  });
}
