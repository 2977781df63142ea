import { type ListPage, PagedList, numberedPages } from '@shared/paged-list';
import { type NamedValue } from '@ui/choice/named-value';

/** Flights, trains and hotels each convert this query to their own request. */
export interface OrderQuery {
  /** "bookTime", "desc" or "asc". */
  sort: string;
  /** Starts at 1. */
  nowPage: number;
  pageSize: number;
  /** "ALL", "reserve" or "travel". */
  selectTerms: string;
  /** If set, only orders in this state are loaded, even if the list normally hides them. */
  state?: number;
}

export interface OrderPage<Entry> {
  entries?: readonly Entry[] | null;
  /** The number of orders on all pages. */
  total?: number | null;
}

/** The names of two filters: the orders that the user has booked, and those on which the user travels. */
interface FilterNames {
  reserve: string;
  travel: string;
}

export interface OrderChoice {
  readonly statusList: readonly NamedValue<string>[];
  statusSelected: NamedValue<string>;
  orderSelected: NamedValue<string>;
  /** Undefined if the page shows fixed sample cards. */
  readonly list?: PagedList<unknown>;
}

export class OrderList<Entry> implements OrderChoice {
  readonly list = new PagedList(() => this.firstPage());
  readonly statusList: readonly NamedValue<string>[];
  statusSelected: NamedValue<string>;
  orderSelected: NamedValue<string> = { name: '默认', value: 'desc' };

  constructor(
    names: FilterNames,
    private readonly load: (query: OrderQuery) => Promise<OrderPage<Entry>>,
  ) {
    this.statusSelected = { name: names.reserve, value: 'reserve' };
    this.statusList = [{ name: '全部', value: 'ALL' }, this.statusSelected, { name: names.travel, value: 'travel' }];
  }

  private firstPage(): Promise<ListPage<Entry>> {
    const query = { sort: this.orderSelected.value, pageSize: 10, selectTerms: this.statusSelected.value };
    let totalNum = 0;
    return numberedPages(
      async (nowPage) => {
        const { entries, total } = await this.load({ ...query, nowPage });
        totalNum = total ?? totalNum;
        return entries ?? [];
      },
      (entries, count) => entries.length > 0 && count < totalNum,
    );
  }
}
