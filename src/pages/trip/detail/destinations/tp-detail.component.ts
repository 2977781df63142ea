/*
 * Turns a trip plan into destination groups with booking offers. The inputs feed two separate
 * loaders: `content` holds the groups and the flags from `contentOf`, while `tickets` holds the
 * bookings and stays empty outside the plan view. `contentOf` waits for the city data before it
 * groups the items, because `cities.timeIn` is handed on as a plain function and can't wait
 * itself. `offersOf` reads the loaded flags, so it has no offers until `content` has a value. An
 * added invoice or a call of `initTripPlan` reloads `content` but not `tickets`.
 */
import { Component, DestroyRef, computed, inject, input } from '@angular/core';
import { ModelRegistry } from '@api/model';
import { PageStack, Tap } from '@app/navigation';
import { AgentService } from '@app/packages/agent.service';
import { TripTicketsService } from '@app/packages/trip-tickets.service';
import { CityService } from '@app/services/city.service';
import { invoiceAdded } from '@app/services/trip-topics';
import { ECompanyBudgetType } from '@models/company/company.enums';
import { EAuditStatus } from '@models/trip/invoice.enums';
import { Staff } from '@models/staff/staff';
import { type AnyTripDetail } from '@models/trip/trip-detail';
import { type TripPlan } from '@models/trip/trip-plan';
import { EExistStatus, EPageType } from '@models/trip/trip.enums';
import { DestinationCardComponent } from '@pages/trip/blocks';
import { TripBookingService, bookingTag, takesPart } from '@pages/trip/list';
import { asList } from '@shared/as-record';
import { EventBus } from '@shared/event-bus';
import { loadedFor } from '@ui/loaded-for';
import { LoadingComponent } from '@ui/loading/loading.components';
import { PageStateComponent } from '@ui/page-state.component';
import { hasMisfits } from '../plan/plan-view';
import { type DestinationGroup, groupsOf, reserveText } from './destination-groups';
import { TpDetailItemComponent } from './tp-detail-item.component';

/**
 * The audit states in which a plan still takes invoices, see `takesInvoices`.
 */
const { WAIT_UPLOAD, WAIT_COMMIT, INVOICE_NOT_PASS } = EAuditStatus;

/** The items of a trip plan, with a card for each destination and booking buttons. */
@Component({
  selector: 'tp-detail',
  imports: [DestinationCardComponent, LoadingComponent, PageStateComponent, TpDetailItemComponent],
  templateUrl: './tp-detail.component.html',
  styleUrl: './tp-detail.component.scss',
})
export class TpDetailComponent {
  readonly tripPlan = input.required<TripPlan | null | undefined>();
  /** Without this input, the component loads the items itself. */
  readonly details = input<readonly AnyTripDetail[]>();
  /** Whether items can have a button for their invoices. */
  readonly showUploader = input<boolean | number | string>();
  /** An `EPageType`, as number or text. Without it, there are neither budgets nor buttons. */
  readonly isTripPlanList = input<number | string>();

  private readonly stack = inject(PageStack);
  private readonly agents = inject(AgentService);
  private readonly booking = inject(TripBookingService);
  private readonly cities = inject(CityService);
  private readonly service = inject(TripTicketsService);
  /**
   * Links pass the type as text, so '2' becomes 2 here. A missing input becomes NaN, which equals
   * no page type, so every comparison with `EPageType` fails.
   */
  private readonly view = computed(() => Number(this.isTripPlanList()));

  /**
   * Both inputs form one source, so the plan and its items are read together. A missing plan is
   * returned as it is, without any request.
   */
  protected readonly content = loadedFor(
    computed(() => ({ plan: this.tripPlan(), details: this.details() })),
    async ({ plan, details }) => plan && contentOf(plan, this.cities, details),
  );
  /** The bookings of all travellers. The trip appears before they are loaded. */
  protected readonly tickets = loadedFor(
    this.tripPlan,
    async (plan) => plan && (this.view() === EPageType.PLAN ? this.service.ofTrip(plan) : undefined),
  );
  protected readonly reserving = new Tap();
  protected readonly bookingTag = bookingTag;

  constructor() {
    inject(EventBus).subscribe(invoiceAdded, () => this.initTripPlan(), inject(DestroyRef));
  }

  /** Pages call this after changes, because the input is still the same plan object. */
  initTripPlan(): Promise<void> {
    // The plan object is the same, so the inputs don't signal a change and the reload must be
    // explicit.
    return this.content.reload();
  }

  protected takesInvoices({ auditStatus }: TripPlan): boolean {
    // Both conditions must hold: the invoice view and one of the three open audit states.
    // `showUploader` isn't checked here.
    return this.view() === EPageType.INVOICE && [WAIT_UPLOAD, WAIT_COMMIT, INVOICE_NOT_PASS].includes(auditStatus);
  }

  protected offersOf({ details }: DestinationGroup, plan: TripPlan): { detail: AnyTripDetail; text: string }[] {
    // Also covers the time before the first load, when there is no value yet.
    if (!this.content.value?.takesPart) return [];
    return details.flatMap((detail) => {
      // `timeIn` is passed without its object, so it must work without `this`. An item with an
      // empty text yields an empty array, which `flatMap` drops: three items with one text give
      // one offer.
      const text = reserveText(detail, plan, this.view(), this.cities.timeIn);
      return text ? { detail, text } : [];
    });
  }

  protected reserve(detail: AnyTripDetail, plan: TripPlan): Promise<boolean> {
    return this.reserving.open(async () => {
      // Without a matching contract for this type of item, nothing is ordered.
      if (await this.agents.hasMatchContract(detail.type)) await this.booking.order(detail, plan, this.stack);
    });
  }
}

async function contentOf(
  plan: TripPlan,
  cities: CityService,
  known?: readonly AnyTripDetail[],
): Promise<{ groups: DestinationGroup[]; hasMisfits: boolean; isShowBudget: boolean; takesPart: boolean }> {
  // The four requests run at the same time, and one failure fails the whole load. The result of
  // `prepare` isn't used, but it must be complete before `groupsOf` runs. An empty `known` list
  // counts as given, so only a missing one leads to a request.
  const [company, all, staffId] = await Promise.all([
    ModelRegistry.company.get(plan.companyId),
    known ?? plan.getTripDetails().then((page) => page.rest()),
    Staff.getCurrentId(),
    cities.prepare(asList<string>(plan.arrivalCityCodes)),
  ]);
  // Missing entries must go first, because the second filter destructures each item and would
  // throw on them.
  const details = all.filter((detail) => !!detail).filter(({ existStatus }) => existStatus !== EExistStatus.DELETED);
  return {
    groups: groupsOf(plan, details, cities.timeIn),
    hasMisfits: hasMisfits(plan, details),
    isShowBudget: company?.budgetType === ECompanyBudgetType.DETAIL,
    takesPart: takesPart(plan, staffId),
  };
}
