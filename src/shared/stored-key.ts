import { asList, asRecord } from './as-record';
import { StorageService } from './storage.service';

/** `local` keeps for good, `session` for this run of the web view, `global` in memory until the app is loaded anew. */
export type Store = keyof StorageService;

/**
 * A stored key with its store, its form and its type. Declare it once, beside the feature that it belongs to:
 *
 *     export const cityHistory = storedList<Place>('history_city');
 *     cityHistory.set(withRecent(cityHistory.get(), place));
 */
export interface StoredKey<T, Absent = undefined> {
  readonly name: string;
  /** Each call gives a copy of its own. Dates come back as texts. */
  get(): T | Absent;
  /** Null or nothing removes the key. */
  set(value: T | null | undefined): void;
  remove(): void;
}

const stores = new StorageService();

/** A record, as JSON. Whatever else stands under the key reads as nothing. */
export function storedRecord<T extends object>(name: string, store: Store = 'local'): StoredKey<T> {
  return { ...storedJson<T>(name, store), get: () => asRecord<T>(stores[store].getJSON(name)) };
}

/** A list, as JSON. Whatever else stands under the key reads as an empty one. */
export function storedList<T>(name: string, store: Store = 'local'): StoredKey<T[], never> {
  return { ...storedJson<T[]>(name, store), get: () => asList<T>(stores[store].getJSON(name)) };
}

/** Any other value, as JSON: a number, a flag, a text in quotes. */
export function storedJson<T>(name: string, store: Store = 'local'): StoredKey<T> {
  return {
    name,
    get: () => stores[store].get<T>(name) ?? undefined,
    set: (value) => stores[store].set(name, value),
    remove: () => stores[store].remove(name),
  };
}

/** A bare text, without quotes. */
export function storedText<T extends string = string>(name: string, store: Store = 'local'): StoredKey<T> {
  const remove = () => stores[store].remove(name);
  return {
    name,
    get: () => stores[store].getJSON(name) as T | undefined,
    set: (text) => (text == null ? remove() : stores[store].setJSON(name, text)),
    remove,
  };
}
