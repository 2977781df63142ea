/**
 * A store of small records under fixed keys. Every value is kept as JSON text, so that a reader gets a
 * copy of its own.
 */
export abstract class StorageAbstract {
  /** The raw text under a key. */
  abstract getJSON(key: string): string | undefined;
  abstract setJSON(key: string, text: string): void;
  abstract remove(key: string): void;
  abstract clear(): void;

  /** The stored value. Other code writes some keys as plain text: a text that is not JSON comes back as it is. */
  get<T = unknown>(key: string): T | undefined {
    const text = this.getJSON(key);
    if (text === undefined) return undefined;
    try {
      return JSON.parse(text);
    } catch {
      return text as T;
    }
  }

  /** Stores the value; null or an absent value removes the key. */
  set(key: string, value: unknown): void {
    if (value === null || value === undefined) this.remove(key);
    else this.setJSON(key, JSON.stringify(value));
  }
}

export class MemStorage extends StorageAbstract {
  private mem = new Map<string, string>();

  getJSON(key: string) {
    return this.mem.get(key);
  }

  setJSON(key: string, text: string) {
    this.mem.set(key, text);
  }

  remove(key: string) {
    this.mem.delete(key);
  }

  clear() {
    this.mem = new Map();
  }
}

export class WebStorage extends StorageAbstract {
  /** What the browser has no room for. It comes before what is stored, and lasts until the app is loaded anew. */
  readonly overflow = new MemStorage();

  /** The storage is looked up at each use, so that a file that declares keys also loads where there is none. */
  constructor(private readonly find: () => Storage) {
    super();
  }

  getJSON(key: string) {
    return this.overflow.getJSON(key) ?? this.find().getItem(key) ?? undefined;
  }

  setJSON(key: string, text: string) {
    this.find().setItem(key, text);
    this.overflow.remove(key);
  }

  remove(key: string) {
    this.overflow.remove(key);
    this.find().removeItem(key);
  }

  clear() {
    this.overflow.clear();
    this.find().clear();
  }
}

/**
 * The three places where records are kept: for this run in memory, for good, and for this run of the web view. The app
 * reaches them through the keys of `stored-key.ts`.
 */
export class StorageService {
  readonly global = new MemStorage();
  readonly local = new WebStorage(() => localStorage);
  readonly session = new WebStorage(() => sessionStorage);
}
