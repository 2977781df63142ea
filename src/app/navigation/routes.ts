import { type AnyPageHandle } from './page';

export interface Route {
  readonly name: string;
  /** The path. A part that begins with ":" is an argument: the page gets its value as a string. */
  readonly segment: string;
  readonly page: AnyPageHandle;
  /** The pages that lie below this one if the app starts with this address. */
  readonly history?: readonly AnyPageHandle[];
  /** Arguments that stay percent-encoded, because the page decodes them itself. */
  readonly undecoded?: readonly string[];
}

export interface Destination {
  readonly route: Route;
  readonly args: Record<string, string>;
}

/** Case matters. Empty parts of the path, and a query at its end, are ignored. */
export function matchRoute(routes: readonly Route[], path: string | undefined): Destination | undefined {
  const given = partsOf((path ?? '').replace(/\?.*/s, ''));
  for (const route of routes) {
    const parts = partsOf(route.segment);
    if (parts.length !== given.length || !parts.length) continue;
    if (!parts.every((part, index) => part.startsWith(':') || part === given[index])) continue;
    const args: Record<string, string> = {};
    parts.forEach((part, index) => {
      const name = part.slice(1);
      if (part.startsWith(':')) args[name] = route.undecoded?.includes(name) ? given[index] : decodePart(given[index]);
    });
    return { route, args };
  }
  return undefined;
}

/** Undefined if the page has no route for these parameters. */
export function pathTo(routes: readonly Route[], page: AnyPageHandle, params: unknown): string | undefined {
  const given = (params ?? {}) as Record<string, unknown>;
  for (const route of routes) {
    if (route.page !== page) continue;
    const parts = partsOf(route.segment).map((part) => {
      const name = part.slice(1);
      if (!part.startsWith(':')) return part;
      const value = given[name];
      if ((typeof value !== 'string' && typeof value !== 'number') || value === '') return undefined;
      return route.undecoded?.includes(name) ? `${value}` : encodeURIComponent(value);
    });
    if (parts.every((part) => part !== undefined)) return `/${parts.join('/')}`;
  }
  return undefined;
}

function partsOf(path: string): string[] {
  return path.split('/').filter(Boolean);
}

export function decodePart(part: string): string {
  try {
    return decodeURIComponent(part);
  } catch {
    return part;
  }
}
