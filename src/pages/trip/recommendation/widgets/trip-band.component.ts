/*
 * Shows the cities and days of a trip next to a labelled amount. The plan feeds both the heading
 * and, through `tripCities`, the line with the days, while label and amount are passed in ready to
 * show.
 */
import { Component, input } from '@angular/core';
import { type TripPlan } from '@models/trip/trip-plan';
import { TripDaysPipe, tripCities } from '@pages/trip/blocks';
import { ArrivalCityComponent } from '@pages/trip/list';
import { AmountPipe } from '@ui/pipes/numbers.pipes';

/** The cities and days of a trip, with an amount. */
@Component({
  selector: 'trip-band',
  imports: [AmountPipe, ArrivalCityComponent, TripDaysPipe],
  template: `
    @let plan = tripPlan();
    <h2><arrival-city [tripPlan]="plan" /></h2>
    <p class="cf-soft">
      <span>{{ cities.value | tripDays: plan : 'MM-DD' : ' 至 ' }}</span>
      <span
        >{{ label() }} <b class="cf-amount plain"><small>¥</small>{{ amount() ?? '–' | amount }}</b></span
      >
    </p>
  `,
  styles: `
    :host {
      display: block;
      padding: var(--cf-gap) var(--cf-gap-l);
      background: var(--cf-card);
    }
    h2 {
      font-size: var(--cf-size-heading);
    }
    p {
      display: flex;
      flex-wrap: wrap;
      align-items: baseline;
      justify-content: space-between;
      font-size: var(--cf-size-small);
    }
    .cf-amount.plain {
      color: var(--cf-text);
    }
  `,
})
export class TripBandComponent {
  readonly tripPlan = input.required<TripPlan>();
  readonly label = input.required<string>();
  /**
   * The parent must bind this, but may bind undefined, which shows a dash. An amount of 0 stays 0.
   */
  readonly amount = input.required<number | undefined>();

  /**
   * Takes the signal, not its value, because a required input can't be read yet while the fields
   * are being set.
   */
  protected readonly cities = tripCities(this.tripPlan);
}
