import { latest } from '@shared/latest';
import { type ListPage, PagedList, pagerPages } from '@shared/paged-list';
import { afterPatience } from '@shared/patience';

/** Finds the items for what the user typed. What a record store or a list gives in pages goes on as the user scrolls. */
export type Find<T> = (keyword: string) => Promise<readonly (T | null)[] | ListPage<T>>;

/** What was found for the keyword that the user typed last. A search that fails leaves the list as it was. */
export class KeywordSearch<T> {
  keyword = '';
  /** For `<list-end>`, below the items. */
  list = new PagedList<T>(async () => ({ items: [] }));
  /** While the answer is awaited. */
  running = false;
  /** The newest search failed, or has had no answer for too long. */
  failed = false;
  private readonly turn = latest();
  private endWait = () => {};

  constructor(private readonly query: Find<T>) {}

  get items(): T[] {
    return this.list.items;
  }

  /** Resolves with whether the list is now that of this keyword. An empty one empties the list and asks nobody. */
  async find(keyword: string): Promise<boolean> {
    this.keyword = keyword;
    this.running = !!keyword;
    this.failed = false;
    this.endWait();
    this.endWait = afterPatience(() => this.fail());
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

/** A plain list is a page without another one after it. */
async function pagesOf<T>(found: ReturnType<Find<T>>): Promise<ListPage<T>> {
  const answer = await found.catch(() => undefined);
  return answer && 'items' in answer
    ? answer
    : pagerPages(found as Promise<unknown> as Parameters<typeof pagerPages<T>>[0]);
}
