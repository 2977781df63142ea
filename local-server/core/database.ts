import { randomUUID } from 'node:crypto';
import { ERR } from '@api/errors';
import { Clock, type Step } from './clock';
import { filter, sort, type Query, type Where } from './query';
import { chinaTime } from './samples';

/** Every record has these fields. */
export interface Stored {
  id: string;
  createdAt: Date;
  updatedAt: Date;
  deletedAt: Date | null;
}

/** A record's fields, for code that knows the table only by name. */
export type Fields = Record<string, unknown>;

/** The object never changes: an update replaces it by a new one. */
export type Row<R> = Readonly<R & Stored>;

/**
 * The key under which a record names its table. Copies like `{ ...row }` keep the key, so they are sent as the same
 * entity.
 */
export const tableOf = Symbol('table');

/** The operations that the app's record stores call. */
export type StoreCall = 'get' | 'find' | 'create' | 'update' | 'delete';

interface TableOptions<R> {
  /** The remote module through which the app reads and changes this table. Absent: there is none. */
  module?: string;
  /**
   * Names that differ from the pattern `getNotice`, `getNotices`, `createNotice`. Null: the app can't call this
   * operation.
   */
  operations?: Partial<Record<StoreCall, string | null>>;
  /** Fields with objects or lists that are sent and received as JSON text. */
  jsonText?: (keyof R & string)[];
  /** Fields that callers may send, but that aren't stored. */
  dropped?: string[];
}

/** Only declares a table. `Store` contains the records. */
export class Table<R extends object> {
  constructor(
    /** The entity's name in remote calls, such as "TripPlan". */
    readonly name: string,
    readonly options: TableOptions<R> = {},
  ) {}
}

export const table = <R extends object>(...args: ConstructorParameters<typeof Table<R>>) => new Table<R>(...args);

/** The records that a table contains when the server starts. */
export class Samples<R extends object> {
  constructor(
    readonly table: Table<R>,
    readonly records: () => (R & Partial<Stored>)[],
    /** Runs when all samples exist, for example to plan later changes on the clock. */
    readonly started?: (db: Database) => void,
  ) {}
}

export const samplesOf = <R extends object>(
  table: Table<R>,
  records: () => (NoInfer<R> & Partial<Stored>)[],
  started?: (db: Database) => void,
) => new Samples<R>(table, records, started);

/** One page of a list. The app needs `query` and `total` to ask for other pages. */
export class Page<R = object> {
  constructor(
    readonly table: string,
    readonly query: Query,
    readonly rows: Row<R>[],
    readonly total: number,
  ) {}
}

interface SampleSnapshot {
  at: number;
  stores: [table: string, store: Store<object>][];
  steps: readonly Step[];
}

/** In milliseconds. `reset()` uses younger samples again, because creating samples takes as long as a short test. */
const samplesMaxAge = 30_000;

/** The records of one server, in memory. */
export class Database {
  /** Runs changes that the app hasn't requested, such as issuing a ticket. */
  readonly clock = new Clock();
  private stores = new Map<string, Store<object>>();
  /** The apps get no events while the samples are being created. */
  private isFilling = false;
  private filling?: SampleSnapshot;

  constructor(
    private tables: readonly Table<Fields>[],
    private samples: readonly Samples<Fields>[],
    private changed: (table: string, id: string) => void,
  ) {
    this.reset();
  }

  /** Restores the sample records, and the changes that are planned for them. */
  reset(): void {
    if (!this.filling || !isRecent(this.filling.at)) this.filling = this.fill();
    const { stores, steps } = this.filling;
    this.stores = new Map(stores.map(([name, store]) => [name, store.copy()]));
    this.clock.reset(steps);
  }

  private fill(): SampleSnapshot {
    const at = Date.now();
    this.clock.reset();
    this.stores.clear();
    this.isFilling = true;
    for (const { table, records } of this.samples) for (const record of records()) this.table(table).create(record);
    for (const { started } of this.samples) started?.(this);
    this.isFilling = false;
    return { at, stores: [...this.stores], steps: this.clock.planned };
  }

  table<R extends object>(definition: Table<R>): Store<R> {
    let store = this.stores.get(definition.name);
    if (!store) {
      store = new Store<object>(definition as unknown as Table<object>, (id) => {
        if (!this.isFilling) this.changed(definition.name, id);
      });
      this.stores.set(definition.name, store);
    }
    return store as unknown as Store<R>;
  }

  /** Returns an empty table if none with this name is declared. */
  named(name: string): Store<Fields> {
    return this.table(this.tables.find((each) => each.name === name) ?? table<Fields>(name));
  }
}

/** Samples have dates relative to today in China, so yesterday's samples can't be used again. */
function isRecent(at: number): boolean {
  const age = Date.now() - at;
  return age >= 0 && age < samplesMaxAge && at >= chinaTime(0).getTime();
}

export class Store<R extends object> {
  constructor(
    private definition: Table<R>,
    private changed: (id: string) => void,
    private rows = new Map<string, Row<R>>(),
  ) {}

  copy(): Store<R> {
    return new Store(this.definition, this.changed, new Map(this.rows));
  }

  get(id: string | null | undefined): Row<R> | undefined {
    const row = this.getAny(id);
    return row?.deletedAt ? undefined : row;
  }

  /** Finds deleted records, too. */
  getAny(id: string | null | undefined): Row<R> | undefined {
    return this.rows.get(id ?? '');
  }

  need(id: string | null | undefined): Row<R> {
    const row = this.get(id);
    if (!row) throw ERR.DATA_NOT_EXIST();
    return row;
  }

  find({ where, order, limit = Infinity, offset = 0, paranoid }: Query = {}): Row<R>[] {
    const rows = [...this.rows.values()].filter((row) => paranoid === false || !row.deletedAt).filter(filter(where));
    return sort(rows, order).slice(offset, offset + limit);
  }

  first(where: Where): Row<R> | undefined {
    const matches = filter(where);
    for (const row of this.rows.values()) if (!row.deletedAt && matches(row)) return row;
    return undefined;
  }

  count(where?: Where): number {
    return this.find({ where }).length;
  }

  page(query: Query = {}): Page<R> {
    const { where, order, paranoid } = query;
    const offset = Number(query.offset) || 0;
    const limit = Number(query.limit) || 20;
    const all = this.find({ where, order, paranoid });
    return new Page(this.definition.name, { ...query, limit, offset }, all.slice(offset, offset + limit), all.length);
  }

  create(values: R & Partial<Stored>): Row<R> {
    if (values.id && this.rows.has(values.id)) throw ERR.INVALID_ARGUMENT('id');
    const row = this.put(values);
    this.changed(row.id);
    return row;
  }

  update(id: string, changes: Partial<R>): Row<R> {
    const before = this.need(id);
    const { createdAt, deletedAt } = before;
    const row = this.put({ ...before, ...changes, id, createdAt, deletedAt, updatedAt: new Date() });
    this.changed(id);
    return row;
  }

  delete(id: string): void {
    this.put({ ...this.need(id), deletedAt: new Date() });
    this.changed(id);
  }

  private put(values: R & Partial<Stored>): Row<R> {
    const now = new Date();
    const copy = structuredClone(values);
    const { jsonText = [], dropped = [] } = this.definition.options;
    for (const field of jsonText) copy[field] = parsed(copy[field]);
    for (const field of dropped) delete (copy as Fields)[field];
    const row = {
      ...copy,
      id: values.id || randomUUID(),
      createdAt: values.createdAt ?? now,
      updatedAt: values.updatedAt ?? values.createdAt ?? now,
      deletedAt: values.deletedAt ?? null,
      [tableOf]: this.definition,
    };
    this.rows.set(row.id, freeze(row));
    return row;
  }
}

function parsed<T>(value: T): T {
  if (typeof value !== 'string') return value;
  try {
    return JSON.parse(value);
  } catch {
    return value;
  }
}

function freeze<T extends object>(value: T): T {
  for (const each of Object.values(value)) if (each && typeof each === 'object') freeze(each);
  return Object.freeze(value);
}
