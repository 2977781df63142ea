import { PageRegistry, pendingPage } from '@app/navigation';

/** The pages of the package, by the keys under which they are opened. */
export const carPages = new PageRegistry({
  'home-map': pendingPage('HomeMapPage'),
  'order-list': pendingPage('OrderListPage'),
});
