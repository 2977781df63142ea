import { type PlacedPage } from './placed-page';

/** The original object behind each proxy. */
const originals = new WeakMap<object, object>();

/**
 * Wraps a service such as `PageStack` in a proxy for one page. Once this page is closed, calls through the proxy do
 * nothing.
 *
 * In a tab, `thing` is already the proxy for the page around the tabs. That page stays open, so its proxy would still
 * carry out the calls. Therefore, the original object is wrapped.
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
