import { type ComponentRef, ErrorHandler, Injectable, inject } from '@angular/core';
import { Work, type Workplace, runDetached } from '@shared/work';
import { type Leaving, type PageHooks } from './hooks';
import { type LiveStack } from './live-stack';
import { type AnyPageHandle } from './page';
import { PagePlace, type StackedPage } from './page-stack';

@Injectable({ providedIn: 'root' })
export class StackEvents {
  readonly willEnter = new Set<(page: StackedPage) => void>();
  /**
   * Called when a page, overlay or drop-down opens or closes, when the user selects a tab, and when an order has ended,
   * so the user can leave its page.
   */
  readonly changed = new Set<() => void>();
  /** Called when a new root page has replaced all pages of a stack. */
  readonly replaced = new Set<(stack: LiveStack) => void>();
  /** Called when the user goes back by title bar, key or swipe. */
  readonly userWentBack = new Set<() => void>();

  private readonly errors = inject(ErrorHandler);
  private readonly awaited = new Set<unknown>();
  private readonly line = document.createElement('div');

  report(error: unknown): void {
    this.errors.handleError(error);
  }

  tell(callbacks: Set<() => void>): void {
    for (const callback of callbacks) callback();
  }

  /**
   * If a page opens slowly, shows a line at the top of the screen, after a delay set in CSS. The line is an element,
   * because some browsers leave traces of a removed style on screen.
   */
  setAwaited(page: unknown, isAwaited: boolean): void {
    if (isAwaited) this.awaited.add(page);
    else this.awaited.delete(page);
    this.line.className = 'page-awaited';
    if (!this.awaited.size) this.line.remove();
    else if (!this.line.isConnected) (document.querySelector('ion-app') ?? document.body).append(this.line);
  }
}

const pages = new WeakMap<Element, PlacedPage>();

export function pageAround(element: Element | Document | Window): PlacedPage | undefined {
  const page = element instanceof Element ? element.closest('[data-page]') : null;
  return page ? pages.get(page) : undefined;
}

/** Events that a locked page ignores. The user can still scroll. */
const lockedEvents = ['click', 'beforeinput'];
/** Controls that still work on a locked page, because they go back. */
const waysBack = 'ion-back-button, [data-way-back]';

/** A page on a stack, from the request to open it until it is removed. */
export class PlacedPage extends PagePlace implements StackedPage, Workplace {
  /** Called when the page closes, for example to close its overlays. */
  readonly whenGone = new Set<() => void>();
  /** The latest tap on this page that is still loading another page or modal. */
  opening?: Work;
  /**
   * The taps whose order, payment or the like was sent and not refused. If the app is reloaded, a page with such taps
   * doesn't open again.
   */
  readonly sent = new Set<Work>();
  /** Absent until the page is first shown. */
  component?: ComponentRef<unknown>;
  /** The stacks of the tabs inside this page. */
  readonly inner = new Set<LiveStack>();
  /** The stack of the selected tab. */
  selected?: LiveStack;
  /** True from the moment when a link or notification leads the user away until they come back. */
  wasInterrupted = false;
  /**
   * Functions that close the drop-downs and dialogs above the page's content. The last function closes the topmost one.
   */
  private readonly layers = new Set<() => void>();
  private phase: 'hidden' | 'entering' | 'shown' = 'hidden';
  private wasShown = false;
  private hasGone = false;
  private locks = 0;
  private bonds = 0;

  constructor(
    readonly stack: LiveStack,
    readonly handle: AnyPageHandle,
    readonly params: unknown,
    private readonly news: StackEvents,
  ) {
    super();
  }

  get instance(): unknown {
    return this.component?.instance;
  }

  get element(): HTMLElement | undefined {
    return this.component?.location.nativeElement;
  }

  get index(): number {
    return this.stack.pages.indexOf(this);
  }

  get below(): StackedPage | undefined {
    return this.stack.pages[this.index - 1];
  }

  get onScreen(): boolean {
    return this.phase !== 'hidden';
  }

  get isGone(): boolean {
    return this.hasGone || !!this.stack.holder?.isGone;
  }

  /** Whether the page is open, but the user is on another tab or has followed a link or notification. */
  get isInBackground(): boolean {
    const { holder } = this.stack;
    if (this.wasInterrupted) return true;
    return !!holder && this.wasShown && (holder.selected !== this.stack || holder.isInBackground);
  }

  get layerCount(): number {
    return this.layers.size;
  }

  layOver(close: () => void): () => void {
    this.layers.add(close);
    this.news.tell(this.news.changed);
    return () => {
      this.layers.delete(close);
      this.news.tell(this.news.changed);
    };
  }

  /** Closes the topmost drop-down or dialog above the page's content. Returns false if there is none. */
  closeLayer(): boolean {
    const close = [...this.layers].at(-1);
    close?.();
    return !!close;
  }

  /** Whether the user can't leave the page yet, for example during an order. */
  get blocksLeaving(): boolean {
    return this.bonds > 0 || !!this.selected?.top?.blocksLeaving;
  }

  /** Registers the page's new element for `pageAround()`. */
  mark(): void {
    // All pages have the same tag name, so this attribute tells them apart in the browser's tools and in tests.
    this.element!.dataset['page'] = this.handle.name;
    pages.set(this.element!, this);
  }

  /** After this page has closed, the task can't change the screen any more. */
  begin<T>(task: () => T, control?: Element): T {
    return new Work(this, this, control).run(task);
  }

  /** Like `begin()`, but if the running code already belongs to a task of this page, continues that task. */
  work<T>(task: () => T): T {
    return Work.current?.from === this ? task() : this.begin(task);
  }

  /**
   * Blocks taps and input, so that the user can't change values that a running task has already read. With `binds`, the
   * user can't leave the page either. Returns a function that unlocks the page.
   */
  lock({ binds = false } = {}): () => void {
    const { element } = this;
    if (!this.locks++) for (const type of lockedEvents) element?.addEventListener(type, this.refuse, true);
    if (binds) this.bonds++;
    element?.classList.toggle('is-bound', this.bonds > 0);
    return () => {
      if (binds) this.bonds--;
      element?.classList.toggle('is-bound', this.bonds > 0);
      if (binds) this.news.tell(this.news.changed);
      if (!--this.locks) for (const type of lockedEvents) element?.removeEventListener(type, this.refuse, true);
    };
  }

  private readonly refuse = (event: Event) => {
    if (!this.bonds && (event.target as Element).closest?.(waysBack)) return;
    event.preventDefault();
    event.stopImmediatePropagation();
  };

  /** From now on, the page's running tasks can't change the screen. */
  markClosed(): void {
    if (this.hasGone) return;
    this.hasGone = true;
    for (const stack of this.inner) for (const page of stack.pages) page.markClosed();
    for (const end of this.whenGone) this.guard(end);
  }

  get asksBeforeLeaving(): boolean {
    return !!this.hooks.pageCanLeave || !!this.selected?.top?.asksBeforeLeaving;
  }

  async canEnter(): Promise<boolean> {
    return (await this.work(() => this.hooks.pageCanEnter?.())) ?? true;
  }

  async canLeave(): Promise<boolean> {
    if ((await this.selected?.top?.canLeave()) === false) return false;
    return (await this.work(() => this.hooks.pageCanLeave?.())) ?? true;
  }

  willEnter(): void {
    if (this.phase !== 'hidden' || !this.stack.onScreen) return;
    this.phase = 'entering';
    this.wasInterrupted = false;
    if (this.wasShown) void this.canEnter().catch((error) => this.news.report(error));
    this.wasShown = true;
    for (const callback of this.news.willEnter) this.guard(() => callback(this));
    this.guard(() => this.hooks.pageWillEnter?.());
    this.selected?.fill();
    this.selected?.top?.willEnter();
  }

  /** Reloads the page's data, for example if an order that had timed out was successful after all. */
  reloadData(): void {
    if (this.phase !== 'shown') return;
    void this.canEnter().catch((error) => this.news.report(error));
    this.guard(() => this.hooks.pageWillEnter?.());
  }

  didEnter(): void {
    if (this.phase !== 'entering') return;
    this.phase = 'shown';
    this.guard(() => this.hooks.pageDidEnter?.());
    this.selected?.top?.didEnter();
  }

  willLeave(how: Leaving): void {
    if (this.phase === 'hidden' && how === 'covered') return;
    for (const page of this.leftWithThis(how)) page.willLeave(how);
    this.guard(() => this.hooks.pageWillLeave?.(how));
  }

  didLeave(how: Leaving): void {
    if (this.phase === 'hidden' && how === 'covered') return;
    for (const page of this.leftWithThis(how)) page.didLeave(how);
    this.phase = 'hidden';
    this.guard(() => this.hooks.pageDidLeave?.(how));
  }

  leaveForGood(): void {
    this.didLeave('popped');
    this.destroy();
  }

  /** Also updates the page with the changes since it was covered. */
  resumeChangeDetection(): void {
    this.component?.changeDetectorRef.reattach();
    this.guard(() => runDetached(() => this.component?.changeDetectorRef.detectChanges()));
  }

  pauseChangeDetection(): void {
    this.component?.changeDetectorRef.detach();
  }

  destroy(): void {
    this.markClosed();
    this.component?.destroy();
    this.component = undefined;
  }

  /** The pages in this page's tabs that the user also leaves: all if this page closes, else only the visible one. */
  private leftWithThis(how: Leaving): readonly PlacedPage[] {
    if (how === 'popped') return [...this.inner].flatMap((stack) => [...stack.pages].reverse());
    return this.selected?.pages.slice(-1) ?? [];
  }

  private get hooks(): PageHooks {
    return (this.instance ?? {}) as PageHooks;
  }

  private guard(task: () => void): void {
    try {
      this.work(task);
    } catch (error) {
      this.news.report(error);
    }
  }
}
