import { topic } from '@shared/event-bus';

/** The coins that a staff member has earned in an activity. */
export interface Reward {
  coins: string;
  /** What the activity is called. */
  remark: string;
}

// Nothing in the app uses this yet.
/** The frame around the pages shows the reward. No page gives one yet. */
export const rewardEarned = topic<Reward>('getActivityCoins:success');
/** The frame thanks the user for feedback. */
export const submitSuccess = topic('submitSuccess');
// Nothing in the app uses this yet.
/** From now on a swipe opens the side menu. */
export const menuUsable = topic('menu:canuse');
/** For a page inside a tab that needs the whole screen. */
export const hideTabs = topic('hideTabs');
export const showTabs = topic('showTabs');
