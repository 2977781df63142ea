import { Component, computed, input } from '@angular/core';
import { daysBetween } from '@shared/dates';
import { TimePipe } from '@ui/pipes/time.pipe';
import { DurationTimePipe, WeekdayPipe } from '../../core/pipes/times.pipes';
import { type PlaneLine } from '../../core/plane-line';
import { airportText, factsText } from './line-texts';

/** One flight of a form or an order. It writes in white, for a blue ground. */
@Component({
  selector: 'plan-line',
  imports: [DurationTimePipe, TimePipe, WeekdayPipe],
  templateUrl: './plan-line.component.html',
  styleUrl: './plan-line.component.scss',
  host: { '[class.dark]': 'isOrderList()' },
})
export class PlanLineComponent {
  readonly flightList = input<PlaneLine>({});
  /** Dark, for a white card. */
  readonly isOrderList = input(false);
  /** These three are not shown. */
  readonly refundChangeInfo = input('');
  readonly getTicket = input(false);
  readonly index = input(0);

  protected readonly airportText = airportText;
  protected readonly factsText = factsText;
  protected readonly day = computed(() => daysBetween(this.flightList().departureTime, this.flightList().arrivalTime));
  protected readonly hasStop = computed(() => Number(this.flightList().stopNumber) > 0);
}
