/*
 * Lays out a heading with projected content on the left and a button with the text `rules` on the
 * right. The component shows no rules itself: a tap only emits `rulesAsked`, and the parent has to
 * react.
 */
import { Component, input, output } from '@angular/core';

/** The title and the supplier are projected content. */
@Component({
  selector: 'order-heading',
  template: `
    <h2><ng-content /></h2>
    <button type="button" (click)="rulesAsked.emit()">{{ rules() }}<i class="icon-drop-right"></i></button>
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      justify-content: space-between;
      gap: var(--cf-gap);
      margin: calc(-1 * var(--cf-gap-xs)) var(--cf-gap-l) calc(-1 * var(--cf-gap));
      font-size: var(--cf-size-small);
    }
    h2 {
      color: var(--cf-text-soft);
      font-size: inherit;
    }
    button {
      flex: none;
      min-height: var(--cf-touch);
      color: var(--cf-action-text);
    }
  `,
})
export class OrderHeadingComponent {
  /** The text of the link, such as 退改签规则. */
  readonly rules = input.required<string>();
  /**
   * Carries no value, so the parent must know which rules belong to this heading.
   */
  readonly rulesAsked = output();
}
