import { type AnyPageHandle } from './page';

/**
 * The pages of a package (booking, pay or car). Their keys are fixed strings, because they are stored and sent to
 * servers, while production builds shorten class names.
 */
export class PageRegistry<Pages extends Record<string, AnyPageHandle>> {
  constructor(private readonly pages: Pages) {}

  get<K extends keyof Pages>(key: K): Pages[K] {
    return this.pages[key];
  }

  /** For keys that aren't known in advance, for example from a server. */
  find(key: string): AnyPageHandle | undefined {
    return Object.hasOwn(this.pages, key) ? this.pages[key] : undefined;
  }

  /** Does the same as `find()`, under the name that the car package uses. */
  getComponentByName<K extends keyof Pages>(key: K): Pages[K];
  getComponentByName(key: string): AnyPageHandle | undefined;
  getComponentByName(key: string): AnyPageHandle | undefined {
    return this.find(key);
  }
}
