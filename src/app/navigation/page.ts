import { InjectionToken, type Type, inject } from '@angular/core';
import { whenIdle } from '@shared/when-idle';

/**
 * Names a page, with the parameters it takes and the result it gives, without loading it.
 *
 * The name is a fixed text: deep links, page keys and comparisons use it, and it survives the
 * shortening of class names in production builds.
 */
export interface PageHandle<P = void, R = void> {
  readonly name: string;
  readonly load: () => Promise<Type<unknown>>;
  /** Never present; keeps the types of parameters and result with the handle. */
  readonly types?: { params: P; result: R };
}

/** A handle whose parameters do not matter, for lists and comparisons. */
// eslint-disable-next-line @typescript-eslint/no-explicit-any
export type AnyPageHandle = PageHandle<any, any>;

/** What a page gets: `ParamsOf<typeof tripListPage>`. Includes undefined where it can be opened without parameters. */
export type ParamsOf<H extends AnyPageHandle> = VoidAsUndefined<NonNullable<H['types']>['params']>;
type VoidAsUndefined<P> = P extends void ? undefined : P;

/** The arguments with which a page is opened: none where the page takes no parameters, whatever there is where nobody knows. */
export type PageArgs<P> = 0 extends 1 & P
  ? [params?: unknown]
  : [P] extends [void]
    ? [params?: undefined]
    : void extends P
      ? [params?: P]
      : [params: P];

/** Nothing where two pages have the name: each package has pages of its own. */
const byName = new Map<string, AnyPageHandle | undefined>();

export function page<P = void, R = void>(name: string, load: () => Promise<Type<unknown>>): PageHandle<P, R> {
  // Even of code that is there, `import()` lets a frame pass before it answers.
  let loaded: Type<unknown> | undefined;
  const handle = { name, load: async () => (loaded ??= await load()) };
  byName.set(name, byName.has(name) ? undefined : handle);
  return handle;
}

/** The page of that name, if its feature is known by now. */
export const pageNamed = (name: string): AnyPageHandle | undefined => byName.get(name);

/** Has the code of pages that are one tap away come while the user is looking at this one. */
export function fetchAhead(...pages: AnyPageHandle[]): void {
  for (const each of pages) whenIdle(each.load);
}

export const PAGE_PARAMS = new InjectionToken<unknown>('parameters of the page being made');

/**
 * The parameters of this page, by reference, as its handle describes them. Call it in a field initialiser or the
 * constructor of a page: `private readonly params = pageParams(approveDetailPage)`.
 */
export function pageParams<H extends AnyPageHandle>(_own: H): ParamsOf<H> {
  return inject(PAGE_PARAMS) as ParamsOf<H>;
}
