import { Component, computed, input, output } from '@angular/core';
import { type Approve } from '@models/approval/approve';
import { type BudgetLine, type TripApprove } from '@models/approval/trip-approve';
import { ECompanyBudgetType } from '@models/company/company.enums';
import { Staff } from '@models/staff/staff';
import { asList } from '@shared/as-record';
import { TripDaysPipe, tripCities } from '@pages/trip/blocks';
import { now } from '@shared/dates';
import { loadedFor } from '@ui/loaded-for';
import { AvatarComponent } from '@widgets/avatar/avatar.component';
import { LoadingComponent } from '@ui/loading/loading.components';
import { MoneyPipe } from '@ui/pipes/numbers.pipes';
import { cardState, modificationTags } from '../request-tags';

@Component({
  selector: 'trip-approve',
  imports: [AvatarComponent, LoadingComponent, MoneyPipe, TripDaysPipe],
  templateUrl: './trip-approve.component.html',
  styleUrl: './trip-approve.component.scss',
})
export class TripApproveComponent {
  readonly tripData = input.required<TripApprove | Approve | undefined>();
  /** Whether the list shows the user's own requests. */
  readonly isMe = input(false);
  readonly approveId = output<string>();

  private readonly viewer = loadedFor(this.tripData, () => Staff.getCurrent());
  protected readonly cities = tripCities(this.tripData);
  protected readonly travellers = computed(() => this.tripData()?.staffListSnapshot ?? []);
  protected readonly modificationTags = modificationTags;

  protected readonly start = computed(() => {
    const request = this.tripData();
    const [first] = asList<BudgetLine>(request?.budgetInfo);
    return (
      request?.startAt ||
      first?.latestArrivalDateTime ||
      first?.checkInDate ||
      first?.startAt ||
      first?.fromDate ||
      now()
    );
  });

  /** Empty until all cities are loaded, because the origin alone would look like a trip without a destination. */
  protected get route(): string {
    const cities = this.cities.value;
    if (!cities) return '';
    const origin = this.tripData()?.deptCity;
    const names = cities.flatMap((city) => city?.name ?? []);
    return origin ? [origin, ...names].join(' - ') : names.map((name) => `${name}(仅住宿)`).join('');
  }

  protected get showsBudget(): boolean {
    const viewer = this.viewer.value;
    return !this.isMe() && !!viewer && viewer.company?.budgetType !== ECompanyBudgetType.CLOSED;
  }

  protected stateOf(request: TripApprove | Approve) {
    return cardState(request, { isApplicant: this.isMe(), id: this.viewer.value?.id });
  }
}
