/*
 * Shows a record of labels and texts as a description list, leaving out the entries whose value is
 * false.
 */
import { Component, computed, input } from '@angular/core';

@Component({
  selector: 'room-facts',
  template: `
    <dl class="cf-facts">
      @for (fact of shown(); track fact[0]) {
        <div>
          <dt>{{ fact[0] }}</dt>
          <dd>{{ fact[1] }}</dd>
        </div>
      }
    </dl>
  `,
  styles: `
    dl {
      grid-template-columns: 1fr 1fr;
      padding: 0;
      text-align: start;
    }
    dl > div {
      gap: var(--cf-gap-s);
    }
    dl dt {
      min-width: 0;
    }
  `,
})
export class RoomFactsComponent {
  /** The keys are the labels. Facts that are false aren't shown. */
  readonly facts = input.required<Record<string, string | false>>();

  /**
   * An empty text isn't false, so its label is still shown. The labels are unique as keys of a
   * record, which makes them fit for `track`.
   */
  protected readonly shown = computed(() => Object.entries(this.facts()).filter(([, value]) => value !== false));
}
