/*
 * Runs a store of shelves against a fake server to check caching, shared requests, retries,
 * references and paging. Each test gets a new server: `records` holds its data, `calls` logs the
 * requests, and `before` runs ahead of each answer, where a test can delay it or make it fail. A
 * call is logged before `before` runs, so the hook can count the current request too.
 */
import { ERR } from '../errors';
import { ModelRegistry, ModelRemoteOld } from '.';
import { serve, Shelf } from './testing/library';

let server: ReturnType<typeof serve>;
beforeEach(() => void (server = serve()));

describe('a store', () => {
  const fill = (count: number) => {
    for (let i = 0; i < count; i++) server.records['Shelf'][`s${i}`] = { id: `s${i}`, room: `${i}` };
  };
  const shelves = ModelRegistry.essay as unknown as ModelRemoteOld<Shelf>;
  const asked = (operation: string) => server.calls.filter(([name]) => name === operation).length;

  // The first three rows count as a missing object and give null. The others must reject, so that
  // a page can offer to try again.
  it.each([
    ['no record', async () => {}, null],
    ['that it does not exist', () => Promise.reject(ERR.DATA_NOT_EXIST()), null],
    ['that the user may not see it', () => Promise.reject(ERR.FORBIDDEN()), null],
    ['an error of its own', () => Promise.reject(ERR.SYSTEM_ERROR()), 'failed'],
    ['nothing', () => Promise.reject(ERR.SERVER_UNAVAILABLE()), 'failed'],
    ['with another error', () => Promise.reject(new Error('cut off')), 'failed'],
  ])('distinguishes a missing object from a failure: the server answers %s', async (_, before, outcome) => {
    server.before = before;
    expect(await shelves.get('s0').catch(() => 'failed')).toBe(outcome);
    fill(1);
    server.before = async () => {};
    // Neither null nor a failure may stay in the cache, or this second `get` wouldn't find the new
    // record.
    expect(await shelves.get('s0')).toMatchObject({ room: '0' });
  });

  it('repeats a request at once after a temporary error, but never a save', async () => {
    fill(2);
    let faults = 0;
    let fault: Error = ERR.SYSTEM_ERROR();
    const stumble = (times: number) => {
      faults = times;
      server.calls.length = 0;
    };
    server.before = async () => {
      // After `stumble(1)` the first call sees 1 and fails. The next sees 0 and passes, as do all
      // later ones, because the count just goes on below zero.
      if (faults-- > 0) throw fault;
    };
    stumble(1);
    expect(await shelves.get('s0')).toMatchObject({ room: '0' });
    stumble(1);
    expect(await shelves.all()).toHaveLength(2);
    // `all` has cached both shelves. Without this, `get('s1')` would send no request and couldn't
    // fail.
    shelves.clearCache();
    stumble(2);
    await expect(shelves.get('s1')).rejects.toThrow();
    // The request and its one repeat both failed. There is no third try.
    expect(asked('Shelf.get')).toBe(2);

    const shelf = (await shelves.get('s0'))!;
    // A save without changes sends nothing, so the shelf needs one.
    shelf.room = 'B';
    stumble(1);
    await expect(shelf.save()).rejects.toThrow();
    // Counts updates only, because the store also loads the shelf again after a failed save.
    expect(asked('Shelf.update')).toBe(1);

    // The connection breaks during the call.
    fault = Object.assign(ERR.SERVER_UNAVAILABLE(), { isUnanswered: true });
    stumble(1);
    expect(await shelves.get('s1')).toMatchObject({ room: '1' });
  });

  it('sends one request for all callers, and a new one if there was no object or the cache was cleared', async () => {
    expect(await Promise.all([shelves.get('s0'), shelves.get('s0')])).toEqual([null, null]);
    fill(1);
    const [one, same] = await Promise.all([shelves.get('s0'), shelves.get('s0')]);
    expect(one).toBe(same);
    // Four calls made two requests: one shared by the first pair, which found nothing, and one
    // shared by the second.
    expect(asked('Shelf.get')).toBe(2);
    shelves.clearCache();
    expect(await shelves.get('s0')).not.toBe(one);
    expect(await shelves.get('')).toBeUndefined();
  });

  it('sends a new request if the running one has had no answer for too long', async () => {
    vi.useFakeTimers();
    onTestFinished(() => void vi.useRealTimers());
    fill(1);
    server.before = () => new Promise(() => {});
    void shelves.get('s0');
    // Advancing by 0 ms lets the pending promises run, so that the request is logged.
    await vi.advanceTimersByTimeAsync(0);
    expect(asked('Shelf.get')).toBe(1);
    server.before = async () => {};
    // Sets the clock only: the timer for the retry of the first request doesn't fire.
    vi.setSystemTime(Date.now() + 17_000);
    const shelf = shelves.get('s0');
    await vi.advanceTimersByTimeAsync(0);
    expect(asked('Shelf.get')).toBe(2);
    expect(await shelf).toMatchObject({ room: '0' });
    // The unanswered first lookup is still pending, but the cache now holds the object of the
    // second.
    expect(await shelves.get('s0')).toBe(await shelf);
  });

  it('keeps the object of a newer lookup when an older one fails', async () => {
    fill(1);
    let fail = () => {};
    server.before = () => new Promise((_, reject) => (fail = () => reject(new Error('cut off'))));
    const old = shelves.get('s0');
    old.catch(() => {});
    await vi.waitFor(() => expect(asked('Shelf.get')).toBe(1));
    // Empties the cache while the first lookup still runs, so the next `get` starts a second one.
    shelves.clearCache();
    server.before = async () => {};
    const fresh = await shelves.get('s0');
    fail();
    await expect(old).rejects.toThrow('cut off');
    // The failed lookup may remove only its own cache entry, and that has been replaced by now.
    expect(await shelves.get('s0')).toBe(fresh);
  });

  it('returns objects that refer to each other, or to themselves', async () => {
    // Three shelves form a circle and one refers to itself. If each lookup waited for the next,
    // none would ever end.
    const circle = { s0: 's1', s1: 's2', s2: 's0', self: 'self' };
    for (const [id, belowId] of Object.entries(circle)) server.records['Shelf'][id] = { id, belowId };
    const [one, two, three, self] = await Promise.all(Object.keys(circle).map((id) => shelves.get(id)));
    expect([one?.below, two?.below, three?.below, self?.below]).toEqual([two, three, one, self]);
  });

  it('waits for the objects that an object refers to, but not for their references', async () => {
    // Builds the chain s0, s1, s2, s3, where each shelf refers to the next and the last to none.
    for (const [id, belowId] of ['s1', 's2', 's3', null].entries())
      server.records['Shelf'][`s${id}`] = { id: `s${id}`, room: `${id}`, belowId };
    let answer = () => {};
    server.before = async () => {
      // The third request is the one for s2, so s1 has arrived but its reference is still open.
      if (asked('Shelf.get') === 3) await new Promise<void>((resolve) => (answer = resolve));
    };
    const top = await shelves.get('s0');
    expect([top?.below?.room, top?.below?.below]).toEqual(['1', undefined]);
    const middle = shelves.get('s1');
    answer();
    expect((await middle)?.below?.room).toBe('2');
    // Both callers hold the same s1, so the reference that was filled in later shows in `top` as
    // well.
    expect(top?.below).toBe(await middle);
  });

  it('loads the pages of a search', async () => {
    fill(25);
    const pager = await shelves.find({ limit: 10 });
    const state = () => [pager.offset, pager.length, pager.hasPrevPage(), pager.hasNextPage()];
    expect([pager.total, pager.totalPages, ...state()]).toEqual([25, 3, 0, 10, false, true]);
    await pager.nextPage();
    expect(await pager.nextPage()).toBe(pager);
    expect(state()).toEqual([20, 5, true, false]);
    // Without a next page the offset stays at 20, which is why `prevPage` then leads to 10.
    expect(await pager.nextPage()).toBeUndefined();
    await pager.prevPage();
    expect(state()).toEqual([10, 10, true, true]);
    expect(pager.map((shelf) => shelf?.room)).not.toHaveProperty('total');

    server.before = () => Promise.reject(new Error('offline'));
    await expect(pager.nextPage()).rejects.toThrow('offline');
    // A failed page leaves the pager where it was.
    expect(pager.offset).toBe(10);
    server.before = async () => {};
    // With the default limit of 20, the 25 ids take two searches, at offsets 0 and 20.
    expect(await shelves.all({})).toHaveLength(25);
  });

  it("a page fails if some objects can't be loaded, and the next try loads all of them", async () => {
    fill(6);
    const pager = await shelves.find({ limit: 3 });
    server.before = async () => {
      // The first page takes three requests. The fourth, for s3, still succeeds, while those for
      // s4 and s5 fail.
      if (asked('Shelf.get') > 4) throw ERR.SERVER_UNAVAILABLE();
    };
    const failure = await pager.nextPage().catch((error) => error);
    // A list can still show the one object that was loaded.
    const found = [await shelves.get('s3'), undefined, undefined];
    expect(failure).toMatchObject({ code: ERR.SERVER_UNAVAILABLE.code, found });
    await expect(shelves.get('s5')).rejects.toMatchObject({ code: ERR.SERVER_UNAVAILABLE.code });
    server.before = async () => {};
    // The pager hasn't moved on after the failure, so the same page is loaded again.
    expect((await pager.nextPage())?.map((shelf) => shelf?.room)).toEqual(['3', '4', '5']);
  });

  it('reports an object without an answer as missing only after the others have arrived', async () => {
    vi.useFakeTimers();
    onTestFinished(() => void vi.useRealTimers());
    fill(3);
    server.before = async () => {
      // The last logged call is the one that `before` is running for.
      const { id } = server.calls.at(-1)![1] as { id?: string };
      if (id === 's1') await new Promise((resolve) => setTimeout(resolve, 8000));
      if (id === 's2') await new Promise(() => {});
    };
    const page = shelves.find().catch((error) => error);
    await vi.advanceTimersByTimeAsync(17_000);
    // A settled `page` would win the race because it comes first, so `waits` proves that it is
    // still pending, nine seconds after s1 arrived.
    expect(await Promise.race([page, 'waits'])).toBe('waits');
    await vi.advanceTimersByTimeAsync(2000);
    expect(await page).toMatchObject({ found: [{ room: '0' }, { room: '1' }, undefined] });
  });

  it("doesn't cache an object whose references can't be loaded", async () => {
    fill(2);
    server.records['Shelf']['s0']['belowId'] = 's1';
    server.before = async () => {
      // The second request is for s1, which s0 refers to. This error isn't repeated, as a third
      // request would succeed and `get` wouldn't reject.
      if (asked('Shelf.get') === 2) throw ERR.SERVER_UNAVAILABLE();
    };
    await expect(shelves.get('s0')).rejects.toMatchObject({ code: ERR.SERVER_UNAVAILABLE.code });
    // s0 itself had arrived, but without its reference it must not stay cached, so both are
    // requested again.
    expect((await shelves.get('s0'))?.below?.room).toBe('1');
  });

  it("refuses an operation that its entity doesn't have", async () => {
    // Only `find` is named, so this store has nothing to call for `get` or `update`.
    const store = new ModelRemoteOld(Shelf, { modname: 'Shelf', funcs: [null, 'find'] });
    expect(await store.get('s0')).toBeNull();
    const refused = { code: 501, msg: '功能未实现' };
    await expect(new ModelRemoteOld(Shelf).find()).rejects.toMatchObject(refused);
    await expect(store.update(store.create())).rejects.toMatchObject(refused);
    // The refusals come from the app itself, before any request is sent.
    expect(server.calls).toEqual([]);
  });
});
