import { type PlacedPage } from './placed-page';

/**
 * The thing as a page gets it: what the page does through it is the page's own work, whenever that is, and ends with
 * the page.
 */
export function lentTo<T extends object>(page: PlacedPage, thing: T): T {
  return new Proxy(thing, {
    get(target, name) {
      const member: unknown = Reflect.get(target, name, target);
      if (typeof member !== 'function') return member;
      return (...args: unknown[]) => page.work(() => member.apply(target, args));
    },
  });
}
