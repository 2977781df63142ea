/*
 * Shows the filters with the shared sort list template and reports the chosen one through `done`.
 * It keeps no choice itself, so the mark moves only when the parent passes a new `statusSelected`.
 */
import { Component, input, output } from '@angular/core';
import { type NamedValue } from '@ui/choice/named-value';
import { LoggerComponent } from '../core/logger.component';

/** A filter with the value 0 is recognised by its name, because 0 can also mean that none is chosen. */
@Component({
  selector: 'sort-select',
  templateUrl: '../../ui/choice/sort-list.html',
  styleUrl: '../../ui/choice/choice.scss',
})
export class SortSelectComponent extends LoggerComponent {
  readonly statusList = input<readonly NamedValue<number>[]>([]);
  readonly statusSelected = input<NamedValue<number>>({ name: '', value: 0 });
  readonly done = output<NamedValue<number>>();

  protected readonly logName = '选择排序';
  /**
   * The same signal under the name `options`, so it follows each new list from the parent.
   */
  protected readonly options = this.statusList;

  /**
   * With 1 chosen, the entry with the value 1 matches whatever its name. An entry with 0 must have
   * the same name as the chosen one.
   */
  protected isChosen({ name, value }: NamedValue<number>): boolean {
    const chosen = this.statusSelected();
    return (!!value && value === chosen.value) || (!!name && name === chosen.name);
  }

  protected isSelected(entry: NamedValue<number>): void {
    this.done.emit(entry);
  }
}
