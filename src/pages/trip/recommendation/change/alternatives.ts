import { LoadedRecord } from '@shared/loaded-record';
import { type LoadState } from '@shared/load-state';
import { type RouteRecord } from '../solutions';

interface OfferSource {
  best(): Promise<RouteRecord[]>;
  /** A page of all offers. The first page is 0. */
  page(offset: number): Promise<RouteRecord[]>;
}

const mostPages = 5;

/**
 * Other offers for a journey or hotel stay: first the best, then all of them in pages. Not a `PagedList`, because the
 * first page replaces the best offers, and an empty page doesn't end the list.
 */
export class Alternatives {
  /** The number of pages that had offers. */
  offset = 0;
  private more: RouteRecord[] = [];
  private readonly best = new LoadedRecord(() => this.source.best());
  /** The page that was requested last. */
  private readonly page = new LoadedRecord(() => this.source.page(this.offset));

  constructor(private readonly source: OfferSource) {}

  get recommendList(): RouteRecord[] {
    return this.offset ? this.more : (this.best.value ?? []);
  }

  get loading(): boolean {
    return this.page.loading;
  }

  /** The error of the last request, for `errorText`. */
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

  /** If a page fails or is empty, the next call requests it again. */
  async getMore(): Promise<void> {
    if (this.loading || !this.hasMore) return;
    await this.page.restart();
    const { value } = this.page;
    if (!value?.length) return;
    this.more = [...this.more, ...value];
    this.offset++;
  }

  retry(): Promise<void> {
    return this.page.error ? this.getMore() : this.getRecommend();
  }
}
