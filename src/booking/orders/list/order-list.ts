import { type ListPage, PagedList, numberedPages } from '@shared/paged-list';
import { type NamedValue } from '@ui/choice/named-value';

/** What one page of orders is asked for with. Each kind puts it into the request of its service. */
export interface OrderQuery {
  /** "bookTime", "desc" or "asc". */
  sort: string;
  /** From 1. */
  nowPage: number;
  pageSize: number;
  /** "ALL", "reserve" or "travel". */
  selectTerms: string;
  /** Only those in this state, also where the list shows none of them. */
  state?: number;
}

export interface OrderPage<Entry> {
  entries?: readonly Entry[] | null;
  /** Of all pages. */
  total?: number | null;
}

/** What a list calls the orders that the user booked, and those on which the user travels. */
interface FilterNames {
  reserve: string;
  travel: string;
}

/** The filter and the sort order that the user has chosen, and the list that follows them. */
export interface OrderChoice {
  readonly statusList: readonly NamedValue<string>[];
  statusSelected: NamedValue<string>;
  orderSelected: NamedValue<string>;
  /** Missing where the cards are fixed. */
  readonly list?: PagedList<unknown>;
}

/** The orders under the chosen filter and in the chosen order, as far as they are loaded. */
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
