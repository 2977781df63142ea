/*
 * Provides the row and the text field that the reason pages share, and the rule for the length of
 * a reason. Both components leave decisions to the page: a row reports taps, and a field passes
 * its text on without checking it.
 */
import { Component, input, model, output } from '@angular/core';

export function hasReasonLength(text: string): boolean {
  // Both limits are allowed. `length` counts UTF-16 units, so a common Chinese character counts as
  // 1, many emoji count as 2, and spaces count too.
  return text.length >= 10 && text.length <= 20;
}

/** Projected content appears below the row. */
@Component({
  selector: 'reason-row',
  template: `
    <button type="button" class="cf-row" role="radio" [attr.aria-checked]="marked()" (click)="tapped.emit()">
      <i [class]="marked() ? 'icon-check-mark-block' : 'icon-radio'"></i>
      <span class="main" [class.cf-soft]="!marked()">{{ text() }}</span>
    </button>
    <ng-content />
  `,
  styles: `
    :host {
      display: block;
    }
  `,
})
export class ReasonRowComponent {
  readonly text = input.required<string>();
  readonly marked = input.required<boolean>();
  /**
   * A tap doesn't change `marked`; the page must pass the new value back.
   */
  readonly tapped = output();
}

/** This field doesn't limit the length of its text, because the page checks the length. */
@Component({
  selector: 'reason-field',
  template: `
    <input #field [attr.aria-label]="hint()" [placeholder]="hint()" [value]="text()" (input)="text.set(field.value)" />
    @if (text()) {
      <button type="button" class="cf-icon-button" aria-label="清除" (click)="text.set(''); field.focus()">
        <i class="icon-shut cf-quiet"></i>
      </button>
    }
  `,
  styles: `
    :host {
      display: flex;
      margin: 0 var(--cf-gap-l) var(--cf-gap);
      padding-inline-start: var(--cf-gap);
      border-radius: var(--cf-radius-s);
      background: var(--cf-fill);
    }
    input {
      flex: 1;
      min-height: var(--cf-touch);
    }
  `,
  host: { class: 'cf-well' },
})
export class ReasonFieldComponent {
  /**
   * Typing and the clear button both write here. Clearing also removes the button itself, so the
   * template moves the focus to the input.
   */
  readonly text = model.required<string>();
  readonly hint = input.required<string>();
}
