/*
 * Checks entity objects, their stores and their decorators against an in-memory server, which
 * `serve` builds anew before each test. A test fills `server.records`, by class name and id, works
 * with objects from `books` or `novels`, and then compares their fields with `server.calls`, the
 * list of requests as pairs of operation and argument. `server.before` lets a test delay or refuse
 * a request, and `server.listeners` lets it announce a change. Tests of timeouts run on fake
 * timers, so the order in which time advances and answers arrive matters. The tests of
 * `RemoteCall` and `RemoteLookup` replace `API.module` to see the call itself.
 */
import { ERR } from '../errors';
import { API } from '../rpc/client';
import { operationsOf } from '../rpc/remote-call';
import { decode, encode } from '../rpc/wire';
import {
  ConvertTimeToDeptTz,
  enumHotelLevelToStr,
  enumPlaneLevelToStr,
  enumTrainLevelToStr,
  ModelObject,
  ModelRegistry,
  type Pager,
  TableExtends,
} from '.';
import { Book, books, Novel, novels, serve, Shelf } from './testing/library';

let server: ReturnType<typeof serve>;
beforeEach(() => {
  server = serve();
  // Some lookups fail on purpose here, and would be logged as warnings.
  vi.spyOn(console, 'warn').mockReturnValue();
});
// Puts back `console.warn` and, where a test has replaced it, `API.module`, so no spy reaches the
// next test.
afterEach(() => vi.restoreAllMocks());

describe('a new object', () => {
  it('has default values of its own, and no id', () => {
    const [book, other] = [Book.create({ title: '红楼梦', kind: undefined }), Book.create()];
    // If both objects shared one default array, this push would also show up in `book.tags`. A
    // `kind` given as undefined counts as not given, so it becomes 0.
    other.tags.push('mine');
    expect(book.toJSON()).toMatchObject({ id: undefined, title: '红楼梦', kind: 0, tags: [], printedAt: undefined });
  });

  it('is created once, by the first save, and is in the store then', async () => {
    server.records['Shelf'] = { s1: { id: 's1', room: 'A' } };
    const book = Book.create({ title: 'Emma', shelfId: 's1' });
    // The second save starts while the first is still running. It must wait and then find nothing
    // left to send, or the server would get two books.
    await Promise.all([book.save(), book.save()]);
    const created = ['Book.create', { title: 'Emma', kind: 0, tags: [], shelfId: 's1' }];
    expect(server.calls).toEqual([created, ['Shelf.get', { id: 's1' }]]);
    // `new` is the id under which the created book is stored. `toBe` demands the very object that
    // was saved, not a second one for the same record.
    expect(await books.get('new', { notRetChild: true })).toBe(book);
    expect(book.shelf?.room).toBe('A');
  });

  it('is saved again after a timeout, and ignores the late answer to the first save', async () => {
    vi.useFakeTimers();
    onTestFinished(() => void vi.useRealTimers());
    let answer: (() => void) | undefined;
    // Holds only the first request. Once `answer` is set, later requests pass without delay.
    server.before = async () => {
      if (!answer) await new Promise<void>((resolve) => (answer = resolve));
    };
    const book = Book.create({ title: 'Emma' });
    const first = book.save();
    await vi.advanceTimersByTimeAsync(1000);
    book.title = 'Persuasion';
    const second = book.save();
    // The first save started at 0 s and the second at 1 s. At 19 s the first still blocks the
    // second. At 20 s it times out, and the second one is sent.
    await vi.advanceTimersByTimeAsync(18_000);
    expect(server.calls).toHaveLength(1);
    await vi.advanceTimersByTimeAsync(1000);
    await second;
    // The first request ends only now, with the title "Emma". Its answer must not replace the
    // newer title.
    answer!();
    expect((await first).title).toBe('Persuasion');
  });

  it('keeps the entered values if the save fails, also those entered during the save', async () => {
    server.before = () => Promise.reject(new Error('offline'));
    const book = Book.create({ title: 'Emma', kind: 5 });
    const saved = book.save();
    // Entered after the save began. The retry must send 6 and not the 5 that the first request was
    // given.
    book.kind = 6;
    await expect(saved).rejects.toThrow('offline');
    server.before = async () => {};
    await book.save();
    expect(server.calls.at(-1)).toEqual(['Book.create', { title: 'Emma', kind: 6, tags: [] }]);
  });
});

describe('a stored object', () => {
  let book: Book;
  beforeEach(async () => {
    server.records['Book'] = { b: { id: 'b', title: 'Emma', kind: 0, tags: ['old'], shelfId: 's1' } };
    server.records['Shelf'] = { s1: { id: 's1', room: 'A' }, s2: { id: 's2', room: 'B' } };
    book = (await books.get('b', { notRetChild: true }))!;
    // Drops the requests made by loading the book, so each test sees only its own.
    server.calls.length = 0;
  });

  it('sends only what differs from the stored record', async () => {
    book.kind = 3;
    // 0 is the stored value again, so `changesOf` finds no difference and no request is sent at
    // all.
    book.kind = 0;
    await book.save();
    expect(server.calls).toEqual([]);

    book.title = 'Persuasion';
    book.printedAt = null;
    // The object shows undefined, but the request below carries null, because JSON would leave the
    // field out. `printedAt` counts as changed too: it is missing in the record, and null differs
    // from undefined.
    book.tags = undefined!;
    expect([book.title, book.printedAt, book.tags]).toEqual(['Persuasion', null, undefined]);
    await book.save();
    expect(server.calls).toEqual([['Book.update', { id: 'b', title: 'Persuasion', printedAt: null, tags: null }]]);
    expect(book.$fields).toEqual({});
  });

  it('shows new values once they are stored, and sends values entered during the save with the next one', async () => {
    book.title = 'Persuasion';
    const saved = book.save();
    expect(book.title).toBe('Emma');
    // Too late for the running request, which has only the title. The value must survive the
    // answer to that request and go out with the next save.
    book.kind = 5;
    await saved;
    expect([book.title, book.kind]).toEqual(['Persuasion', 5]);
    await book.save();
    expect(server.calls.at(-1)).toEqual(['Book.update', { id: 'b', kind: 5 }]);
  });

  it('sends a value that is changed back during a save, even if an older reload ends in between', async () => {
    const answers: Record<string, () => void> = {};
    server.before = (operation) => new Promise((resolve) => (answers[operation] = resolve));
    const earlier = book.reload();
    // Waits until the reload has reached the server. Only then is there an `answers['get']` to
    // call, and only then is the reload surely older than the save.
    await vi.waitFor(() => expect(answers).toHaveProperty('get'));
    book.title = 'Persuasion';
    const saved = book.save();
    await vi.waitFor(() => expect(answers).toHaveProperty('update'));
    server.before = async () => {};
    // The reload brings back "Emma" while the update is still open. It must not make the object
    // trust this record, or the next change back to "Emma" would look like no change.
    answers['get']();
    await earlier;
    book.title = 'Emma';
    answers['update']();
    await saved;
    // The update has stored "Persuasion" by now. If this save compared "Emma" with the older
    // record, it would send nothing and the server would keep "Persuasion".
    await book.save();
    expect(server.records['Book']['b']['title']).toBe('Emma');
  });

  // A promise that never settles, for a request without an answer. In the table below, each row
  // has the title that the server holds in the end and the way the request ends.
  const silence = () => new Promise<void>(() => {});
  it.each([
    ['is refused', 'Emma', () => Promise.reject(ERR.PERMISSION_DENY())],
    ['is cut off before it is stored', 'Emma', () => Promise.reject(ERR.SERVER_UNAVAILABLE())],
    ['is cut off after it is stored', 'Persuasion', () => Promise.reject(ERR.SERVER_UNAVAILABLE())],
    ['gets no answer', 'Emma', silence],
    ['gets no answer, although the server has stored it', 'Persuasion', silence],
  ])('shows what the server holds after a save that %s', async (_, held, end) => {
    vi.useFakeTimers();
    onTestFinished(() => void vi.useRealTimers());
    server.before = async (operation) => {
      if (operation !== 'update') return;
      // Set by hand, because `end` rejects or never settles, so the request gets no further than
      // this function. Other operations return early above, which lets the object be loaded again.
      server.records['Book']['b']['title'] = held;
      await end();
    };
    book.title = 'Persuasion';
    // Not awaited, because a silent request ends only when the fake time advances. The empty
    // handler keeps a failed save from being reported as an unhandled rejection.
    book.save().catch(() => {});
    await vi.advanceTimersByTimeAsync(19_000);
    // Without an answer, the old title stays until the timeout at 20 s. After that the object must
    // match the server, with no unsaved changes left.
    if (end === silence) expect(book.title).toBe('Emma');
    await vi.advanceTimersByTimeAsync(1000);
    expect([book.title, book.$fields]).toEqual([held, {}]);
  });

  it('sends one save after another, with a timeout, and reloads the object after a late answer', async () => {
    vi.useFakeTimers();
    onTestFinished(() => void vi.useRealTimers());
    let answer: (() => void) | undefined;
    server.before = async (operation) => {
      if (operation === 'update' && !answer) await new Promise<void>((resolve) => (answer = resolve));
    };
    book.title = 'Persuasion';
    const first = book.save();
    // This is the title that the app has loaded. The second save must still send it, because the first save may already
    // have changed the title on the server.
    book.title = 'Emma';
    const second = book.save();
    await vi.advanceTimersByTimeAsync(19_000);
    expect(server.calls).toHaveLength(1);
    await vi.advanceTimersByTimeAsync(1000);
    await second;
    expect(server.calls).toContainEqual(['Book.update', { id: 'b', title: 'Emma' }]);
    // The server carries out the first save only now, so the object shows "Persuasion" only after a reload.
    answer!();
    await first;
    expect(book.title).toBe('Emma');
    // Advancing by 0 ms moves no clock, but lets waiting callbacks run, so the reload can finish.
    await vi.advanceTimersByTimeAsync(0);
    expect(book.title).toBe('Persuasion');
  });

  it('returns the referenced object that matches the id field', async () => {
    expect(book.shelf?.room).toBe('A');
    const other = await ModelRegistry.essay.get('s2');
    book.shelf = other as Shelf;
    expect([book.shelfId, book.shelf?.room]).toEqual(['s2', 'B']);
    // Dropping the changes brings back the id `s1`, and the shelf loaded with the book matches it
    // again.
    await book.$reset();
    expect([book.shelfId, book.shelf?.room]).toEqual(['s1', 'A']);
    book.shelfId = null;
    // Undefined means that no loaded object matches the id field. Null, as in the last line of
    // this test, means that the references were resolved and there was nothing to refer to.
    expect(book.shelf).toBeUndefined();
    expect(new Book().shelf).toBeUndefined();
    expect((await new Book().$resolve!()).shelf).toBeNull();
  });

  it('a `Reference` method only loads an object if there is an id', async () => {
    expect(await book.getOwner()).toBeNull();
    book.setOwner(new Shelf({ id: 's2' }));
    expect(await book.getOwner()).toBe('owner s2');
  });

  it('reloads itself when the server announces a change, and keeps unsaved values', async () => {
    book.title = 'Persuasion';
    server.records['Book']['b'] = { id: 'b', title: 'Emma!', kind: 7, tags: [], shelfId: 's2' };
    // Calls the listener that `follow` added when the book was loaded. The refresh runs in the
    // background, so the test has to wait for the new `kind`.
    server.listeners.get('modelUpdated:Book:b')!();
    await vi.waitFor(() => expect(book.kind).toBe(7));
    expect([book.title, book.shelf?.room]).toEqual(['Persuasion', 'B']);
    await book.reload();
    expect(book.title).toBe('Emma!');
  });

  it.each([
    ['a later reload', () => book.reload()],
    ['a save', () => Object.assign(book, { title: 'Persuasion' }).save()],
  ])('keeps the values of %s if an older reload is answered after it', async (_, overtake) => {
    // The reload below gets the book at once, but then waits for the shelf to which the book refers.
    Object.assign(server.records['Book']['b'], { kind: 1, shelfId: 's2' });
    let answer = () => {};
    server.before = async () => {
      // Books and shelves are both loaded with `get`, so the last entry in `calls` tells them
      // apart.
      if (server.calls.at(-1)?.[0] === 'Shelf.get') await new Promise<void>((resolve) => (answer = resolve));
    };
    const earlier = book.reload();
    // The two calls are for the book and for shelf `s2`. The older reload now holds a record with
    // `kind` 1 and can't finish before `answer` is called.
    await vi.waitFor(() => expect(server.calls).toHaveLength(2));
    Object.assign(server.records['Book']['b'], { kind: 2, shelfId: 's1' });
    await overtake();
    answer();
    await earlier;
    // The older reload would have left 1 and "B". Its record must be dropped, although it is
    // complete only after the newer one.
    expect([book.kind, book.shelf?.room]).toEqual([2, 'A']);
  });

  it('is no longer in the store after the server has deleted it', async () => {
    delete server.records['Book']['b'];
    await expect(book.reload()).rejects.toMatchObject({ code: -1 });
    // A failed reload leaves the object's values alone. It is the announced change below that
    // takes the book out of the store.
    expect(book.title).toBe('Emma');
    server.listeners.get('modelUpdated:Book:b')!();
    await vi.waitFor(async () => expect(await books.get('b')).toBeNull());
  });

  it('is removed from the store and the server when it is destroyed', async () => {
    await book.destroy();
    expect(server.calls).toEqual([['Book.delete', { id: 'b' }]]);
    expect(books.getCached('b')).toBeUndefined();
    // A destroyed object has no `target`, so its fields read as undefined.
    expect(book.title).toBeUndefined();
  });
});

describe('a class with subtypes', () => {
  beforeEach(() => {
    // `kind` chooses the subtype: 1 stands for `Novel`, and 9 has no class. Both records of the
    // novel share the id `n`.
    server.records['Book'] = { n: { id: 'n', title: 'Emma', kind: 1 }, x: { id: 'x', kind: 9 } };
    server.records['Novel'] = { n: { id: 'n', hero: 'Emma' } };
  });

  it('returns objects of the subtype, with the fields of both classes', async () => {
    const novel = (await books.get('n')) as unknown as Novel;
    expect(novel).toBeInstanceOf(Novel);
    expect([novel.title, novel.hero]).toEqual(['Emma', 'Emma']);
    // `notRetChild` asks for the plain book instead of its subtype. The novel must hold that same
    // shared object, or the two could show different titles.
    expect(novel.$parents.book).toBe(await books.get('n', { notRetChild: true }));
    // `title` is absent because `toJSON` goes through the class's own `$fieldnames`.
    // `$getAllFieldNames` adds those of the parents.
    expect(Object.keys(novel.toJSON())).toEqual(['id', 'hero', 'createdAt', 'updatedAt', 'deletedAt']);
    expect(Novel.$getAllFieldNames()).toContain('shelfId');
  });

  it('fails for an unknown subtype, and returns null for it in a search', async () => {
    await expect(books.get('x')).rejects.toThrow('kind');
    // A search keeps the place of a record that it can't turn into an object, so one bad record
    // doesn't make the whole search fail.
    expect((await books.find({})).map((book) => book?.id)).toEqual(['n', undefined]);
  });

  it('saves the changes of both records in one request', async () => {
    const novel = (await novels.get('n'))!;
    novel.title = 'Persuasion';
    novel.hero = 'Anne';
    // A field of the parent class is kept as a change of the parent object, not of the novel. The
    // save still has to collect both into one request.
    expect(novel.$parents.book.$fields).toEqual({ title: 'Persuasion' });
    server.calls.length = 0;
    await novel.save();
    expect(server.calls).toEqual([['Novel.update', { id: 'n', hero: 'Anne', title: 'Persuasion' }]]);
    expect([novel.title, novel.$parents.book.$fields]).toEqual(['Persuasion', {}]);

    server.before = () => Promise.reject(new Error('offline'));
    novel.title = 'Sanditon';
    await expect(novel.save()).rejects.toThrow('offline');
    expect(novel.title).toBe('Persuasion');
  });

  it('creates both records in one request', async () => {
    const novel = novels.create({ hero: 'Anne', title: 'Persuasion' });
    await novel.save();
    expect(server.calls[0]).toEqual(['Novel.create', { hero: 'Anne', title: 'Persuasion', kind: 0, tags: [] }]);
    expect(novel.title).toBe('Persuasion');
  });

  it('`TableExtends` must be above `Table`', () => {
    class Bare extends ModelObject {}
    // Decorators run from the bottom up, so `Table` has normally prepared the class before
    // `TableExtends` runs. `Bare` never went through `Table`, which must be reported at once.
    expect(() => TableExtends(Book, 'book')(Bare as never)).toThrow('TableExtends before Table');
  });
});

it('runs `RemoteCall` methods on the server', async () => {
  const call = vi.fn(async () => 'done');
  vi.spyOn(API, 'module').mockReturnValue({ call } as never);
  expect(await new Book({ id: 'b' }).lend('Anne', 3)).toBe('done');
  await Book.inventory();
  // The arguments are the model's name, the method, the object's id and the list of parameters. A
  // static method has no object, so its id is undefined.
  expect(call.mock.calls).toEqual([
    ['book', 'lend', 'b', ['Anne', 3]],
    ['book', 'inventory', undefined, []],
  ]);
  await expect(new Book().burn()).rejects.toMatchObject({
    code: 403,
    message: '没有权限访问: LocalCall can not be called by RemoteModel',
  });
});

it('repeats a `RemoteLookup` after a temporary error, but no `RemoteCall`', async () => {
  const call = vi.fn(async () => 'done').mockRejectedValueOnce(ERR.SYSTEM_ERROR());
  // `operationsOf` stays real and only what it loads is a mock, so each attempt is counted,
  // including repeated ones.
  vi.spyOn(API, 'module').mockReturnValue(operationsOf('model', async () => ({ call })) as never);
  const book = new Book({ id: 'b' });
  expect(await book.getReaders()).toBe('done');
  call.mockRejectedValueOnce(ERR.SYSTEM_ERROR());
  await expect(book.lend('Anne', 3)).rejects.toMatchObject({ code: ERR.SYSTEM_ERROR.code });
  call.mockRejectedValueOnce(ERR.DATA_NOT_EXIST());
  await expect(book.getReaders()).rejects.toMatchObject({ code: ERR.DATA_NOT_EXIST.code });
  // Two calls for the first `getReaders`, which is repeated once, one for `lend`, and one for the
  // last `getReaders`, because a missing record is no temporary error.
  expect(call).toHaveBeenCalledTimes(4);
});

it('an object is sent as its stored record, and a pager as the ids of its objects', async () => {
  const send = (value: unknown) => JSON.parse(JSON.stringify(encode([value], () => 0)));
  const receive = async (message: object) => {
    const [value, ready] = decode(message, () => () => {});
    // A pager arrives with ids only. Its objects have to be loaded before `value` can be checked.
    await ready;
    return value;
  };
  const book = new Book({ id: 'b', printedAt: new Date(0) });
  book.title = 'pending';
  const sent = send(book);
  // The unsaved title is not part of the message, since only the record in `target` is sent.
  expect(sent.arguments).toEqual([{ __class: 'API.Book', id: 'b', printedAt: { __class: 'Date', value: 0 } }]);
  const received = (await receive(sent)) as Book;
  expect(received).toBeInstanceOf(Book);
  expect([received.printedAt, received.title]).toEqual([new Date(0), undefined]);

  server.records['Shelf'] = { s1: { id: 's1', room: 'A' } };
  const answer = { __class: 'Pager', ids: ['s1', 'gone'], count: 7, model: 'essay', query: { limit: 2 } };
  const pager = (await receive({ arguments: [answer] })) as Pager<Shelf>;
  // The total is the server's `count`, not the number of ids. With a limit of 2 out of 7 there is
  // another page. The id `gone` has no record, so its place stays empty and is sent as null below.
  expect([pager.total, pager.hasNextPage(), pager.map((shelf) => shelf?.room)]).toEqual([7, true, ['A', undefined]]);
  expect(send(pager).arguments[0]).toMatchObject({ __class: 'Pager', ids: ['s1', null], count: 7, model: 'shelf' });

  // A page whose ids are null counts as empty.
  const none = (await receive({ arguments: [{ ...answer, ids: null, count: 0 }] })) as Pager<Shelf>;
  expect([none.total, none.length]).toEqual([0, 0]);
});

it('collects the settings of a table from the decorators', () => {
  expect(Book.$options).toMatchObject({ schema: 'book_trade', paranoid: true });
  expect(Book.$indexes).toEqual([{ fields: ['shelf_id'], unique: true }, { fields: ['title', 'printed_at'] }]);
  expect(Book.$fields['id']).toMatchObject({ primaryKey: true, field: 'id', type: { type: 'UUID' } });
  expect(Book.$fields['printedAt'].field).toBe('printed_at');
  const ownFields = ['id', 'title', 'kind', 'tags', 'printedAt', 'shelfId', 'ownerId'];
  expect(Book.$fieldnames).toEqual([...ownFields, 'createdAt', 'updatedAt', 'deletedAt']);
});

it('returns the names of levels', () => {
  expect(enumHotelLevelToStr([5, 3])).toBe('五星/豪华、三星/舒适');
  // An unknown level gives an empty name but keeps its separator.
  expect(enumPlaneLevelToStr([2, 9])).toBe('经济舱、');
  expect(enumTrainLevelToStr(undefined)).toBe('');
});

it('converts a time in a form to the same time at the destination', () => {
  const onForm = new Date('2024-06-01T18:00:00+08:00');
  // The form shows 18:00 at UTC+8, which is 10:00 UTC. London is at UTC+1 in June, so 18:00 there
  // is 17:00 UTC. The clock time stays and the instant moves.
  expect(ConvertTimeToDeptTz(onForm, 'Europe/London').toISOString()).toBe('2024-06-01T17:00:00.000Z');
  expect(ConvertTimeToDeptTz(onForm.toISOString())).toEqual(onForm);
});
