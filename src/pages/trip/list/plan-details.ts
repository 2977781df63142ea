import { DestroyRef, inject } from '@angular/core';
import { EModifyStatus } from '@api/model/enums';
import { type AnyTripDetail, type DetailBudget } from '@models/trip/trip-detail';
import { type TripPlan } from '@models/trip/trip-plan';
import { EPageType, EPlanStatus, ETripType, bookingText } from '@models/trip/trip.enums';
import { type LegTimes, type Tag, type TimeIn, legTimes, staysOf } from '@pages/trip/blocks';
import { asList, asRecord } from '@shared/as-record';
import { EventBus, type Topic } from '@shared/event-bus';
import { type LoadedRecord } from '@shared/loaded-record';
import { sumMoney } from '@shared/money';
import { loadedFor } from '@ui/loaded-for';

/** The details of a widget's plan, loaded again at each of the topics. Make it where `inject` works. */
export function planDetails(
  plan: () => TripPlan | null | undefined,
  ...topics: Topic[]
): LoadedRecord<AnyTripDetail[]> {
  const details = loadedFor(
    plan,
    async (trip) => trip && (await (await trip.getTripDetails()).rest()).filter((detail) => !!detail),
  );
  for (const topic of topics) inject(EventBus).subscribe(topic, () => details.reload(), inject(DestroyRef));
  return details;
}

type Modified = Partial<Pick<TripPlan, 'modifyStatus'>>;

/** A modification was approved: the trip goes on as another plan. */
export const isReplaced = ({ modifyStatus }: Modified): boolean => modifyStatus === EModifyStatus.MODIFIED;

/** Nothing is booked for a plan that is being modified or has been replaced. */
export const takesBookings = (plan: Modified): boolean =>
  plan.modifyStatus !== EModifyStatus.MODIFYING && !isReplaced(plan);

/** Who applied for a trip or travels on it. Nobody else books for it, as whoever a modification has taken off it. */
export const takesPart = (
  { accountId, belongTo, staffList }: Pick<TripPlan, 'accountId' | 'belongTo' | 'staffList'>,
  staffId: string | undefined,
): boolean => !staffId || [accountId, belongTo, ...asList<string>(staffList)].includes(staffId);

/** For a booking that may be anybody's of those who travel together. */
export const somebodysOrder: Tag = { text: '已有订单', tone: '' };

/**
 * For an item that has a booking. Of several travellers, only `lacking` knows who still needs a ticket or a room; where
 * nobody could be asked, the booking may be for any of them.
 */
export function bookingTag(
  { reserveStatus }: Pick<AnyTripDetail, 'reserveStatus'>,
  { staffList }: Pick<TripPlan, 'staffList'>,
  lacking?: readonly unknown[],
): Tag | undefined {
  const travellers = asList(staffList).length;
  const text = bookingText(reserveStatus);
  if (lacking?.length === 0) return { text: '已预订', tone: 'done' };
  if (text === '待支付') return { text, tone: 'mark' };
  if (lacking && lacking.length < travellers) return { text: '部分预订', tone: 'mark' };
  if (text === '待预订') return undefined;
  return travellers > 1 ? somebodysOrder : { text, tone: 'done' };
}

/** Whether it counts what a trip has cost, rather than what is booked: it is finished, or shown for its expenses. */
export const isSettled = ({ status }: Pick<TripPlan, 'status'>, view?: EPageType): boolean =>
  view === EPageType.INVOICE || status === EPlanStatus.COMPLETE;

/** What has been spent on details, in yuan; nothing as long as they are not known. */
export function spentOn(
  details: readonly Pick<AnyTripDetail, 'type' | 'expenditure'>[] | undefined,
  // Allowances are no bookings.
  { subsidies }: { subsidies: boolean },
): number | undefined {
  if (!details) return undefined;
  return sumMoney(
    details.filter(({ type }) => subsidies || type !== ETripType.SUBSIDY).map(({ expenditure }) => expenditure),
  );
}

/** What the plan's application says about the time of one of its details. */
export function timesOf(detail: AnyTripDetail, plan: TripPlan, timeIn?: TimeIn): LegTimes {
  return legTimes(detail.type, asRecord<DetailBudget>(detail.budgetInfo)?.index, staysOf(plan, timeIn));
}
