/*
 * Hands the ends of a train ride, the train number and a label for the stops to `<journey-ends>`.
 * Another component has the same selector and class name, so the import path decides which one a
 * template gets.
 */
import { Component, input } from '@angular/core';
import { JourneyEndsComponent } from '../core/journey-ends/journey-ends.component';
import { type TrainInfo } from './train';

@Component({
  selector: 'train-info',
  imports: [JourneyEndsComponent],
  template: `
    @let train = trainInfo();
    <journey-ends
      [from]="{ time: train.departureTime, place: train.departurePlace }"
      [to]="{ time: train.arrivalTime, place: train.arrivalPlace }"
    >
      <span>{{ train.trainNo }}</span>
      <span>经停信息</span>
    </journey-ends>
  `,
})
export class TrainInfoComponent {
  readonly trainInfo = input.required<TrainInfo>();
}
