import { LoadedRecord } from '@shared/loaded-record';
import { type LoadState } from '@shared/load-state';
import { type RouteRecord } from '../solutions';

interface OfferSource {
  best(): Promise<RouteRecord[]>;
  /** Of all offers, counted from 0. */
  page(offset: number): Promise<RouteRecord[]>;
}

const mostPages = 5;

/**
 * The offers in place of a route: at first the few best, then all of them in pages. It is no `PagedList`, as the
 * first page takes the place of the best ones and an empty page does not end it.
 */
export class Alternatives {
  /** How many pages have brought offers. */
  offset = 0;
  private more: RouteRecord[] = [];
  private readonly best = new LoadedRecord(() => this.source.best());
  /** The newest page, empty or not. */
  private readonly page = new LoadedRecord(() => this.source.page(this.offset));

  constructor(private readonly source: OfferSource) {}

  get recommendList(): RouteRecord[] {
    return this.offset ? this.more : (this.best.value ?? []);
  }

  get loading(): boolean {
    return this.page.loading;
  }

  /** Why the last step failed, for `errorText`. */
  get error(): unknown {
    return this.page.error ?? (this.offset ? undefined : this.best.error);
  }

  get hasMore(): boolean {
    return this.offset < mostPages;
  }

  get state(): LoadState {
    if (this.recommendList.length) return 'filled';
    if (this.loading) return 'loading';
    return this.error ? 'failed' : this.best.state;
  }

  getRecommend(): Promise<void> {
    return this.best.reload();
  }

  /** Does nothing while a page is under way. One that is empty or fails is asked for again. */
  async getMore(): Promise<void> {
    if (this.loading || !this.hasMore) return;
    await this.page.restart();
    const { value } = this.page;
    if (!value?.length) return;
    this.more = [...this.more, ...value];
    this.offset++;
  }

  /** Repeats the step that failed. */
  retry(): Promise<void> {
    return this.page.error ? this.getMore() : this.getRecommend();
  }
}
