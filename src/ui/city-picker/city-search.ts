/** The hits of a picker's search. Searches may overtake each other: hits never make room for those of an earlier one. */
export class CitySearch<C> {
  /** Nothing before the first answer. */
  hits?: C[];
  running = false;
  /** The newest search failed, so the hits say nothing about its keyword. */
  failed = false;

  /** The number of the last search, and that of the one whose hits are on screen. */
  private searchIndex = 0;
  private useIndex = 0;

  constructor(private readonly query: (keyword: string) => Promise<C[]>) {}

  /** A search that fails leaves the hits as they are. */
  async find(keyword: string): Promise<void> {
    const number = ++this.searchIndex;
    this.running = true;
    this.failed = false;
    try {
      const hits = await this.query(keyword);
      if (this.useIndex >= number) return;
      this.useIndex = number;
      this.hits = hits;
    } catch (error) {
      console.error(error);
      this.failed = number === this.searchIndex;
    } finally {
      if (number === this.searchIndex) this.running = false;
    }
  }
}
