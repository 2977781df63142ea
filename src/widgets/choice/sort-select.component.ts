/*
 * Shows a list of sort orders with the shared template and decides which of them gets the tick.
 */
import { Component, input } from '@angular/core';
import { type NamedValue } from '@ui/choice/named-value';
import { SortList } from '@ui/choice/sort-list';

@Component({
  selector: 'sort-select',
  templateUrl: '../../ui/choice/sort-list.html',
  styleUrl: '../../ui/choice/choice.scss',
})
export class SortSelectComponent<T extends NamedValue> extends SortList<T> {
  readonly selectList = input.required<readonly T[]>();
  // eslint-disable-next-line @angular-eslint/no-input-rename -- pages already bind `[select]`
  readonly selected = input<T | null>(undefined, { alias: 'select' });

  /**
   * The same signal under a second name, so a new list from the page arrives here too.
   */
  protected readonly options = this.selectList;

  protected isChosen({ name, value }: T): boolean {
    const chosen = this.selected();
    // An equal value or an equal name is enough, but empty ones don't count. With { name: '全部',
    // value: 1 }, both an option named 全部 and one with the value 1 would match.
    return !!chosen && ((!!value && value === chosen.value) || (!!name && name === chosen.name));
  }
}
