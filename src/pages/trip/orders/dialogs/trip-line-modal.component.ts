// Nothing in the app uses this yet.
import { Component, input } from '@angular/core';
import { ReserveTripLineComponent } from './reserve-trip-line.component';
import { type JourneyRecord } from './trip-line';
import { TripStopComponent } from './trip-stop.component';

/** A journey: one flight, or two with the stop between them. */
@Component({
  selector: 'trip-line-modal',
  imports: [ReserveTripLineComponent, TripStopComponent],
  template: `
    @if (modalData().tripDetail; as journey) {
      <section class="cf-card padded">
        <header class="cf-head">
          <h2>{{ journey.departure }}-{{ journey.arrival }}</h2>
          <small class="cf-soft">{{ journey.dueTime }}</small>
        </header>
        @if (journey.stopNumber) {
          @if (journey.stopList?.[0]; as toStop) {
            <reserve-trip-line [tripDetail]="toStop" />
          }
          <trip-stop [duration]="journey.stopTime" [city]="journey.stopStation?.at(0)?.cityName" />
          @if (journey.stopList?.[1]; as fromStop) {
            <reserve-trip-line [tripDetail]="fromStop" />
          }
        } @else {
          <reserve-trip-line [tripDetail]="journey" />
        }
      </section>
    }
  `,
  styles: '.cf-card { margin: 0 } small { flex: none }',
})
export class TripLineModalComponent {
  /**
   * Without `tripDetail`, nothing is rendered. If `stopNumber` is 0 or missing, the journey itself
   * is passed on as the flight, which works because `JourneyRecord` extends `LineRecord`.
   * Otherwise the first two entries of `stopList` are shown with the stop between them. A missing
   * entry is left out while the stop stays, and a third entry would not appear.
   */
  readonly modalData = input.required<{ tripDetail?: JourneyRecord }>();
}
