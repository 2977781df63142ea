import { ERR } from '../errors';
import { API } from '../rpc/client';
import { decode, encode } from '../rpc/wire';
import {
  ConvertTimeToDeptTz,
  Create,
  type Creates,
  enumHotelLevelToStr,
  enumPlaneLevelToStr,
  enumTrainLevelToStr,
  Field,
  KindOf,
  LocalCall,
  ModelObject,
  ModelRegistry,
  ModelRemoteOld,
  type Pager,
  Reference,
  RemoteCall,
  ResolveRef,
  Table,
  TableExtends,
  TableIndex,
  Types,
  UUIDV1,
  type Values,
} from '.';

@Table(ModelRegistry.essay, 'library.Shelf')
class Shelf extends ModelObject {
  @Field({ type: Types.UUID, defaultValue: UUIDV1 }) id!: string;
  @Field({ type: Types.STRING }) room?: string;
  belowId?: string | null;
  @ResolveRef({ type: Types.UUID }, ModelRegistry.essay) below?: Shelf | null;
}

@TableIndex(['title', 'printedAt'])
@TableIndex('shelfId', { unique: true })
@Table(ModelRegistry.budgetFeedback, 'bookTrade.Book')
class Book extends ModelObject {
  @Field({ type: Types.UUID, defaultValue: UUIDV1 }) id!: string;
  @Field({ type: Types.STRING(50), defaultValue: '' }) title!: string;
  @Field({ type: Types.INTEGER, defaultValue: 0 }) kind!: number;
  @Field({ type: Types.JSONB, defaultValue: () => [] }) tags!: string[];
  @Field({ type: Types.DATE }) printedAt?: Date | null;
  shelfId?: string | null;
  @ResolveRef({ type: Types.UUID }, ModelRegistry.essay) shelf?: Shelf | null;
  ownerId?: string | null;

  @Create() static create: Creates<Book>;

  @Reference({ type: Types.UUID })
  async getOwner(id?: string): Promise<string> {
    return `owner ${id}`;
  }
  setOwner(_owner: Shelf): void {}

  @RemoteCall() lend!: (to: string, days: number) => Promise<unknown>;
  @RemoteCall() static inventory: () => Promise<unknown>;
  @LocalCall() burn!: () => Promise<void>;
}

@TableExtends(Book, 'book', 'kind', [1, 2])
@Table(ModelRegistry.ddtalkUser, 'bookTrade.Novel')
class Novel extends KindOf<Book>() {
  @Field({ type: Types.UUID }) id!: string;
  @Field({ type: Types.STRING }) hero?: string;
  declare $parents: { book: Book };
}

const classes = { essay: Shelf, budgetFeedback: Book, ddtalkUser: Novel };

/** Gives the classes their stores, and these a server that keeps records by table and id and logs the calls. */
function serve() {
  const records: Record<string, Record<string, Values>> = { Shelf: {}, Book: {}, Novel: {} };
  const calls: [operation: string, argument: unknown][] = [];
  const listeners = new Map<string, () => void>();
  /** Holds an answer back, or makes it a failure. */
  const server = { records, calls, listeners, before: async (_operation: string): Promise<void> => {} };

  const answer = async (table: string, operation: string, argument: Values) => {
    // Only what JSON can carry arrives.
    calls.push([`${table}.${operation}`, JSON.parse(JSON.stringify(argument))]);
    await server.before(operation);
    if (operation === 'find') {
      const { offset, limit } = argument as { offset: number; limit: number };
      const ids = Object.keys(records[table]);
      return { ids: ids.slice(offset, offset + limit), count: ids.length };
    }
    const id = (argument['id'] as string) ?? 'new';
    if (operation === 'create' || operation === 'update') {
      records[table][id] = { ...records[table][id], ...argument, id };
    }
    const type = Object.values(classes).find((each) => each.$modelname === table)!;
    return records[table][id] && new type({ ...records[table][id] });
  };
  vi.spyOn(API, 'module').mockImplementation(
    ((table: string) =>
      new Proxy({}, { get: (_, name) => (argument: Values) => answer(table, String(name), argument) })) as never,
  );
  vi.spyOn(API, 'addEventListener').mockImplementation((event, listener) => {
    if (!listeners.has(event)) listeners.set(event, listener);
  });

  for (const [slot, type] of Object.entries(classes)) {
    const funcs = ['get', 'find', 'create', 'update', 'delete'];
    ModelRegistry[slot as keyof typeof classes].setTarget(
      new ModelRemoteOld<ModelObject>(type, { modname: type.$modelname, funcs }),
    );
  }
  return server;
}

const books = ModelRegistry.budgetFeedback as unknown as ModelRemoteOld<Book>;
const novels = ModelRegistry.ddtalkUser as unknown as ModelRemoteOld<Novel>;

let server: ReturnType<typeof serve>;
beforeEach(() => {
  server = serve();
  // Lookups that fail, as some do here on purpose, are noted there.
  vi.spyOn(console, 'warn').mockReturnValue();
});
afterEach(() => vi.restoreAllMocks());

describe('a new object', () => {
  it('has its defaults, a fresh one each, and no id', () => {
    const [book, other] = [Book.create({ title: '红楼梦', kind: undefined }), Book.create()];
    other.tags.push('mine');
    expect(book.toJSON()).toMatchObject({ id: undefined, title: '红楼梦', kind: 0, tags: [], printedAt: undefined });
  });

  it('is created with all its values by the first save, once, and found in the store after it', async () => {
    server.records['Shelf'] = { s1: { id: 's1', room: 'A' } };
    const book = Book.create({ title: 'Emma', shelfId: 's1' });
    await Promise.all([book.save(), book.save()]);
    const created = ['Book.create', { title: 'Emma', kind: 0, tags: [], shelfId: 's1' }];
    expect(server.calls).toEqual([created, ['Shelf.get', { id: 's1' }]]);
    expect(await books.get('new', { notRetChild: true })).toBe(book);
    expect(book.shelf?.room).toBe('A');
  });
});

describe('a stored object', () => {
  let book: Book;
  beforeEach(async () => {
    server.records['Book'] = { b: { id: 'b', title: 'Emma', kind: 0, tags: ['old'], shelfId: 's1' } };
    server.records['Shelf'] = { s1: { id: 's1', room: 'A' }, s2: { id: 's2', room: 'B' } };
    book = (await books.get('b', { notRetChild: true }))!;
    server.calls.length = 0;
  });

  it('sends only what differs from the stored record', async () => {
    book.kind = 3;
    book.kind = 0;
    await book.save();
    expect(server.calls).toEqual([]);

    book.title = 'Persuasion';
    book.printedAt = null;
    book.tags = undefined!;
    expect([book.title, book.printedAt, book.tags]).toEqual(['Persuasion', null, undefined]);
    await book.save();
    expect(server.calls).toEqual([['Book.update', { id: 'b', title: 'Persuasion', printedAt: null, tags: null }]]);
    expect(book.$fields).toEqual({});
  });

  it('keeps showing what is being saved, and what is entered meanwhile is sent next', async () => {
    book.title = 'Persuasion';
    const saved = book.save();
    expect(book.title).toBe('Persuasion');
    book.title = 'Emma';
    await saved;
    expect(book.title).toBe('Emma');
    await book.save();
    expect(server.calls.at(-1)).toEqual(['Book.update', { id: 'b', title: 'Emma' }]);
  });

  it('keeps its changes when a save fails, the newer value where there are two', async () => {
    server.before = () => Promise.reject(new Error('offline'));
    book.title = 'Persuasion';
    book.kind = 5;
    const saved = book.save();
    book.kind = 6;
    await expect(saved).rejects.toThrow('offline');
    expect(book.$fields).toEqual({ title: 'Persuasion', kind: 6 });
    await book.$reset();
    expect(book.title).toBe('Emma');
  });

  it('shows the object that its id field leads to', async () => {
    expect(book.shelf?.room).toBe('A');
    const other = await ModelRegistry.essay.get('s2');
    book.shelf = other as Shelf;
    expect([book.shelfId, book.shelf?.room]).toEqual(['s2', 'B']);
    await book.$reset();
    expect([book.shelfId, book.shelf?.room]).toEqual(['s1', 'A']);
    book.shelfId = null;
    expect(book.shelf).toBeUndefined();
    expect(new Book().shelf).toBeUndefined();
    expect((await new Book().$resolve!()).shelf).toBeNull();
  });

  it('fetches through a method only where there is an id', async () => {
    expect(await book.getOwner()).toBeNull();
    book.setOwner(new Shelf({ id: 's2' }));
    expect(await book.getOwner()).toBe('owner s2');
  });

  it('follows the changes that the server announces, in place and without losing what is being entered', async () => {
    book.title = 'Persuasion';
    server.records['Book']['b'] = { id: 'b', title: 'Emma!', kind: 7, tags: [], shelfId: 's2' };
    server.listeners.get('modelUpdated:Book:b')!();
    await vi.waitFor(() => expect(book.kind).toBe(7));
    expect([book.title, book.shelf?.room]).toEqual(['Persuasion', 'B']);
    await book.reload();
    expect(book.title).toBe('Emma!');
  });

  it.each([
    ['a later refresh', () => book.reload()],
    ['a save', () => Object.assign(book, { title: 'Persuasion' }).save()],
  ])('keeps what %s has brought when the answer to an earlier refresh comes after it', async (_, overtake) => {
    // The earlier one has the book already, and waits for the shelf.
    Object.assign(server.records['Book']['b'], { kind: 1, shelfId: 's2' });
    let answer = () => {};
    server.before = async () => {
      if (server.calls.at(-1)?.[0] === 'Shelf.get') await new Promise<void>((resolve) => (answer = resolve));
    };
    const earlier = book.reload();
    await vi.waitFor(() => expect(server.calls).toHaveLength(2));
    Object.assign(server.records['Book']['b'], { kind: 2, shelfId: 's1' });
    await overtake();
    answer();
    await earlier;
    expect([book.kind, book.shelf?.room]).toEqual([2, 'A']);
  });

  it('is no longer handed out when it is gone from the server', async () => {
    delete server.records['Book']['b'];
    await expect(book.reload()).rejects.toMatchObject({ code: -1 });
    expect(book.title).toBe('Emma');
    server.listeners.get('modelUpdated:Book:b')!();
    await vi.waitFor(async () => expect(await books.get('b')).toBeNull());
  });

  it('leaves store and server when it is destroyed', async () => {
    await book.destroy();
    expect(server.calls).toEqual([['Book.delete', { id: 'b' }]]);
    expect(books.getCached('b')).toBeUndefined();
    expect(book.title).toBeUndefined();
  });
});

describe('a store', () => {
  const fill = (count: number) => {
    for (let i = 0; i < count; i++) server.records['Shelf'][`s${i}`] = { id: `s${i}`, room: `${i}` };
  };
  const shelves = ModelRegistry.essay as unknown as ModelRemoteOld<Shelf>;
  const asked = (operation: string) => server.calls.filter(([name]) => name === operation).length;

  it('asks once for all who want an object, and again once it failed or the store was emptied', async () => {
    expect(await Promise.all([shelves.get('s0'), shelves.get('s0')])).toEqual([null, null]);
    fill(1);
    const [one, same] = await Promise.all([shelves.get('s0'), shelves.get('s0')]);
    expect(one).toBe(same);
    expect(asked('Shelf.get')).toBe(2);
    shelves.clearCache();
    expect(await shelves.get('s0')).not.toBe(one);
    expect(await shelves.get('')).toBeUndefined();
  });

  it('does not let an old lookup that fails take away what a newer one found', async () => {
    fill(1);
    let fail = () => {};
    server.before = () => new Promise((_, reject) => (fail = () => reject(new Error('cut off'))));
    const old = shelves.get('s0');
    await vi.waitFor(() => expect(asked('Shelf.get')).toBe(1));
    shelves.clearCache();
    server.before = async () => {};
    const fresh = await shelves.get('s0');
    fail();
    expect(await old).toBeNull();
    expect(await shelves.get('s0')).toBe(fresh);
  });

  it('hands out objects that refer to each other, or to themselves', async () => {
    const circle = { s0: 's1', s1: 's2', s2: 's0', self: 'self' };
    for (const [id, belowId] of Object.entries(circle)) server.records['Shelf'][id] = { id, belowId };
    const [one, two, self] = await Promise.all(['s0', 's1', 'self'].map((id) => shelves.get(id)));
    expect([one?.below, one?.below?.below?.below, self?.below]).toEqual([two, one, self]);
  });

  it('pages through what it finds', async () => {
    fill(25);
    const pager = await shelves.find({ limit: 10 });
    const state = () => [pager.offset, pager.length, pager.hasPrevPage(), pager.hasNextPage()];
    expect([pager.total, pager.totalPages, ...state()]).toEqual([25, 3, 0, 10, false, true]);
    await pager.nextPage();
    expect(await pager.nextPage()).toBe(pager);
    expect(state()).toEqual([20, 5, true, false]);
    expect(await pager.nextPage()).toBeUndefined();
    await pager.prevPage();
    expect(state()).toEqual([10, 10, true, true]);
    expect(pager.map((shelf) => shelf?.room)).not.toHaveProperty('total');

    server.before = () => Promise.reject(new Error('offline'));
    await expect(pager.nextPage()).rejects.toThrow('offline');
    expect(pager.offset).toBe(10);
    server.before = async () => {};
    expect(await shelves.all({})).toHaveLength(25);
  });

  it('fails a page whose objects were cut off, and has all of them at the next try', async () => {
    fill(6);
    const pager = await shelves.find({ limit: 3 });
    server.before = async () => {
      if (asked('Shelf.get') > 4) throw ERR.SERVER_UNAVAILABLE();
    };
    await expect(pager.nextPage()).rejects.toMatchObject({ code: ERR.SERVER_UNAVAILABLE.code });
    expect(await shelves.get('s5')).toBeNull();
    server.before = async () => {};
    expect((await pager.nextPage())?.map((shelf) => shelf?.room)).toEqual(['3', '4', '5']);
  });

  it('keeps no object whose references were cut off', async () => {
    fill(2);
    server.records['Shelf']['s0']['belowId'] = 's1';
    server.before = async () => {
      if (asked('Shelf.get') === 2) throw ERR.SERVER_UNAVAILABLE();
    };
    expect(await shelves.get('s0')).toBeNull();
    expect((await shelves.get('s0'))?.below?.room).toBe('1');
  });

  it('refuses what its entity has no operation for', async () => {
    const store = new ModelRemoteOld(Shelf, { modname: 'Shelf', funcs: [null, 'find'] });
    expect(await store.get('s0')).toBeNull();
    const refused = { code: 501, msg: '功能未实现' };
    await expect(new ModelRemoteOld(Shelf).find()).rejects.toMatchObject(refused);
    await expect(store.update(store.create())).rejects.toMatchObject(refused);
    expect(server.calls).toEqual([]);
  });
});

describe('a class with kinds', () => {
  beforeEach(() => {
    server.records['Book'] = { n: { id: 'n', title: 'Emma', kind: 1 }, x: { id: 'x', kind: 9 } };
    server.records['Novel'] = { n: { id: 'n', hero: 'Emma' } };
  });

  it('hands out objects of their kind, which offer the fields of both', async () => {
    const novel = (await books.get('n')) as unknown as Novel;
    expect(novel).toBeInstanceOf(Novel);
    expect([novel.title, novel.hero]).toEqual(['Emma', 'Emma']);
    expect(novel.$parents.book).toBe(await books.get('n', { notRetChild: true }));
    expect(Object.keys(novel.toJSON())).toEqual(['id', 'hero', 'createdAt', 'updatedAt', 'deletedAt']);
    expect(Novel.$getAllFieldNames()).toContain('shelfId');
  });

  it('fails for a kind nobody knows, and leaves its place empty in a search', async () => {
    await expect(books.get('x')).rejects.toThrow('kind');
    expect((await books.find({})).map((book) => book?.id)).toEqual(['n', undefined]);
  });

  it('saves the changes of both records in one go', async () => {
    const novel = (await novels.get('n'))!;
    novel.title = 'Persuasion';
    novel.hero = 'Anne';
    expect(novel.$parents.book.$fields).toEqual({ title: 'Persuasion' });
    server.calls.length = 0;
    await novel.save();
    expect(server.calls).toEqual([['Novel.update', { id: 'n', hero: 'Anne', title: 'Persuasion' }]]);
    expect([novel.title, novel.$parents.book.$fields]).toEqual(['Persuasion', {}]);

    server.before = () => Promise.reject(new Error('offline'));
    novel.title = 'Sanditon';
    await expect(novel.save()).rejects.toThrow('offline');
    novel.title = 'Persuasion';
    await novel.save();
  });

  it('creates both records with the values of one', async () => {
    const novel = novels.create({ hero: 'Anne', title: 'Persuasion' });
    await novel.save();
    expect(server.calls[0]).toEqual(['Novel.create', { hero: 'Anne', title: 'Persuasion', kind: 0, tags: [] }]);
    expect(novel.title).toBe('Persuasion');
  });

  it('must be declared after the table', () => {
    class Bare extends ModelObject {}
    expect(() => TableExtends(Book, 'book')(Bare as never)).toThrow('TableExtends before Table');
  });
});

it('runs operations of the entity on its server', async () => {
  const call = vi.fn(async () => 'done');
  vi.spyOn(API, 'module').mockReturnValue({ call } as never);
  expect(await new Book({ id: 'b' }).lend('Anne', 3)).toBe('done');
  await Book.inventory();
  expect(call.mock.calls).toEqual([
    ['book', 'lend', 'b', ['Anne', 3]],
    ['book', 'inventory', undefined, []],
  ]);
  await expect(new Book().burn()).rejects.toMatchObject({
    code: 403,
    message: '没有权限访问: LocalCall can not be called by RemoteModel',
  });
});

it('crosses the channel as the stored record, and pages as the ids of their objects', async () => {
  const send = (value: unknown) => JSON.parse(JSON.stringify(encode([value], () => 0)));
  const receive = async (message: object) => {
    const [value, ready] = decode(message, () => () => {});
    await ready;
    return value;
  };
  const book = new Book({ id: 'b', printedAt: new Date(0) });
  book.title = 'pending';
  const sent = send(book);
  expect(sent.arguments).toEqual([{ __class: 'API.Book', id: 'b', printedAt: { __class: 'Date', value: 0 } }]);
  const received = (await receive(sent)) as Book;
  expect(received).toBeInstanceOf(Book);
  expect([received.printedAt, received.title]).toEqual([new Date(0), undefined]);

  server.records['Shelf'] = { s1: { id: 's1', room: 'A' } };
  const answer = { __class: 'Pager', ids: ['s1', 'gone'], count: 7, model: 'essay', query: { limit: 2 } };
  const pager = (await receive({ arguments: [answer] })) as Pager<Shelf>;
  expect([pager.total, pager.hasNextPage(), pager.map((shelf) => shelf?.room)]).toEqual([7, true, ['A', undefined]]);
  expect(send(pager).arguments[0]).toMatchObject({ __class: 'Pager', ids: ['s1', null], count: 7, model: 'shelf' });
});

it('describes its tables for the servers', () => {
  expect(Book.$options).toMatchObject({ schema: 'book_trade', paranoid: true });
  expect(Book.$indexes).toEqual([{ fields: ['shelf_id'], unique: true }, { fields: ['title', 'printed_at'] }]);
  expect(Book.$fields['id']).toMatchObject({ primaryKey: true, field: 'id', type: { type: 'UUID' } });
  expect(Book.$fields['printedAt'].field).toBe('printed_at');
  const ownFields = ['id', 'title', 'kind', 'tags', 'printedAt', 'shelfId', 'ownerId'];
  expect(Book.$fieldnames).toEqual([...ownFields, 'createdAt', 'updatedAt', 'deletedAt']);
});

it('names levels on screens', () => {
  expect(enumHotelLevelToStr([5, 3])).toBe('五星/豪华、三星/舒适');
  expect(enumPlaneLevelToStr([2, 9])).toBe('经济舱、');
  expect(enumTrainLevelToStr(undefined)).toBe('');
});

it('takes the time on a form for the time at the destination', () => {
  const onForm = new Date(2024, 5, 1, 18, 0);
  expect(ConvertTimeToDeptTz(onForm, 'Europe/London').toISOString()).toBe('2024-06-01T17:00:00.000Z');
  expect(ConvertTimeToDeptTz(onForm.toISOString())).toEqual(onForm);
});
