import { inject } from '@angular/core';
import { StackNews } from './placed-page';

/** The pages that are on their way onto one stack. Create it in an injection context. */
export class Openings {
  private readonly news = inject(StackNews);
  /** The pages on their way, each with the moment from which the user can give it up. */
  private readonly wishes = new Map<AbortController, number>();

  /** Whether a page on its way can be given up. */
  get canGiveUp(): boolean {
    return [...this.wishes.values()].some((from) => from <= Date.now());
  }

  /** Notes a page as being on its way. What it gives is aborted when the user gives the page up, after `grace` ms. */
  begin(grace = 0): AbortController {
    const wish = new AbortController();
    this.wishes.set(wish, grace && Date.now() + grace);
    this.news.setAwaited(wish, true);
    return wish;
  }

  end(wish: AbortController): void {
    this.wishes.delete(wish);
    this.news.setAwaited(wish, false);
  }

  giveUp(): void {
    for (const [wish, from] of this.wishes) if (from <= Date.now()) wish.abort();
  }
}
