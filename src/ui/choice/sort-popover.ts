import { inject } from '@angular/core';
import { ModalRef } from '@app/navigation';
import { type NamedValue } from './named-value';

export type SortRecord = NamedValue<string>;
/** `arrow` is the class of an icon before the name. */
export type SortOrder = SortRecord & { arrow?: string };

/** A popover with sort orders. The order that the user taps is its result. */
export abstract class SortPopover {
  private readonly popover = inject<ModalRef<SortRecord>>(ModalRef);

  protected abstract readonly orders: SortOrder[];
  protected abstract selected?: SortRecord;

  selectedOpt(order: SortRecord): void {
    this.selected = order;
    void this.popover.close(order);
  }
}
