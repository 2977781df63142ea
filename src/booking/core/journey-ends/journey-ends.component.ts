import { Component, computed, input } from '@angular/core';
import { type Time, date, daysBetween } from '@shared/dates';
import { TimePipe } from '@ui/pipes/time.pipe';
import { DurationTimePipe, WeekdayPipe } from '../pipes/times.pipes';

/** A departure or an arrival. */
export interface JourneyEnd {
  time?: Time;
  /** A city or a station. */
  place?: string;
  airport?: string;
}

/** Projected content appears in the middle, below the duration. */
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
  // If the day is too long for one line, the whole weekday moves to the next line.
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
