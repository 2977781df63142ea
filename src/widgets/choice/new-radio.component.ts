/*
 * Draws one radio button, which is chosen if its option's value is identical to the group's value.
 * A tap reports the value to the page, and the page must pass it back to all buttons of the group,
 * because they don't know each other.
 */
import { Component, input, model, output } from '@angular/core';
import { type NamedValue } from '@ui/choice/named-value';

/** The page places one radio button for each option, and binds the same `values` to all of them. */
@Component({
  selector: 'new-radio',
  template: `
    @let chosen = values() === options().value;
    <button
      type="button"
      role="radio"
      [class.choose]="chosen"
      [attr.aria-checked]="chosen"
      (click)="chooseOne(options())"
    >
      {{ options().name }}
    </button>
  `,
  styles: `
    button {
      position: relative;
      box-sizing: border-box;
      min-width: 70px;
      min-height: 24px;
      padding-inline: var(--cf-gap-xs);
      border: 1px solid var(--cf-line);
      border-radius: var(--cf-radius-s);
      font-size: var(--cf-size-small);
      line-height: 1;
      text-align: center;

      /* The button looks small, but has a larger area for taps. */
      &::after {
        position: absolute;
        inset: -11px -4px;
        content: '';
      }
    }
    .choose {
      border-color: var(--cf-action);
      color: var(--cf-action);
    }
  `,
})
export class NewRadioComponent<T = unknown> {
  readonly options = input.required<NamedValue<T>>();
  /**
   * While this is undefined, no option with a defined value is chosen.
   */
  readonly values = model<T>();
  readonly selected = output<T>();

  chooseOne(option: NamedValue<T>): void {
    // Marks this button at once. The previous one stays marked until the page has updated its
    // binding.
    this.values.set(option.value);
    // A repeated tap leaves `values` unchanged, so only this output tells the page about it.
    this.selected.emit(option.value);
  }
}
