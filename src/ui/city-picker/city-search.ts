/** The hits of a picker's search. Searches may overtake each other: hits never make room for those of an earlier one. */
export class CitySearch<C> {
  /** Nothing before the first answer. */
  hits?: C[];
  running = false;

  /** The number of the last search, and that of the one whose hits are on screen. */
  private asked = 0;
  private shown = 0;

  constructor(private readonly query: (keyword: string) => Promise<C[]>) {}

  /** A search that fails leaves the hits as they are. */
  async find(keyword: string): Promise<void> {
    const number = ++this.asked;
    this.running = true;
    try {
      const hits = await this.query(keyword);
      if (this.shown >= number) return;
      this.shown = number;
      this.hits = hits;
    } catch (error) {
      console.error(error);
    } finally {
      if (number === this.asked) this.running = false;
    }
  }
}
