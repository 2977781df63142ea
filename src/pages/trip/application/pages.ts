import { page, pendingPage } from '@app/navigation';
import type { Place } from '@models/place/place';
import type { SelectCityParams } from './select-city/select-city.page';

export const selectCityPage = page<SelectCityParams, Place>('SelectCityPage', () =>
  import('./select-city/select-city.page').then((m) => m.SelectCityPage),
);
export const createPage = pendingPage<{
  query?: unknown;
  tripPlanId?: string;
  approveId?: string;
  tripData?: unknown;
  params?: string;
} | void>('CreatePage');
