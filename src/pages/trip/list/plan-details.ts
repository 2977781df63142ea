import { DestroyRef, inject } from '@angular/core';
import { type AnyTripDetail, type DetailBudget } from '@models/trip/trip-detail';
import { type TripPlan } from '@models/trip/trip-plan';
import { ETripType } from '@models/trip/trip.enums';
import { type LegTimes, type TimeIn, legTimes, staysOf } from '@pages/trip/blocks';
import { asRecord } from '@shared/as-record';
import { EventBus, type Topic } from '@shared/event-bus';
import { type LoadedRecord } from '@shared/loaded-record';
import { sumMoney } from '@shared/money';
import { loadedFor } from '@ui/loaded-for';

/** The first page of the details of a widget's plan, loaded again at each of the topics. Make it where `inject` works. */
export function planDetails(
  plan: () => TripPlan | null | undefined,
  ...topics: Topic[]
): LoadedRecord<AnyTripDetail[]> {
  const details = loadedFor(
    plan,
    async (trip) => trip && [...(await trip.getTripDetails())].filter((detail) => !!detail),
  );
  for (const topic of topics) inject(EventBus).subscribe(topic, () => details.reload(), inject(DestroyRef));
  return details;
}

/** What has been spent on details, in yuan. */
export function spentOn(
  details: readonly Pick<AnyTripDetail, 'type' | 'expenditure'>[] = [],
  { subsidies }: { subsidies: boolean },
): number {
  return sumMoney(
    details.filter(({ type }) => subsidies || type !== ETripType.SUBSIDY).map(({ expenditure }) => expenditure),
  );
}

/** What the plan's application says about the time of one of its details. */
export function timesOf(detail: AnyTripDetail, plan: TripPlan, timeIn?: TimeIn): LegTimes {
  return legTimes(detail.type, asRecord<DetailBudget>(detail.budgetInfo)?.index, staysOf(plan, timeIn));
}
