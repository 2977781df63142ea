import { asList, asRecord } from './as-record';
import { StorageService } from './storage.service';
import { Work } from './work';

/** `local` keeps for good, `session` for this run of the web view, `global` in memory until the app is loaded anew. */
export type Store = keyof StorageService;

/**
 * How long a key lives: as long as the app is on this device, until somebody else uses the app, or until the user acts
 * in another company. In the store `session`, no key outlives the run.
 */
export type Life = 'device' | 'person' | 'company';

/**
 * A stored key with its life, its store, its form and its type. Declare it once, beside the feature that it belongs to:
 *
 *     export const cityHistory = storedList<Place>('history_city', 'person');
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
export function storedRecord<T extends object>(name: string, life: Life, store?: Store): StoredKey<T> {
  return { ...storedJson<T>(name, life, store), get: () => asRecord<T>(stores[store ?? 'local'].getJSON(name)) };
}

/** A list, as JSON. Whatever else stands under the key reads as an empty one. */
export function storedList<T>(name: string, life: Life, store?: Store): StoredKey<T[], never> {
  return { ...storedJson<T[]>(name, life, store), get: () => asList<T>(stores[store ?? 'local'].getJSON(name)) };
}

/** Any other value, as JSON: a number, a flag, a text in quotes. */
export function storedJson<T>(name: string, life: Life, store: Store = 'local'): StoredKey<T> {
  const keep = keeper(name, life, store);
  return {
    name,
    get: () => stores[store].get<T>(name) ?? undefined,
    set: (value) => keep(() => stores[store].set(name, value)),
    remove: () => stores[store].remove(name),
  };
}

/** A bare text, without quotes. */
export function storedText<T extends string = string>(name: string, life: Life, store: Store = 'local'): StoredKey<T> {
  const keep = keeper(name, life, store);
  const remove = () => stores[store].remove(name);
  return {
    name,
    get: () => stores[store].getJSON(name) as T | undefined,
    set: (text) => (text == null ? remove() : keep(() => stores[store].setJSON(name, text))),
    remove,
  };
}

/** The mortal keys of each store. It is stored too, because many are declared in code that a later run may not load. */
const mortals: Record<Store, Record<string, Life>> = { global: {}, local: {}, session: {} };
const listed = 'mortal_keys';
const listOf = (store: Store) => ({
  ...asRecord<Record<string, Life>>(stores[store].getJSON(listed)),
  ...mortals[store],
});

function keeper(name: string, life: Life, store: Store): (write: () => void) => void {
  if (life === 'device') return (write) => write();
  mortals[store][name] = life;
  return (write) => {
    // Late news of a person who has left.
    if (Work.current?.isDropped) return;
    if (asRecord<Record<string, Life>>(stores[store].getJSON(listed))?.[name] !== life) {
      stores[store].set(listed, listOf(store));
    }
    write();
  };
}

/** Removes all that ends with the person, or only with the company. */
export function endKeys(end: 'person' | 'company', from = Object.keys(stores) as Store[]): void {
  for (const store of from) {
    for (const [name, life] of Object.entries(listOf(store))) {
      if (end === 'person' || life === 'company') stores[store].remove(name);
    }
  }
}
