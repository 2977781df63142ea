/*
 * Keeps caches in memory under unique names. A cache that is destroyed calls back into its
 * factory, which drops the name so that `createCache` accepts it again.
 */
import { Injectable } from '@angular/core';

/** A cache in memory, without a size limit or expiry. */
export class Cache<V = unknown> {
  private readonly entries = new Map<string, V>();

  constructor(private readonly onDestroy: () => void = () => {}) {}

  get(key: string): V | undefined {
    return this.entries.get(key);
  }

  put(key: string, value: V): void {
    this.entries.set(key, value);
  }

  remove(key: string): void {
    this.entries.delete(key);
  }

  removeWhere(isWanted: (value: V) => boolean): void {
    // Deleting the current entry of a Map during the loop doesn't make the loop skip others.
    for (const [key, value] of this.entries) if (isWanted(value)) this.entries.delete(key);
  }

  removeAll(): void {
    this.entries.clear();
  }

  /** Also releases the cache's name for a new cache. */
  destroy(): void {
    this.removeAll();
    this.onDestroy();
  }
}

@Injectable({ providedIn: 'root' })
export class CacheFactory {
  private readonly caches = new Map<string, Cache>();

  createCache<V>(name: string): Cache<V> {
    if (this.exists(name)) throw new Error(`There is a cache named ${name} already`);
    const cache = new Cache<V>(() => this.caches.delete(name));
    this.caches.set(name, cache as Cache);
    return cache;
  }

  exists(name: string): boolean {
    return this.caches.has(name);
  }

  /**
   * The cast isn't checked, so ask with the same `V` that the cache was created with.
   */
  get<V>(name: string): Cache<V> | undefined {
    return this.caches.get(name) as Cache<V> | undefined;
  }

  clearAll(): void {
    // The caches stay registered, so code that holds one can keep using it.
    for (const cache of this.caches.values()) cache.removeAll();
  }
}
