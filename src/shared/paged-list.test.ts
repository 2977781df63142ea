/*
 * Drives `PagedList` with fake page sources and checks what it shows after successes, failures,
 * timeouts, restarts and repeated records. Many tests wrap a source in `numberedPages`, await a
 * load, and compare the items with the page numbers that were asked. To test a failure, they set a
 * flag that refuses one request, and then call `retry`. The counter behind `noteOutcome` outlives
 * a test, but each list compares it with a value that it noted itself, so earlier tests have no
 * influence.
 */
import { noteOutcome } from './outcomes';
import { PageWithGaps } from './page-with-gaps';
import { type ListPage, PagedList, numberedPages, pagerPages } from './paged-list';

/** A server with thirty numbers, ten on each page. With `fail`, the next request is refused. */
function server() {
  const asked: number[] = [];
  const answer = {
    asked,
    fail: false,
    page: async (page: number) => {
      asked.push(page);
      // The flag is reset before the throw, so a retry succeeds. The page number is already
      // recorded, so `asked` also counts failed requests.
      if (answer.fail) throw ((answer.fail = false), new Error('offline'));
      return Array.from({ length: page > 3 ? 0 : 10 }, (_, i) => (page - 1) * 10 + i);
    },
  };
  return answer;
}

const numbers = (count: number) => Array.from({ length: count }, (_, i) => i);

describe('PagedList', () => {
  // The list and `pagerPages` log the failures that these tests cause on purpose.
  beforeEach(() => vi.spyOn(console, 'error').mockImplementation(() => {}));
  afterEach(() => vi.restoreAllMocks());

  it('appends page after page until the end, and always stops the spinner', async () => {
    const { page, asked } = server();
    const list = new PagedList(() => numberedPages(page));
    const spinner = { target: { complete: vi.fn() } };
    expect(list.state).toBe('loading');
    await list.reload(spinner);
    while (list.hasMore) await list.more(spinner);
    await list.more(spinner);
    expect(list.items).toEqual(numbers(30));
    // Page 4 is asked because, by default, `numberedPages` recognises the end only by an empty
    // page.
    expect(asked).toEqual([1, 2, 3, 4]);
    // One `reload`, three calls of `more` in the loop, and the last call, which loads nothing but
    // must still stop its spinner.
    expect(spinner.target.complete).toHaveBeenCalledTimes(5);
  });

  it('`refresh` loads as many items as before, and `more` continues from there', async () => {
    const { page, asked } = server();
    const list = new PagedList(() => numberedPages(page));
    await list.refresh();
    await list.more();
    await list.refresh();
    // With 20 items on screen, `refresh` needs at least 20, so it joins pages 1 and 2 before it
    // replaces the list.
    expect([list.items, asked]).toEqual([numbers(20), [1, 2, 1, 2]]);
    await list.more();
    expect(list.items).toEqual(numbers(30));
  });

  it('keeps the list after a failure and repeats the page that failed', async () => {
    const source = server();
    const list = new PagedList(() => numberedPages(source.page, (_, count) => count < 30));
    await list.reload();
    source.fail = true;
    await list.more();
    expect(list).toMatchObject({ items: numbers(10), loading: false, error: new Error('offline') });
    await list.retry();
    expect(list).toMatchObject({ items: numbers(20), error: undefined });

    source.fail = true;
    await list.reload();
    expect(list.items).toEqual(numbers(20));
    await list.retry();
    expect(list.items).toEqual(numbers(10));
    // Each retry repeats the load that failed: first page 2 for `more`, then page 1 for `reload`.
    expect(source.asked).toEqual([1, 2, 2, 1, 1]);
  });

  it('fails after a timeout, and can be retried', async () => {
    vi.useFakeTimers();
    const source = server();
    const answers = [() => new Promise<never>(() => {}), source.page];
    const list = new PagedList(() => numberedPages((page) => (answers.shift() ?? source.page)(page)));
    // Not awaited, because the first answer never arrives. Only the timeout ends this load.
    void list.reload();
    vi.advanceTimersByTime(20_000);
    expect(list).toMatchObject({ state: 'failed', loading: false });
    await list.retry();
    // A successful load must cancel its timeout. Otherwise this second wait would turn the filled
    // list into a failed one.
    vi.advanceTimersByTime(20_000);
    expect(list).toMatchObject({ state: 'filled', error: undefined });
    vi.useRealTimers();
  });

  it("removes items from before an approval if the new list can't be loaded", async () => {
    const source = server();
    const list = new PagedList(() => numberedPages(source.page));
    await list.reload();
    noteOutcome();
    source.fail = true;
    await list.reload();
    expect(list).toMatchObject({ state: 'failed', items: [] });
    // The successful retry marks the data as fresh again, so the next failure keeps the ten items.
    await list.retry();
    source.fail = true;
    await list.reload();
    expect(list).toMatchObject({ state: 'filled', items: numbers(10) });
  });

  it('is only empty after an answer, and leaves out null items', async () => {
    const answers: [null | string[], string][] = [
      [[], 'empty'],
      [null, 'failed'],
      [[], 'empty'],
    ];
    const list = new PagedList(() => numberedPages(async () => answers[0][0]!));
    for (; answers.length; answers.shift()) {
      const loading = list.reload();
      // Checked only in the last round: the failure before it has reset `loaded`. In the second
      // round, the state stays `empty` during the load, because the first answer was a valid empty
      // list.
      if (answers.length === 1) expect(list.state).toBe('loading');
      await loading;
      expect(list.state).toBe(answers[0][1]);
    }
    const broken = new PagedList(() => numberedPages(async (page) => (page === 1 ? ['甲', null, '乙'] : [])));
    await broken.reload();
    expect(broken.items).toEqual(['甲', '乙']);
  });

  it('loads the next page if a filter leaves a page empty, and shows hidden items on demand', async () => {
    const source = server();
    const states: string[] = [];
    const pages = async (at: number): Promise<ListPage<number>> => {
      states.push(list.state);
      // Refuses the third request, which the list sends by itself because the filter leaves pages
      // 1 and 2 without items.
      source.fail = states.length === 3;
      const all = await source.page(at);
      const next = all.length ? () => pages(at + 1) : undefined;
      return { items: all.filter((each) => each >= 28), keptBack: all.filter((each) => each % 10 === 0), next };
    };
    const list = new PagedList(() => pages(1));
    await list.reload();
    expect([list.state, states]).toEqual(['failed', ['loading', 'loading', 'loading']]);
    await list.retry();
    // The retry asks only for page 3, because the failed step still holds the joined pages 1 and
    // 2, including their hidden items 0 and 10.
    expect(source.asked).toEqual([1, 2, 3, 3]);
    expect(list).toMatchObject({ items: [28, 29], keptBack: [0, 10, 20], hasMore: true });
    list.showAll();
    await list.more();
    expect(list).toMatchObject({ items: [28, 29, 0, 10, 20], keptBack: [], hasMore: false });
  });

  it('ignores a page that arrives after a restart', async () => {
    const answers: ((items: string[]) => void)[] = [];
    const list = new PagedList(() => numberedPages(() => new Promise<string[]>((resolve) => answers.push(resolve))));
    const first = list.reload();
    answers[0](['old']);
    await first;
    const more = list.more();
    const restart = list.restart();
    expect(list).toMatchObject({ items: [], state: 'loading', loading: true });
    // This answer belongs to the load that `restart` replaced, so it must neither add items nor
    // end the loading state.
    answers[1](['late']);
    await more;
    expect(list).toMatchObject({ items: [], loading: true });
    answers[2]([]);
    await restart;
    expect(list).toMatchObject({ items: [], state: 'empty', loading: false });
  });

  it("loads the pages of a store's pager, retries a failed page, and leaves gaps for records that can't be loaded", async () => {
    const isBroken = new Set([4]);
    // Like a pager that changes itself in place: `nextPage` overwrites the records and returns the
    // same object. `pagerPages` must therefore copy the records and the offset of each page.
    const pager = Object.assign([0, 1, null] as (number | null)[], {
      offset: 0,
      fail: true,
      hasNextPage: () => pager.offset < 6,
      nextPage: async () => {
        const offset = pager.offset + 3;
        // Moves the offset although the request fails. The retry works only because `next` first
        // sets the offset back to 0; otherwise records 3 to 5 would be skipped.
        if (pager.fail) throw ((pager.fail = false), (pager.offset = offset), new Error('offline'));
        const found = [offset, offset + 1, offset + 2];
        if (found.some((n) => isBroken.has(n))) {
          const gaps = found.map((n) => (isBroken.has(n) ? undefined : n));
          throw new PageWithGaps(new Error('broken'), pager, offset, gaps);
        }
        pager.offset = offset;
        pager.splice(0, 3, ...found);
        return pager;
      },
    });
    const first = async () => {
      pager.offset = 0;
      pager.splice(0, 3, 0, 1, null);
      return pager;
    };
    const list = new PagedList(() =>
      pagerPages(first(), async (item) => {
        // Record 7 arrives but can't be converted, which must leave a gap just like record 4,
        // which can't be loaded.
        if (item === 7 && isBroken.size) throw new Error('its state is missing');
        return `n${item}`;
      }),
    );
    await list.reload();
    await list.more();
    await list.retry();
    await list.more();
    // A gap's position counts only loaded items: 4 is missing before `n5` at index 3, and 7 before
    // `n8` at index 5. The null record is left out without a gap.
    expect(list).toMatchObject({ items: ['n0', 'n1', 'n3', 'n5', 'n6', 'n8'], gaps: [3, 5], hasMore: false });

    isBroken.clear();
    // Asks for 6 items plus 2 gaps, so all three pages are loaded again from the start.
    await list.fillGaps();
    expect(list).toMatchObject({ items: ['n0', 'n1', 'n3', 'n4', 'n5', 'n6', 'n7', 'n8'], gaps: [], hasMore: false });
  });

  it.each([3, 10, 25])('shows each order once after %i newer ones were added', async (newer) => {
    const orders = numbers(40).map((n) => ({ orderId: `${n}` }));
    const list = new PagedList(() => numberedPages(async (page) => orders.slice(page * 10 - 10, page * 10)));
    await list.reload();
    await list.more();
    const known = [...orders];
    orders.unshift(...numbers(newer).map((n) => ({ orderId: `new ${n}` })));
    // With 10 newer orders, page 3 repeats orders 10 to 19. Nothing on it is new, so the list
    // loads page 4 at once instead of ending.
    while (list.hasMore) await list.more();
    expect(list.items.slice(0, 20)).toEqual(known.slice(0, 20));
    expect(list.items.filter((order) => known.includes(order))).toEqual(known);
    expect(new Set(list.items).size).toBe(list.items.length);
  });

  it('ends if a service sends the same page for every page number, even if only an inner record has an id', async () => {
    // Each call creates new objects, so only the id inside `notice` reveals the repetition.
    const page = vi.fn(async () => numbers(10).map((n) => ({ isRead: false, notice: { id: `${n}` } })));
    const list = new PagedList(() => numberedPages(page));
    // After two pages, 10 duplicates don't exceed the 10 different items. After the third there
    // are 20, so the list ends.
    await list.refresh(20);
    expect([list.items.length, list.hasMore]).toEqual([10, false]);
    await list.reload();
    await list.more();
    expect([list.items.length, list.hasMore]).toEqual([10, false]);
    expect(page.mock.calls.length).toBeLessThan(10);
  });

  it('is failed and not empty if all records are missing', async () => {
    const pages: Record<string, () => Promise<ListPage<string>>> = {
      first: async () => ({ items: [], gaps: [0], next: pages['last'] }),
      last: async () => ({ items: [] }),
    };
    const list = new PagedList(() => pages['first']());
    await list.reload();
    // No request failed, so `error` is undefined. The gap alone keeps the state from being
    // `empty`.
    expect(list.state).toBe('failed');
  });
});
