import { latest } from './latest';
import { type LoadState, type Spinner, spinFor } from './load-state';
import { Freshness } from './outcomes';
import { PageWithGaps } from './page-with-gaps';
import { afterPatience, tooLate } from './patience';
import { Work, toItsEnd } from './work';

/** A page of a list, and the way to the one after it. */
export interface ListPage<T> {
  readonly items: readonly T[];
  /** What would be there too, but is shown only to who asks for it, as hotels above the budget. */
  readonly keptBack?: readonly T[];
  /** Before which of its items, by their index, one could not be had. */
  readonly gaps?: readonly number[];
  /** Absent on the last page. After a failure it is called once more, so no page is skipped. */
  readonly next?: () => Promise<ListPage<T>>;
}

export interface PagedListOptions {
  /** Hears of the newest load's failure, for a page that also shows a toast. */
  failed?: (error: unknown) => void;
}

/**
 * What a page needs to show a list that loads as the user scrolls. Only the loading is shared; each page
 * has its own template:
 *
 *     readonly list = new PagedList(() => numberedPages((page) => this.orders.query({ page })));
 *     pageWillEnter() { void this.list.reload(); }
 *
 *     @for (order of list.items; track order.id) { <list-gap [list]="list" [before]="$index" /> … }
 *     <page-state [state]="list.state" [error]="list.error" (retry)="list.retry()" />
 *     <list-end [list]="list" />
 *
 * The operations never reject: a failure stands in `error`, and what was on screen stays, unless something was decided,
 * paid or the like since it came. A single item that can't be had is a gap, which `<list-gap>` and `<list-end>` tell of
 * in its place. A page without items, as a filter on the device may leave it, is passed over: the list is empty only once
 * there are no more pages. What has moved on to the next page meanwhile, because others came before it, stands there once.
 */
export class PagedList<T> {
  items: T[] = [];
  /** Of the pages that have come. */
  keptBack: T[] = [];
  /** Before which items, by their index, one is missing that could not be had. */
  gaps: number[] = [];
  /** Whether any load is under way. */
  loading = false;
  /** Why the newest load failed, for `errorText`; undefined when it did not. */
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

  /** For `<page-state>`. A list that has items stays filled, whatever happens to further loads. */
  get state(): LoadState {
    if (this.items.length) return 'filled';
    if (this.error || this.gaps.length) return 'failed';
    return this.loaded ? 'empty' : 'loading';
  }

  /** Starts again from the first page. The list on screen stays until the answer is there. */
  reload(spinner?: Spinner): Promise<void> {
    return spinFor(this.load(this.first), spinner);
  }

  /**
   * For who comes back to the list: as far as it was loaded, so that nobody loses their place. What was on screen
   * before they ordered, paid or cancelled something goes at once.
   */
  refresh(least = this.items.length): Promise<void> {
    return this.freshness.isLost ? this.restart() : this.update(least);
  }

  /** `refresh` for who has not been away: nothing on screen goes before the answer is there. */
  update(least = this.items.length): Promise<void> {
    return this.load(this.first, { least });
  }

  /**
   * For who comes back from one of the items: only that one is asked for again, however long the list is. After an
   * order, a payment or the like anything may stand elsewhere, so the list starts again.
   */
  async renew(isOpened: (item: T) => boolean, get: () => Promise<T | null | undefined>): Promise<void> {
    if (this.freshness.isLost || !this.items.some(isOpened)) return this.restart();
    const item = await get().catch((error) => console.error(error));
    if (item) this.items = this.items.map((each) => (isOpened(each) ? item : each));
  }

  /** An item as it stands there now, for what has come of a tap on it: the list may have come anew since. */
  current(item: T): T | undefined {
    return this.items.find((each) => idOf(each) === idOf(item));
  }

  /** `reload` for a new query: the list is emptied at once, so nobody takes it for the answer. */
  restart(): Promise<void> {
    this.forget();
    return this.reload();
  }

  /** Appends the next page. Does nothing while another load is under way. */
  async more(spinner?: Spinner): Promise<void> {
    const { next } = this;
    await spinFor(next && !this.loading ? this.load(next, { appends: true }) : Promise.resolve(), spinner);
  }

  /** Asks again for the items that could not be had. */
  fillGaps(): Promise<void> {
    return this.update(this.items.length + this.gaps.length);
  }

  /** Puts what was kept back below the rest. */
  showAll(): void {
    this.items.push(...this.keptBack.splice(0));
  }

  /** Repeats the load that failed. */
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

  /** Waits for further pages until there are `least` items. */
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
      if (!appends && this.freshness.isLost) this.forget();
      if (!isTold) this.options.failed?.(error);
    };
    this.endWait();
    this.endWait = afterPatience(() => fail(tooLate()));
    try {
      await this.turn(
        () => toItsEnd(get),
        (all) => {
          this.endWait();
          this.error = undefined;
          const before = appends ? [...this.items, ...this.keptBack] : [];
          const page = withoutKnown(all, before);
          const { items, next } = page;
          // As many as there are can have moved on. After more of them, the service answers each page alike.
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

/** The names under which services send what makes a record itself. */
const idNames = ['id', 'orderId', 'orderNo', 'hotelId'];

/** An entry without an id, as a notice with its state, has that of its first record. Nothing where there is none. */
function idOf(item: unknown, isEntry = true): unknown {
  if (!item || typeof item !== 'object') return undefined;
  const record = item as Record<string, unknown>;
  const name = idNames.find((each) => record[each]);
  if (name) return record[name];
  return isEntry ? Object.values(record).reduce((found, part) => found ?? idOf(part, false), undefined) : undefined;
}

/** Leaves out the records that are known already, or stand earlier in the page. */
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

/** One list after another. */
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
 * The pages of a service that counts them from 1, without the empty places in its lists. `goesOn` tells from a page, and the number of items so
 * far, whether to ask for another; without it the list ends with the first empty page.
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

/** What is needed of the pager that a model store's search answers. */
interface Pager<T> extends Iterable<T | null> {
  offset: number;
  /** Missing on a plain list, which some servers send in its place. */
  hasNextPage?(): boolean;
  nextPage(): Promise<Pager<T> | undefined>;
}

/**
 * The pages of a search in a model store. `convert` makes each record ready to be shown, gives nothing for one that is
 * to be left out, and hears where the page begins. What can't be had, or made ready, is a gap.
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
