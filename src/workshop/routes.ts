import { type Route, page } from '@app/navigation';
import { exhibits } from './gallery/exhibits';
import { trialPage } from './navigation/pages';

const galleryPage = page('GalleryPage', () => import('./gallery/gallery.page').then((m) => m.GalleryPage));
const benchPage = page('BenchPage', () => import('./bench.page').then((m) => m.BenchPage));
const history = [galleryPage];

/** `#/workshop` is the gallery, `#/workshop/LooksPage` one of its pages. */
export const workshopRoutes: readonly Route[] = [
  { name: 'Workshop', segment: 'workshop', page: galleryPage },
  { name: 'Trial', segment: 'workshop/trial/:name', page: trialPage, history },
  { name: 'Bench', segment: 'workshop/BenchPage', page: benchPage, history },
  ...exhibits.map(({ page }) => ({ name: page.name, segment: `workshop/${page.name}`, page, history })),
];
