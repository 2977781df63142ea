import { Component, input } from '@angular/core';
import { type NamedValue } from '@ui/choice/named-value';
import { SortList } from '@ui/choice/sort-list';

/**
 * The list of filters or sort orders in a drop-down. Values are compared as texts, so 1 and "1" select the same option.
 */
@Component({
  selector: 'sort-select',
  templateUrl: '../../../ui/choice/sort-list.html',
  styleUrl: '../../../ui/choice/choice.scss',
})
export class SortSelectComponent<T extends NamedValue> extends SortList<T> {
  readonly statusList = input<readonly T[]>([]);
  readonly statusSelected = input<Partial<NamedValue> | null>();

  protected readonly options = this.statusList;

  protected isChosen({ name, value }: T): boolean {
    const chosen = this.statusSelected();
    return (!!value && `${value}` === `${chosen?.value}`) || (!!name && name === chosen?.name);
  }
}
