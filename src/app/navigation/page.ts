import { InjectionToken, type Type, inject } from '@angular/core';
import { whenIdle } from '@shared/when-idle';

/**
 * Identifies a page, with the types of its parameters and its result, without loading the page's code.
 *
 * Deep links and page keys use `name`, which is a fixed string because production builds shorten class names.
 */
export interface PageHandle<P = void, R = void> {
  readonly name: string;
  readonly load: () => Promise<Type<unknown>>;
  /** Never set. Only carries the types. */
  readonly types?: { params: P; result: R };
}

/** A handle of any page, for lists and comparisons. */
// eslint-disable-next-line @typescript-eslint/no-explicit-any
export type AnyPageHandle = PageHandle<any, any>;

/** `ParamsOf<typeof tripListPage>` includes undefined if the page can be opened without parameters. */
export type ParamsOf<H extends AnyPageHandle> = VoidAsUndefined<NonNullable<H['types']>['params']>;
type VoidAsUndefined<P> = P extends void ? undefined : P;

/** No arguments if the page has no parameters. If their type isn't known, every value is accepted. */
export type PageArgs<P> = 0 extends 1 & P
  ? [params?: unknown]
  : [P] extends [void]
    ? [params?: undefined]
    : void extends P
      ? [params?: P]
      : [params: P];

/** Undefined if two pages share a name, which can happen because each package names its own pages. */
const byName = new Map<string, AnyPageHandle | undefined>();

export function page<P = void, R = void>(name: string, load: () => Promise<Type<unknown>>): PageHandle<P, R> {
  // Keep the loaded class. Even for a loaded file, `import()` takes until the next animation frame.
  let loaded: Type<unknown> | undefined;
  const handle = { name, load: async () => (loaded ??= await load()) };
  byName.set(name, byName.has(name) ? undefined : handle);
  return handle;
}

/** Undefined if two pages share the name, or if the code that declares the handle hasn't been loaded yet. */
export const pageNamed = (name: string): AnyPageHandle | undefined => byName.get(name);

/** Loads the code of pages that the user may open next, while the browser is idle. */
export function fetchAhead(...pages: AnyPageHandle[]): void {
  for (const each of pages) whenIdle(each.load);
}

export const PAGE_PARAMS = new InjectionToken<unknown>('parameters of the page being made');

/**
 * The parameters with which a page was opened. Objects aren't copied. The page itself calls this in a field initialiser
 * or its constructor: `private readonly params = pageParams(approveDetailPage)`.
 */
export function pageParams<H extends AnyPageHandle>(_own: H): ParamsOf<H> {
  return inject(PAGE_PARAMS) as ParamsOf<H>;
}
