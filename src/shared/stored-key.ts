import { asList, asRecord } from './as-record';
import { type StorageAbstract, StorageService, type WebStorage } from './storage.service';
import { Work } from './work';

/** `local` keeps a key permanently, `session` until the browser tab is closed, `global` until the app is reloaded. */
export type Store = keyof StorageService;

/**
 * When a key is removed: `device` never, `person` when another person uses the app, `company` also when the user
 * changes company.
 */
export type Life = 'device' | 'person' | 'company';

/**
 * Makes `set` throw if the phone's storage is full. For values that the next start of the app needs, such as the login.
 * Other values are then kept in memory until the app is reloaded.
 */
type Need = 'or fail';

/**
 * Declare each key once, in the feature to which it belongs:
 *
 *     export const cityHistory = storedList<City>('history_city', 'person');
 *     cityHistory.set(withRecent(cityHistory.get(), place));
 */
export interface StoredKey<T, Absent = undefined> {
  readonly name: string;
  /** Every call returns a new copy. Dates are returned as text. */
  get(): T | Absent;
  /** Null and undefined remove the key. */
  set(value: T | null | undefined): void;
  remove(): void;
}

const stores = new StorageService();

/** Holds an object as JSON. Any other stored value is read as undefined. */
export function storedRecord<T extends object>(name: string, life: Life, store?: Store, need?: Need): StoredKey<T> {
  return { ...storedJson<T>(name, life, store, need), get: () => asRecord<T>(stores[store ?? 'local'].getJSON(name)) };
}

/** Holds a list as JSON. Any other stored value is read as an empty list. */
export function storedList<T>(name: string, life: Life, store?: Store): StoredKey<T[], never> {
  return { ...storedJson<T[]>(name, life, store), get: () => asList<T>(stores[store ?? 'local'].getJSON(name)) };
}

/** Holds a value as JSON, such as a number, a flag or a text in quotes. */
export function storedJson<T>(name: string, life: Life, store: Store = 'local', need?: Need): StoredKey<T> {
  const keep = keeper(name, life, store, need);
  return {
    name,
    get: () => stores[store].get<T>(name) ?? undefined,
    set: (value) => keep((place) => place.set(name, value)),
    remove: () => stores[store].remove(name),
  };
}

/** Holds plain text, without quotes. */
export function storedText<T extends string = string>(name: string, life: Life, store: Store = 'local'): StoredKey<T> {
  const keep = keeper(name, life, store);
  const remove = () => stores[store].remove(name);
  return {
    name,
    get: () => stores[store].getJSON(name) as T | undefined,
    set: (text) => (text == null ? remove() : keep((place) => place.setJSON(name, text))),
    remove,
  };
}

/**
 * The keys to remove when the person or the company changes. This list is stored, too, because the file that declares a
 * key may not be loaded yet at that moment.
 */
const endingKeys: Record<Store, Record<string, Life>> = { global: {}, local: {}, session: {} };
const listed = 'mortal_keys';
const listOf = (store: Store) => ({
  ...asRecord<Record<string, Life>>(stores[store].getJSON(listed)),
  ...endingKeys[store],
});

function keeper(
  name: string,
  life: Life,
  store: Store,
  need?: Need,
): (write: (place: StorageAbstract) => void) => void {
  const ends = life !== 'device';
  if (ends) endingKeys[store][name] = life;
  return (write) => {
    const place = stores[store];
    // The running code was cancelled, or belongs to a former login, so its data must not be stored.
    if (ends && Work.current?.isDropped) return;
    try {
      if (ends && asRecord<Record<string, Life>>(place.getJSON(listed))?.[name] !== life) {
        place.set(listed, listOf(store));
      }
      write(place);
    } catch (error) {
      // Browsers use different names for the error of a full storage.
      if (!/quota/i.test((error as Error).name)) throw error;
      if (need) throw new Error('手机存储空间已满，请清理后重试');
      // The new value is only kept in memory. Remove the old one, because the next start of the app would read it.
      place.remove(name);
      write((place as WebStorage).overflow);
    }
  };
}

export function endKeys(end: 'person' | 'company', from = Object.keys(stores) as Store[]): void {
  for (const store of from) {
    for (const [name, life] of Object.entries(listOf(store))) {
      if (end === 'person' || life === 'company') stores[store].remove(name);
    }
  }
}
