import { Component, input } from '@angular/core';
import { type JourneyEnd, JourneyEndsComponent } from './journey-ends.component';

/** The flight that the user is booking, changing or returning. A tap on the card shows the flight's details. */
@Component({
  selector: 'button[journey-card]',
  imports: [JourneyEndsComponent],
  template: `
    <journey-ends [from]="from()" [to]="to()"><ng-content /></journey-ends>
    <span class="cf-foot">
      <small>{{ facts() }}</small>
      <i class="icon-drop-right"></i>
    </span>
  `,
  styles: `
    .cf-foot {
      align-items: center;
      padding-top: var(--cf-gap);
      border-top: 1px solid var(--cf-line);
    }
    i {
      flex: none;
      color: var(--cf-grey);
    }
  `,
  host: { type: 'button', class: 'cf-card padded' },
})
export class JourneyCardComponent {
  readonly from = input.required<JourneyEnd>();
  readonly to = input.required<JourneyEnd>();
  /** The airline, the aircraft and the class. */
  readonly facts = input.required<string>({ alias: 'journey-card' });
}
