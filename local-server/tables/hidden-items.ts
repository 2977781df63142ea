import { table } from '../core/database';

/** A card that somebody took off their home page. */
export interface HiddenItem {
  staffId: string;
  hideItemId: string;
  /** Kind of the card. */
  type: number;
  /** The page that it was on. */
  displayPlace: number;
}

export const hiddenItems = table<HiddenItem>('ItemDisplay');
