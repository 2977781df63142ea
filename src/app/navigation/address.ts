import { DestroyRef, Injectable, NgZone, inject } from '@angular/core';
import { AppNavigation } from './app-navigation';
import { pageFailed } from './live-stack';
import { type OverlayKind, Overlays } from './overlays';
import { type PageToOpen, type StackedPage } from './page-stack';
import { StackNews } from './placed-page';
import { type Route, matchRoute, pathTo } from './routes';

/** Milliseconds that the page of a link may take before the app starts without it. */
const patience = 15_000;

/** What a press closes before it leaves a page. No toast: that goes by itself, and the press would seem lost. */
const inTheWay: OverlayKind[] = ['modal', 'other'];

/**
 * Keeps the fragment of the page's address and the pages on screen in step, and makes the browser's
 * back button do what the hardware back key does.
 *
 * For that the browser's history has an entry for each step that the app can go back, and each press uses one up.
 * They are made as pages open, never in answer to a press: browsers take that for a trap, and the next press
 * then skips the app.
 */
@Injectable({ providedIn: 'root' })
export class Address {
  private readonly navigation = inject(AppNavigation);
  private readonly news = inject(StackNews);
  private readonly overlays = inject(Overlays);
  private readonly zone = inject(NgZone);
  private readonly destroyed = inject(DestroyRef);

  private routes: readonly Route[] = [];
  private refused!: (path: string) => void;
  private readonly fragments = new WeakMap<StackedPage, string>();
  private shown?: StackedPage;
  /** The page below all others when `shown` came on top. */
  private root?: StackedPage;
  /** What the address is to show. It may just be on its way back to an earlier entry of the browser's history. */
  private fragment = '';
  /** Number of the entry in the browser's history that the app stands on, from 0. */
  private entry = 0;
  /** The entry that the app itself has sent the browser to, until it is there. */
  private heading?: number;
  /** Whether the user has pressed the browser's back button, and touched nothing since. */
  private isUntouched = false;

  /**
   * Opens the page that the address names, above its default history, or the last of `otherwise`, above the
   * others, when it names none or that page refuses. Follows the address from then on, and tells the path of a page
   * that refuses.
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

  /** Until its page is there the screen is empty, and has no back button: so the wait ends by itself too. */
  private async openLink(pages: readonly PageToOpen[]): Promise<boolean> {
    const { rootStack } = this.navigation;
    const timer = setTimeout(() => {
      rootStack.giveUpOpening();
      this.overlays.toast(pageFailed);
    }, patience);
    const opened = await rootStack.setPages(pages, { hasOthers: true });
    clearTimeout(timer);
    return opened;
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
      if (!this.fragments.has(page)) this.fragments.set(page, this.firstFragmentOf(page));
      this.root = this.navigation.rootStack.pages[0];
    }
    // A tab that was just selected for the first time has no page yet.
    if (page) this.fragment = this.fragments.get(page) ?? '';
    const url = location.pathname + location.search + (this.fragment && `#${this.fragment}`);

    // All this is done again on arrival.
    if (this.heading !== undefined) return;
    const { depth } = this.navigation;
    while (this.entry < depth && !this.isUntouched) history.pushState({ entry: ++this.entry }, '', url);
    history.replaceState({ entry: this.entry }, '', url);
    if (!depth && this.entry) this.goTo(0);
    // A press has not led back, as when a page asks first. The entry that it used up is still there, ahead.
    else if (depth && !this.entry) this.goTo(1);
  }

  /**
   * A page without a route keeps the address that it was opened at. A tab begins at that of the page with the tabs, as
   * does a page that comes together with these, so that a reload does not open the page from which the user came there.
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
    this.heading = entry;
    history.go(entry - this.entry);
  }

  private onPopState({ state }: PopStateEvent): void {
    const isOwn = this.heading !== undefined;
    this.heading = undefined;
    if (!state) return this.follow();
    const isPress = !isOwn && state.entry < this.entry;
    this.entry = state.entry;
    if (isPress) {
      this.isUntouched = true;
      if (!this.navigation.goBack(inTheWay)) return history.back();
    }
    this.update();
  }

  /** Somebody wrote another fragment into the address, or tapped a link to one. */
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
