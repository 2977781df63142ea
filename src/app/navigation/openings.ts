import { inject } from '@angular/core';
import { StackEvents } from './placed-page';

/** The pages that are being opened on one stack. */
export class Openings {
  private readonly news = inject(StackEvents);
  /** For each page that is being opened, the time from which the user can cancel it. */
  private readonly wishes = new Map<AbortController, number>();

  get canCancel(): boolean {
    return [...this.wishes.values()].some((from) => from <= Date.now());
  }

  /** The returned controller aborts if the user cancels the page, which is possible after `grace` ms. */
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

  cancel(): void {
    for (const [wish, from] of this.wishes) if (from <= Date.now()) wish.abort();
  }
}
