import { Directive, output } from '@angular/core';
import { type NamedValue } from './named-value';

/** A list of filters or sort orders. The page stores the choice. */
@Directive()
export abstract class SortList<T extends NamedValue> {
  readonly done = output<T>();

  protected abstract readonly options: () => readonly T[];
  protected abstract isChosen(option: T): boolean;

  /** Called when the user taps an option. */
  isSelected(record: T): void {
    this.done.emit(record);
  }
}
