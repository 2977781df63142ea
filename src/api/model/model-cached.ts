import { inTime, patience } from '@shared/patience';
import { ERR } from '../errors';
import { type Cache } from './cache-factory';
import { ModelAbstract } from './model-abstract';
import {
  changesOf,
  type DestroyOptions,
  hasEntries,
  idOf,
  type ModelClass,
  type ModelObject,
  NONE,
  type Values,
} from './model-object';
import { Pager } from './pager';

/** What a store is asked for. */
export interface Query {
  /** Conditions by field: a value, a list of which any fits, or operators such as `{ $gte: … }`. */
  where?: Record<string, unknown>;
  /** Columns with their direction: `[['created_at', 'desc']]`. */
  order?: [column: string, direction: 'asc' | 'desc'][];
  /** Page size, 20 when there is none. */
  limit?: number;
  offset?: number;
  [option: string]: unknown;
}

export interface GetOptions {
  /** For a class with kinds: the object itself, not that of its kind. */
  notRetChild?: boolean;
  [option: string]: unknown;
}

/** A search's answer: one page of ids, and the number of all objects that match. */
export interface Found {
  ids: string[];
  count: number;
}

/**
 * A store that fetches objects and keeps them, so that all who ask for an id share one object, and one request
 * while it is under way.
 */
export abstract class ModelCached<T extends ModelObject = ModelObject> extends ModelAbstract<T> {
  /** Requests for an object's state are numbered; this holds the number of the one whose answer it shows. */
  private readonly shown = new WeakMap<T, number>();
  private requests = 0;
  /** For each save under way its end, or that of the users' patience with it. */
  private readonly saves = new WeakMap<T, Promise<void>>();
  /** For each lookup under way the object itself, which comes before what it refers to. */
  private readonly arriving = new WeakMap<object, Promise<T | null | undefined>>();
  /** When each lookup under way began. */
  private readonly begun = new WeakMap<object, number>();

  constructor(
    type: ModelClass<T>,
    /** Objects by id, or the lookups that are under way. */
    protected readonly $cache: Cache<T | Promise<T | null>>,
  ) {
    super(type);
  }

  protected abstract $get(id: string, options?: GetOptions): Promise<T | null | undefined>;
  abstract $find(query: Query): Promise<Found>;

  /**
   * The object, or null when the server says that there is none; undefined for an empty id. Whatever else goes wrong is
   * a failure, so that a page can offer to try again.
   */
  async get(id: string | null | undefined, options?: GetOptions): Promise<T | null | undefined> {
    if (!id) return undefined;
    const object = await (this.entryOf(id) ?? this.lookUp(id, options));
    return object && !options?.notRetChild ? this.getChildClassObj(object) : object;
  }

  /**
   * The object without a wait for what it refers to, which comes a little later. So do all objects that others refer
   * to: nobody waits for the superiors of their superiors, and references that lead in a circle don't wait for each other.
   */
  async getAlone(id: string | null | undefined): Promise<T | null> {
    if (!id) return null;
    const whole = this.get(id);
    const lookup = this.getCached(id);
    const arriving = lookup instanceof Promise && this.arriving.get(lookup);
    if (!arriving) return (await whole) ?? null;
    // Who asks for the object itself hears of it.
    whole.catch(() => {});
    const object = await arriving.catch(() => whole);
    return (object && (await this.getChildClassObj(object))) ?? null;
  }

  /**
   * Nobody joins those who wait in vain. Pages give up after their patience, and then offer to try again; what they
   * asked for last had less time than that.
   */
  private entryOf(id: string): T | Promise<T | null> | undefined {
    const entry = this.$cache.get(id);
    const begun = entry instanceof Promise && this.begun.get(entry);
    return begun && Date.now() - begun >= patience / 2 ? undefined : entry;
  }

  /** The object, or the lookup that is under way. */
  getCached(id: string): T | Promise<T | null> | undefined {
    return this.$cache.get(id);
  }

  /** The first page of the objects that match. */
  find(query: Query = {}): Promise<Pager<T>> {
    return new Pager<T>(this, query).fetch();
  }

  /** All objects that match. */
  async all(query: Query = {}): Promise<(T | null)[]> {
    return [...(await new Pager<T>(this, query).hold(await this.allIds(query)))];
  }

  /** The ids of all objects that match, for who asks for more about each than the object. */
  async allIds(query: Query = {}): Promise<string[]> {
    const { limit = 20 } = query;
    const page = (number: number) => this.$find({ ...query, offset: number * limit, limit });
    const first = await page(0);
    const more = Math.max(0, Math.ceil(first.count / limit) - 1);
    const others = await Promise.all(Array.from({ length: more }, (_, index) => page(index + 1)));
    return [first, ...others].flatMap(({ ids }) => ids);
  }

  async update(object: T): Promise<T> {
    while (object.$created) {
      const underWay = this.saves.get(object);
      if (!underWay) return this.add(object);
      // A second tap on a button must not create the object twice.
      await underWay;
    }
    return this.change(object);
  }

  private async add(object: T): Promise<T> {
    const entered = { ...object.$fields };
    const reply = this.$update(object, valuesOf([object, ...Object.values(object.$parents)]));
    this.noteSave(object, inTime(reply).then(ended, ended));
    const target = await reply;
    // Nobody had patience with it, and the user has saved the object anew.
    if (!object.$created) return object;
    object.target = target;
    object.$created = undefined;
    // What was entered meanwhile is sent next.
    object.$fields = changesOf(object, entered);
    const id = idOf(object);
    if (id) {
      this.$cache.put(id, object);
      // Whoever takes an object from the store finds there what it refers to.
      await object.$resolve?.().catch(() => this.$cache.remove(id));
    }
    return object;
  }

  private async change(object: T): Promise<T> {
    const parents = Object.values(object.$parents);
    const parts = [object, ...parents];
    const values = valuesOf(parts);
    if (!hasEntries(values)) return object;
    const ofParents = parents.map(({ $fields }) => $fields);
    for (const part of parts) Object.assign(part, { $fields: NONE, $isUnsure: {} });

    // One after the other, as the last one counts.
    while (this.saves.has(object)) await this.saves.get(object);
    const unsure = {};
    for (const part of parts) part.$isUnsure = unsure;
    const request = ++this.requests;
    const reply = this.$update(object, values);
    // Without an answer the server may hold either record.
    const lookAgain = () => parts.forEach((part) => void part.$model.refresh(part));
    this.noteSave(object, inTime(reply).then(ended, lookAgain));

    const target = await reply;
    // The same goes for an answer that a later one has overtaken.
    if (!this.show(object, request, { target }, unsure)) lookAgain();
    else {
      parents.forEach((parent, index) => accept(parent, { target: { ...parent.target, ...ofParents[index] } }, unsure));
    }
    return object;
  }

  private noteSave(object: T, isOver: Promise<void>): void {
    const save = isOver.then(() => void this.saves.delete(object));
    this.saves.set(object, save);
  }

  override async destroy(object: T, options?: DestroyOptions): Promise<void> {
    this.$cache.remove(idOf(object) ?? '');
    await super.destroy(object, options);
  }

  /** Fetches the object's state afresh; called by the object's `reload`. */
  async reload(object: T, options?: { keepChanges: boolean }): Promise<T> {
    const request = ++this.requests;
    const unsure = object.$isUnsure;
    const fresh = await this.getResolved(idOf(object) ?? '');
    if (fresh) {
      const { target, $resolved, $parents } = fresh;
      this.show(object, request, { target, $resolved, $parents }, unsure);
    } else if (!this.isOvertaken(object, request)) throw ERR.DATA_NOT_EXIST();
    if (!options?.keepChanges) object.$fields = NONE;
    return object;
  }

  /** The server has changed the object, or may have. What the user has entered and not yet saved stays. */
  async refresh(object: T): Promise<void> {
    // A state that is known to be old must not be handed out again.
    await this.reload(object, { keepChanges: true }).catch(() => this.$cache.remove(idOf(object) ?? ''));
  }

  /** Puts into the object what the server has answered, unless the answer to a later request is there already. */
  private show(object: T, request: number, answer: Partial<ModelObject>, unsure?: object): boolean {
    if (this.isOvertaken(object, request)) return false;
    this.shown.set(object, request);
    accept(object, answer, unsure);
    return true;
  }

  private isOvertaken(object: T, request: number): boolean {
    return request < (this.shown.get(object) ?? 0);
  }

  clearCache(): void {
    this.$cache.removeAll();
  }

  /** Makes the next requests for certain objects ask the servers. */
  forget(isMeant: (object: T) => boolean): void {
    this.$cache.removeWhere((entry) => !(entry instanceof Promise) && isMeant(entry));
  }

  /** For a class with kinds, the object of the kind that this one is of. */
  async getChildClassObj(object: T): Promise<T | null | undefined> {
    const { $typefield, $children, $name } = this.$class;
    if (!$typefield) return object;
    const value = (object as Record<string, unknown>)[$typefield];
    const kind = $children?.[String(value)];
    if (!kind) throw new UnknownKind(`There is no kind of ${$name} for ${$typefield} ${value}`);
    return kind.$model.get(idOf(object)) as Promise<T | null | undefined>;
  }

  /** Fetches an object past the cache, with all that its references lead to. */
  async getResolved(id: string, options?: GetOptions): Promise<T | null | undefined> {
    return resolved(this.$get(id, options));
  }

  private lookUp(id: string, options?: GetOptions): Promise<T | null> {
    const arriving = this.$get(id, options);
    const lookup = resolved(arriving).then(
      (object) => settle(object ?? null),
      (error) => {
        settle(null);
        if (saysNone(error)) return null;
        throw error;
      },
    );
    // The cache may have been emptied meanwhile, and even filled again.
    const settle = (object: T | null) => {
      const entry = this.$cache.get(id);
      if (object && (!entry || entry === lookup)) this.$cache.put(id, object);
      else if (entry === lookup) this.$cache.remove(id);
      return object;
    };
    this.arriving.set(lookup, arriving);
    this.begun.set(lookup, Date.now());
    this.$cache.put(id, lookup);
    return lookup;
  }
}

const ended = () => {};

/** `unsure` is what the object had when this was asked. */
function accept(object: ModelObject, answer: Partial<ModelObject>, unsure?: object): void {
  Object.assign(object, answer);
  // A save has begun since: what equals this answer may still be a change.
  if (object.$isUnsure !== unsure) return;
  object.$isUnsure = undefined;
  object.$fields = changesOf(object, object.target);
}

/** The pending changes of an object and its parents, as the server takes them. */
function valuesOf(parts: ModelObject[]): Values {
  return Object.assign({}, ...parts.map(({ $fields }) => $fields)) as Values;
}

/** The object once it has what its references lead to. */
async function resolved<T extends ModelObject>(arriving: Promise<T | null | undefined>): Promise<T | null | undefined> {
  const object = await arriving;
  return object?.$resolve ? object.$resolve() : object;
}

/** The record belongs to something that this version of the app can't show. */
export class UnknownKind extends Error {}

/** With these a server says that there is no such record, or none for the caller. */
const none = [
  ERR.DATA_NOT_EXIST,
  ERR.NOT_FOUND,
  ERR.FORBIDDEN,
  ERR.TRIP_PLAN_NOT_EXIST,
  ERR.TRIP_DETAIL_FOUND,
  ERR.COMPANY_NOT_EXIST,
  ERR.ACCOUNT_NOT_EXIST,
  ERR.USER_NOT_EXIST,
  ERR.AGENCY_NOT_EXIST,
  ERR.AGENCY_USER_NOT_EXIST,
].map(({ code }) => code);

function saysNone(error: unknown): boolean {
  return none.includes((error as { code?: number } | undefined)?.code ?? 0);
}
