import { type AnyPageHandle } from './page';

/**
 * The pages of a package by their keys. The keys are fixed texts: they are stored, sent and compared, and
 * must not depend on what a class is called.
 */
export class PageRegistry<K extends string = string> {
  private readonly pages: ReadonlyMap<string, AnyPageHandle>;

  constructor(pages: Readonly<Record<K, AnyPageHandle>>) {
    this.pages = new Map(Object.entries(pages));
  }

  /** Nothing when no page has that key. */
  get(key: K): AnyPageHandle;
  get(key: string): AnyPageHandle | undefined;
  get(key: string): AnyPageHandle | undefined {
    return this.pages.get(key);
  }
}
