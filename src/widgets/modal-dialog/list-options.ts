import { type Find } from '@ui/search/keyword-search';

/** The options of a list from which the user picks one item. */
export interface ListOptions<T = unknown> {
  query: Find<T>;
  searchbox?: boolean;
  placeholder?: string;
  /** The label of the search field for screen readers. */
  label?: string;
  /** Set if the page can create new items. */
  create?: unknown;
  /** The result of the list if the user cancels. */
  staffIds?: string[];
  /** Earlier choices, which are displayed as long as the search field is empty. */
  historyData?: string[];
  /** "hotel" for the search for hotel places. */
  listType?: string;
  /** A callback for the item that the user has picked. */
  done?: (picked: T) => unknown;
}

export interface ListParams<T = unknown> {
  options: ListOptions<T>;
  value?: T;
  historyData?: string[];
  listType?: string | false;
}
