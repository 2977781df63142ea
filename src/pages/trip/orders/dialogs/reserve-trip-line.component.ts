// Nothing in the app uses this yet.
import { Component, computed, input } from '@angular/core';
import { type LineRecord, flightOf, legsOf } from './trip-line';
import { TripStopComponent } from './trip-stop.component';

/** The times and places of a flight, with any stopover. */
@Component({
  selector: 'reserve-trip-line',
  imports: [TripStopComponent],
  template: `
    @for (leg of legs(); track $index) {
      @if (leg.stop; as stop) {
        <trip-stop [duration]="stop.duration" [city]="stop.city" />
      }
      <div class="leg" [class.old]="oldDetail() && $first">
        <small class="cf-soft">{{ leg.from.day }}</small>
        <p>
          <b>{{ leg.from.time }}</b> {{ leg.from.place }}
        </p>
        <p class="flight cf-soft">
          <span>{{ leg.duration }}</span>
          <span class="facts">
            {{ flight() }}<br />{{ cabin() }}
            @if (leg.carrier) {
              I <span class="shared">共享</span>({{ leg.carrier }})
            }
          </span>
        </p>
        <small class="cf-soft">{{ leg.to.day }}</small>
        <p>
          <b>{{ leg.to.time }}</b> {{ leg.to.place }}
        </p>
      </div>
    }
  `,
  styleUrl: './reserve-trip-line.component.scss',
})
export class ReserveTripLineComponent {
  /**
   * The three values below derive from this record, so a new object is needed to update them.
   * Changes made inside the same record go unnoticed.
   */
  readonly tripDetail = input.required<LineRecord>();
  /** Whether another flight has replaced this one. */
  readonly oldDetail = input(false);

  /**
   * One leg, or two if `stopItem` has more than one entry. Only the second leg has a `stop`, so
   * the template puts the stopover between the two.
   */
  protected readonly legs = computed(() => legsOf(this.tripDetail()));
  /**
   * Belongs to the whole flight, so both legs repeat the same text.
   */
  protected readonly flight = computed(() => flightOf(this.tripDetail()));
  /**
   * Only the first price entry counts. A missing or empty list gives `undefined`, which the
   * template shows as nothing.
   */
  protected readonly cabin = computed(() => this.tripDetail().flightPriceInfoList?.[0]?.cabin);
}
