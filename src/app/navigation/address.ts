import { DestroyRef, Injectable, NgZone, inject } from '@angular/core';
import { AppNavigation } from './app-navigation';
import { pageFailed } from './live-stack';
import { type OverlayKind, Overlays } from './overlays';
import { type PageToOpen, type StackedPage } from './page-stack';
import { StackEvents } from './placed-page';
import { type Route, matchRoute, pathTo } from './routes';

/** Milliseconds to wait for the page of a link. Then the app starts with its usual page. */
const linkTimeout = 15_000;

/** Toasts are missing here, because a press on back that only closes a toast would seem to do nothing. */
const closedByBrowserBack: OverlayKind[] = ['modal', 'other'];

/**
 * Makes the fragment (#…) of the address match the page on screen, and the browser's back button work like the hardware
 * back key.
 *
 * The browser's history has an entry for each page or dialog that the user can close.
 */
@Injectable({ providedIn: 'root' })
export class Address {
  private readonly navigation = inject(AppNavigation);
  private readonly news = inject(StackEvents);
  private readonly overlays = inject(Overlays);
  private readonly zone = inject(NgZone);
  private readonly destroyed = inject(DestroyRef);

  private routes: readonly Route[] = [];
  private refused!: (path: string) => void;
  private readonly fragments = new WeakMap<StackedPage, string>();
  private shown?: StackedPage;
  /**
   * The root stack's bottom page when the visible page last changed. A different bottom page means that all pages were
   * replaced.
   */
  private root?: StackedPage;
  /** The fragment that the address should have. The real one may differ while the browser moves through its history. */
  private fragment = '';
  /** The position in the browser's history. 0 is the entry at which the app started. */
  private entry = 0;
  /** The history entry to which the browser is moving. Undefined once the browser has arrived. */
  private targetEntry?: number;
  /**
   * True from a press on the browser's back button until the next tap. Meanwhile, the app adds no history entries:
   * browsers skip entries added without a tap, so the next press on back would leave the app.
   */
  private isUntouched = false;

  /**
   * Opens the page that the address names, above the pages of its route's `history`. If no page has this address, or
   * `pageCanEnter` refuses, opens the pages of `otherwise`, the last one on top.
   *
   * Later, opens a page whenever the user changes the fragment. If this page doesn't open, `refused` gets its path.
   */
  async start(
    routes: readonly Route[],
    otherwise: readonly PageToOpen[],
    refused: (path: string) => void = () => {},
  ): Promise<void> {
    this.routes = routes;
    this.refused = refused;
    this.entry = history.state?.entry ?? 0;
    this.fragment = location.hash.slice(1);
    history.replaceState({ entry: this.entry }, '');
    const update = () => this.update();
    this.news.changed.add(update);
    const onPopState = (event: PopStateEvent) => this.zone.run(() => this.onPopState(event));
    addEventListener('popstate', onPopState);
    const onTouch = () => (this.isUntouched = false);
    this.zone.runOutsideAngular(() => addEventListener('click', onTouch, true));
    this.destroyed.onDestroy(() => {
      this.news.changed.delete(update);
      removeEventListener('popstate', onPopState);
      removeEventListener('click', onTouch, true);
    });

    const found = matchRoute(routes, this.fragment);
    const pages = found && [
      ...(found.route.history ?? []).map((page) => ({ page })),
      { page: found.route.page, params: found.args },
    ];
    if (!pages || !(await this.openLink(pages))) await this.navigation.rootStack.setPages(otherwise);
  }

  /** While the page of a link loads, the screen is empty and has no back button, so a timeout cancels a slow page. */
  private async openLink(pages: readonly PageToOpen[]): Promise<boolean> {
    const { rootStack } = this.navigation;
    const timer = setTimeout(() => {
      rootStack.cancelOpening();
      this.overlays.toast(pageFailed);
    }, linkTimeout);
    const opened = await rootStack.setPages(pages, { hasOthers: true });
    clearTimeout(timer);
    return opened;
  }

  /**
   * Removes the fragment from the address, for example after a login. Otherwise, later pages without a route would keep
   * the fragment.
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
      if (!this.fragments.has(page)) this.fragments.set(page, this.firstFragmentOf(page));
      this.root = this.navigation.rootStack.pages[0];
    }
    // A newly selected tab has no page yet, so the fragment stays.
    if (page) this.fragment = this.fragments.get(page) ?? '';
    const url = location.pathname + location.search + (this.fragment && `#${this.fragment}`);

    // The browser is still moving through its history. `update()` runs again when the browser has arrived.
    if (this.targetEntry !== undefined) return;
    const { depth } = this.navigation;
    while (this.entry < depth && !this.isUntouched) history.pushState({ entry: ++this.entry }, '', url);
    history.replaceState({ entry: this.entry }, '', url);
    if (!depth && this.entry) this.goTo(0);
    // The user has pressed back, but no page has closed, for example because `pageCanLeave` asks a question. Send the
    // browser forward again.
    else if (depth && !this.entry) this.goTo(1);
  }

  /**
   * The path of the page's route. A page without a route usually keeps the path that is in the URL. In two cases, this
   * path belongs to a page that the user has left, so another path replaces it:
   * - The first page of a tab gets the path of the page with the tabs.
   * - A page that opens together with a new root page gets the path of that root page.
   */
  private firstFragmentOf(page: StackedPage): string {
    const pathOf = (each?: StackedPage) => each && pathTo(this.routes, each.handle, each.params);
    const { rootStack } = this.navigation;
    const beginsTab = page.index === 0 && page.stack !== rootStack;
    const comesWithRoot = page.index > 0 && !!this.root && rootStack.pages[0] !== this.root;
    const opener = beginsTab ? rootStack.top : comesWithRoot ? rootStack.pages[0] : undefined;
    return pathOf(page) ?? (opener ? (pathOf(opener) ?? '') : this.fragment);
  }

  private goTo(entry: number): void {
    this.targetEntry = entry;
    history.go(entry - this.entry);
  }

  private onPopState({ state }: PopStateEvent): void {
    const isOwn = this.targetEntry !== undefined;
    this.targetEntry = undefined;
    if (!state) return this.follow();
    const isPress = !isOwn && state.entry < this.entry;
    this.entry = state.entry;
    if (isPress) {
      this.isUntouched = true;
      if (!this.navigation.goBack(closedByBrowserBack)) return history.back();
    }
    this.update();
  }

  /** The user has edited the fragment in the address, or tapped a link with a fragment. */
  private follow(): void {
    this.entry++;
    void this.open(location.hash.slice(1));
    this.update();
  }

  private async open(path: string): Promise<void> {
    const found = matchRoute(this.routes, path);
    if (found && !(await this.navigation.openFromOutside(found.route.page, found.args))) this.refused(path);
  }
}
