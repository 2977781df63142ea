// Nothing in the app uses this yet.
import { Component, input } from '@angular/core';

/**
 * Shows one stopover as a row with a round badge, the duration and the city. The badge is a circle
 * because its width and line height are both 20px.
 */
@Component({
  selector: 'trip-stop',
  template: `
    <span class="disc">停</span>
    <span class="cf-soft">{{ duration() }}</span>
    <span>{{ city() }}</span>
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: var(--cf-gap-s);
      padding-block: var(--cf-gap);
      color: var(--cf-warn-text);
      font-size: var(--cf-size-small);
    }
    .disc {
      flex: none;
      width: 20px;
      margin-inline-start: -5px;
      border-radius: 50%;
      background: var(--cf-warn);
      color: var(--cf-card);
      font-size: var(--cf-size-tiny);
      line-height: 20px;
      text-align: center;
    }
  `,
})
export class TripStopComponent {
  /**
   * Both inputs must be bound, but either may be undefined. Angular then renders an empty span,
   * and the badge still shows.
   */
  readonly duration = input.required<string | undefined>();
  readonly city = input.required<string | undefined>();
}
