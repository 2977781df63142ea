/*
 * Compares the handles that the features export with the keys that `PagesMapService` knows, so a
 * page added without a key fails here until it is listed in `withoutKey`.
 */
import { TestBed } from '@angular/core/testing';
import { type AnyPageHandle } from '@app/navigation';
import * as budget from './budget/pages';
import * as entry from './entry/pages';
import * as flight from './flight/pages';
import * as hotel from './hotel/pages';
import * as orders from './orders/pages';
import { PagesMapService } from './pages';
import * as train from './train/pages';
import * as travellers from './travellers/pages';

/**
 * Must stay in alphabetical order, because the test compares it with a sorted list.
 */
const withoutKey = ['date-time', 'hotel-room-detail', 'plane-model', 'reserve-budget', 'search-model', 'select-city'];

it('finds each page by its name in kebab case without "Page", and nothing for other keys', () => {
  const pages = TestBed.inject(PagesMapService);
  const handles = [entry, travellers, budget, flight, train, hotel, orders]
    .flatMap((feature) => Object.values<unknown>(feature))
    .filter((each): each is AnyPageHandle => typeof (each as AnyPageHandle).load === 'function');
  // The last word is dropped: `TrainListPage` is split into Train, List and Page, and gives
  // `train-list`.
  const keyOf = ({ name }: AnyPageHandle) =>
    name
      .split(/(?=[A-Z])/)
      .slice(0, -1)
      .join('-')
      .toLowerCase();

  const missing = handles.filter((handle) => pages.getComponentByName(keyOf(handle)) !== handle);
  expect(missing.map(keyOf).sort()).toEqual(withoutKey);
  // Near misses must fail too: wrong case, a trailing space, half a key, and a name that every
  // plain object inherits.
  for (const key of [...withoutKey, 'Plane-List', 'plane-list ', 'plane', 'pay-type', 'constructor']) {
    expect(pages.getComponentByName(key), key).toBeUndefined();
  }
});
