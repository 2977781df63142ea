/*
 * Shows one item of a trip with its places, times, booking state and, if the company budgets by
 * item, its budget. The company and the time zones load in the background for the current trip,
 * and the row appears without waiting for them. The button runs two checks with `AgentService`
 * before `TripBookingService` opens the search.
 */
import { Component, inject, input } from '@angular/core';
import { ModelRegistry } from '@api/model';
import { PageStack, Tap } from '@app/navigation';
import { AgentService } from '@app/packages/agent.service';
import { CityService } from '@app/services/city.service';
import { ECompanyBudgetType } from '@models/company/company.enums';
import { type AnyTripDetail, type DetailBudget } from '@models/trip/trip-detail';
import { type TripPlan } from '@models/trip/trip-plan';
import { ETripType } from '@models/trip/trip.enums';
import { CityNameComponent, type Tag } from '@pages/trip/blocks';
import { asList, asRecord } from '@shared/as-record';
import { AboutDirective } from '@ui/about.directive';
import { loadedFor } from '@ui/loaded-for';
import { MoneyPipe } from '@ui/pipes/numbers.pipes';
import { bookingTag } from '../plan-details';
import { TripBookingService } from '../trip-booking.service';
import { canReserve, timeText } from './card-rules';

/** A journey or hotel stay of a trip, with a booking button. */
@Component({
  selector: 'tp-list-item',
  imports: [AboutDirective, CityNameComponent, MoneyPipe],
  template: `
    @let item = tripDetail();
    <span #what class="main">
      @if (item.type === kinds.HOTEL) {
        <city-name [code]="item.city" [otherwise]="item.city" />
      } @else if (item.type === kinds.OUT_TRIP || item.type === kinds.BACK_TRIP) {
        <city-name [code]="budgetInfo.rawDepartPlace || item.deptCity" /> -
        <city-name [code]="budgetInfo.rawArrPlace || item.arrivalCity" />
      }
      @if (tag; as state) {
        &ngsp;<span class="cf-tag" [class]="state.tone">{{ state.text }}</span>
      }
      <small>{{ time }}</small>
      @if (isShowBudget.value) {
        <small
          >总预算 <span class="cf-amount">¥{{ item.budget | money }}</span></small
        >
      }
    </span>
    @if (isBookable) {
      <button type="button" class="cf-button small" [about]="[what]" [class.secondary]="tag" (click)="reserve()">
        预订
      </button>
    }
  `,
  styles: `
    .cf-amount {
      font-size: inherit;
    }
    .cf-button {
      flex: none;
    }
  `,
  host: { class: 'cf-row' },
})
export class TpListItemComponent {
  readonly tripDetail = input.required<AnyTripDetail>();
  readonly trip = input.required<TripPlan>();

  private readonly stack = inject(PageStack);
  private readonly agents = inject(AgentService);
  private readonly booking = inject(TripBookingService);

  protected readonly kinds = ETripType;
  protected readonly reserving = new Tap();
  /**
   * The budget stays hidden until the company has loaded, and also if no company is found.
   */
  protected readonly isShowBudget = loadedFor(this.trip, async ({ companyId }) => {
    return (await ModelRegistry.company.get(companyId))?.budgetType === ECompanyBudgetType.DETAIL;
  });

  private readonly cities = inject(CityService);
  /**
   * The value `true` only marks that the cities are prepared. `time` waits for it, because
   * `timeIn` needs them to give local times.
   */
  private readonly clocks = loadedFor(this.trip, async ({ arrivalCityCodes }) => {
    await this.cities.prepare(asList<string>(arrivalCityCodes));
    return true;
  });

  /**
   * `budgetInfo` may be JSON text or an object. The empty object lets the template read its fields
   * without a check and fall back to the item's own cities. Its raw places affect only the
   * display: a booking uses `deptCity` and `arrivalCity`.
   */
  protected get budgetInfo(): DetailBudget {
    return asRecord<DetailBudget>(this.tripDetail().budgetInfo) ?? {};
  }

  /**
   * Besides showing the state, a tag turns the booking button into a secondary one, so an item
   * with a tag can still be booked if `isBookable` allows it.
   */
  protected get tag(): Tag | undefined {
    return bookingTag(this.tripDetail(), this.trip());
  }

  protected get isBookable(): boolean {
    return canReserve(this.tripDetail(), this.trip(), this.cities.timeIn);
  }

  /**
   * Empty until the cities are ready, so that no time appears in the wrong zone and then jumps.
   */
  protected get time(): string {
    const { value: isKnown } = this.clocks;
    return isKnown ? timeText(this.tripDetail(), this.trip(), this.cities.timeIn) : '';
  }

  protected reserve(): Promise<boolean> {
    // Read once, so that both checks and the booking concern the same item even if the input
    // changes during the requests.
    const item = this.tripDetail();
    return this.reserving.open(async () => {
      // Check the contract first, because `mayReserve` allows the booking if its own request fails.
      if (!(await this.agents.hasMatchContract(item.type))) return;
      // `order` finishes once the search has been handed over, not when the user has booked. Its
      // errors, such as a missing login or an unknown city, reject this callback.
      if (await this.agents.mayReserve(item)) await this.booking.order(item, this.trip(), this.stack);
    });
  }
}
