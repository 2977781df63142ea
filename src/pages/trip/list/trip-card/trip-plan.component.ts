import { Component, input, output } from '@angular/core';
import { ModelRegistry } from '@api/model';
import { ECompanyBudgetType } from '@models/company/company.enums';
import { type AnyTripDetail } from '@models/trip/trip-detail';
import { type TripPlan } from '@models/trip/trip-plan';
import { EPageType, EPlanStatus, ETripType } from '@models/trip/trip.enums';
import { TripDaysPipe, tripCities } from '@pages/trip/blocks';
import { loadedFor } from '@ui/loaded-for';
import { MoneyPipe } from '@ui/pipes/numbers.pipes';
import { planDetails, spentOn } from '../plan-details';
import { type CardParts, cardParts } from './card-rules';
import { TpListCompleteComponent } from './tp-list-complete.component';
import { TpListItemComponent } from './tp-list-item.component';

/**
 * The card of a trip in a list. Plan objects are shared and change in place, so nothing computed from a plan is cached
 * here.
 */
@Component({
  selector: 'trip-plan',
  imports: [MoneyPipe, TpListCompleteComponent, TpListItemComponent, TripDaysPipe],
  templateUrl: './trip-plan.component.html',
  styleUrl: './trip-plan.component.scss',
  host: { '[class.cf-coming]': '!isReady' },
})
export class TripPlanComponent {
  readonly tripData = input.required<TripPlan | undefined>();
  /** An `EPageType`: whether the page is about bookings or invoices. */
  readonly isTripPlanList = input.required<number | string>();
  readonly tripId = output<string>();

  protected readonly EXPIRED = EPlanStatus.EXPIRED;
  protected showDetails = true;

  protected readonly cities = tripCities(this.tripData);
  private readonly company = loadedFor(this.tripData, (trip) => ModelRegistry.company.get(trip?.companyId));
  private readonly details = planDetails(() => this.planIf(({ lines }) => lines));
  protected readonly costs = loadedFor(
    () => this.planIf(({ totals, amount }) => totals || amount === 'reimbursement'),
    async (trip) => trip?.getCosts(),
  );

  protected partsOf(trip: TripPlan): CardParts {
    return cardParts(trip, Number(this.isTripPlanList()) === EPageType.INVOICE);
  }

  protected routeOf({ deptCity, arrivalCity }: TripPlan): string {
    const cityList = this.cities.value ?? [];
    if (!deptCity) return cityList.map(() => `${arrivalCity}(仅住宿)`).join('');
    return [deptCity, ...cityList.flatMap((city) => city?.name ?? [])].join(' - ');
  }

  protected get isNeedBudget(): boolean {
    return this.company.value?.budgetType !== ECompanyBudgetType.CLOSED;
  }

  protected get totalPrice(): number | undefined {
    return spentOn(this.costs.value, { subsidies: true });
  }

  /** A card that appeared before its data would grow and move the cards below. */
  protected get isReady(): boolean {
    const trip = this.tripData();
    // A card with totals needn't wait for `costs`, because totals have a fixed height.
    const parts = trip && !this.partsOf(trip).totals ? [this.costs] : [];
    return [...parts, this.details, this.cities, this.company].every(({ state }) => state !== 'loading');
  }

  protected get hasFailed(): boolean {
    return [this.details, this.costs].some(({ state }) => state === 'failed');
  }

  protected retry(): void {
    for (const part of [this.details, this.costs]) if (part.error) void part.retry();
  }

  protected get tripDetails(): AnyTripDetail[] {
    return (this.details.value ?? []).filter(({ type }) => type !== ETripType.SUBSIDY);
  }

  /** The plan for which to load data. Undefined if the card doesn't show the parts that need the data. */
  private planIf(isWanted: (parts: CardParts) => boolean): TripPlan | undefined {
    const trip = this.tripData();
    return trip && isWanted(this.partsOf(trip)) ? trip : undefined;
  }
}
