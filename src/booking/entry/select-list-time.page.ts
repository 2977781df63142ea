/*
 * Supplies the shared sort popover with three sort orders and the one already selected, and reuses
 * its template and styles.
 */
import { Component } from '@angular/core';
import { pageParams } from '@app/navigation';
import { type SortOrder, SortPopover } from '@ui/choice/sort-popover';
import { selectListTimePage } from './pages';

const orderList = [
  { name: '默认', value: 'bookTime' },
  { name: '最近出发', value: 'desc' },
  { name: '最早出发', value: 'asc' },
];

/** The sort orders for lists of orders. */
@Component({
  selector: 'select-order-time',
  templateUrl: '../../ui/choice/sort-popover.html',
  styleUrl: '../../ui/choice/choice.scss',
  styles: '.cf-row { justify-content: center }',
})
export class SelectListTimePage extends SortPopover {
  /**
   * Undefined if the popover is opened without parameters or without a selected order.
   */
  protected selected = pageParams(selectListTimePage)?.selected;
  protected readonly orders: SortOrder[] = orderList;
}
