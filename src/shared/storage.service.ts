/** Every value is stored as text, so each reader gets its own copy. */
export abstract class StorageAbstract {
  abstract getJSON(key: string): string | undefined;
  abstract setJSON(key: string, text: string): void;
  abstract remove(key: string): void;
  abstract clear(): void;

  /** Plain text, which other code has stored, is returned unchanged. */
  get<T = unknown>(key: string): T | undefined {
    const text = this.getJSON(key);
    if (text === undefined) return undefined;
    try {
      return JSON.parse(text);
    } catch {
      return text as T;
    }
  }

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
  /** Values that did not fit into the browser's storage. They are lost when the app is reloaded. */
  readonly overflow = new MemStorage();

  /**
   * `find` is only called when a key is used, so files that declare keys can also be loaded where no storage exists.
   */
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

/** The places where `stored-key.ts` keeps its values. */
export class StorageService {
  readonly global = new MemStorage();
  readonly local = new WebStorage(() => localStorage);
  readonly session = new WebStorage(() => sessionStorage);
}
