import { type Find } from '@ui/search/keyword-search';

/** What a page asks of the list from which the user picks one item. */
export interface ListOptions<T = unknown> {
  query: Find<T>;
  searchbox?: boolean;
  placeholder?: string;
  /** What is searched, for those who can't see where the search was opened. */
  label?: string;
  /** Marks a list whose caller can create items. */
  create?: unknown;
  /** What the list closes with when the user cancels. */
  staffIds?: string[];
  /** Earlier choices, offered while nothing is typed. */
  historyData?: string[];
  /** "hotel" for the search of hotel places. */
  listType?: string;
  /** Gets what the user picked. */
  done?: (picked: T) => unknown;
}

/** The parameters of the list page. */
export interface ListParams<T = unknown> {
  options: ListOptions<T>;
  value?: T;
  historyData?: string[];
  listType?: string | false;
}
