import { latest } from '@shared/latest';
import { type ListPage, PagedList, pagerPages } from '@shared/paged-list';
import { onTimeout } from '@shared/timeouts';

/** Finds the items for a keyword. If the result has several pages, returns the first page. */
export type Find<T> = (keyword: string) => Promise<readonly (T | null)[] | ListPage<T>>;

/** If a search fails, the previous results stay. */
export class KeywordSearch<T> {
  keyword = '';
  /** Each search replaces this list with its results. */
  list = new PagedList<T>(async () => ({ items: [] }));
  running = false;
  /** Whether the latest search has failed or timed out. */
  failed = false;
  private readonly turn = latest();
  private endWait = () => {};

  constructor(private readonly query: Find<T>) {}

  get items(): T[] {
    return this.list.items;
  }

  /**
   * Resolves with true if `list` now has the results for this keyword. An empty keyword clears the list without a
   * request.
   */
  async find(keyword: string): Promise<boolean> {
    this.keyword = keyword;
    this.running = !!keyword;
    this.failed = false;
    this.endWait();
    this.endWait = onTimeout(() => this.fail());
    try {
      const newest = await this.turn(
        async () => {
          const list = new PagedList<T>(async () => (keyword ? pagesOf(this.query(keyword)) : { items: [] }));
          await list.reload();
          if (list.error) throw list.error;
          return list;
        },
        (list) => {
          this.endWait();
          this.failed = false;
          this.list = list;
        },
      );
      if (newest) this.running = false;
      return newest;
    } catch (error) {
      console.error(error);
      this.fail();
      return false;
    }
  }

  private fail(): void {
    this.endWait();
    this.running = false;
    this.failed = true;
  }
}

/** Also accepts a plain array, which becomes a single page. */
async function pagesOf<T>(found: ReturnType<Find<T>>): Promise<ListPage<T>> {
  const answer = await found.catch(() => undefined);
  return answer && 'items' in answer
    ? answer
    : pagerPages(found as Promise<unknown> as Parameters<typeof pagerPages<T>>[0]);
}
