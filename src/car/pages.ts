import { PageRegistry, pendingPage } from '@app/navigation';

export const homeMapPage = pendingPage('HomeMapPage');
export const orderListPage = pendingPage('OrderListPage');

/** The pages of the package, by the keys under which they are opened. */
export const carPages = new PageRegistry({
  'home-map': homeMapPage,
  'order-list': orderListPage,
});
