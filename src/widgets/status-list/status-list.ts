import { type ListPage, PagedList } from '@shared/paged-list';
import { type SortRecord } from '@ui/choice/sort-popover';

export interface StatusOption<V extends string = string> {
  name: string;
  value: V;
}

/** A sort order in the format of the servers. */
export type Order = [field: string, direction: 'asc' | 'desc'][];

const orders: Record<string, Order> = {
  updatedAtDesc: [['updatedAt', 'desc']],
  startAtDesc: [['startAt', 'desc']],
  startAtAsc: [['startAt', 'asc']],
};

/**
 * A list of trips or approval requests with a status filter and a sort order. Each page defines the meaning of its
 * filters.
 */
export class StatusList<T, V extends string = string> extends PagedList<T> {
  /** The filter of the displayed list. A newly chosen filter is stored here when its list has arrived. */
  shown: V;
  orderSelected: SortRecord = { name: '默认', value: 'updatedAtDesc' };
  /**
   * Counts the user's changes of the filter and the order. Pages use this number to send a request only once for each
   * change.
   */
  choices = 0;

  constructor(
    readonly statusList: readonly StatusOption<V>[],
    private filter: V,
    firstPage: (filter: V, order: Order) => Promise<ListPage<T>>,
  ) {
    super(() => firstPage(this.filter, orders[this.orderSelected.value ?? ''] ?? orders['updatedAtDesc']));
    this.shown = filter;
  }

  get statusSelected(): StatusOption<V> | undefined {
    return this.statusList.find(({ value }) => value === this.shown);
  }

  chooseStatus({ value }: StatusOption<V>): Promise<void> {
    this.filter = value;
    return this.showChoice();
  }

  chooseOrder(order: SortRecord): Promise<void> {
    this.orderSelected = order;
    return this.showChoice();
  }

  private async showChoice(): Promise<void> {
    const choice = ++this.choices;
    await this.reload();
    if (choice !== this.choices) return;
    this.shown = this.filter;
    // Clear the list, because its items belong to the previous filter.
    if (this.error) this.items = [];
  }
}
