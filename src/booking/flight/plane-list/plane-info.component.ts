import { Component, computed, input } from '@angular/core';
import { daysBetween } from '@shared/dates';
import { TimePipe } from '@ui/pipes/time.pipe';
import { WordBreakPipe } from '../../core/pipes/names.pipes';
import { DurationTimePipe } from '../../core/pipes/times.pipes';
import { type PlaneItem, arrivalOf } from '../plane-records';

/** The top of a flight's row: when and where it leaves and arrives, and what lies between. */
@Component({
  selector: 'plane-info',
  imports: [DurationTimePipe, TimePipe, WordBreakPipe],
  template: `
    @let flight = planeInfo();
    @let from = flight.segments[0].departurePlace;
    <p>
      <b>{{ flight.depDateTime | time: 'HH:mm' }}</b>
      <span>{{ from.airportChineseName | word_break }} {{ from.terminal }}</span>
    </p>
    <p class="between cf-soft">
      <span>{{ flight.intervalTime | durationTime }}</span>
      <span class="arrow">
        @if (flight.stopNumber > 0) {
          <span class="stop">停</span>
        }
      </span>
      <span>{{ transfer() }}</span>
    </p>
    <p>
      <b
        >{{ flight.arrDateTime | time: 'HH:mm' }}
        @if (day() > 0) {
          <sup>+{{ day() }}</sup>
        }
      </b>
      <span>{{ to().airportChineseName | word_break }}{{ to().terminal }}</span>
    </p>
  `,
  styleUrl: './plane-info.component.scss',
  host: { class: 'cf-journey' },
})
export class PlaneInfoComponent {
  readonly planeInfo = input.required<PlaneItem>();

  protected readonly to = computed(() => arrivalOf(this.planeInfo()));
  protected readonly day = computed(() => daysBetween(this.planeInfo().depDateTime, this.planeInfo().arrDateTime));
  protected readonly transfer = computed(() => {
    const { multipleSegments, segments } = this.planeInfo();
    return multipleSegments ? segments.at(1)?.departurePlace.cityChineseName : '';
  });
}
