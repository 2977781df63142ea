/*
 * Lists a trial page for the car map, loaded on demand.
 */
import { page } from '@app/navigation';
import { line } from '@workshop/line';

const mapTrialPage = page('MapTrialPage', () => import('./map/map-trial.page').then((m) => m.MapTrialPage));

export const lines = [line('用车地图', mapTrialPage)];
