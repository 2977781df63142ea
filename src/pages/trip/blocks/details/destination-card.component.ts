import { Component, input, linkedSignal } from '@angular/core';
import { CityNameComponent } from '../cities/city-name.component';
import { type DestinationHead } from './destinations';

let count = 0;

/**
 * A card for one destination of a trip. A tap on the heading hides the content, except content with `slot="head"`. When
 * the input `head` changes, the content appears again.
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
  // All cards have the same buttons, so screen readers need the destination as the group's name.
  host: { class: 'cf-card', role: 'group', '[attr.aria-labelledby]': 'id' },
})
export class DestinationCardComponent {
  readonly head = input.required<DestinationHead>();
  /** Whether the card has rows to hide. */
  readonly canFold = input.required<boolean>();

  /** The id of the heading. Buttons in the card add it to their `aria-labelledby`. */
  readonly id = `destination-${count++}`;
  protected readonly isClosed = linkedSignal({ source: this.head, computation: () => false });
}
