/*
 * Checks how searches behave when answers arrive out of order or after the timeout. The tests hold
 * the answers back and release them by hand, so the order of these steps decides which hits are
 * kept.
 */
import { KeywordSearch } from '../search/keyword-search';
import { CitySearch } from './city-search';

it('hits of a newer search appear even while the newest is running, and are never replaced by older hits', async () => {
  const waiting = new Map<string, (hits: string[]) => void>();
  const search = new CitySearch<string>((keyword) => new Promise((answer) => waiting.set(keyword, answer)));
  const searches = ['s', 'su', 'suz'].map((keyword) => search.find(keyword));

  waiting.get('su')!(['苏州', '宿迁']);
  await searches[1];
  expect([search.hits, search.running]).toEqual([['苏州', '宿迁'], true]);
  // Search 1 answers after search 2, whose number is already in `useIndex`, so its hits are
  // dropped.
  waiting.get('s')!(['上海']);
  await searches[0];
  expect(search.hits).toEqual(['苏州', '宿迁']);
  waiting.get('suz')!([]);
  await searches[2];
  expect([search.hits, search.running]).toEqual([[], false]);
});

it.each([CitySearch, KeywordSearch])('%o fails after a timeout, and still accepts a late answer', async (Search) => {
  vi.useFakeTimers();
  let answer!: (hits: string[]) => void;
  const search = new Search<string>(() => new Promise<string[]>((resolve) => (answer = resolve)));
  const found = search.find('su');
  // The timeout only ends the waiting. The query goes on, so its answer can still clear `failed`.
  vi.advanceTimersByTime(20_000);
  expect(search).toMatchObject({ running: false, failed: true });
  answer(['苏州']);
  await found;
  expect(search).toMatchObject({ running: false, failed: false });
  vi.useRealTimers();
});
