import { type PlacedPage } from './placed-page';

/** The original object behind each proxy. */
const originals = new WeakMap<object, object>();

/**
 * Wraps a service such as `PageStack`, so that calls do nothing once the page is closed.
 *
 * In a tab, `thing` is already wrapped for the page around the tabs, which stays open longer. So this function wraps
 * the original object instead.
 */
export function bindToPage<T extends object>(page: PlacedPage, thing: T): T {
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
