import { latest } from './latest';
import { type LoadState, type Spinner } from './load-state';
import { outcomeSince } from './outcomes';
import { Work } from './work';

/** A page of a list, and the way to the one after it. */
export interface ListPage<T> {
  readonly items: readonly T[];
  /** What would be there too, but is shown only to who asks for it, as hotels above the budget. */
  readonly keptBack?: readonly T[];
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
 *     @for (order of list.items; track order.id) { … }
 *     <page-state [state]="list.state" (retry)="list.retry()" />
 *     <list-end [list]="list" />
 *
 * The operations never reject: a failure stands in `error`, and what was on screen stays. A page without items, as a
 * filter on the device may leave it, is passed over: the list is empty only once there are no more pages.
 */
export class PagedList<T> {
  items: T[] = [];
  /** Of the pages that have come. */
  keptBack: T[] = [];
  /** Whether any load is under way. */
  loading = false;
  /** Why the newest load failed, for `errorText`; undefined when it did not. */
  error: unknown;

  private loaded = false;
  private next?: () => Promise<ListPage<T>>;
  private failed?: () => Promise<void>;
  private readonly turn = latest();
  private readonly isOutdated = outcomeSince();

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
    if (this.error) return 'failed';
    return this.loaded ? 'empty' : 'loading';
  }

  /** Starts again from the first page. The list on screen stays until the answer is there. */
  async reload(spinner?: Spinner): Promise<void> {
    await this.load(this.first);
    spinner?.target.complete();
  }

  /**
   * For who comes back to the list: as far as it was loaded, so that nobody loses their place. What was on screen
   * before they ordered, paid or cancelled something goes at once.
   */
  refresh(least = this.items.length): Promise<void> {
    return this.isOutdated() ? this.restart() : this.load(this.first, { least });
  }

  /**
   * For who comes back from one of the items: only that one is asked for again, however long the list is. After an
   * order, a payment or the like anything may stand elsewhere, so the list starts again.
   */
  async renew(isOpened: (item: T) => boolean, get: () => Promise<T | null | undefined>): Promise<void> {
    if (this.isOutdated() || !this.items.some(isOpened)) return this.restart();
    const item = await get().catch((error) => console.error(error));
    if (item) this.items = this.items.map((each) => (isOpened(each) ? item : each));
  }

  /** `reload` for a new query: the list is emptied at once, so nobody takes it for the answer. */
  restart(): Promise<void> {
    this.items = [];
    this.keptBack = [];
    this.loaded = false;
    this.next = undefined;
    return this.reload();
  }

  /** Appends the next page. Does nothing while another load is under way. */
  async more(spinner?: Spinner): Promise<void> {
    const { next } = this;
    if (next && !this.loading) await this.load(next, { appends: true });
    spinner?.target.complete();
  }

  /** Puts what was kept back below the rest. */
  showAll(): void {
    this.items.push(...this.keptBack.splice(0));
  }

  /** Repeats the load that failed. */
  retry(): Promise<void> {
    return this.failed?.() ?? this.reload();
  }

  /** Waits for further pages until there are `least` items. */
  private async load(get: () => Promise<ListPage<T>>, { appends = false, least = 1 } = {}): Promise<void> {
    this.loading = true;
    this.error = undefined;
    let rest: Promise<void> | undefined;
    try {
      await this.turn(get, (page) => {
        const { items, next } = page;
        const isEnough = items.length >= Math.max(least, 1) || !next || Work.current?.place?.isGone;
        if (isEnough) this.show(page, appends);
        else rest = this.load(async () => joined(page, await next()), { appends, least });
      });
    } catch (error) {
      console.error(error);
      this.error = error ?? new Error();
      this.failed = () => this.load(get, { appends, least });
      this.loaded = this.loading = false;
      this.options.failed?.(error);
    }
    await rest;
  }

  private show({ items, keptBack = [], next }: ListPage<T>, appends: boolean): void {
    this.items = appends ? [...this.items, ...items] : [...items];
    this.keptBack = appends ? [...this.keptBack, ...keptBack] : [...keptBack];
    this.next = next;
    this.loaded = true;
    this.loading = false;
  }
}

function joined<T>(page: ListPage<T>, following: ListPage<T>): ListPage<T> {
  return {
    items: [...page.items, ...following.items],
    keptBack: [...(page.keptBack ?? []), ...(following.keptBack ?? [])],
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
  hasNextPage(): boolean;
  nextPage(): unknown;
}

/** The pages of a pager, without the records that could not be had. `convert` may look up more for each page. */
export async function pagerPages<T, R = T>(
  pager: Pager<T>,
  convert: (items: T[]) => R[] | Promise<R[]> = (items) => items as unknown as R[],
): Promise<ListPage<R>> {
  const { offset } = pager;
  const items = await convert([...pager].filter((item) => item !== null));
  const next = async () => {
    try {
      await pager.nextPage();
      return await pagerPages(pager, convert);
    } catch (error) {
      pager.offset = offset;
      throw error;
    }
  };
  return { items, next: pager.hasNextPage() ? next : undefined };
}
