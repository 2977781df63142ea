/*
 * Offers three fixed sort orders in the shared popover, and starts with the order that the opening
 * page passed as a parameter.
 */
import { Component } from '@angular/core';
import { pageParams } from '@app/navigation';
import { SortPopover } from '@ui/choice/sort-popover';
import { selectListTimePage } from '../pages';

/** The sort orders of trip lists and approval lists. */
@Component({
  selector: 'select-list-time',
  templateUrl: '../../ui/choice/sort-popover.html',
  styleUrl: '../../ui/choice/choice.scss',
})
export class SelectListTimePage extends SortPopover {
  protected selected = pageParams(selectListTimePage).selected;
  /**
   * Only the orders by start time have an arrow: down for descending, up for ascending.
   */
  protected readonly orders = [
    { name: '默认', value: 'updatedAtDesc' },
    { name: '最近出发', value: 'startAtDesc', arrow: 'icon-arrow-down' },
    { name: '最早出发', value: 'startAtAsc', arrow: 'icon-arrow-up' },
  ];
}
