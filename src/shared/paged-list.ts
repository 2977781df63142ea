import { latest } from './latest';
import { type LoadState, type Spinner, spinFor } from './load-state';
import { Freshness } from './outcomes';
import { PageWithGaps } from './page-with-gaps';
import { onTimeout, timeoutError } from './timeouts';
import { Work, runToEnd } from './work';

export interface ListPage<T> {
  readonly items: readonly T[];
  /** Items that stay hidden until the user asks for them, such as hotels above the budget. */
  readonly keptBack?: readonly T[];
  /** Positions in `items` at which an item could not be loaded. */
  readonly gaps?: readonly number[];
  /** Absent on the last page. Called again after a failure, so no page is skipped. */
  readonly next?: () => Promise<ListPage<T>>;
}

export interface PagedListOptions {
  /** Called when the latest load fails, for example to show a toast. */
  failed?: (error: unknown) => void;
}

/**
 * A list that loads more pages as the user scrolls:
 *
 *     readonly list = new PagedList(() => numberedPages((page) => this.orders.query({ page })));
 *     pageWillEnter() { void this.list.reload(); }
 *
 *     @for (order of list.items; track order.id) { <list-gap [list]="list" [before]="$index" /> … }
 *     <page-state [state]="list.state" [error]="list.error" (retry)="list.retry()" />
 *     <list-end [list]="list" />
 *
 * The methods never reject. If a load fails, `error` has the reason. The old items stay on screen, unless an order, a
 * payment or the like may have outdated them.
 *
 * - An item that can't be loaded leaves a gap. `<list-gap>` and `<list-end>` show the gaps.
 * - If a page is empty, for example because of a filter, the next page is loaded at once.
 * - An item that the server sends on two pages is shown once.
 */
export class PagedList<T> {
  items: T[] = [];
  /** Items of the loaded pages that stay hidden until `showAll()`. */
  keptBack: T[] = [];
  /** Positions in `items` at which an item could not be loaded. */
  gaps: number[] = [];
  /** Also true while the list already shows items and loads more. */
  loading = false;
  /** Why the latest load failed, for `errorText`. */
  error: unknown;

  private loaded = false;
  private next?: () => Promise<ListPage<T>>;
  private failed?: () => Promise<void>;
  private readonly turn = latest();
  private readonly freshness = new Freshness();
  private endWait = () => {};

  constructor(
    private readonly first: () => Promise<ListPage<T>>,
    private readonly options: PagedListOptions = {},
  ) {}

  get hasMore(): boolean {
    return !!this.next;
  }

  /** For `<page-state>`. If a later load fails, stays `filled` while the old items are shown. */
  get state(): LoadState {
    if (this.items.length) return 'filled';
    if (this.error || this.gaps.length) return 'failed';
    return this.loaded ? 'empty' : 'loading';
  }

  /** Loads the first page again. The old items stay on screen until the answer arrives. */
  reload(spinner?: Spinner): Promise<void> {
    return spinFor(this.load(this.first), spinner);
  }

  /**
   * Call this when the user returns to the list. Loads as many items as before, so the scroll position stays. After an
   * order, a payment or a cancellation, removes the old items at once.
   */
  refresh(least = this.items.length): Promise<void> {
    return this.freshness.isStale ? this.restart() : this.update(least);
  }

  /** Like `refresh`, but the old items always stay on screen until the answer arrives. */
  update(least = this.items.length): Promise<void> {
    return this.load(this.first, { least });
  }

  /**
   * Call this when the user returns from the details of one item. Loads only this item again. After an order, a payment
   * or the like, loads the list from its first page, because other items may have changed too.
   */
  async renew(isOpened: (item: T) => boolean, get: () => Promise<T | null | undefined>): Promise<void> {
    if (this.freshness.isStale || !this.items.some(isOpened)) return this.restart();
    const item = await get().catch((error) => console.error(error));
    if (item) this.items = this.items.map((each) => (isOpened(each) ? item : each));
  }

  /**
   * If the list was loaded again after a tap on `item`, the page no longer shows the tapped object. So write the result
   * of the tap into the returned object.
   */
  current(item: T): T | undefined {
    return this.items.find((each) => idOf(each) === idOf(item));
  }

  /** Like `reload`, but empties the list at once. For a new query, because the old items would look like its result. */
  restart(): Promise<void> {
    this.forget();
    return this.reload();
  }

  /** Appends the next page. Does nothing while another load is running. */
  async more(spinner?: Spinner): Promise<void> {
    const { next } = this;
    await spinFor(next && !this.loading ? this.load(next, { appends: true }) : Promise.resolve(), spinner);
  }

  fillGaps(): Promise<void> {
    return this.update(this.items.length + this.gaps.length);
  }

  showAll(): void {
    this.items.push(...this.keptBack.splice(0));
  }

  retry(): Promise<void> {
    return this.failed?.() ?? this.reload();
  }

  private forget(): void {
    this.items = [];
    this.keptBack = [];
    this.gaps = [];
    this.loaded = false;
    this.next = undefined;
  }

  /** Loads further pages until there are `least` items. */
  private async load(
    get: () => Promise<ListPage<T>>,
    { appends = false, least = 1, isFresh = this.freshness.begin() } = {},
  ): Promise<void> {
    this.loading = true;
    this.error = undefined;
    let rest: Promise<void> | undefined;
    const fail = (error: unknown) => {
      console.error(error);
      const isTold = !this.loading;
      this.endWait();
      this.error = error ?? new Error();
      this.failed = () => this.load(get, { appends, least });
      this.loaded = this.loading = false;
      if (!appends && this.freshness.isStale) this.forget();
      if (!isTold) this.options.failed?.(error);
    };
    this.endWait();
    this.endWait = onTimeout(() => fail(timeoutError()));
    try {
      await this.turn(
        () => runToEnd(get),
        (all) => {
          this.endWait();
          this.error = undefined;
          const before = appends ? [...this.items, ...this.keptBack] : [];
          const page = withoutKnown(all, before);
          const { items, next } = page;
          // New items on the server push old ones onto the next page, so a few duplicates are normal. If there are more
          // duplicates than different items, the service ignores the page number and always sends the same page.
          const isOver = !next || all.items.length - items.length > before.length + items.length;
          if (isOver || items.length >= Math.max(least, 1) || Work.current?.place?.isGone) {
            if (!appends) isFresh();
            this.show(isOver ? { ...page, next: undefined } : page, appends);
          } else rest = this.load(async () => joined(all, await next()), { appends, least, isFresh });
        },
      );
    } catch (error) {
      fail(error);
    }
    await rest;
  }

  private show({ items, keptBack = [], gaps = [], next }: ListPage<T>, appends: boolean): void {
    this.gaps = appends ? [...this.gaps, ...gaps.map((at) => at + this.items.length)] : [...gaps];
    this.items = appends ? [...this.items, ...items] : [...items];
    this.keptBack = appends ? [...this.keptBack, ...keptBack] : [...keptBack];
    this.next = next;
    this.loaded = true;
    this.loading = false;
  }
}

/** The services send a record's id in different fields. */
const idNames = ['id', 'orderId', 'orderNo', 'hotelId'];

/**
 * Some entries only wrap a record, for example a notification together with its read state. Such an entry gets the id
 * of the record inside.
 */
function idOf(item: unknown, isEntry = true): unknown {
  if (!item || typeof item !== 'object') return undefined;
  const record = item as Record<string, unknown>;
  const name = idNames.find((each) => record[each]);
  if (name) return record[name];
  return isEntry ? Object.values(record).reduce((found, part) => found ?? idOf(part, false), undefined) : undefined;
}

/** Removes items that are in `before`, and repeated items on the page itself. */
function withoutKnown<T>(page: ListPage<T>, before: readonly T[]): ListPage<T> {
  const known = new Set(before.map((item) => idOf(item)));
  const isNew = (item: T) => {
    const id = idOf(item);
    return id === undefined || (!known.has(id) && !!known.add(id));
  };
  const stays = page.items.map(isNew);
  return {
    ...page,
    items: page.items.filter((_, at) => stays[at]),
    keptBack: page.keptBack?.filter(isNew),
    gaps: page.gaps?.map((at) => stays.slice(0, at).filter(Boolean).length),
  };
}

/** Joins two lists: the second begins after the last page of the first. */
export function followedBy<T>(page: ListPage<T>, after: ListPage<T>): ListPage<T> {
  const { next } = page;
  return next ? { ...page, next: async () => followedBy(await next(), after) } : joined(page, after);
}

function joined<T>(page: ListPage<T>, following: ListPage<T>): ListPage<T> {
  return {
    items: [...page.items, ...following.items],
    keptBack: [...(page.keptBack ?? []), ...(following.keptBack ?? [])],
    gaps: [...(page.gaps ?? []), ...(following.gaps ?? []).map((at) => at + page.items.length)],
    next: following.next,
  };
}

/**
 * For a service that counts its pages from 1. Removes null items. `goesOn` gets the latest page and the number of items
 * so far, and returns whether there is another page. By default, the list ends at the first empty page.
 */
export function numberedPages<T>(
  load: (page: number) => Promise<readonly T[]>,
  goesOn: (items: readonly T[], count: number) => boolean = (items) => items.length > 0,
): Promise<ListPage<T>> {
  const get = async (page: number, before: number): Promise<ListPage<T>> => {
    const items = await load(page);
    const count = before + items.length;
    return {
      items: items.filter((item) => item != null),
      next: goesOn(items, count) ? () => get(page + 1, count) : undefined,
    };
  };
  return get(1, 0);
}

/** One page of search results, such as those of `models.notice.find(…)`. */
interface Pager<T> extends Iterable<T | null> {
  offset: number;
  /** Undefined on a plain list, which some servers send instead of a pager. */
  hasNextPage?(): boolean;
  nextPage(): Promise<Pager<T> | undefined>;
}

/**
 * Converts search results, such as those of `models.notice.find(…)`, for a `PagedList`. `convert` prepares a record for
 * display, or returns undefined to leave the record out. `offset` is the position of the page's first record. A record
 * that can't be loaded or converted leaves a gap.
 */
export async function pagerPages<T, R = T>(
  search: Promise<Pager<T> | undefined>,
  convert: (record: T, offset: number) => R | undefined | Promise<R | undefined> = (record) => record as unknown as R,
): Promise<ListPage<R>> {
  const page = await search.then(
    (pager) => pager && { pager, offset: pager.offset, found: [...pager] },
    (error: PageWithGaps<Pager<T>>) => {
      if (error instanceof PageWithGaps) return error;
      throw error;
    },
  );
  if (!page) return { items: [] };
  const { pager, offset } = page;
  pager.offset = offset;
  const made = await Promise.allSettled(
    (page.found as (T | null | undefined)[]).map(async (record) => {
      if (record === undefined) throw page;
      return record === null ? undefined : convert(record, offset);
    }),
  );

  const items: R[] = [];
  const gaps: number[] = [];
  for (const each of made) {
    if (each.status === 'rejected') gaps.push(items.length);
    else if (each.value !== undefined) items.push(each.value);
  }
  const failure = made.find((each) => each.status === 'rejected')?.reason;
  if (failure) console.error(failure);
  if (gaps.length && gaps.length === made.length) throw failure;
  const next = () => {
    pager.offset = offset;
    return pagerPages(pager.nextPage(), convert);
  };
  return { items, gaps, next: pager.hasNextPage?.() ? next : undefined };
}
