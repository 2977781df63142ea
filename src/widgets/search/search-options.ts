import { type Find } from '@ui/search/keyword-search';
import { type Pictured } from '@ui/avatar/portrait';

/** A record with a name, or a staff member with a travel policy. */
export interface FoundItem {
  id?: string;
  name?: string | null;
  staff?: Pictured | null;
  travelPolicy?: { data?: { name?: string | null } | null } | null;
  /** Metres from the place that the user searched for. */
  distance?: number | null;
}

/** The options of a search in which the user chooses several people. */
export interface SearchOptions<T = FoundItem> {
  query: Find<T>;
  placeholder?: string;
  /** Must be true, otherwise the search shows no results. */
  checkbox?: boolean;
  /** The highest number of people, and the message for users who choose more. */
  checkboxOption?: { limit: number; errMsg: string };
  showAvatar?: boolean;
  /** The chosen ids. The search changes this array. */
  targetIds?: string[];
  /** The id of a person whom the user can neither choose nor remove. */
  defaultId?: string | number;
}

export function foundText({ name, staff, travelPolicy }: FoundItem): string {
  return staff ? `${staff.name ?? ''}\u00a0\u00a0\u00a0${travelPolicy?.data?.name ?? ''}` : (name ?? '');
}
