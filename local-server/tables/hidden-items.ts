import { table } from '../core/database';

/** A card that a user has removed from the home page. */
export interface HiddenItem {
  staffId: string;
  hideItemId: string;
  /** The kind of card. */
  type: number;
  /** The page that showed the card. */
  displayPlace: number;
}

export const hiddenItems = table<HiddenItem>('ItemDisplay');
