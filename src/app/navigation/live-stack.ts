import {
  type ComponentRef,
  type EnvironmentInjector,
  ErrorHandler,
  Injectable,
  Injector,
  NgZone,
  type StaticProvider,
  createComponent,
  inject,
} from '@angular/core';
import type {} from 'zone.js';
import { type Leaving, type PageHooks } from './hooks';
import { type AnyPageHandle, PAGE_PARAMS, type PageArgs, type PageHandle } from './page';
import { PagePlace, PageStack, type PageToOpen, type StackedPage } from './page-stack';

/** How one page takes the place of another on screen. */
export interface Showing {
  back: boolean;
  animated: boolean;
}

/** What puts the pages of a stack on screen. The stack decides, this shows. */
export interface StackView {
  readonly environmentInjector: EnvironmentInjector;
  /** What the pages can inject, besides their own stack, place and parameters. */
  readonly injector: Injector;
  readonly providers?: StaticProvider[];
  /** Takes a page in, still invisible. */
  insert(page: ComponentRef<unknown>): void;
  show(entering: HTMLElement, leaving: HTMLElement | undefined, how: Showing): Promise<void>;
}

/** Tells who asks that a page is about to be shown, on whatever stack. */
@Injectable({ providedIn: 'root' })
export class PageWatch {
  readonly willEnter = new Set<(page: StackedPage) => void>();
  readonly didChange = new Set<() => void>();
}

/** A page on a stack, from the moment it is to be opened until it is gone. */
export class PlacedPage extends PagePlace implements StackedPage {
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
    private readonly watch: PageWatch,
    private readonly errors: ErrorHandler,
  ) {
    super();
  }

  get instance(): unknown {
    return this.component?.instance;
  }

  get element(): HTMLElement {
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

  private get hooks(): PageHooks {
    return (this.instance ?? {}) as PageHooks;
  }

  async canEnter(): Promise<boolean> {
    if (this.hooks.pageCanEnter && !(await this.hooks.pageCanEnter())) return false;
    return (await this.selected?.top?.canEnter()) ?? true;
  }

  async canLeave(): Promise<boolean> {
    if ((await this.selected?.top?.canLeave()) === false) return false;
    return this.hooks.pageCanLeave ? this.hooks.pageCanLeave() : true;
  }

  willEnter(): void {
    if (this.phase !== 'hidden' || !this.stack.onScreen) return;
    this.phase = 'entering';
    for (const callback of this.watch.willEnter) this.guard(() => callback(this));
    this.guard(() => this.hooks.pageWillEnter?.());
    if (this.selected?.pages.length === 0) this.selected.refill?.();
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
    for (const page of this.pagesLeft(how)) page.willLeave(how);
    this.guard(() => this.hooks.pageWillLeave?.(how));
  }

  didLeave(how: Leaving): void {
    if (this.phase === 'hidden' && how === 'covered') return;
    for (const page of this.pagesLeft(how)) page.didLeave(how);
    this.phase = 'hidden';
    this.guard(() => this.hooks.pageDidLeave?.(how));
  }

  /** The pages inside this one that are left with it: the one on screen, or all when it goes for good. */
  private pagesLeft(how: Leaving): PlacedPage[] {
    if (how === 'popped') return [...this.inner].flatMap((stack) => [...stack.pages].reverse());
    return this.selected?.top ? [this.selected.top] : [];
  }

  /** A fault in one page's hook must not stop the pages around it. */
  private guard(hook: () => void): void {
    try {
      hook();
    } catch (error) {
      this.errors.handleError(error);
    }
  }
}

let stacks = 0;

/** The stack itself. Create it in an injection context; it shows nothing before it has a view. */
export class LiveStack extends PageStack {
  pages: readonly PlacedPage[] = [];
  /** Opens the first page again, after its entry test had refused it. */
  refill?: () => void;

  private readonly zone = inject(NgZone);
  private readonly errors = inject(ErrorHandler);
  private readonly watch = inject(PageWatch);
  private readonly key = `page test on stack ${++stacks}`;

  private turn: Promise<unknown> = Promise.resolve();
  private running = 0;
  private view!: Promise<StackView>;
  private giveView!: (view: StackView) => void;
  private gone!: Promise<false>;
  private end!: () => void;
  private ended = false;

  /** `holder` is the page that this stack stands inside, for the stack of a tab. */
  constructor(private readonly holder?: PlacedPage) {
    super();
    this.reset();
  }

  get top(): PlacedPage | undefined {
    return this.pages.at(-1);
  }

  get onScreen(): boolean {
    return !this.holder || (this.holder.selected === this && this.holder.onScreen);
  }

  /** Whether an operation is under way or waiting. */
  get busy(): boolean {
    return this.running > 0;
  }

  /** Whether the caller is a page of this stack that is being asked whether it may be entered or left. */
  get calledFromTest(): boolean {
    return (Zone.current.get(this.key) as { open: boolean } | undefined)?.open === true;
  }

  attach(view: StackView): void {
    if (this.ended) this.reset();
    this.giveView(view);
  }

  /** The view is gone, and all pages with it. What is still under way or asked for later does not happen. */
  detach(): void {
    this.ended = true;
    this.pages = [];
    this.end();
  }

  push<P, R>(page: PageHandle<P, R>, ...[params]: PageArgs<P>): Promise<boolean> {
    return this.change((pages) => [...pages, this.place(page, params)]);
  }

  setRoot<P, R>(page: PageHandle<P, R>, ...[params]: PageArgs<P>): Promise<boolean> {
    return this.setPages([{ page, params }]);
  }

  setPages(pages: readonly PageToOpen[]): Promise<boolean> {
    return this.change(() => pages.map(({ page, params }) => this.place(page, params)), { animated: false });
  }

  pop(): Promise<boolean> {
    return this.goBack((pages) => pages.slice(0, -1));
  }

  popTo(target: AnyPageHandle | number): Promise<boolean> {
    return this.goBack((pages) => {
      const index = typeof target === 'number' ? target : pages.map((page) => page.handle).lastIndexOf(target);
      return index < 0 ? pages : pages.slice(0, index + 1);
    });
  }

  popToRoot(): Promise<boolean> {
    return this.popTo(0);
  }

  remove(start: number, count = 1): Promise<boolean> {
    return this.goBack((pages) => pages.filter((_, index) => index < start || index >= start + count));
  }

  canGoBack(): boolean {
    return this.pages.length > 1;
  }

  /** Asks the page on top whether it may be left. */
  canLeave(): Promise<boolean> {
    return this.top ? this.ask(() => this.top!.canLeave(), true) : Promise.resolve(true);
  }

  /** Takes all pages off for good by `hide`, unless the one on top refuses and does not insist itself. */
  leaveAll(hide: () => Promise<unknown>, insists = () => false): Promise<boolean> {
    return this.queue(async () => {
      if (!(await this.canLeave()) && !insists()) return false;
      const pages = [...this.pages].reverse();
      for (const page of pages) page.willLeave('popped');
      await hide();
      for (const page of pages) page.didLeave('popped');
      return true;
    });
  }

  private goBack(plan: (pages: readonly PlacedPage[]) => readonly PlacedPage[]): Promise<boolean> {
    return this.change(plan, { back: true });
  }

  /** Makes `plan` of the pages that stand there when its turn has come the new state. */
  private change(
    plan: (pages: readonly PlacedPage[]) => readonly PlacedPage[],
    { back = false, animated = true }: Partial<Showing> = {},
  ): Promise<boolean> {
    return this.queue(() => this.apply(plan, { back, animated }));
  }

  private queue(operation: () => Promise<boolean>): Promise<boolean> {
    this.running++;
    const result = this.turn.then(() =>
      this.zone.run(async () => {
        try {
          return await Promise.race([this.gone, operation()]);
        } catch (error) {
          this.errors.handleError(error);
          return false;
        } finally {
          this.running--;
        }
      }),
    );
    this.turn = result;
    // A page that waited here while it is being asked would wait for its own answer.
    return this.calledFromTest ? Promise.resolve(true) : result;
  }

  private async apply(plan: (pages: readonly PlacedPage[]) => readonly PlacedPage[], how: Showing): Promise<boolean> {
    const view = await this.view;
    const before = this.pages;
    const after = plan(before);
    const leaving = this.top;
    const entering = after.at(-1);
    if (!entering || (after.length === before.length && entering === leaving)) return false;

    const removed = before.filter((page) => !after.includes(page));
    if (entering === leaving) {
      this.pages = after;
      this.leaveForGood(removed);
      return true;
    }

    if (how.back && leaving && !(await this.canLeave())) return false;
    const isNew = !entering.component;
    if (isNew) await this.build(entering, view);
    if (!(await this.ask(() => entering.canEnter(), false)) || this.ended) {
      if (isNew) entering.component?.destroy();
      return false;
    }

    const left: Leaving = leaving && removed.includes(leaving) ? 'popped' : 'covered';
    const others = removed.filter((page) => page !== leaving);
    this.pages = after;
    if (isNew) view.insert(entering.component!);
    else entering.component!.changeDetectorRef.reattach();
    entering.component!.changeDetectorRef.detectChanges();
    leaving?.willLeave(left);
    entering.willEnter();
    entering.component!.changeDetectorRef.detectChanges();
    await view.show(entering.element, leaving?.element, how);
    leaving?.didLeave(left);
    entering.didEnter();

    if (left === 'popped') leaving?.component?.destroy();
    else leaving?.component?.changeDetectorRef.detach();
    this.leaveForGood(others);
    return true;
  }

  private leaveForGood(pages: readonly PlacedPage[]): void {
    for (const page of [...pages].reverse()) {
      page.willLeave('popped');
      page.didLeave('popped');
      page.component?.destroy();
    }
  }

  private place(handle: AnyPageHandle, params: unknown): PlacedPage {
    return new PlacedPage(this, handle, params, this.watch, this.errors);
  }

  private async build(page: PlacedPage, view: StackView): Promise<void> {
    const type = await page.handle.load();
    page.component = createComponent(type, {
      environmentInjector: view.environmentInjector,
      elementInjector: Injector.create({
        parent: view.injector,
        providers: [
          { provide: PAGE_PARAMS, useValue: page.params },
          { provide: PageStack, useValue: this },
          { provide: PagePlace, useValue: page },
          ...(view.providers ?? []),
        ],
      }),
    });
  }

  private async ask(test: () => Promise<boolean>, onFailure: boolean): Promise<boolean> {
    const question = { open: true };
    try {
      return await Zone.current.fork({ name: 'page test', properties: { [this.key]: question } }).run(test);
    } catch (error) {
      this.errors.handleError(error);
      return onFailure;
    } finally {
      question.open = false;
    }
  }

  private reset(): void {
    this.ended = false;
    this.view = new Promise((resolve) => (this.giveView = resolve));
    this.gone = new Promise((resolve) => (this.end = () => resolve(false)));
  }
}
