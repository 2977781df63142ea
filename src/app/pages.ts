import type { ListParams } from '../widgets/modal-dialog/list-options';
import type { SortRecord } from '../widgets/choice/select-list-time.page';
import { page, pendingPage } from './navigation';

/**
 * The map of the app: every page of the host, by its name. Pages and services open each other through
 * these handles and never import a page's class. Keep the sections in the order of the folders.
 */

// widgets
export const selectFromListPage = pendingPage<ListParams, unknown>('SelectFromListPage');
export const selectListTimePage = page<{ selected?: SortRecord }, SortRecord>('SelectListTimePage', () =>
  import('../widgets/choice/select-list-time.page').then((m) => m.SelectListTimePage),
);

// pages/login
export const loginPage = pendingPage('LoginPage');

// pages/home
export const tabIndexPage = pendingPage<{ index?: number | string } | void>('TabIndexPage');
