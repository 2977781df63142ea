import { table } from '../core/database';

/** A card that a user has removed from the home page. */
export interface HiddenItem {
  staffId: string;
  hideItemId: string;
  /** The card's kind, see `DisplayItemType`. */
  type: number;
  /** The screen from which the card was removed, see `EDisplayPlace`. */
  displayPlace: number;
}

export const hiddenItems = table<HiddenItem>('ItemDisplay');
