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

/** Loads the items of a plan, and again after each event of these topics. Needs an injection context. */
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

/** Whether an approved modification has replaced this plan with a new one. */
export const isReplaced = ({ modifyStatus }: Modified): boolean => modifyStatus === EModifyStatus.MODIFIED;

/** Whether the user can book for this plan. A plan that is being modified or was replaced takes no bookings. */
export const takesBookings = (plan: Modified): boolean =>
  plan.modifyStatus !== EModifyStatus.MODIFYING && !isReplaced(plan);

/**
 * Whether this person applied for the trip or travels on it. Nobody else can book for it, not even a former traveller.
 */
export const takesPart = (
  { accountId, belongTo, staffList }: Pick<TripPlan, 'accountId' | 'belongTo' | 'staffList'>,
  staffId: string | undefined,
): boolean => !staffId || [accountId, belongTo, ...asList<string>(staffList)].includes(staffId);

/** The tag of a booking if it isn't known which of several travellers it is for. */
export const unassignedOrderTag: Tag = { text: '已有订单', tone: '' };

/**
 * The tag for the booking state of a trip's item. `lacking` are the travellers who still need a ticket or a room. If it
 * is undefined, the booking could be for any of the travellers.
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

/** Whether to show what the trip has cost instead of what is booked: if it is finished, or on pages about expenses. */
export const isSettled = ({ status }: Pick<TripPlan, 'status'>, view?: EPageType): boolean =>
  view === EPageType.INVOICE || status === EPlanStatus.COMPLETE;

/** The amount spent on these items, in yuan. Undefined until the items are loaded. */
export function spentOn(
  details: readonly Pick<AnyTripDetail, 'type' | 'expenditure'>[] | undefined,
  // Without `subsidies`, the sum contains only bookings, no allowances.
  { subsidies }: { subsidies: boolean },
): number | undefined {
  if (!details) return undefined;
  return sumMoney(
    details.filter(({ type }) => subsidies || type !== ETripType.SUBSIDY).map(({ expenditure }) => expenditure),
  );
}

/** The times that the applicant entered for this item. */
export function timesOf(detail: AnyTripDetail, plan: TripPlan, timeIn?: TimeIn): LegTimes {
  return legTimes(detail.type, asRecord<DetailBudget>(detail.budgetInfo)?.index, staysOf(plan, timeIn));
}
