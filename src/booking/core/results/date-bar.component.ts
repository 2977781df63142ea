import { Component, input } from '@angular/core';
import { TimePipe } from '@ui/pipes/time.pipe';

/** The strip under the title of a list of flights or trains: the day of the search, or what the page puts in. */
@Component({
  selector: 'date-bar',
  imports: [TimePipe],
  template: `<ng-content>{{ date() | time: 'MM月DD日' }}</ng-content>`,
  styles: `
    :host {
      position: relative;
      display: flex;
      flex: none;
      align-items: center;
      justify-content: center;
      gap: var(--cf-gap);
      min-height: 36px;
      padding-inline: var(--cf-gap-l);
      background: var(--cf-action-wash);
      font-size: var(--cf-size-small);
      font-weight: var(--cf-bold);
    }
  `,
  host: { class: 'cf-number' },
})
export class DateBarComponent {
  readonly date = input<string>();
}
