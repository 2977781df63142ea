import { type ListPage, PagedList } from '@shared/paged-list';
import { type SortRecord } from '@ui/choice/sort-popover';

/** One entry of a list's filter. */
export interface StatusOption<V extends string = string> {
  name: string;
  value: V;
}

/** An order as the servers take it. */
export type Order = [field: string, direction: 'asc' | 'desc'][];

const orders: Record<string, Order> = {
  updatedAtDesc: [['updatedAt', 'desc']],
  startAtDesc: [['startAt', 'desc']],
  startAtAsc: [['startAt', 'asc']],
};

/**
 * A list of trips or requests with a status filter and a sort, for `<status-list>`. What a filter asks of the
 * server is each page's own matter.
 */
export class StatusList<T, V extends string = string> extends PagedList<T> {
  /** The filter of what is on screen: it follows a choice once the new list is there. */
  shown: V;
  orderSelected: SortRecord = { name: '默认', value: 'updatedAtDesc' };
  /** Counts the choices, for what is to be asked only once for each. */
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
    // The former list must not pass for the answer.
    if (this.error) this.items = [];
  }
}
