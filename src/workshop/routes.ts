/*
 * Builds the route table for the gallery, the lines, trial and bench pages, and one page per
 * exhibit. Exhibit routes take name and segment from `page.name`, so renaming such a page also
 * changes its address.
 */
import { type Route, page } from '@app/navigation';
import { tabIndexPage } from '@pages/home/pages';
import { exhibits } from './gallery/exhibits';
import { trialPage } from './navigation/pages';

const galleryPage = page('GalleryPage', () => import('./gallery/gallery.page').then((m) => m.GalleryPage));
const benchPage = page('BenchPage', () => import('./bench.page').then((m) => m.BenchPage));
const linesPage = page('LinesPage', () => import('./lines/lines.page').then((m) => m.LinesPage));
/**
 * Shared by the trial, bench and exhibit routes; the lines route names the tab index page instead.
 */
const history = [galleryPage];

/** The gallery opens at `#/workshop`. */
export const workshopRoutes: readonly Route[] = [
  { name: 'Workshop', segment: 'workshop', page: galleryPage },
  { name: 'Lines', segment: 'workshop/lines', page: linesPage, history: [tabIndexPage] },
  { name: 'Trial', segment: 'workshop/trial/:name', page: trialPage, history },
  { name: 'Bench', segment: 'workshop/BenchPage', page: benchPage, history },
  ...exhibits.map(({ page }) => ({ name: page.name, segment: `workshop/${page.name}`, page, history })),
];
