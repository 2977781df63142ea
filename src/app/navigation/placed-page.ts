import { type ComponentRef, ErrorHandler, Injectable, inject } from '@angular/core';
import { Work, type Workplace, apart } from '@shared/work';
import { type Leaving, type PageHooks } from './hooks';
import { type LiveStack } from './live-stack';
import { type AnyPageHandle } from './page';
import { PagePlace, type StackedPage } from './page-stack';

/** Tells who asks what happens on all stacks. */
@Injectable({ providedIn: 'root' })
export class StackNews {
  readonly willEnter = new Set<(page: StackedPage) => void>();
  /** Another page is on top somewhere, an overlay came or went, or a page may be left again. */
  readonly changed = new Set<() => void>();
  /** All pages of a stack have gone, for a new root. */
  readonly replaced = new Set<(stack: LiveStack) => void>();
  /** By the title bar, the key or a swipe. */
  readonly userWentBack = new Set<() => void>();

  private readonly errors = inject(ErrorHandler);
  private readonly awaited = new Set<unknown>();
  private readonly line = document.createElement('div');

  /** For errors that must not hold up the pages. */
  report(error: unknown): void {
    this.errors.handleError(error);
  }

  tell(callbacks: Set<() => void>): void {
    for (const callback of callbacks) callback();
  }

  /**
   * While any page is on its way, and that takes long, a line runs along the top of the screen. It is an element that
   * goes: some browsers leave a piece of a mere style behind.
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

/** The page that a part of the screen stands on. */
export function pageAround(element: Element | Document | Window): PlacedPage | undefined {
  const page = element instanceof Element ? element.closest('[data-page]') : null;
  return page ? pages.get(page) : undefined;
}

/** By these a page takes choices. It can be scrolled while it is locked. */
const lockedEvents = ['click', 'beforeinput'];
/** What the user may still do on a page whose work goes on. */
const waysBack = 'ion-back-button, [data-way-back]';

/** A page on a stack, from the moment it is asked for until it is gone. */
export class PlacedPage extends PagePlace implements StackedPage, Workplace {
  /** Hears when the page is left for good: what belongs to it goes with it. */
  readonly whenGone = new Set<() => void>();
  /** The tap that is on its way to opening something. */
  opening?: Work;
  /** What on it has ordered, paid or the like, or may have: nothing that was refused. */
  readonly sent = new Set<Work>();
  /** Absent until the page is first shown. */
  component?: ComponentRef<unknown>;
  /** The stacks inside this page: those of its tabs. */
  readonly inner = new Set<LiveStack>();
  /** The stack of the selected tab. */
  selected?: LiveStack;
  /** Whether the user has turned from it to something from outside, and not come back yet. */
  wasInterrupted = false;
  /** The ends of what it has laid over its content, the topmost last. */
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
    private readonly news: StackNews,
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

  /** Whether the user has turned to another tab since it was shown, or to something from outside. */
  get isAside(): boolean {
    const { holder } = this.stack;
    if (this.wasInterrupted) return true;
    return !!holder && this.wasShown && (holder.selected !== this.stack || holder.isAside);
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

  /** Closes the topmost of what lies over the content, if there is any. */
  closeLayer(): boolean {
    const close = [...this.layers].at(-1);
    close?.();
    return !!close;
  }

  /** Whether it does something that the user has to wait for, also who would rather leave. */
  get isBound(): boolean {
    return this.bonds > 0 || !!this.selected?.top?.isBound;
  }

  /** Makes the page's element known, which is just made. */
  mark(): void {
    // Pages have no tag of their own: this tells them apart in the browser's tools and in tests.
    this.element!.dataset['page'] = this.handle.name;
    pages.set(this.element!, this);
  }

  /** Runs something new as the work of this page. */
  begin<T>(task: () => T, control?: Element): T {
    return new Work(this, this, control).run(task);
  }

  /** Runs something as the work of this page; what is its work already stays as it is. */
  work<T>(task: () => T): T {
    return Work.current?.from === this ? task() : this.begin(task);
  }

  /** Keeps what stands on the page as it is, so that nothing changes under the work that has read it. Returns the end. */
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

  /** From now on nothing that it has set going reaches the screen. */
  goes(): void {
    if (this.hasGone) return;
    this.hasGone = true;
    for (const stack of this.inner) for (const page of stack.pages) page.goes();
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

  /** Something has changed that the user is here to see: it shows as if they came back. */
  lookAgain(): void {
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

  /** Takes part in change detection again, and shows what has changed since it was covered. */
  wake(): void {
    this.component?.changeDetectorRef.reattach();
    this.guard(() => apart(() => this.component?.changeDetectorRef.detectChanges()));
  }

  rest(): void {
    this.component?.changeDetectorRef.detach();
  }

  destroy(): void {
    this.goes();
    this.component?.destroy();
    this.component = undefined;
  }

  /** The pages of its tabs: all when it goes for good, else the one on screen. */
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
