/*
 * Checks how `PlaceQueries` finds parents and trims search hits, with the server replaced by a
 * table of answers. `API.module` is mocked to return a proxy that looks up each operation by name
 * in `answers`. `CityService` is not replaced, so parent lookups still run through it.
 */
import { TestBed } from '@angular/core/testing';
import { API } from '@api/rpc/client';
import { type Place } from '@models/place/place';
import { PlaceQueries } from './place-queries';

/**
 * Two chains of places: Suzhou, Jiangsu, China and California, USA. Both countries have the parent
 * '1', where the climb ends.
 */
const known: Place[] = [
  { id: 'china', name: '中国', parentId: '1', type: 0 },
  { id: 'jiangsu', name: '江苏省', parentId: 'china', type: 1 },
  { id: 'suzhou', name: '苏州', parentId: 'jiangsu', type: 2 },
  { id: 'usa', name: '美国', parentId: '1', type: 0, isAbroad: true },
  { id: 'california', name: '加利福尼亚州', parentId: 'usa', type: 1, isAbroad: true },
];

let answers: Record<string, (query: never) => unknown>;

// Builds the table anew for each test, so an answer added by one test doesn't reach the next. The
// spy must be in place before `PlaceQueries` is injected, because the service fetches its module
// when it is constructed.
beforeEach(() => {
  answers = {
    getCityInfo: ({ cityCode }: { cityCode: string }) => known.find(({ id }) => id === cityCode) ?? null,
    getParents: () => [],
  };
  // Reads `answers` at the time of the call, so a test can still add an operation after this
  // setup.
  const operation = (name: string) => async (query: never) => answers[name](query);
  const module = new Proxy({}, { get: (_, name) => operation(String(name)) });
  vi.spyOn(API, 'module').mockReturnValue(module as never);
});

// The town, for example, has type 3 and its parent Suzhou type 2, so the search climbs once more
// and stops at Jiangsu, the province.
it.each<[string, Partial<Place>, string | undefined]>([
  ['a municipality', { parentId: 'china', type: 1 }, '中国'],
  ['a city', { parentId: 'jiangsu', type: 2 }, '江苏省'],
  ['a town below a city', { parentId: 'suzhou', type: 3 }, '江苏省'],
  ['a city abroad', { parentId: 'california', type: 2, isAbroad: true }, '美国'],
  ['a country', { parentId: '1', type: 0 }, undefined],
  ['a place whose parent is unknown', { parentId: 'gone', type: 2 }, undefined],
])('finds the right parent of %s', async (_, place, parent) => {
  const found = await TestBed.inject(PlaceQueries).getRootParent({ id: 'x', name: 'x', ...place });
  expect(found?.name).toBe(parent);
});

it('returns at most fifteen different hits, and none if the server returns null', async () => {
  // Shifting `at` right by one gives each id twice: su0, su0, su1, su1, up to su19. Cutting to 15
  // before removing duplicates would leave only 8 ids, so the test also fixes the order of these
  // steps.
  const twice = Array.from({ length: 40 }, (_, at) => ({ id: `su${at >> 1}`, name: 'su' }));
  answers['queryPlace'] = ({ keyword }: { keyword: string }) => (keyword === 'su' ? twice : null);
  const places = TestBed.inject(PlaceQueries);

  const hits = await places.queryAllPlaces('su');
  expect(hits.map(({ id }) => id)).toEqual(Array.from({ length: 15 }, (_, at) => `su${at}`));
  expect(await places.queryAllPlaces('suz')).toEqual([]);
});
