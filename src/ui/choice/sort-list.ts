import { Directive, output } from '@angular/core';
import { type NamedValue } from './named-value';

/** A list of filters or sort orders with a tick at the chosen one. The page keeps the choice. */
@Directive()
export abstract class SortList<T extends NamedValue> {
  readonly done = output<T>();

  protected abstract readonly options: () => readonly T[];
  protected abstract isChosen(option: T): boolean;

  /** The tap on a record. */
  isSelected(record: T): void {
    this.done.emit(record);
  }
}
