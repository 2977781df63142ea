import { Component, input, linkedSignal } from '@angular/core';
import { CityNameComponent } from '../cities/city-name.component';
import { type DestinationHead } from './destinations';

let count = 0;

/**
 * A destination with its rows, which a tap on its head folds away; a new `head` unfolds them. What is put in with
 * `slot="head"` stays.
 */
@Component({
  selector: 'destination-card',
  imports: [CityNameComponent],
  template: `
    @if (head().reason) {
      <p class="reason">{{ head().reason }}</p>
    }
    <button
      type="button"
      class="cf-row"
      [attr.aria-expanded]="canFold() ? !isClosed() : null"
      (click)="isClosed.set(!isClosed())"
    >
      <span class="main">
        <b [id]="id">
          {{ head().title }}
          @for (code of head().cities; track $index) {
            {{ $first ? '' : '-' }} <city-name [code]="code" />
          }
        </b>
        <small class="cf-number">{{ head().dates }}</small>
      </span>
      @if (canFold()) {
        <i [class]="isClosed() ? 'icon-drop-down' : 'icon-drop-up'"></i>
      }
    </button>
    <ng-content select="[slot=head]" />
    @if (!isClosed()) {
      <ng-content />
    }
  `,
  styleUrl: './destination-card.component.scss',
  // Its rows have buttons of the same names as those of other destinations.
  host: { class: 'cf-card', role: 'group', '[attr.aria-labelledby]': 'id' },
})
export class DestinationCardComponent {
  readonly head = input.required<DestinationHead>();
  /** Whether there are any rows. */
  readonly canFold = input.required<boolean>();

  /** Names the destination, for buttons that others have too. */
  readonly id = `destination-${count++}`;
  protected readonly isClosed = linkedSignal({ source: this.head, computation: () => false });
}
