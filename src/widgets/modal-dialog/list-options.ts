/** What a page asks of the list from which the user picks one item. */
export interface ListOptions<T = unknown> {
  /** Finds the items for what the user typed. */
  query(keyword: string): Promise<T[]>;
  searchbox?: boolean;
  placeholder?: string;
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
