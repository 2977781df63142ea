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
  recommendList: RouteRecord[] = [];
  /** How many pages have brought offers. */
  offset = 0;
  loading = false;

  constructor(private readonly source: OfferSource) {}

  get hasMore(): boolean {
    return this.offset < mostPages;
  }

  get state(): LoadState {
    if (this.recommendList.length) return 'filled';
    return this.loading ? 'loading' : 'empty';
  }

  async getRecommend(): Promise<void> {
    this.recommendList = await this.source.best();
  }

  /** Does nothing while a page is under way. A failure counts as an empty page, which is asked for again. */
  async getMore(): Promise<void> {
    if (this.loading || !this.hasMore) return;
    this.loading = true;
    const page = await this.source.page(this.offset).catch(() => []);
    this.loading = false;
    this.recommendList = this.offset ? [...this.recommendList, ...page] : page;
    if (page.length) this.offset++;
  }
}
