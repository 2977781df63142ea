/*
 * Defines the handles by which trial pages are opened. Components are imported only when a loader
 * runs, so those pages can import these handles in turn.
 */
import { page } from '@app/navigation';
import { type TrialParams } from './trial.page';

export const trialPage = page<TrialParams, string>('TrialPage', () => import('./trial.page').then((m) => m.TrialPage));
export const trialTabsPage = page<{ record: string[] }>('TrialTabsPage', () =>
  import('./trial-tabs.page').then((m) => m.TrialTabsPage),
);
export const trialMenuPage = page<void, string>('TrialMenuPage', () =>
  import('./trial-menu.page').then((m) => m.TrialMenuPage),
);
