import { type ComponentRef, ErrorHandler, Injectable, inject } from '@angular/core';
import { type Leaving, type PageHooks } from './hooks';
import { type LiveStack } from './live-stack';
import { type AnyPageHandle } from './page';
import { PagePlace, type StackedPage } from './page-stack';

/** Tells who asks what happens on all stacks. */
@Injectable({ providedIn: 'root' })
export class StackNews {
  readonly willEnter = new Set<(page: StackedPage) => void>();
  /** Another page is on top somewhere, or an overlay came or went. */
  readonly changed = new Set<() => void>();
  /** All pages of a stack have gone, for a new root. */
  readonly replaced = new Set<(stack: LiveStack) => void>();
  /** By the title bar, the key or a swipe. */
  readonly userWentBack = new Set<() => void>();

  private readonly errors = inject(ErrorHandler);
  private readonly awaited = new Set<unknown>();

  /** For errors that must not hold up the pages. */
  report(error: unknown): void {
    try {
      this.errors.handleError(error);
    } catch {
      // The handler throws on what it has recorded.
    }
  }

  tell(callbacks: Set<() => void>): void {
    for (const callback of callbacks) callback();
  }

  /** While any page is on its way, and that takes long, a line runs along the top of the screen. */
  setAwaited(page: unknown, isAwaited: boolean): void {
    if (isAwaited) this.awaited.add(page);
    else this.awaited.delete(page);
    document.body.classList.toggle('page-awaited', this.awaited.size > 0);
  }
}

/** A page on a stack, from the moment it is asked for until it is gone. */
export class PlacedPage extends PagePlace implements StackedPage {
  /** Absent until the page is first shown. */
  component?: ComponentRef<unknown>;
  /** The stacks inside this page: those of its tabs. */
  readonly inner = new Set<LiveStack>();
  /** That of the selected tab. */
  selected?: LiveStack;
  private phase: 'hidden' | 'entering' | 'shown' = 'hidden';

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

  get asksBeforeLeaving(): boolean {
    return !!this.hooks.pageCanLeave || !!this.selected?.top?.asksBeforeLeaving;
  }

  async canEnter(): Promise<boolean> {
    if (this.hooks.pageCanEnter && !(await this.hooks.pageCanEnter())) return false;
    return (await this.selected?.top?.canEnter()) ?? true;
  }

  async canLeave(): Promise<boolean> {
    if ((await this.selected?.top?.canLeave()) === false) return false;
    return (await this.hooks.pageCanLeave?.()) ?? true;
  }

  willEnter(): void {
    if (this.phase !== 'hidden' || !this.stack.onScreen) return;
    this.phase = 'entering';
    for (const callback of this.news.willEnter) this.guard(() => callback(this));
    this.guard(() => this.hooks.pageWillEnter?.());
    this.selected?.fill();
    this.selected?.top?.willEnter();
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
    this.guard(() => this.component?.changeDetectorRef.detectChanges());
  }

  rest(): void {
    this.component?.changeDetectorRef.detach();
  }

  destroy(): void {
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

  private guard(work: () => void): void {
    try {
      work();
    } catch (error) {
      this.news.report(error);
    }
  }
}
