/*
 * Draws one checkbox row that stands for a whole list. It compares the number of chosen values
 * with the number of options, both to draw its own state and to decide whether a tap fills or
 * clears the choice.
 */
import { Component, input, model, output } from '@angular/core';
import { type CheckOption } from './single-check.component';

/** Checks all rows of a list, or none. */
@Component({
  selector: 'all-checked',
  template: `
    <button type="button" class="cf-row" role="checkbox" [attr.aria-checked]="all" (click)="checkall()">
      <span><i [class]="all ? 'icon-check-mark-block' : 'icon-radio'"></i>&nbsp;全选</span>
    </button>
  `,
  styles: `
    i {
      /* Together with the space character after the icon, this margin is as wide as the gap in the rows below. */
      margin-inline-end: calc(var(--cf-gap) - 0.25em);
      color: var(--cf-action);
      font-size: 1.375rem;
      vertical-align: -0.25em;
    }
    .icon-radio {
      color: var(--cf-text-quiet);
    }
  `,
})
export class AllCheckedComponent<T = unknown> {
  // eslint-disable-next-line @angular-eslint/no-input-rename -- pages already bind `[checkedOption]`
  readonly option = input.required<readonly CheckOption<T>[]>({ alias: 'checkedOption' });
  /**
   * A tap replaces this array and leaves the old one unchanged, whereas `SingleCheckComponent`
   * changes the array in place.
   */
  readonly values = model.required<T[]>({ alias: 'checkValues' });
  readonly selected = output<T[]>();

  /** Comparing the counts is enough, because all chosen values come from these options. */
  protected get all(): boolean {
    // Without the first condition, an empty list would look checked, because 0 equals 0.
    return this.values().length > 0 && this.values().length === this.option().length;
  }

  checkall(): void {
    const sameCount = this.values().length === this.option().length;
    // With 2 of 3 options chosen, a tap chooses all 3, in the order of the options. The next tap
    // gives an empty array.
    this.values.set(sameCount ? [] : this.option().map((option) => option.value));
    // Must come after `set`, so that it emits the new array.
    this.selected.emit(this.values());
  }
}
