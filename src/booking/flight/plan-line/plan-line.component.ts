import { Component, computed, input } from '@angular/core';
import { JourneyEndsComponent } from '../../core/journey-ends/journey-ends.component';
import { type PlaneLine } from '../../core/plane-line';
import { airportText, factsText } from './line-texts';

/** Shows a flight. The component has no background, so use it inside a white card. */
@Component({
  selector: 'plan-line',
  imports: [JourneyEndsComponent],
  templateUrl: './plan-line.component.html',
  styleUrl: './plan-line.component.scss',
})
export class PlanLineComponent {
  readonly flightList = input<PlaneLine>({});

  protected readonly airportText = airportText;
  protected readonly factsText = factsText;
  protected readonly hasStop = computed(() => Number(this.flightList().stopNumber) > 0);
}
