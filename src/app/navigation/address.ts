import { DestroyRef, Injectable, NgZone, inject } from '@angular/core';
import { AppNavigation } from './app-navigation';
import { type PageToOpen, type StackedPage } from './page-stack';
import { StackNews } from './placed-page';
import { type Route, matchRoute, pathTo } from './routes';

/**
 * Keeps the fragment of the page's address and the pages on screen in step, and makes the browser's
 * back button do what the hardware back key does.
 *
 * For that there is one more entry in the browser's history than needed whenever there is something to
 * go back to: the browser's back button uses that entry up, and the app goes back and puts it there again.
 */
@Injectable({ providedIn: 'root' })
export class Address {
  private readonly navigation = inject(AppNavigation);
  private readonly news = inject(StackNews);
  private readonly zone = inject(NgZone);
  private readonly destroyed = inject(DestroyRef);

  private routes: readonly Route[] = [];
  private readonly fragments = new WeakMap<StackedPage, string>();
  private shown?: StackedPage;
  /** What the address is to show. It may just be on its way back to an earlier entry of the browser's history. */
  private fragment = '';
  /** Number of the entry in the browser's history that the app stands on, from 0. */
  private entry = 0;
  private steppingDown = false;

  /**
   * Opens the page that the address names, above its default history, or the last of `otherwise`, above the
   * others, when it names none or that page refuses. Follows the address from then on.
   */
  async start(routes: readonly Route[], otherwise: readonly PageToOpen[]): Promise<void> {
    this.routes = routes;
    this.entry = history.state?.entry ?? 0;
    this.fragment = location.hash.slice(1);
    history.replaceState({ entry: this.entry }, '');
    const update = () => this.update();
    this.news.changed.add(update);
    const onPopState = (event: PopStateEvent) => this.zone.run(() => this.onPopState(event));
    addEventListener('popstate', onPopState);
    this.destroyed.onDestroy(() => {
      this.news.changed.delete(update);
      removeEventListener('popstate', onPopState);
    });

    const { rootStack } = this.navigation;
    const found = matchRoute(routes, this.fragment);
    const pages = found && [
      ...(found.route.history ?? []).map((page) => ({ page })),
      { page: found.route.page, params: found.args },
    ];
    if (!pages || !(await rootStack.setPages(pages))) await rootStack.setPages(otherwise);
  }

  /**
   * Takes the link that the shown page was opened at out of the address, for pages that come after it. The browser's
   * history gets a new entry for that.
   */
  dropLink(): void {
    if (this.shown) this.fragments.set(this.shown, '');
    this.fragment = '';
    history.pushState({ entry: ++this.entry }, '', location.pathname + location.search);
  }

  private update(): void {
    const page = this.navigation.linkStack.top;
    if (page && page !== this.shown) {
      this.shown = page;
      // A page without a route keeps the address that it was opened at.
      if (!this.fragments.has(page)) {
        this.fragments.set(page, pathTo(this.routes, page.handle, page.params) ?? this.fragment);
      }
    }
    // A tab that was just selected for the first time has no page yet.
    if (page) this.fragment = this.fragments.get(page) ?? '';
    const url = location.pathname + location.search + (this.fragment && `#${this.fragment}`);

    const canGoBack = this.navigation.canGoBack();
    if (canGoBack && this.entry === 0) {
      history.pushState({ entry: ++this.entry }, '', url);
    } else {
      history.replaceState({ entry: this.entry }, '', url);
    }
    if (!canGoBack && this.entry > 0 && !this.steppingDown) {
      this.steppingDown = true;
      history.go(-this.entry);
    }
  }

  private onPopState({ state }: PopStateEvent): void {
    if (!state) return this.follow();
    const back = state.entry < this.entry;
    this.entry = state.entry;
    if (this.steppingDown) this.steppingDown = false;
    else if (back && !this.navigation.goBack()) return history.back();
    this.update();
  }

  /** Somebody wrote another fragment into the address, or tapped a link to one. */
  private follow(): void {
    this.entry++;
    const found = matchRoute(this.routes, location.hash.slice(1));
    if (found) void this.navigation.linkStack.push(found.route.page, found.args);
    this.update();
  }
}
