/*
 * Lays out a train ride in three columns: departure, the ride itself and arrival. The template
 * reads the train from the required input and formats its times with pipes. The difference in days
 * is worked out in `ngOnInit` and appears beside the arrival time if it is above zero.
 */
import { Component, type OnInit, input } from '@angular/core';
import { daysBetween } from '@shared/dates';
import { TimePipe } from '@ui/pipes/time.pipe';
import { DurationTimePipe, WeekdayPipe } from '../../core/pipes/times.pipes';
import { type TrainInfo } from '../train';

/** When and where a train leaves and arrives, at the top of the form and of an order. */
@Component({
  selector: 'train-info',
  imports: [DurationTimePipe, TimePipe, WeekdayPipe],
  template: `
    @let train = trainInfo();
    <div class="cf-journey cf-number" [class.thin]="trainInfoStyle()">
      <span>
        <span>{{ train.departureTime | time: 'MM-DD' }} {{ train.departureTime | weekday }}</span>
        <b>{{ train.departureTime | time: 'HH:mm' }}</b>
        <span class="station">{{ train.departurePlace }}</span>
      </span>
      <span class="middle">
        <span>{{ train.durationTime | durationTime }}</span>
        <span class="stops"><span>经停信息</span></span>
        <span>{{ train.trainNo }}</span>
      </span>
      <span>
        <span>{{ train.arrivalTime | time: 'MM-DD' }} {{ train.arrivalTime | weekday }}</span>
        <b
          >{{ train.arrivalTime | time: 'HH:mm' }}
          @if (day > 0) {
            <sup>+{{ day }}</sup>
          }
        </b>
        <span class="station">{{ train.arrivalPlace }}</span>
      </span>
    </div>
  `,
  styleUrl: './train-info.component.scss',
})
export class TrainInfoComponent implements OnInit {
  readonly trainInfo = input.required<TrainInfo>();
  /** Thin type, for a dark ground. */
  readonly trainInfoStyle = input(true);

  /** Calendar days from departure to arrival. */
  protected day = 0;

  /**
   * A required input throws if it is read while the fields are initialised, so the days are
   * counted here, once the input is set. A train that leaves at 23:10 and arrives at 05:40 the
   * next morning gives 1 and shows +1, although the ride is shorter than a day.
   */
  ngOnInit(): void {
    this.day = daysBetween(this.trainInfo().departureTime, this.trainInfo().arrivalTime);
  }
}
