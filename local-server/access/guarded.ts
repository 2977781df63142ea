import { ERR } from '@api/errors';
import { isDeepStrictEqual } from 'node:util';
import { rightsOf, type Rights } from './rights';
import { type Context } from './context';
import { type Fields, type Row, type Store, type Stored } from '../core/database';
import { type Query } from '../core/query';

/**
 * Applies the access rights from `rights.ts` to a table. `get`, `all` and `found` leave out records that the caller may
 * not see. The other methods throw instead.
 */
export class Guarded<R extends object> {
  private rights: Rights;

  constructor(
    private context: Context,
    private store: Store<R>,
    entity: string,
  ) {
    this.rights = rightsOf(entity);
  }

  get(id: string | null | undefined): Row<R> | undefined {
    const row = this.stored(id);
    return row && this.sees(row) ? row : undefined;
  }

  need(id: string | null | undefined): Row<R> {
    const row = this.stored(id);
    if (!row) throw ERR.DATA_NOT_EXIST();
    if (!this.sees(row)) throw ERR.FORBIDDEN();
    return row;
  }

  needToChange(id: string | null | undefined): Row<R> {
    const row = this.need(id);
    this.checkChange(row);
    return row;
  }

  /** Ignores the query's `limit` and `offset`. */
  all({ where, order, paranoid }: Query = {}): Row<R>[] {
    return this.store.find({ where, order, paranoid }).filter((row) => this.sees(row));
  }

  /** The app's record stores expect this form: the ids of one page, and the number of all records. */
  found(query: Query = {}): { ids: string[]; count: number } {
    const offset = Number(query.offset) || 0;
    const all = this.all(query);
    return { ids: all.slice(offset, offset + (Number(query.limit) || 20)).map(({ id }) => id), count: all.length };
  }

  create(values: R): Row<R> {
    const record = { ...ownFields(values) } as Fields;
    for (const [name, value] of Object.entries(this.rights.defaults?.(this.context) ?? {})) record[name] ??= value;
    this.checkChange(record);
    return this.store.create(record as R);
  }

  /** Also checks the right to the updated record, so nobody can move a record to another owner. */
  update(id: string, changes: Partial<R>): Row<R> {
    const before = this.needToChange(id) as Fields;
    const after: Fields = { ...before, ...ownFields(changes) };
    if (this.rights.fixed?.some((name) => !isDeepStrictEqual(after[name] ?? null, before[name] ?? null))) {
      throw ERR.FORBIDDEN();
    }
    this.checkChange(after);
    return this.store.update(id, ownFields(changes));
  }

  delete(id: string): void {
    this.needToChange(id);
    if (this.rights.isPermanent) throw ERR.FORBIDDEN();
    this.store.delete(id);
  }

  private stored(id: string | null | undefined): Row<R> | undefined {
    return this.rights.showsDeleted ? this.store.getAny(id) : this.store.get(id);
  }

  private sees(row: object): boolean {
    return this.rights.sees(this.context, row as Fields);
  }

  private checkChange(row: object): void {
    if (!this.sees(row) || !this.rights.changes(this.context, row as Fields)) throw ERR.FORBIDDEN();
  }
}

/** Only the server sets the dates of creation, change and deletion. */
export function ownFields<T extends object>(values: T): T {
  const { createdAt: _c, updatedAt: _u, deletedAt: _d, ...own } = values as Partial<Stored> & T;
  return own as unknown as T;
}
