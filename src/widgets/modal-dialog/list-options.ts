import { type Find } from '@ui/search/keyword-search';

/** The options of a list from which the user picks one item. */
export interface ListOptions<T = unknown> {
  query: Find<T>;
  searchbox?: boolean;
  placeholder?: string;
  /** The label of the search field for screen readers. */
  label?: string;
  /**
   * If truthy, the list doesn't say that a new name has no results, because the caller could create an item with this
   * name.
   */
  create?: unknown;
  /** The result of the list if the user cancels. */
  staffIds?: string[];
  /** Earlier choices, shown while the search field is empty. */
  historyData?: string[];
  /** With "hotel", the list stores the last search, and shows it again the next time. */
  listType?: string;
  done?: (picked: T) => unknown;
}

export interface ListParams<T = unknown> {
  options: ListOptions<T>;
  value?: T;
  historyData?: string[];
  listType?: string | false;
}
