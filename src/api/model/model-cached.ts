import { type ModelClass, type ModelObject } from './model-object';
import { type Pager } from './pager';

/** What a store is asked for. */
export interface Query {
  /** Conditions by field: a value, a list of which any fits, or operators such as `{ $gte: … }`. */
  where?: Record<string, unknown>;
  /** Columns with their direction: `[['created_at', 'desc']]`. */
  order?: [string, 'asc' | 'desc'][];
  /** Page size, 20 when there is none. */
  limit?: number;
  offset?: number;
  [option: string]: unknown;
}

export interface GetOptions {
  /** For a class with kinds: the object itself, not that of its kind. */
  notRetChild?: boolean;
}

/** The store of one entity class. */
export abstract class ModelCached<T extends ModelObject = ModelObject> {
  constructor(readonly $class: ModelClass<T>) {}

  get $name(): string {
    return this.$class.$name;
  }

  abstract readonly isLocal: boolean;

  /** A new, unsaved object with its defaults. */
  abstract create(values?: Partial<T>): T;
  /** The object, null when it can't be fetched, undefined for an empty id. */
  abstract get(id: string | null | undefined, options?: GetOptions): Promise<T | null | undefined>;
  /** The first page of the objects that match. */
  abstract find(query: Query): Promise<Pager<T>>;
  /** All objects that match, page after page. */
  abstract all(query: Query): Promise<(T | null)[]>;
  abstract update(object: T): Promise<T>;
  abstract destroy(object: T, options?: object): Promise<void>;
  abstract reload(object: T): Promise<T>;
  abstract clearCache(): void;
}
