import { type ComponentRef, type EnvironmentInjector, Injector, NgZone, createComponent, inject } from '@angular/core';
import { NotRenewed, appFile } from '@shared/app-file';
import { errorText } from '@shared/error-text';
import { timeoutError } from '@shared/timeouts';
import { LoginEnded, Work, registerOpening, mayAct, mayOpen, pauseTimeout } from '@shared/work';
import { bindToPage } from './bind-to-page';
import { Openings } from './openings';
import { OperationQueue } from './operation-queue';
import { ModalRef, Overlays, type ToastOptions } from './overlays';
import { type AnyPageHandle, PAGE_PARAMS, type PageArgs, type PageHandle } from './page';
import { PagePlace, PageStack, type PageToOpen } from './page-stack';
import { PlacedPage, StackEvents } from './placed-page';
import { type Drag } from './swipe-back';
import { WaitingTime } from './waiting-time';

/** How the view replaces one page with another. */
export interface Showing {
  back: boolean;
  animated: boolean;
  /** Whether there is another page below the entering one. */
  canGoBack: boolean;
  /** The finger that moves the pages, if the user swipes back. */
  drag?: Drag;
}

/** Shows the page that the stack has chosen. */
export interface StackView {
  readonly environmentInjector: EnvironmentInjector;
  /** The parent of the injector that each page gets. */
  readonly injector: Injector;
  /** The stack on which the pages open other pages. Default: their own stack. */
  readonly stack?: PageStack;
  /** Adds a new page to the document, still invisible. */
  insert(page: ComponentRef<unknown>): void;
  /** `leaving` is undefined for the first page of the stack, and if only pages below `entering` were removed. */
  show(entering: HTMLElement, leaving: HTMLElement | undefined, how: Showing): Promise<void>;
}

interface Change extends Omit<Showing, 'canGoBack'> {
  /** Aborted if the user goes back or opens another page before the new page is ready. */
  cancellation?: AbortController;
  /**
   * For this many milliseconds, a press on back doesn't cancel the change yet. Unused for `push()`, which the user can
   * cancel at once.
   */
  grace?: number;
  replaces?: boolean;
  /** The page whose `pageCanLeave` has itself called `pop` or the like. The hook isn't called again for this change. */
  answered?: PlacedPage;
  /** The task that asked for the change. */
  by?: Work;
  /**
   * For pages that a link or notification opens: closes the dialogs above the stack once the page is ready. If the
   * result is false, the page doesn't open.
   */
  clearWay?: () => Promise<boolean>;
}

type Pages = readonly PlacedPage[];
type Plan = (pages: Pages) => Pages;

export const pageFailed: ToastOptions = {
  message: '页面加载失败，请重试',
  duration: 3000,
  position: 'middle',
  cssClass: 'waring toastText',
};

/**
 * Milliseconds until a press on back can cancel a slow `pop()` or `setRoot()`. An earlier press may just be half of a
 * double press.
 */
const cancellableAfter = 1000;

/** Create the stack in an injection context. It shows nothing until `attach()` gives it a view. */
export class LiveStack extends PageStack {
  pages: Pages = [];
  /** The page to start with. If this page couldn't open, the stack tries again the next time it is shown. */
  first?: PageToOpen;

  private readonly zone = inject(NgZone);
  private readonly injector = inject(Injector);
  private readonly news = inject(StackEvents);
  private readonly turns = new OperationQueue<PlacedPage>();

  private readonly openings = new Openings();
  private latestPush?: {
    page: AnyPageHandle;
    params: unknown;
    result: Promise<boolean>;
  };
  /** True from a press on back until the top page has closed. */
  goingBack = false;

  private view!: Promise<StackView>;
  private giveView!: (view: StackView) => void;
  private gone!: Promise<false>;
  private end!: () => void;
  private ended = false;

  /** For the stack of a tab, `holder` is the page that contains the tabs. */
  constructor(readonly holder?: PlacedPage) {
    super();
    this.begin();
  }

  get top(): PlacedPage | undefined {
    return this.pages.at(-1);
  }

  get onScreen(): boolean {
    return !this.holder || (this.holder.selected === this && this.holder.onScreen);
  }

  get askedCaller(): PlacedPage | undefined {
    return this.turns.askedCaller;
  }

  attach(view: StackView): void {
    if (this.ended) this.begin();
    this.giveView(view);
    if (!this.holder) this.fill();
  }

  /** Called when the view is destroyed, and all pages with it. Running and later operations resolve with false. */
  detach(): void {
    this.ended = true;
    for (const page of this.pages) page.markClosed();
    this.pages = [];
    this.end();
  }

  get isEmpty(): boolean {
    return !this.top && this.turns.isFree;
  }

  fill(): void {
    if (this.first && this.isEmpty) void this.setPages([this.first]);
  }

  /** Called when the user selects this stack's tab. Resolves with false if the first page can't be opened. */
  async mayShow(): Promise<boolean> {
    return !!this.top || (!!this.first && this.setPages([this.first]));
  }

  push<P, R>(page: PageHandle<P, R>, ...[params]: PageArgs<P>): Promise<boolean> {
    return this.open(page, params);
  }

  /** For links and notifications. `clearWay` closes the dialogs that would cover the page. */
  pushFromOutside(page: AnyPageHandle, params: unknown, clearWay: () => Promise<boolean>): Promise<boolean> {
    return this.open(page, params, clearWay);
  }

  private open(page: AnyPageHandle, params: unknown, clearWay?: () => Promise<boolean>): Promise<boolean> {
    const { latestPush } = this;
    if (latestPush?.page === page && haveSameValues(latestPush.params, params)) {
      // The same page is already being opened, so this is a double tap.
      return this.askedCaller ? Promise.resolve(true) : latestPush.result;
    }
    if (!mayOpen()) return Promise.resolve(false);
    // Stop loading the page to which the user was going back.
    if (this.goingBack) this.cancelOpening();
    const cancellation = this.openings.begin();
    const result = this.change((pages) => [...pages, this.place(page, params)], { cancellation, clearWay });
    registerOpening(() => cancellation.abort(), result, clearWay && this.top);
    // Lets the current `Tap` check whether the page after an order has opened. A new modal, whose stack is still empty,
    // isn't such a page.
    if (Work.current && this.top) Work.current.lastOpening = result;
    const push = (this.latestPush = { page, params, result });
    void result.then(() => {
      this.openings.end(cancellation);
      if (this.latestPush === push) this.latestPush = undefined;
    });
    return result;
  }

  setRoot<P, R>(page: PageHandle<P, R>, ...[params]: PageArgs<P>): Promise<boolean> {
    return this.setPages([{ page, params }]);
  }

  /**
   * While the first pages of an empty stack load, the user can't cancel, because the screen would stay empty. With
   * `hasOthers`, they can, because the caller then opens other pages.
   */
  setPages(pages: readonly PageToOpen[], { hasOthers = false } = {}): Promise<boolean> {
    const grace = this.top || hasOthers ? cancellableAfter : Infinity;
    const plan = () => pages.map(({ page, params }) => this.place(page, params));
    return this.change(plan, { animated: false, replaces: true, grace });
  }

  pop(): Promise<boolean> {
    // Close the page that has called `pop()`, even if a notification has opened another page above it.
    const asking = this.pages.find((page) => page === Work.current?.place);
    const others: Plan = (pages) => (asking ? pages.filter((page) => page !== asking) : pages.slice(0, -1));
    return this.change(others, { back: true });
  }

  popTo(target: AnyPageHandle | number): Promise<boolean> {
    const goTo: Plan = (pages) => {
      const index = typeof target === 'number' ? target : pages.map((page) => page.handle).lastIndexOf(target);
      return index < 0 ? pages : pages.slice(0, index + 1);
    };
    return this.change(goTo, { back: true });
  }

  popToRoot(): Promise<boolean> {
    return this.popTo(0);
  }

  remove(start: number, count = 1, { animated } = { animated: true }): Promise<boolean> {
    const stays = (_: PlacedPage, index: number) => index < start || index >= start + count;
    return this.change((pages) => pages.filter(stays), { back: true, animated });
  }

  canGoBack(): boolean {
    return this.pages.length > 1;
  }

  /**
   * Called when the user goes back by button, key or swipe. A second press is ignored until the first one has taken
   * effect.
   */
  async userBack(drag?: Drag): Promise<boolean> {
    this.cancelOpening();
    this.news.tell(this.news.userWentBack);
    if (this.goingBack || this.top?.blocksLeaving) return false;
    if (this.top?.closeLayer() || !this.canGoBack()) return false;
    this.goingBack = true;
    const back = await this.change((pages) => pages.slice(0, -1), { back: true, drag });
    this.goingBack = false;
    return back;
  }

  /** If the selected tab inside the top page can go back, a swipe closes a page of that tab instead. */
  canSwipeBack(): boolean {
    const inner = this.top?.selected;
    return (
      !this.top?.blocksLeaving &&
      !this.top?.layerCount &&
      this.canGoBack() &&
      !inner?.canGoBack() &&
      !inner?.canSwipeBack()
    );
  }

  get isOpening(): boolean {
    return this.openings.canCancel;
  }

  cancelOpening(): void {
    this.openings.cancel();
  }

  /** Resolves when all operations requested so far have ended. */
  get settled(): Promise<unknown> {
    return this.turns.last;
  }

  /**
   * Closes all pages of a modal. `hide` takes the modal off the screen. If `pageCanLeave` refuses, the modal stays
   * open, unless `insists()` returns true.
   */
  leaveAll(hide: () => Promise<unknown>, insists: () => boolean): Promise<boolean> {
    this.cancelOpening();
    return this.queue(async () => {
      if (!insists() && !(await this.canLeave()) && !insists()) return false;
      const pages = [...this.pages].reverse();
      for (const page of pages) page.willLeave('popped');
      for (const page of pages) page.markClosed();
      await hide();
      for (const page of pages) page.didLeave('popped');
      return true;
    });
  }

  /** `plan` runs when the change has its turn. It gets the pages of that moment and returns the new ones. */
  private change(plan: Plan, how: Partial<Change>): Promise<boolean> {
    if (!mayAct()) return Promise.resolve(false);
    const { askedCaller: answered } = this;
    const by = Work.current;
    by?.noteShown();
    const done = this.queue(() => this.apply(plan, { back: false, animated: true, answered, by, ...how }));
    // Opening a page has its own timeout, so pause that of the current tap.
    pauseTimeout(done);
    return done;
  }

  private queue(operation: () => Promise<boolean>): Promise<boolean> {
    this.latestPush = undefined;
    return this.turns.enqueue(() => Promise.race([this.gone, operation()]));
  }

  private async apply(plan: Plan, change: Change): Promise<boolean> {
    const view = await this.view;
    let after = plan(this.pages);
    if (change.cancellation?.signal.aborted || !after.length) return false;
    if (after.at(-1) === this.top) return this.takeOut(after, view, change);
    if (change.back && !(await this.mayLeave(change))) return false;
    for (let page = after.at(-1)!; !page.component; page = after.at(-1)!) {
      const cancellation = change.cancellation ?? this.openings.begin(change.grace ?? cancellableAfter);
      if (await this.make(page, view, cancellation, change)) break;
      // When the user goes back, skip a page that can't be shown, and try the one below.
      after = after.slice(0, -1);
      const goesOn = change.back && after.length && !cancellation.signal.aborted && !this.ended;
      if (!goesOn || change.drag?.outcome === false) return false;
    }
    if (change.clearWay && !(await change.clearWay())) {
      after.at(-1)!.destroy();
      return false;
    }
    return this.swap(after, view, change);
  }

  /** Resolves with false if the page refuses to open, takes too long or is cancelled by the user. */
  private async make(
    page: PlacedPage,
    view: StackView,
    cancellation: AbortController,
    change: Change,
  ): Promise<boolean> {
    // Once the page is ready, a press on back closes it instead of cancelling it.
    const ready = await this.isReady(page, view, cancellation.signal, change).finally(() =>
      this.openings.end(cancellation),
    );
    if (ready && !this.ended && change.drag?.outcome !== false) {
      view.insert(page.component!);
      return true;
    }
    page.destroy();
    return false;
  }

  private async isReady(
    page: PlacedPage,
    view: StackView,
    cancellation: AbortSignal,
    change: Change,
  ): Promise<boolean> {
    const work = new Work(page);
    const ready = unlessAborted(Promise.race([this.gone, this.prepare(page, view, work)]), cancellation);
    // The app's first page has no timeout, because there is nothing else to show.
    if (change.replaces && !this.top && !this.holder) return ready;
    if (await new WaitingTime(work.context).for(ready.then(() => true))) return ready;
    if (!change.by?.isOver) this.injector.get(Overlays).toast({ ...pageFailed, message: timeoutError().message });
    return false;
  }

  private async mayLeave({ drag, answered }: Change): Promise<boolean> {
    // On a swipe, call `pageCanLeave` only after the finger is lifted.
    if (drag && this.top?.asksBeforeLeaving && !(await drag.released)) return false;
    return this.top === answered || this.canLeave();
  }

  /** Removes pages below the top one. Nothing moves on screen. */
  private async takeOut(after: Pages, view: StackView, change: Change): Promise<boolean> {
    const top = after.at(-1)!;
    const gone = goneFrom(this.pages, after);
    if (!gone.length) return false;
    this.pages = after;
    for (const page of gone) page.willLeave('popped');
    if (gone.some((page) => page === change.by?.place)) assignToPage(change.by, top);
    for (const page of gone) page.leaveForGood();
    this.news.tell(this.news.changed);
    await view.show(top.element!, undefined, { ...change, canGoBack: after.length > 1 });
    return true;
  }

  private async swap(after: Pages, view: StackView, change: Change): Promise<boolean> {
    const entering = after.at(-1)!;
    // If the finger has already been lifted, the pages move with the normal animation.
    const drag = change.drag?.outcome ? undefined : change.drag;
    const leaving = this.top;
    const gone = goneFrom(this.pages, after);
    const covered = leaving && !gone.includes(leaving) ? leaving : undefined;
    const leave = () => {
      this.pages = after;
      // From now on, another press on back closes the next page. After a swipe, this must wait for the end of the
      // animation: some browsers also report the swipe as a press on back.
      if (change.back && !drag) this.goingBack = false;
      if (change.replaces && gone.length) for (const callback of this.news.replaced) callback(this);
      if (change.clearWay) for (const page of after.slice(0, -1)) page.wasInterrupted = true;
      covered?.willLeave('covered');
      for (const page of gone) page.willLeave('popped');
      if (change.back || change.replaces) assignToPage(change.by, entering);
      for (const page of gone) page.markClosed();
      entering.willEnter();
      entering.resumeChangeDetection();
      this.news.tell(this.news.changed);
    };

    entering.resumeChangeDetection();
    // While the finger moves the page, the user may change their mind, so `leave` waits until the finger is lifted.
    if (drag) void drag.released.then((far) => far && this.zone.run(leave));
    else leave();
    await view.show(entering.element!, leaving?.element, { ...change, canGoBack: after.length > 1, drag });

    if (this.ended) return false;
    if (drag?.outcome === false) {
      entering.pauseChangeDetection();
      return false;
    }
    covered?.didLeave('covered');
    covered?.pauseChangeDetection();
    for (const page of gone) page.leaveForGood();
    entering.didEnter();
    return true;
  }

  private async prepare(page: PlacedPage, view: StackView, work: Work): Promise<boolean> {
    const tell = (error: unknown, message = pageFailed.message): never => {
      const isAwaited = !page.isGone && !(error instanceof LoginEnded || error instanceof NotRenewed);
      if (isAwaited) this.injector.get(Overlays).toast({ ...pageFailed, message });
      throw error;
    };
    const modal = view.injector.get(ModalRef, null);
    const type = await appFile(page.handle.load, modal ? undefined : page).catch((error) => tell(error));
    if (page.isGone || this.ended) return false;
    page.component = createComponent(type, {
      environmentInjector: view.environmentInjector,
      elementInjector: Injector.create({
        parent: view.injector,
        providers: [
          { provide: PAGE_PARAMS, useValue: page.params },
          { provide: PagePlace, useValue: page },
          { provide: PageStack, useValue: bindToPage(page, view.stack ?? this) },
          { provide: Overlays, useFactory: () => bindToPage(page, this.injector.get(Overlays)) },
          ...(modal ? [{ provide: ModalRef, useValue: bindToPage(page, modal) }] : []),
        ],
      }),
    });
    page.mark();
    return this.turns.ask(
      page,
      () => work.run(() => page.canEnter()).catch((error) => tell(error, errorText(error))),
      false,
    );
  }

  /** An error in `pageCanLeave` counts as yes, so that nobody is locked in. */
  private async canLeave(): Promise<boolean> {
    const { top } = this;
    return !top || this.turns.ask(top, () => top.canLeave(), true);
  }

  private place(handle: AnyPageHandle, params: unknown): PlacedPage {
    return new PlacedPage(this, handle, params, this.news);
  }

  private begin(): void {
    this.ended = false;
    this.view = new Promise((resolve) => (this.giveView = resolve));
    this.gone = new Promise((resolve) => (this.end = () => resolve(false)));
  }
}

/** The removed pages, from top to bottom. */
function goneFrom(before: Pages, after: Pages): Pages {
  return before.filter((page) => !after.includes(page)).reverse();
}

function unlessAborted(ready: Promise<boolean>, signal: AbortSignal): Promise<boolean> {
  return Promise.race([ready, new Promise<false>((resolve) => signal.addEventListener('abort', () => resolve(false)))]);
}

/**
 * Compares two objects by their contents, including nested plain objects and arrays. Other nested objects must be
 * identical.
 */
export function haveSameValues(a: unknown, b: unknown): boolean {
  if (a === b || typeof a !== 'object' || typeof b !== 'object' || !a || !b) return a === b;
  const [one, other] = [Object.entries(a), new Map(Object.entries(b))];
  const isSame = (x: unknown, y: unknown) => (isPlain(x) && isPlain(y) ? haveSameValues(x, y) : x === y);
  return one.length === other.size && one.every(([key, value]) => other.has(key) && isSame(value, other.get(key)));
}

const isPlain = (value: unknown) => value?.constructor === Object || value?.constructor === Array;

/** Moves a task from its closed page to the page that appears, so that the task can still open pages. */
function assignToPage(work: Work | undefined, to: PlacedPage): void {
  if (work && !work.isOver) work.place = to;
}
