import { Component, computed, input } from '@angular/core';
import { type Time, date, daysBetween } from '@shared/dates';
import { TimePipe } from '@ui/pipes/time.pipe';
import { DurationTimePipe, WeekdayPipe } from '../pipes/times.pipes';

/** Where and when a flight or a train leaves or arrives. */
export interface JourneyEnd {
  time?: Time;
  /** A city or a station. */
  place?: string;
  airport?: string;
}

/** The journey that a form or an order is about. What goes inside stands in its middle, below how long it takes. */
@Component({
  selector: 'journey-ends',
  imports: [DurationTimePipe, TimePipe, WeekdayPipe],
  template: `
    @for (end of [from(), to()]; track $index) {
      @if ($last) {
        <span class="way">
          <span class="over">{{ duration() | durationTime }}</span>
          <ng-content />
        </span>
      }
      <span>
        @if (end.time; as day) {
          <small class="day">{{ day | time: 'MM月DD日' }} {{ day | weekday }}</small>
        }
        <b
          >{{ end.time | time: 'HH:mm' }}<sup>{{ $last && days() > 0 ? '+' + days() : '' }}</sup></b
        >
        <span class="place">{{ end.place }}</span>
        @if (end.airport) {
          <small class="cf-soft">{{ end.airport }}</small>
        }
      </span>
    }
  `,
  // Where the day is too long for its line, the weekday goes to the next one in one piece.
  styles: '.day { word-break: keep-all }',
  host: { class: 'cf-journey large cf-number' },
})
export class JourneyEndsComponent {
  readonly from = input.required<JourneyEnd>();
  readonly to = input.required<JourneyEnd>();

  /** In seconds. */
  protected readonly duration = computed(() => date(this.to().time).diff(date(this.from().time), 'second') || '');
  /** Calendar days from departure to arrival. */
  protected readonly days = computed(() => daysBetween(this.from().time, this.to().time));
}
