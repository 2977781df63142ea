/*
 * Turns an approval request into the records of a trip plan, and tells whether a plan is still
 * open to changes. `newPlan` builds the plan and gives it the request's own id, so one id finds
 * both. `newItems` needs that finished plan, for its id and query, along with the budgets of the
 * same request. The functions only return records or throw; storing them is left to the caller.
 */
import { ERR, ERROR_CODE_C } from '@api/errors';
import { EModifyStatus } from '@api/model/enums';
import { EAuditStatus, EPayType } from '@models/trip/invoice.enums';
import { EExistStatus, EOrderStatus, EPlanStatus, ETripDetailStatus, ETripType } from '@models/trip/trip.enums';
import { date } from '@shared/dates';
import { sampleId } from '../../core/samples';
import { type BudgetItem } from '../../tables/trips/budgets';
import { type Item, type TripPlan } from '../../tables/trips/plans';
import { type Approve } from '../../tables/trips/requests';
import { cityOf } from '../../world/cities';

/** A query condition: totals only include these trips. */
export const counted = { status: { $ne: EPlanStatus.CANCEL }, modifyStatus: { $ne: EModifyStatus.MODIFIED } };

/**
 * Returns undefined while the trip is open. The check for a replaced trip comes first, so that its
 * message, which points to the new trip, wins over the other two when both would apply.
 */
export function tripClosedReason({
  status,
  modifyStatus,
}: Pick<TripPlan, 'status' | 'modifyStatus'>): string | undefined {
  if (modifyStatus === EModifyStatus.MODIFIED) return '该行程已修改，请到新行程操作';
  if (status === EPlanStatus.CANCEL) return '该行程已撤销';
  return status === EPlanStatus.COMPLETE ? '该行程已完成' : undefined;
}

/**
 * Call this before the first write: it throws with the reason as the message, so a closed trip
 * stays as it is.
 */
export function checkNotClosed(plan: TripPlan): void {
  const why = tripClosedReason(plan);
  if (why) throw new ERROR_CODE_C(ERR.TRIP_PLAN_STATUS_ERR.code, why);
}

/** An approval request becomes this trip plan. */
export function newPlan(approve: Approve & { id: string }): TripPlan & { id: string } {
  const { id, submitter, data, arrivalCityCodes } = approve;
  const { query, budgets } = data;
  // Prices of 800 and 1200 give 2000, and an empty list gives 0. The sum is stored twice, as
  // `budget` and as `originalBudget`.
  const budget = budgets.reduce((sum, { price }) => sum + price, 0);
  const has = (type: ETripType) => budgets.some((item) => item.type === type);
  // `planNo` reads the first eight characters of the id as a hexadecimal number, so an id that
  // starts with 0000001f gives CL31. The query needs at least one destination, because the last
  // one names `arrivalCity`. `arrivalCityCode` is instead the place of return, and is empty for a
  // one-way trip.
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

/** One item for each journey and stay, and for each kind of allowance. */
export function newItems({ id: tripPlanId, query }: TripPlan & { id: string }, budgets: BudgetItem[]): Item[] {
  return budgets.flatMap((budgetInfo) => {
    const { index, type } = budgetInfo;
    // Builds the general record and the record specific to its type. `name` tells apart several
    // items that come from the same budget entry.
    const item = (budget: number, kind: object, ...name: string[]): Item => {
      const id = sampleId('tripDetail', budgetInfo.id, ...name);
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
      // `id` is spread last so that both records share it, which is what links them across their
      // tables.
      return { detail, kind: { ...kind, id } as Item['kind'] };
    };
    if (type === ETripType.SUBSIDY) {
      const { fromDate: startDateTime, endDate: endDateTime, duringDays, templates = [] } = budgetInfo;
      // One budget entry for allowances becomes one item per template, each with the template's
      // own price. Without templates there are no items.
      return templates.map(({ id, price }) =>
        item(price, { subsidyTemplateId: id, subsidyMoney: price, startDateTime, endDateTime, duringDays }, id),
      );
    }
    if (type === ETripType.HOTEL) {
      const { rawCity: city, cityName: placeName, checkInDate, checkOutDate } = budgetInfo;
      return [item(budgetInfo.price, { city, placeName, checkInDate, checkOutDate })];
    }
    const { rawDepartPlace: deptCity, rawArrPlace: arrivalCity, leaveDate, duration = 0 } = budgetInfo;
    // `leaveDate` is the arrival of the outbound journey, or the departure of the return journey.
    const departure = date(leaveDate).subtract(type === ETripType.OUT_TRIP ? duration : 0, 'minute');
    // With a duration of 120 minutes, an outbound `leaveDate` of 10:00 gives 08:00 to 10:00, while
    // a return `leaveDate` of 18:00 gives 18:00 to 20:00. A missing duration makes both times
    // equal.
    const times = { deptDateTime: departure.toDate(), arrivalDateTime: departure.add(duration, 'minute').toDate() };
    return [item(budgetInfo.price, { deptCity, arrivalCity, leaveDate, ...times })];
  });
}
