import { latest } from '@shared/latest';
import { afterPatience } from '@shared/patience';

/** Finds the items for what the user typed. A page of a record store will do: records that could not be had are left out. */
export type Find<T> = (keyword: string) => Promise<readonly (T | null)[]>;

/** What was found for the keyword that the user typed last. A search that fails leaves the list as it was. */
export class KeywordSearch<T> {
  keyword = '';
  items: T[] = [];
  /** While the answer is awaited. */
  running = false;
  /** The newest search failed, or has had no answer for too long. */
  failed = false;
  private readonly turn = latest();
  private endWait = () => {};

  constructor(private readonly query: Find<T>) {}

  /** Resolves with whether the list is now that of this keyword. An empty one empties the list and asks nobody. */
  async find(keyword: string): Promise<boolean> {
    this.keyword = keyword;
    this.running = !!keyword;
    this.failed = false;
    this.endWait();
    this.endWait = afterPatience(() => this.fail());
    try {
      const newest = await this.turn(
        async () => (keyword ? this.query(keyword) : []),
        (found) => {
          this.endWait();
          this.failed = false;
          this.items = found.flatMap((item) => item ?? []);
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
