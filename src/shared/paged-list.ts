import { latest } from './latest';
import { type LoadState } from './load-state';
import { outcomeSince } from './outcomes';

/** A page of a list, and the way to the one after it. */
export interface ListPage<T> {
  readonly items: readonly T[];
  /** Absent on the last page. After a failure it is called once more, so no page is skipped. */
  readonly next?: () => Promise<ListPage<T>>;
}

/** The event of a pull-to-refresh or an infinite scroll, which turns until it is told that the load is over. */
interface Spinner {
  readonly target: { complete(): unknown };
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
 * The operations never reject: a failure stands in `error`, and what was on screen stays.
 */
export class PagedList<T> {
  items: T[] = [];
  /** Whether any load is under way. */
  loading = false;
  /** Why the newest load failed, for `errorText`; undefined when it did not. */
  error: unknown;

  private loaded = false;
  private next?: () => Promise<ListPage<T>>;
  private failed?: () => Promise<ListPage<T>>;
  private readonly turn = latest();
  private readonly isOutdated = outcomeSince();

  constructor(private readonly first: () => Promise<ListPage<T>>) {}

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
    await this.load(this.first, (items) => (this.items = [...items]));
    spinner?.target.complete();
  }

  /**
   * For who comes back to the list: as far as it was loaded, so that nobody loses their place. What was on screen
   * before they ordered, paid or cancelled something goes at once.
   */
  refresh(): Promise<void> {
    if (this.isOutdated()) return this.restart();
    const count = this.items.length;
    const load = async () => {
      let { items, next } = await this.first();
      while (next && items.length < count) {
        const page = await next();
        items = [...items, ...page.items];
        next = page.next;
      }
      return { items, next };
    };
    return this.load(load, (items) => (this.items = [...items]));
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
    this.loaded = false;
    this.next = undefined;
    return this.reload();
  }

  /** Appends the next page. Does nothing while another load is under way. */
  async more(spinner?: Spinner): Promise<void> {
    if (this.next && !this.loading) await this.load(this.next, (items) => this.items.push(...items));
    spinner?.target.complete();
  }

  /** Repeats the load that failed. */
  retry(): Promise<void> {
    return this.failed === this.next ? this.more() : this.reload();
  }

  private async load(get: () => Promise<ListPage<T>>, show: (items: readonly T[]) => void): Promise<void> {
    this.loading = true;
    this.error = undefined;
    try {
      const newest = await this.turn(get, (page) => {
        show(page.items);
        this.next = page.next;
        this.loaded = true;
      });
      if (newest) this.loading = false;
    } catch (error) {
      console.error(error);
      this.error = error ?? new Error();
      this.failed = get;
      this.loaded = this.loading = false;
    }
  }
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
