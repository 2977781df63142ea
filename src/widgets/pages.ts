/*
 * Ties each page's name to the types of its parameters and its result, and to a function that
 * loads its component. The dynamic imports delay loading until that function runs. They also let a
 * page import its own entry from here to read its parameters, as the search page does, without a
 * circular static import.
 */
import { page } from '@app/navigation';
import type { SortRecord } from '@ui/choice/sort-popover';
import type { PreviewParams } from './image-preview/preview-image.page';
import type { MapParams, MapPlace } from './map/map-params';
import type { ListParams } from './modal-dialog/list-options';
import type { SearchOptions } from './search/search-options';

export const selectFromListPage = page<ListParams, unknown>('SelectFromListPage', () =>
  import('./select-list/select-from-list.page').then((m) => m.SelectFromListPage),
);
export const searchPage = page<{ options: SearchOptions }>('SearchPage', () =>
  import('./search/search.page').then((m) => m.SearchPage),
);
export const mapPage = page<MapParams, MapPlace>('MapPage', () => import('./map/map.page').then((m) => m.MapPage));
export const previewImagePage = page<PreviewParams, Blob[]>('PreviewImagePage', () =>
  import('./image-preview/preview-image.page').then((m) => m.PreviewImagePage),
);
export const selectListTimePage = page<{ selected?: SortRecord }, SortRecord>('SelectListTimePage', () =>
  import('./choice/select-list-time.page').then((m) => m.SelectListTimePage),
);
