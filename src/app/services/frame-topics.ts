import { topic } from '@shared/event-bus';

/** The coins that a staff member has earned in an activity. */
export interface Reward {
  coins: string;
  /** The name of the activity. */
  remark: string;
}

// Nothing in the app uses this yet.
/** Asks the component around all pages to show the reward. */
export const rewardEarned = topic<Reward>('getActivityCoins:success');
/** Asks the component around all pages to thank the user for feedback. */
export const submitSuccess = topic('submitSuccess');
// Nothing in the app uses this yet.
/** Lets the user open the side menu with a swipe. */
export const menuUsable = topic('menu:canuse');
/** Hides the tab bar for a page that needs the whole screen. */
export const hideTabs = topic('hideTabs');
export const showTabs = topic('showTabs');
