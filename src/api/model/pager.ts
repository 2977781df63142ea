import { type ModelCached, type Query } from './model-cached';
import { type ModelObject } from './model-object';

/** One page of a search. An object that could not be fetched leaves null at its place. */
export class Pager<T extends ModelObject = ModelObject> extends Array<T | null> {
  /** `filter`, `map` and the like give plain lists. */
  static override get [Symbol.species]() {
    return Array;
  }

  $model!: ModelCached<T>;
  $query!: Query;
  limit!: number;
  offset!: number;
  /** Number of all objects that match. */
  total = 0;
}
