import { type Find } from '@ui/search/keyword-search';
import { type Pictured } from '@ui/avatar/portrait';

/** What can stand in a list of search results: a record of its own, or a staff member with a travel policy. */
export interface FoundItem {
  id?: string;
  name?: string | null;
  staff?: Pictured | null;
  travelPolicy?: { data?: { name?: string | null } | null } | null;
  /** Metres from the place that was searched for. */
  distance?: number | null;
}

/** What a page asks of a search from which the user picks several people. */
export interface SearchOptions<T = FoundItem> {
  query: Find<T>;
  placeholder?: string;
  /** Off: the search shows no results. */
  checkbox?: boolean;
  /** How many may be picked, and what to tell the user who wants more. */
  checkboxOption?: { limit: number; errMsg: string };
  showAvatar?: boolean;
  /** The ids picked. The search changes this very list. */
  targetIds?: string[];
  /** The id of the one whose row can't be tapped. */
  defaultId?: string | number;
}

/** One line for a result: its name, and the name of the travel policy beside a staff member's. */
export function foundText({ name, staff, travelPolicy }: FoundItem): string {
  return staff ? `${staff.name ?? ''}\u00a0\u00a0\u00a0${travelPolicy?.data?.name ?? ''}` : (name ?? '');
}
