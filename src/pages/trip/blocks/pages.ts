/*
 * Defines the handle that opens the travellers page, whose code is imported on demand.
 */
import { page } from '@app/navigation';
import type { TravellerInfoParams } from './payer/traveller-info-show.page';

export const travellerInfoShowPage = page<TravellerInfoParams>('TravellerInfoShowPage', () =>
  import('./payer/traveller-info-show.page').then((m) => m.TravellerInfoShowPage),
);
