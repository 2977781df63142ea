import { type PlacedPage } from './placed-page';

/** The original object behind each proxy. */
const originals = new WeakMap<object, object>();

/**
 * Wraps a service such as `PageStack` in a proxy for one page. Calls through the proxy belong to that page, so they do
 * nothing once the page is closed. In a tab, `thing` may already be the proxy of the page around the tabs. Then its
 * original is wrapped.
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
