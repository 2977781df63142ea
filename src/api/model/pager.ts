import { PageWithGaps } from '@shared/page-with-gaps';
import { allSettledWithTimeout } from '@shared/timeouts';
import { LoginEnded } from '@shared/work';
import { registerClass } from '../rpc/wire';
import { type ModelCached, type Query, UnknownKind } from './model-cached';
import { idOf, type ModelObject } from './model-object';
import { ModelRegistry, type SlotName } from './registry';

/**
 * One page of a search. Contains null for an object that the server no longer has, or whose subtype the app doesn't
 * know. After any other failure, such as a timeout, the whole page fails, so that nobody adds up incomplete data. Lists
 * can show the loaded objects from the error: see `PageWithGaps`.
 */
export class Pager<T extends ModelObject = ModelObject> extends Array<T | null> {
  /** `filter`, `map` and the like return plain arrays. */
  static override get [Symbol.species]() {
    return Array;
  }

  readonly limit: number;
  /** Position of the page's first item in the search result. */
  offset: number;
  /** Number of all matching objects. */
  total = 0;
  /**
   * If the page is part of another answer, it arrives with ids only. These are the ids until the objects are loaded.
   */
  ids?: string[];
  $waitresolved?: Promise<unknown>;

  constructor(
    readonly $model: ModelCached<T>,
    readonly $query: Query,
  ) {
    super();
    this.limit = $query.limit || 20;
    this.offset = $query.offset || 0;
  }

  // Nothing in the app uses this yet.
  get perPage(): number {
    return this.limit;
  }

  /** Counted from 0. */
  get curPage(): number {
    return Math.ceil(this.offset / this.limit);
  }

  get totalPages(): number {
    return Math.ceil((this.total + this.limit) / this.limit) - 1;
  }

  async fetch(): Promise<this> {
    this.$query.offset = this.offset;
    this.$query.limit = this.limit;
    const { ids, count } = await this.$model.$find(this.$query);
    this.total = count;
    return this.hold(ids);
  }

  hasNextPage(): boolean {
    return this.curPage < this.totalPages - 1;
  }

  /** Replaces the items by those of the next page. Undefined if there is no next page. */
  async nextPage(): Promise<this | undefined> {
    const next = this.offset + this.limit;
    return next < this.total ? this.moveTo(next) : undefined;
  }

  /** Includes the items of this page. */
  async rest(): Promise<(T | null)[]> {
    const all = [...this];
    while (this.hasNextPage()) {
      await this.nextPage();
      all.push(...this);
    }
    return all;
  }

  // Nothing in the app uses this yet.
  hasPrevPage(): boolean {
    return this.curPage > 0;
  }

  // Nothing in the app uses this yet.
  async prevPage(): Promise<this | undefined> {
    return this.offset ? this.moveTo(Math.max(0, this.offset - this.limit)) : undefined;
  }

  /** Loads the objects with these ids as the items of this page. */
  async hold(ids: string[]): Promise<this> {
    const get = (id: string) =>
      this.$model.get(id, { paranoid: false }).catch((error) => {
        if (error instanceof UnknownKind) return null;
        throw error;
      });
    const answers = await allSettledWithTimeout(ids.map(get));
    const failures = answers.flatMap((answer) => (answer.status === 'rejected' ? [answer.reason] : []));
    const found = answers.map((answer) => (answer.status === 'rejected' ? undefined : (answer.value ?? null)));
    if (failures.length) {
      const isWhole = failures.length === ids.length || failures.some((reason) => reason instanceof LoginEnded);
      throw isWhole ? failures[0] : new PageWithGaps(failures[0], this, this.offset, found);
    }
    this.length = 0;
    for (const item of found) this.push(item!);
    return this;
  }

  /** If the new page can't be loaded, resets the offset, so that the next try doesn't skip a page. */
  private async moveTo(offset: number): Promise<this> {
    const from = this.offset;
    this.offset = offset;
    try {
      return await this.fetch();
    } catch (error) {
      this.offset = from;
      throw error;
    }
  }
}

registerClass(
  Pager,
  'Pager',
  (pager) => ({
    __class: 'Pager',
    ids: pager.map((item) => item && idOf(item)),
    count: pager.total,
    model: pager.$model.$name,
    query: pager.$query,
  }),
  (record) => {
    const { ids, count, model, query } = record as { ids: string[]; count: number; model: SlotName; query?: Query };
    const pager = new Pager(ModelRegistry[model], query ?? {});
    pager.total = count;
    pager.ids = ids;
    pager.$waitresolved = pager.hold(ids).then(() => (pager.ids = undefined));
    // Nobody awaits a pager inside another object, so its failure must not be reported as uncaught.
    pager.$waitresolved.catch(() => {});
    return pager;
  },
);
