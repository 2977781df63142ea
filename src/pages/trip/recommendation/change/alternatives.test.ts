import { type RouteRecord } from '../solutions';
import { Alternatives } from './alternatives';

const offer = (id: string) => ({ id }) as RouteRecord;

async function opened() {
  const page = vi.fn(async (offset: number) => [offer(`page ${offset}`)]);
  const offers = new Alternatives({ best: async () => [offer('best')], page });
  await offers.getRecommend();
  return { offers, page, ids: () => offers.recommendList.map(({ id }) => id) };
}

it('replaces the best offers with the first page, loads one page at a time, and stops after five', async () => {
  const { offers, ids } = await opened();
  await Promise.all([offers.getMore(), offers.getMore()]);
  expect(ids()).toEqual(['page 0']);
  for (let more = 0; more < 6; more++) await offers.getMore();
  expect(ids()).toEqual(['page 0', 'page 1', 'page 2', 'page 3', 'page 4']);
});

it.each([
  ['is empty', async () => [], false],
  ['fails', () => Promise.reject(new Error()), true],
])('keeps the shown offers, and the next call requests a page again that %s', async (_, answer, fails) => {
  const { offers, page, ids } = await opened();
  page.mockImplementationOnce(answer);
  await offers.getMore();
  expect([ids(), !!offers.error]).toEqual([['best'], fails]);
  await offers.getMore();
  page.mockImplementationOnce(answer);
  await offers.getMore();
  await offers.getMore();
  expect(ids()).toEqual(['page 0', 'page 1']);
});

it('is empty only after the server has returned no offers', async () => {
  const answers = [() => Promise.reject(new Error()), async () => []];
  const offers = new Alternatives({ best: () => answers.shift()!(), page: async () => [] });
  expect(offers.state).toBe('loading');
  await offers.getRecommend();
  expect(offers.state).toBe('failed');
  await offers.retry();
  expect(offers.state).toBe('empty');
});
