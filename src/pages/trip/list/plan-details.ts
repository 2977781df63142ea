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

/** Loads a plan's items, and again after events of `topics`. Needs an injection context. */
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

/** Whether an approved modification has replaced this plan. */
export const isReplaced = ({ modifyStatus }: Modified): boolean => modifyStatus === EModifyStatus.MODIFIED;

export const takesBookings = (plan: Modified): boolean =>
  plan.modifyStatus !== EModifyStatus.MODIFYING && !isReplaced(plan);

/** Whether this person applied for the trip or travels on it. Nobody else can book for the trip. */
export const takesPart = (
  { accountId, belongTo, staffList }: Pick<TripPlan, 'accountId' | 'belongTo' | 'staffList'>,
  staffId: string | undefined,
): boolean => !staffId || [accountId, belongTo, ...asList<string>(staffList)].includes(staffId);

/** The tag if it isn't known which traveller a booking is for. */
export const unassignedOrderTag: Tag = { text: '已有订单', tone: '' };

/**
 * `lacking` are the travellers who still need a ticket or a room. Undefined if it isn't known which travellers have
 * one.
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
  return travellers > 1 ? unassignedOrderTag : { text, tone: 'done' };
}

/** Whether to show the trip's final cost instead of the booked amount. */
export const isSettled = ({ status }: Pick<TripPlan, 'status'>, view?: EPageType): boolean =>
  view === EPageType.INVOICE || status === EPlanStatus.COMPLETE;

/** In yuan. */
export function spentOn(
  details: readonly Pick<AnyTripDetail, 'type' | 'expenditure'>[] | undefined,
  // Whether the sum includes allowances.
  { subsidies }: { subsidies: boolean },
): number | undefined {
  if (!details) return undefined;
  return sumMoney(
    details.filter(({ type }) => subsidies || type !== ETripType.SUBSIDY).map(({ expenditure }) => expenditure),
  );
}

/** The times that the applicant entered for this journey. */
export function timesOf(detail: AnyTripDetail, plan: TripPlan, timeIn?: TimeIn): LegTimes {
  return legTimes(detail.type, asRecord<DetailBudget>(detail.budgetInfo)?.index, staysOf(plan, timeIn));
}
