import { asList, asRecord } from './as-record';
import { type StorageAbstract, StorageService, type WebStorage } from './storage.service';
import { Work } from './work';

/** `local` keeps for good, `session` for this run of the web view, `global` in memory until the app is loaded anew. */
export type Store = keyof StorageService;

/**
 * How long a key lives: as long as the app is on this device, until somebody else uses the app, or until the user acts
 * in another company. In the store `session`, no key outlives the run.
 */
export type Life = 'device' | 'person' | 'company';

/**
 * For what has to be there the next time, as a login: `set` fails where the phone has no room. All other keys are kept
 * in memory then, until the app is loaded anew.
 */
type Need = 'or fail';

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
export function storedRecord<T extends object>(name: string, life: Life, store?: Store, need?: Need): StoredKey<T> {
  return { ...storedJson<T>(name, life, store, need), get: () => asRecord<T>(stores[store ?? 'local'].getJSON(name)) };
}

/** A list, as JSON. Whatever else stands under the key reads as an empty one. */
export function storedList<T>(name: string, life: Life, store?: Store): StoredKey<T[], never> {
  return { ...storedJson<T[]>(name, life, store), get: () => asList<T>(stores[store ?? 'local'].getJSON(name)) };
}

/** Any other value, as JSON: a number, a flag, a text in quotes. */
export function storedJson<T>(name: string, life: Life, store: Store = 'local', need?: Need): StoredKey<T> {
  const keep = keeper(name, life, store, need);
  return {
    name,
    get: () => stores[store].get<T>(name) ?? undefined,
    set: (value) => keep((place) => place.set(name, value)),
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
    set: (text) => (text == null ? remove() : keep((place) => place.setJSON(name, text))),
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

function keeper(
  name: string,
  life: Life,
  store: Store,
  need?: Need,
): (write: (place: StorageAbstract) => void) => void {
  const isMortal = life !== 'device';
  if (isMortal) mortals[store][name] = life;
  return (write) => {
    const place = stores[store];
    // Late news of a person who has left.
    if (isMortal && Work.current?.isDropped) return;
    try {
      if (isMortal && asRecord<Record<string, Life>>(place.getJSON(listed))?.[name] !== life) {
        place.set(listed, listOf(store));
      }
      write(place);
    } catch (error) {
      // Browsers differ in its name. One that lets nobody write is another matter.
      if (!/quota/i.test((error as Error).name)) throw error;
      if (need) throw new Error('手机存储空间已满，请清理后重试');
      // Nobody takes the former value for this one the next time.
      place.remove(name);
      write((place as WebStorage).overflow);
    }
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
