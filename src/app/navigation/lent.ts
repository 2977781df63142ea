import { type PlacedPage } from './placed-page';

/** What has been lent, by what the pages got in its place. */
const originals = new WeakMap<object, object>();

/**
 * The thing as a page gets it: what the page does through it is the page's own work, whenever that is, and ends with
 * the page. A page on a tab finds what was lent to the page with the tabs, which stays when it goes.
 */
export function lentTo<T extends object>(page: PlacedPage, thing: T): T {
  const original = (originals.get(thing) as T | undefined) ?? thing;
  const lent = new Proxy(original, {
    get(target, name) {
      const member: unknown = Reflect.get(target, name, target);
      if (typeof member !== 'function') return member;
      return (...args: unknown[]) => page.work(() => member.apply(target, args));
    },
  });
  originals.set(lent, original);
  return lent;
}
