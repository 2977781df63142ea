/*
 * Shows the user's trips in one of two modes, plans or invoices, which the page parameters fix
 * when the page is built. The mode picks the view, and the view supplies the filter options, the
 * first filter and the search condition. `StatusList` gets its pages of trips from `changeTo`.
 * Opening a trip stores its id, so that the next `pageWillEnter` can renew that one entry instead
 * of reloading the list.
 */
import { Component, DestroyRef, inject } from '@angular/core';
import { ERR } from '@api/errors';
import { PageStack, pageParams } from '@app/navigation';
import { PageBase } from '@app/services/page-base';
import { tripsChanged } from '@app/services/trip-topics';
import { ModelsService } from '@models/models.service';
import { Staff } from '@models/staff/staff';
import { type TripPlan } from '@models/trip/trip-plan';
import { EPageType, EPlanStatus } from '@models/trip/trip.enums';
import { createPage } from '@pages/trip/application/pages';
import { tripListDetailPage } from '@pages/trip/detail/pages';
import { type ListPage, pagerPages } from '@shared/paged-list';
import { reloadOnReturn } from '@ui/polling';
import { ListGapComponent } from '@ui/list-gap.component';
import { type Order, StatusList } from '@widgets/status-list/status-list';
import { StatusListComponent } from '@widgets/status-list/status-list.component';
import { tripListPage } from '../pages';
import { TripPlanComponent } from '../trip-card/trip-plan.component';
import { invoiceView, planView, startFilter } from './conditions';

/** The user's trips, for booking or for handing in invoices. */
@Component({
  selector: 'trip-list',
  imports: [ListGapComponent, StatusListComponent, TripPlanComponent],
  template: `
    <status-list [list]="tripPlans">
      @for (plan of tripPlans.items; track plan.id) {
        <list-gap [list]="tripPlans" [before]="$index" />
        <trip-plan [tripData]="plan" [isTripPlanList]="isTripPlanList" (tripId)="getTripId($event)" />
      }
      @if (!isForInvoices) {
        <button wayOn type="button" class="cf-button" (click)="apply()">我要出差</button>
      }
    </status-list>
  `,
})
export class TripListPage extends PageBase {
  private readonly stack = inject(PageStack);
  private readonly models = inject(ModelsService);
  /**
   * Without parameters, `Number(undefined)` is NaN below, so the page shows plans and starts with
   * the filter `ALL`.
   */
  private readonly params = pageParams(tripListPage) ?? {};
  protected readonly isForInvoices = Number(this.params.isTripPlanList) === EPageType.INVOICE;
  /**
   * Field initializers run from top to bottom. This one needs `isForInvoices` and must stay above
   * `tripPlans`, which reads `view` at once.
   */
  private readonly view = this.isForInvoices ? invoiceView : planView;

  protected readonly isTripPlanList = this.isForInvoices ? EPageType.INVOICE : EPageType.PLAN;
  protected readonly tripPlans = new StatusList(
    this.view.statusList,
    startFilter(this.view, this.params.status),
    (filter, order) => this.changeTo(filter, order),
  );
  /** Only this trip is loaded again when the user comes back. */
  private openedId?: string;

  constructor() {
    super();
    this.bus.subscribe(tripsChanged, () => this.tripPlans.restart(), inject(DestroyRef));
    reloadOnReturn(() => this.tripPlans.refresh());
  }

  pageWillEnter(): void {
    const { openedId, tripPlans } = this;
    // Cleared before loading, so the next entry reloads the whole list unless another trip has
    // been opened by then.
    this.openedId = undefined;
    if (!openedId) void tripPlans.reload();
    else
      void tripPlans.renew(
        ({ id }) => id === openedId,
        () => this.models.tripPlan.get(openedId),
      );
  }

  protected apply(): void {
    void this.stack.push(createPage);
  }

  protected getTripId(tripId: string): void {
    if (!tripId) return;
    this.openedId = tripId;
    void this.stack.push(tripListDetailPage, { tripId, isTripPlanList: this.isTripPlanList });
  }

  private async changeTo(filter: string, order: Order): Promise<ListPage<TripPlan>> {
    const staff = await Staff.getCurrent();
    // Without a current user the promise rejects here, before a search is built.
    if (!staff) throw ERR.NEED_LOGIN();
    const search = staff.getTripPlans({ limit: 10, where: this.view.where(filter), order });
    return pagerPages(search, (plan, offset) => {
      // Outside invoice mode, an expired plan is kept only at offset 0 and gives `undefined` at
      // higher offsets, even under the filter `EXPIRED`. Plans with `isSpecialApprove` give
      // `undefined` in both modes.
      const isHidden = !this.isForInvoices && offset > 0 && plan.status === EPlanStatus.EXPIRED;
      return plan.isSpecialApprove || isHidden ? undefined : plan;
    });
  }
}
