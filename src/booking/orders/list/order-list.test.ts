/*
 * Checks how the order list pages through results when its loader fails, returns an empty page or
 * answers late. A mocked loader takes the place of the request: a test first queues the replies,
 * then drives the list with `reload`, `more`, `retry` or `restart`, and finally looks at the
 * queries or the resulting list.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { OrderList, type OrderPage, type OrderQuery } from './order-list';

const load = vi.fn<(query: OrderQuery) => Promise<OrderPage<string>>>();
const newList = () => new OrderList({ reserve: '我预订的', travel: '我出行的' }, load);

beforeEach(() => {
  // The mock is shared, so replies left in its queue would otherwise answer the next test.
  load.mockReset();
  vi.spyOn(console, 'error').mockImplementation(() => {});
});

it('requests a page again after a failure, and stops at the total number', async () => {
  const { list } = newList();
  load.mockResolvedValueOnce({ entries: ['a'], total: 2 });
  load.mockRejectedValueOnce(new Error('busy'));
  load.mockResolvedValueOnce({ entries: ['b'], total: 2 });
  await list.reload();
  await list.more();
  await list.retry();

  // The rejected request doesn't advance the page number, so 2 is asked for twice.
  expect(load.mock.calls.map(([query]) => query.nowPage)).toEqual([1, 2, 2]);
  expect(list).toMatchObject({ items: ['a', 'b'], hasMore: false });
});

it('stops at an empty page, even if the total is higher', async () => {
  const { list } = newList();
  load.mockResolvedValueOnce({ entries: ['a'], total: 2 }).mockResolvedValueOnce({ entries: [], total: 2 });
  await list.reload();
  expect(list.hasMore).toBe(true);
  await list.more();
  expect(list).toMatchObject({ items: ['a'], hasMore: false });
});

it("doesn't repeat a request whose refusal was shown in an alert", async () => {
  const { list } = newList();
  load.mockRejectedValue(new HttpErrorResponse({ status: 500, error: { code: 501, message: '供应商正在维护' } }));
  await list.reload();
  expect(load).toHaveBeenCalledOnce();
});

it('ignores the reply for the old filter, and accepts a total of 0', async () => {
  const orders = newList();
  let answerLate!: (page: OrderPage<string>) => void;
  // A promise runs its callback at once, so `answerLate` is set before it is called below.
  load.mockReturnValueOnce(new Promise((resolve) => (answerLate = resolve)));
  load.mockResolvedValueOnce({ entries: null, total: 0 });
  const former = orders.list.reload();
  orders.statusSelected = orders.statusList[2];
  await orders.list.restart();
  // The reply for the former filter arrives last, and its entry must not reach the list.
  answerLate({ entries: ['booked'], total: 30 });
  await former;

  expect(load).toHaveBeenLastCalledWith({ sort: 'desc', nowPage: 1, pageSize: 10, selectTerms: 'travel' });
  expect(orders.list).toMatchObject({ state: 'empty', hasMore: false });
});
