/*
 * Shows the times, airports, duration and stops of one flight. Everything is derived from the
 * `planeInfo` input, and the computed signals follow when it changes.
 */
import { Component, computed, input } from '@angular/core';
import { daysBetween } from '@shared/dates';
import { TimePipe } from '@ui/pipes/time.pipe';
import { DurationTimePipe } from '../../core/pipes/times.pipes';
import { airportText } from '../plan-line/line-texts';
import { type PlaneItem, arrivalOf, transferOf } from '../plane-records';

/**
 * The departure is read from the first segment and the arrival through `arrivalOf`, so a
 * connecting flight shows its final airport, with the transfer in the middle column.
 */
@Component({
  selector: 'plane-info',
  imports: [DurationTimePipe, TimePipe],
  template: `
    @let flight = planeInfo();
    @let from = flight.segments[0].departurePlace;
    <p>
      <b>{{ flight.depDateTime | time: 'HH:mm' }}</b>
      <span>{{ airportText(from.airportChineseName, from.terminal) }}</span>
    </p>
    <p class="way">
      <span class="over">{{ flight.intervalTime | durationTime }}</span>
      <span>{{ flight.stopNumber > 0 ? '经停' : '' }} {{ transferOf(flight) }}</span>
    </p>
    <p>
      <b
        >{{ flight.arrDateTime | time: 'HH:mm' }}<sup>{{ day() > 0 ? '+' + day() : '' }}</sup></b
      >
      <span>{{ airportText(to().airportChineseName, to().terminal) }}</span>
    </p>
  `,
  host: { class: 'cf-journey' },
})
export class PlaneInfoComponent {
  readonly planeInfo = input.required<PlaneItem>();

  protected readonly airportText = airportText;
  protected readonly transferOf = transferOf;
  protected readonly to = computed(() => arrivalOf(this.planeInfo()));
  /**
   * A result of 1 puts "+1" behind the time of arrival, and 0 or less shows nothing.
   */
  protected readonly day = computed(() => daysBetween(this.planeInfo().depDateTime, this.planeInfo().arrDateTime));
}
