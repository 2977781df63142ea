import { withTimeout, answerTimeout } from '@shared/timeouts';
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

export interface Query {
  /** Conditions by field: a value, a list of allowed values, or operators such as `{ $gte: … }`. */
  where?: Record<string, unknown>;
  /** Columns with their direction: `[['created_at', 'desc']]`. */
  order?: [column: string, direction: 'asc' | 'desc'][];
  /** Page size, 20 by default. */
  limit?: number;
  offset?: number;
  [option: string]: unknown;
}

export interface GetOptions {
  /** Returns the object as an instance of the requested class, and not of the matching subclass. */
  notRetChild?: boolean;
  [option: string]: unknown;
}

/** One page of a search. `count` is the number of matches on all pages. */
export interface Found {
  ids: string[];
  count: number;
}

/**
 * Loads objects from a server and caches them. Callers that ask for the same id share one request and get the same
 * object.
 */
export abstract class ModelCached<T extends ModelObject = ModelObject> extends ModelAbstract<T> {
  /** For each object, the number of the request whose answer it holds. Answers to earlier requests are ignored. */
  private readonly shown = new WeakMap<T, number>();
  private requests = 0;
  /** Each promise resolves when the save of its object ends or times out. */
  private readonly saves = new WeakMap<T, Promise<void>>();
  /**
   * Each key is a promise from `$cache`. Its value is a promise of the same object that doesn't wait for the referenced
   * objects.
   */
  private readonly withoutReferences = new WeakMap<object, Promise<T | null | undefined>>();
  private readonly startedAt = new WeakMap<object, number>();

  constructor(
    type: ModelClass<T>,
    /** Loaded objects and running lookups, by id. */
    protected readonly $cache: Cache<T | Promise<T | null>>,
  ) {
    super(type);
  }

  protected abstract $get(id: string, options?: GetOptions): Promise<T | null | undefined>;
  abstract $find(query: Query): Promise<Found>;

  /**
   * Null if the object doesn't exist, or if the user may not see it. Undefined for an empty id. Any other failure
   * rejects, so that a page can offer to try again.
   */
  async get(id: string | null | undefined, options?: GetOptions): Promise<T | null | undefined> {
    if (!id) return undefined;
    const object = await (this.entryOf(id) ?? this.lookUp(id, options));
    return object && !options?.notRetChild ? this.getChildClassObj(object) : object;
  }

  /**
   * Returns the object before the objects that it refers to are loaded. Use this for referenced objects: with `get`,
   * two objects that refer to each other would wait forever.
   */
  async getWithoutReferences(id: string | null | undefined): Promise<T | null> {
    if (!id) return null;
    const whole = this.get(id);
    const lookup = this.getCached(id);
    const arriving = lookup instanceof Promise && this.withoutReferences.get(lookup);
    if (!arriving) return (await whole) ?? null;
    // Ignore an error that only concerns the references, because this method doesn't wait for them.
    whole.catch(() => {});
    const object = await arriving.catch(() => whole);
    return (object && (await this.getChildClassObj(object))) ?? null;
  }

  /**
   * The cached object, or a running request for it. A request may never be answered, so callers share it for ten
   * seconds only. Later, a new request is sent.
   */
  private entryOf(id: string): T | Promise<T | null> | undefined {
    const entry = this.$cache.get(id);
    const begun = entry instanceof Promise && this.startedAt.get(entry);
    return begun && Date.now() - begun >= answerTimeout / 2 ? undefined : entry;
  }

  getCached(id: string): T | Promise<T | null> | undefined {
    return this.$cache.get(id);
  }

  /** One page of the matching objects. By default, the first. */
  find(query: Query = {}): Promise<Pager<T>> {
    return new Pager<T>(this, query).fetch();
  }

  async all(query: Query = {}): Promise<(T | null)[]> {
    return [...(await new Pager<T>(this, query).hold(await this.allIds(query)))];
  }

  /** For callers that load the objects in their own way. */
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
      // Without this wait, a second tap on a button would create the object twice.
      await underWay;
    }
    return this.change(object);
  }

  private async add(object: T): Promise<T> {
    const entered = { ...object.$fields };
    const reply = this.$update(object, valuesOf([object, ...Object.values(object.$parents)]));
    this.noteSave(object, withTimeout(reply).then(ended, ended));
    const target = await reply;
    // If a second save has already created the object, ignore this late reply.
    if (!object.$created) return object;
    object.target = target;
    object.$created = undefined;
    // Values that were entered during this save are sent with the next one.
    object.$fields = changesOf(object, entered);
    const id = idOf(object);
    if (id) {
      this.$cache.put(id, object);
      // Cached objects must have their references, so remove the object if the references can't be loaded.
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

    // Saves of the same object run one after the other, because the last one must win.
    while (this.saves.has(object)) await this.saves.get(object);
    const unsure = {};
    for (const part of parts) part.$isUnsure = unsure;
    const request = ++this.requests;
    const reply = this.$update(object, values);
    // After a failure, the server may hold the old or the new values, so load them again.
    const lookAgain = () => parts.forEach((part) => void part.$model.refresh(part));
    this.noteSave(object, withTimeout(reply).then(ended, lookAgain));

    const target = await reply;
    // If a later request was answered first, it is unclear which values the server holds, so load them again.
    if (!this.show(object, request, { target }, unsure)) lookAgain();
    else {
      parents.forEach((parent, index) =>
        applyAnswer(parent, { target: { ...parent.target, ...ofParents[index] } }, unsure),
      );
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

  /** Called by the object's `reload`. */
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

  /** Loads the object again after the server may have changed it. Unsaved changes stay. */
  async refresh(object: T): Promise<void> {
    await this.reload(object, { keepChanges: true }).catch(() => this.$cache.remove(idOf(object) ?? ''));
  }

  /** Writes the server's answer into the object, unless a later request was answered before. */
  private show(object: T, request: number, answer: Partial<ModelObject>, unsure?: object): boolean {
    if (this.isOvertaken(object, request)) return false;
    this.shown.set(object, request);
    applyAnswer(object, answer, unsure);
    return true;
  }

  private isOvertaken(object: T, request: number): boolean {
    return request < (this.shown.get(object) ?? 0);
  }

  clearCache(): void {
    this.$cache.removeAll();
  }

  /** The next `get` loads these objects again. */
  forget(isMeant: (object: T) => boolean): void {
    this.$cache.removeWhere((entry) => !(entry instanceof Promise) && isMeant(entry));
  }

  /** The object of the matching subtype, or the object itself if its class has no subtypes. */
  async getChildClassObj(object: T): Promise<T | null | undefined> {
    const { $typefield, $children, $name } = this.$class;
    if (!$typefield) return object;
    const value = (object as Record<string, unknown>)[$typefield];
    const kind = $children?.[String(value)];
    if (!kind) throw new UnknownKind(`There is no kind of ${$name} for ${$typefield} ${value}`);
    return kind.$model.get(idOf(object)) as Promise<T | null | undefined>;
  }

  /** Doesn't use the cache. Also loads the referenced objects. */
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
    // A newer lookup may have begun meanwhile. Its entry must stay in the cache.
    const settle = (object: T | null) => {
      const entry = this.$cache.get(id);
      if (object && (!entry || entry === lookup)) this.$cache.put(id, object);
      else if (entry === lookup) this.$cache.remove(id);
      return object;
    };
    this.withoutReferences.set(lookup, arriving);
    this.startedAt.set(lookup, Date.now());
    this.$cache.put(id, lookup);
    return lookup;
  }
}

const ended = () => {};

/** `unsure` is the object that `$isUnsure` held when the request was sent. Each save puts a new object there. */
function applyAnswer(object: ModelObject, answer: Partial<ModelObject>, unsure?: object): void {
  Object.assign(object, answer);
  // If another save has begun since the request for `answer`, it may still change the server's values. So keep all
  // unsaved changes, even those that `answer` already contains.
  if (object.$isUnsure !== unsure) return;
  object.$isUnsure = undefined;
  object.$fields = changesOf(object, object.target);
}

/** The unsaved changes of an object and its parents, in one record. */
function valuesOf(parts: ModelObject[]): Values {
  return Object.assign({}, ...parts.map(({ $fields }) => $fields)) as Values;
}

/** Also waits for the referenced objects. */
async function resolved<T extends ModelObject>(arriving: Promise<T | null | undefined>): Promise<T | null | undefined> {
  const object = await arriving;
  return object?.$resolve ? object.$resolve() : object;
}

/** Thrown for a record whose subtype this version of the app doesn't know. */
export class UnknownKind extends Error {}

/** Error codes for a record that doesn't exist, or that the user may not see. */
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
