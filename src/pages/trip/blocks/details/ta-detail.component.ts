/*
 * Loads the destination cards of an approval request and finds out whether the company wants a
 * budget for each item. Both results depend on `request`, which starts as the input `approve` and
 * is replaced when a newer copy of the same request arrives on the event bus. City data is
 * prepared before the cards are built, because their dates depend on it.
 */
import { Component, DestroyRef, inject, input, linkedSignal } from '@angular/core';
import { ModelRegistry } from '@api/model';
import { CityService } from '@app/services/city.service';
import { type TripApprove } from '@models/approval/trip-approve';
import { ECompanyBudgetType } from '@models/company/company.enums';
import { ETripType } from '@models/trip/trip.enums';
import { asList } from '@shared/as-record';
import { EventBus } from '@shared/event-bus';
import { loadedFor } from '@ui/loaded-for';
import { LoadingComponent } from '@ui/loading/loading.components';
import { newTripApproveChanged } from '../topics';
import { DestinationCardComponent } from './destination-card.component';
import { destinationsOf } from './destinations';
import { TaDetailItemComponent } from './ta-detail-item.component';
import { TaSubsidyItemComponent } from './ta-subsidy-item.component';

/** The budget of an approval request, with a card for each destination. */
@Component({
  selector: 'ta-detail',
  imports: [DestinationCardComponent, LoadingComponent, TaDetailItemComponent, TaSubsidyItemComponent],
  templateUrl: './ta-detail.component.html',
  styles: ':host { display: block }',
})
export class TaDetailComponent {
  readonly approve = input.required<TripApprove | undefined>();
  /** An `ETypePage`: whether the applicant or the approver sees the request. */
  readonly titleId = input.required<number | string>();

  private readonly cities = inject(CityService);
  protected readonly SUBSIDY = ETripType.SUBSIDY;
  /**
   * Linked rather than computed, so that the bus handler can set a newer copy. The next change of
   * `approve` replaces that copy again.
   */
  protected readonly request = linkedSignal(() => this.approve());
  protected readonly destinations = loadedFor(this.request, async (request) => {
    // Must finish before `destinationsOf` runs: `timeIn` returns its result directly and can't
    // wait for a city to load.
    await this.cities.prepare(asList<string>(request?.arrivalCityCodes));
    return request && destinationsOf(request, this.cities.timeIn);
  });
  /**
   * False if the request has no known company, so budgets per item need an explicit `DETAIL`
   * setting.
   */
  protected readonly isShowBudget = loadedFor(this.request, async (request) => {
    const company = await ModelRegistry.company.get(request?.companyId);
    return company?.budgetType === ECompanyBudgetType.DETAIL;
  });

  constructor() {
    // The topic is shared by all requests, so copies with a different id are ignored.
    const take = ([newer]: [TripApprove]) => newer.id === this.request()?.id && this.request.set(newer);
    inject(EventBus).subscribe(newTripApproveChanged, take, inject(DestroyRef));
  }
}
