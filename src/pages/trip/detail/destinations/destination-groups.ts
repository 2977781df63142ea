import { type AnyTripDetail, type DetailBudget } from '@models/trip/trip-detail';
import { type TripPlan } from '@models/trip/trip-plan';
import { EPageType, EPlanStatus, ETripType } from '@models/trip/trip.enums';
import {
  type DestinationHead,
  type TimeIn,
  byDestination,
  otherItemsHead,
  placeCode,
  stayAt,
} from '@pages/trip/blocks';
import { takesBookings, timesOf } from '@pages/trip/list';
import { asList, asRecord } from '@shared/as-record';
import { daysUntil, now } from '@shared/dates';

export interface DestinationGroup extends DestinationHead {
  details: AnyTripDetail[];
}

export const budgetOf = ({ budgetInfo }: AnyTripDetail): DetailBudget => asRecord<DetailBudget>(budgetInfo) ?? {};

/** Items without a valid destination form a last group. */
export function groupsOf(plan: TripPlan, all: readonly AnyTripDetail[], timeIn?: TimeIn): DestinationGroup[] {
  const codes = asList<string>(plan.arrivalCityCodes);
  const { placed, astray } = byDestination(codes.length, all, (detail) => budgetOf(detail).index);
  const groups = placed.map((items, at) => {
    const details = items.sort((a, b) => a.type - b.type);
    const cities = plan.deptCityCode ? routeOf(details[0]) : [plan.arrivalCityCode || codes[0]];
    return { ...stayAt(plan, at, timeIn), cities, details };
  });
  return astray.length ? [...groups, { ...otherItemsHead, details: astray }] : groups;
}

/** The codes of a journey's two cities. Empty if one is missing. */
export function routeOf(detail: AnyTripDetail | undefined): (string | undefined)[] {
  if (!detail || detail.type === ETripType.HOTEL || detail.type === ETripType.SUBSIDY) return [];
  const { deptCity, arrivalCity } = detail;
  const { rawDepartPlace, rawArrPlace } = budgetOf(detail);
  return deptCity && arrivalCity ? [rawDepartPlace || placeCode(deptCity), rawArrPlace || placeCode(arrivalCity)] : [];
}

/**
 * The text of the booking button. Undefined if the item can't be booked, for example after its last day. `view` is an
 * `EPageType`.
 */
export function reserveText(detail: AnyTripDetail, plan: TripPlan, view: number, timeIn?: TimeIn): string | undefined {
  if (view !== EPageType.PLAN || plan.status === EPlanStatus.CANCEL || !takesBookings(plan)) return undefined;
  switch (detail.type) {
    case ETripType.HOTEL:
      return detail.checkInDate &&
        daysUntil(timeIn ? timeIn(detail.city, detail.checkOutDate) : detail.checkOutDate) >= 0
        ? '预订住宿'
        : undefined;
    case ETripType.OUT_TRIP:
    case ETripType.BACK_TRIP: {
      const { latestArrivalDateTime, earliestGoBackDateTime } = timesOf(detail, plan, timeIn);
      const day = latestArrivalDateTime || earliestGoBackDateTime || now();
      return plan.deptCityCode && detail.leaveDate && daysUntil(day) >= 0 ? '预订交通' : undefined;
    }
    default:
      return undefined;
  }
}
