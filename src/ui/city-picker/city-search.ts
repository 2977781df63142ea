import { afterPatience } from '@shared/patience';

/** The hits of a picker's search. Searches may overtake each other: hits never make room for those of an earlier one. */
export class CitySearch<C> {
  /** Nothing before the first answer. */
  hits?: C[];
  running = false;
  /** The newest search failed, or has had no answer for too long: the hits say nothing about its keyword. */
  failed = false;

  /** The number of the last search, and that of the one whose hits are on screen. */
  private searchIndex = 0;
  private useIndex = 0;
  private endWait = () => {};

  constructor(private readonly query: (keyword: string) => Promise<C[]>) {}

  /** A search that fails leaves the hits as they are. */
  async find(keyword: string): Promise<void> {
    const number = ++this.searchIndex;
    this.running = true;
    this.failed = false;
    this.endWait();
    this.endWait = afterPatience(() => {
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
