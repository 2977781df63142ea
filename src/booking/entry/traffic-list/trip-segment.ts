import { sharesFor } from '@shared/budget-shares';
import { type Dayjs, date, now } from '@shared/dates';
import { type BookingSearchParams } from '../../core/booking-search';
import { EBudgetType } from '../../core/booking.enums';
import { type HostCallbacks } from '../../core/host-callbacks';
import { type BookingTraveller, type TravellerSource, travellersOf } from '../../core/traveller';

/** The data about a journey that must be loaded before its flights and trains are shown. */
export interface TripSegment {
  travellerList: BookingTraveller[];
  /** In yuan for one person. Undefined if the company has no budgets for single items. */
  budget?: number;
  /** The first and last day to which the user can move the journey. Undefined if the day is fixed. */
  dateArea?: { min: Dayjs; max: Dayjs };
}

export type SegmentSource = TravellerSource &
  Pick<HostCallbacks, 'getBudgetDetail' | 'getCurrentUserInfo' | 'getAvailableRangeDate'>;

/** Rejects if a request fails, except the one for the user's data. Without this data, no budget is shown. */
export async function segmentOf(params: BookingSearchParams, host: SegmentSource): Promise<TripSegment> {
  const { tripId, detailId, travellerIds = [], searchObj } = params;
  const [budget, user, travellerList, { days }] = await Promise.all([
    tripId || detailId ? host.getBudgetDetail(detailId) : undefined,
    host.getCurrentUserInfo().catch(console.error),
    travellersOf(travellerIds, host),
    host.getAvailableRangeDate(),
  ]);
  return {
    travellerList,
    budget: user?.companyInfo?.budgetType === EBudgetType.DETAIL ? sharesFor(1, budget?.price ?? 0) : undefined,
    dateArea: days > 0 ? dateAreaOf(date(searchObj.date), days) : undefined,
  };
}

function dateAreaOf(planned: Dayjs, days: number): TripSegment['dateArea'] {
  const notPast = (day: Dayjs) => (day.isAfter(now()) ? day : now());
  return { min: notPast(planned.subtract(days, 'day')), max: notPast(planned.add(days, 'day')) };
}
