import { type AnyPageHandle } from './page';

/**
 * The pages of a package by their keys. The keys are fixed texts: they are stored, sent and compared, and
 * must not depend on what a class is called.
 */
export class PageRegistry<Pages extends Record<string, AnyPageHandle>> {
  constructor(private readonly pages: Pages) {}

  /** The page's own handle, with the types of its parameters and its result. */
  get<K extends keyof Pages>(key: K): Pages[K] {
    return this.pages[key];
  }

  /** For a key that is only known as a text. Nothing when no page has it. */
  find(key: string): AnyPageHandle | undefined {
    return Object.hasOwn(this.pages, key) ? this.pages[key] : undefined;
  }

  /** `get` or `find`, under the name by which the packages ask. */
  getComponentByName<K extends keyof Pages>(key: K): Pages[K];
  getComponentByName(key: string): AnyPageHandle | undefined;
  getComponentByName(key: string): AnyPageHandle | undefined {
    return this.find(key);
  }
}
