import { onTimeout } from '@shared/timeouts';

/**
 * Replies may arrive in another order than the searches started. The results of an earlier search never replace those
 * of a later search.
 */
export class CitySearch<C> {
  /** Undefined until the first answer arrives. */
  hits?: C[];
  running = false;
  /** Whether the latest search has failed or timed out. The hits then belong to an earlier keyword. */
  failed = false;

  /** The number of the latest search. `useIndex` is the number of the search whose hits are displayed. */
  private searchIndex = 0;
  private useIndex = 0;
  private endWait = () => {};

  constructor(private readonly query: (keyword: string) => Promise<C[]>) {}

  /** If the search fails, the previous hits stay. */
  async find(keyword: string): Promise<void> {
    const number = ++this.searchIndex;
    this.running = true;
    this.failed = false;
    this.endWait();
    this.endWait = onTimeout(() => {
      this.running = false;
      this.failed = true;
    });
    try {
      const hits = await this.query(keyword);
      if (number === this.searchIndex) this.failed = false;
      if (this.useIndex >= number) return;
      this.useIndex = number;
      this.hits = hits;
    } catch (error) {
      console.error(error);
      if (number === this.searchIndex) this.failed = true;
    } finally {
      if (number === this.searchIndex) {
        this.endWait();
        this.running = false;
      }
    }
  }
}
