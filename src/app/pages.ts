import { pendingPage } from './navigation';

/**
 * The map of the app: every page of the host, by its name. Pages and services open each other through
 * these handles and never import a page's class. Keep the sections in the order of the folders.
 */

// pages/login
export const loginPage = pendingPage('LoginPage');

// pages/home
export const tabIndexPage = pendingPage<{ index?: number | string } | void>('TabIndexPage');
