import { Component, DestroyRef, type ElementRef, computed, effect, inject, input, viewChild } from '@angular/core';
import { PageStack } from '@app/navigation';
import { type TripTickets, TripTicketsService, namesOf } from '@app/packages/trip-tickets.service';
import { CityService } from '@app/services/city.service';
import { storedTripPlan } from '@app/services/trip-keys';
import { invoiceAdded } from '@app/services/trip-topics';
import { InvoiceText } from '@models/trip/invoice.enums';
import { type AnyTripDetail } from '@models/trip/trip-detail';
import { type TripDetailHotel } from '@models/trip/trip-detail-hotel';
import { type TripDetailSubsidy } from '@models/trip/trip-detail-subsidy';
import { type TripPlan } from '@models/trip/trip-plan';
import { EPageType, EPlanStatus, ETripType } from '@models/trip/trip.enums';
import { CityNameComponent, type Tag } from '@pages/trip/blocks';
import { addInvoicePage } from '@pages/trip/expenses/pages';
import { bookingTag, isReplaced, unassignedOrderTag, timesOf } from '@pages/trip/list';
import { asList } from '@shared/as-record';
import { type Time } from '@shared/dates';
import { EventBus } from '@shared/event-bus';
import { AboutDirective } from '@ui/about.directive';
import { loadedFor } from '@ui/loaded-for';
import { CfLoadingService } from '@ui/loading/loading-counters';
import { MoneyPipe } from '@ui/pipes/numbers.pipes';
import { TimePipe } from '@ui/pipes/time.pipe';
import { countFailed } from '../plan/plan-invoices';
import { budgetOf, routeOf } from './destination-groups';
import { type InvoiceButton, allowanceOf, cityOfStay, invoiceButtonOf, periodOf } from './item-rules';

/** An item of a trip plan, with its budget or its invoices. */
@Component({
  selector: 'tp-detail-item',
  imports: [AboutDirective, CityNameComponent, MoneyPipe, TimePipe],
  templateUrl: './tp-detail-item.component.html',
  styleUrl: './tp-detail-item.component.scss',
  host: { class: 'cf-row' },
})
export class TpDetailItemComponent {
  readonly tripPlan = input.required<TripPlan>();
  readonly item = input.required<AnyTripDetail>();
  /**
   * All items of the same destination. A new array means that they were loaded again, so the invoices load again, too.
   */
  readonly budget = input<readonly AnyTripDetail[]>();
  /** Whether the company shows a budget for each item, not only the total. */
  readonly isShowBudget = input(false);
  readonly showUploader = input<boolean | number | string>();
  /** An `EPageType`, as number or text. */
  readonly isTripPlanList = input<number | string>();

  /** The bookings of all travellers. Undefined if only one person travels. */
  readonly tickets = input<TripTickets>();

  private readonly stack = inject(PageStack);
  private readonly service = inject(TripTicketsService);
  private readonly cities = inject(CityService);
  private readonly loading = inject(CfLoadingService);
  private readonly offersInvoices = computed(() => {
    const isShowUploader = !!this.showUploader() && this.showUploader() !== '0';
    return isShowUploader && Number(this.isTripPlanList()) === EPageType.INVOICE && !isReplaced(this.tripPlan());
  });

  private readonly what = viewChild<ElementRef<HTMLElement>>('what');
  protected readonly subject = computed(() => [this.what()?.nativeElement].filter((each) => !!each));

  protected readonly invoices = loadedFor(
    computed(() => ({ item: this.item(), isWanted: this.offersInvoices(), group: this.budget() })),
    async ({ item, isWanted }) => (isWanted ? item.getInvoices() : undefined),
  );
  protected readonly route = computed(() => routeOf(this.item()));
  protected readonly times = computed(() => timesOf(this.item(), this.tripPlan(), this.cities.timeIn));
  protected readonly landmark = computed(() => budgetOf(this.item()).selectAddress?.selectName);
  protected readonly hasBudget = computed(() => {
    const { type } = this.item();
    const isShown = type === ETripType.SUBSIDY || (this.isShowBudget() && type !== ETripType.SPECIAL_APPROVE);
    return isShown && Number(this.isTripPlanList()) === EPageType.PLAN;
  });
  protected readonly kinds = ETripType;
  protected readonly captions = InvoiceText;
  protected readonly cityOfStay = cityOfStay;

  constructor() {
    effect(() => storedTripPlan.set(this.tripPlan()));
    inject(EventBus).subscribe(invoiceAdded, () => this.invoices.reload(), inject(DestroyRef));
  }

  protected get booking(): { tag: Tag; lacking: string } | undefined {
    if (Number(this.isTripPlanList()) !== EPageType.PLAN) return undefined;
    const [item, plan, tickets] = [this.item(), this.tripPlan(), this.tickets()];
    const { travellers, lacking } = tickets ? this.service.onItem(item, plan, tickets) : {};
    const tag = bookingTag(item, travellers ? { staffList: travellers.map(({ id }) => id) } : plan, lacking);
    return tag && { tag, lacking: tag === unassignedOrderTag ? '' : namesOf(lacking ?? []) };
  }

  protected get isCancelled(): boolean {
    return this.tripPlan().status === EPlanStatus.CANCEL;
  }

  protected get invoiceButton(): InvoiceButton | undefined {
    // If the invoices can't be loaded, the button still appears: it opens a page that loads them again.
    const total = this.invoices.state === 'failed' ? 1 : (this.invoices.value?.length ?? 0);
    return this.offersInvoices() ? invoiceButtonOf(this.item(), total) : undefined;
  }

  protected get notPassNum(): number {
    return countFailed(this.invoices.value);
  }

  protected periodOf(detail: TripDetailHotel | TripDetailSubsidy): string {
    return periodOf(detail, this.clockOf(detail));
  }

  protected allowanceOf(detail: TripDetailSubsidy) {
    return allowanceOf(detail, this.tripPlan().staffList?.length ?? 0, this.clockOf(detail));
  }

  private clockOf(detail: AnyTripDetail) {
    const city = asList<string>(this.tripPlan().arrivalCityCodes)[Number(budgetOf(detail).index)];
    return (time: Time) => this.cities.timeIn(city, time);
  }

  protected viewInvoice(): void {
    this.loading.start();
    this.searchInvoice();
    this.loading.end();
  }

  protected searchInvoice(): void {
    void this.stack.push(addInvoicePage, { detailId: this.item().id });
  }
}
