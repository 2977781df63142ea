import { Component, input } from '@angular/core';
import { type NamedValue } from '@ui/choice/named-value';
import { SortList } from '@ui/choice/sort-list';

/** The list of filters or sort orders in a drop-down. The number 1 and the text "1" mean the same choice. */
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
