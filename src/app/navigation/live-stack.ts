import { type ComponentRef, type EnvironmentInjector, Injector, NgZone, createComponent, inject } from '@angular/core';
import { NotRenewed, appFile } from '@shared/app-file';
import { errorText } from '@shared/error-text';
import { tooLate } from '@shared/patience';
import { LoginEnded, Work, noteOpening, mayAct, mayOpen, takesItsTime } from '@shared/work';
import { lentTo } from './lent';
import { Openings } from './openings';
import { ModalRef, Overlays, type ToastOptions } from './overlays';
import { type AnyPageHandle, PAGE_PARAMS, type PageArgs, type PageHandle } from './page';
import { PagePlace, PageStack, type PageToOpen } from './page-stack';
import { PlacedPage, StackNews } from './placed-page';
import { type Drag } from './swipe-back';
import { Turns } from './turns';
import { WaitingTime } from './waiting-time';

/** How one page takes the place of another on screen. */
export interface Showing {
  back: boolean;
  animated: boolean;
  /** Whether the entering page has another one below it. */
  canGoBack: boolean;
  /** The finger that moves the pages, on a swipe back. */
  drag?: Drag;
}

/** What puts the pages of a stack on screen. The stack decides, this shows. */
export interface StackView {
  readonly environmentInjector: EnvironmentInjector;
  /** What the pages can inject, besides what they get of their own. */
  readonly injector: Injector;
  /** The stack on which the pages open others, if not that which they stand on. */
  readonly stack?: PageStack;
  /** Takes a new page in, still invisible. */
  insert(page: ComponentRef<unknown>): void;
  /** Without a page that leaves, the entering one may be on screen already. */
  show(entering: HTMLElement, leaving: HTMLElement | undefined, how: Showing): Promise<void>;
}

interface Change extends Omit<Showing, 'canGoBack'> {
  /** Aborted when the user goes back instead of waiting for the page. */
  wish?: AbortController;
  /** Milliseconds before the user can give up a change that has no wish of its own. */
  grace?: number;
  /** All pages go, for others. */
  replaces?: boolean;
  /** A page that went back while it was asked whether it may be left: that is an answer. */
  answered?: PlacedPage;
  /** Who has asked for it. */
  by?: Work;
  /** For what comes from outside, once its page is ready: takes away what would lie over it. False keeps it from opening. */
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

/** Milliseconds in which pressing back during a return or a new root is impatience, and no change of mind. */
const impatience = 1000;

/** The stack itself. Create it in an injection context; it shows nothing before it has a view. */
export class LiveStack extends PageStack {
  pages: Pages = [];
  /** What it starts with, and starts with again while it is empty because that page refused. */
  first?: PageToOpen;

  private readonly zone = inject(NgZone);
  private readonly injector = inject(Injector);
  private readonly news = inject(StackNews);
  private readonly turns = new Turns<PlacedPage>();

  private readonly openings = new Openings();
  private latestPush?: {
    page: AnyPageHandle;
    params: unknown;
    result: Promise<boolean>;
  };
  /** Whether the user's last wish to go back still waits for an answer. */
  goingBack = false;

  private view!: Promise<StackView>;
  private giveView!: (view: StackView) => void;
  private gone!: Promise<false>;
  private end!: () => void;
  private ended = false;

  /** `holder` is the page that this stack stands inside, for the stack of a tab. */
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

  /** The page of this stack that calls while it is being asked whether it may be entered or left. */
  get askedCaller(): PlacedPage | undefined {
    return this.turns.askedCaller;
  }

  attach(view: StackView): void {
    if (this.ended) this.begin();
    this.giveView(view);
    if (!this.holder) this.fill();
  }

  /** The view is gone, and all pages with it. What is under way or asked for later does not happen. */
  detach(): void {
    this.ended = true;
    for (const page of this.pages) page.goes();
    this.pages = [];
    this.end();
  }

  /** Whether there is no page, and none on its way. */
  get isEmpty(): boolean {
    return !this.top && this.turns.isFree;
  }

  /** Opens the first page, if there is none and nobody has asked for another. */
  fill(): void {
    if (this.first && this.isEmpty) void this.setPages([this.first]);
  }

  /** Whether there is a page to show, after its tab was selected. */
  async mayShow(): Promise<boolean> {
    return !!this.top || (!!this.first && this.setPages([this.first]));
  }

  push<P, R>(page: PageHandle<P, R>, ...[params]: PageArgs<P>): Promise<boolean> {
    return this.open(page, params);
  }

  /** Opens a page that nobody on this stack has asked for. */
  pushFromOutside(page: AnyPageHandle, params: unknown, clearWay: () => Promise<boolean>): Promise<boolean> {
    return this.open(page, params, clearWay);
  }

  private open(page: AnyPageHandle, params: unknown, clearWay?: () => Promise<boolean>): Promise<boolean> {
    const { latestPush } = this;
    if (latestPush?.page === page && haveSameValues(latestPush.params, params)) {
      // The second tap on something that opens a page.
      return this.askedCaller ? Promise.resolve(true) : latestPush.result;
    }
    if (!mayOpen()) return Promise.resolve(false);
    // Who opens another page no longer waits for a return that hangs.
    if (this.goingBack) this.giveUpOpening();
    const wish = this.openings.begin();
    const result = this.change((pages) => [...pages, this.place(page, params)], { wish, clearWay });
    noteOpening(() => wish.abort(), result, clearWay && this.top);
    // The first page of a modal is no place to which a work leads.
    if (Work.current && this.top) Work.current.ledOn = result;
    const push = (this.latestPush = { page, params, result });
    void result.then(() => {
      this.openings.end(wish);
      if (this.latestPush === push) this.latestPush = undefined;
    });
    return result;
  }

  setRoot<P, R>(page: PageHandle<P, R>, ...[params]: PageArgs<P>): Promise<boolean> {
    return this.setPages([{ page, params }]);
  }

  /** The first pages of a stack can be given up only where the caller `hasOthers` to show in their place. */
  setPages(pages: readonly PageToOpen[], { hasOthers = false } = {}): Promise<boolean> {
    const grace = this.top || hasOthers ? impatience : Infinity;
    const plan = () => pages.map(({ page, params }) => this.place(page, params));
    return this.change(plan, { animated: false, replaces: true, grace });
  }

  pop(): Promise<boolean> {
    // Something else may stand above the page that asks by now, for example what a notice led to.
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
   * What the user's own back button, key or swipe does. It gives up pages that are still on their way,
   * and a second press while the first is being carried out counts as the same.
   */
  async userBack(drag?: Drag): Promise<boolean> {
    this.giveUpOpening();
    this.news.tell(this.news.userWentBack);
    if (this.goingBack || this.top?.isBound) return false;
    if (this.top?.closeLayer() || !this.canGoBack()) return false;
    this.goingBack = true;
    const back = await this.change((pages) => pages.slice(0, -1), { back: true, drag });
    this.goingBack = false;
    return back;
  }

  /** Whether a swipe here is meant for this stack, and not for that of a tab inside it. */
  canSwipeBack(): boolean {
    const inner = this.top?.selected;
    return (
      !this.top?.isBound && !this.top?.layerCount && this.canGoBack() && !inner?.canGoBack() && !inner?.canSwipeBack()
    );
  }

  /** Whether a page is still on its way, and can be given up. */
  get isOpening(): boolean {
    return this.openings.canGiveUp;
  }

  giveUpOpening(): void {
    this.openings.giveUp();
  }

  /** Fulfilled once all that was asked for until now has happened, or will not. */
  get settled(): Promise<unknown> {
    return this.turns.last;
  }

  /** Takes all pages off for good by `hide`, unless the one on top refuses and does not insist itself. */
  leaveAll(hide: () => Promise<unknown>, insists: () => boolean): Promise<boolean> {
    this.giveUpOpening();
    return this.queue(async () => {
      if (!insists() && !(await this.canLeave()) && !insists()) return false;
      const pages = [...this.pages].reverse();
      for (const page of pages) page.willLeave('popped');
      for (const page of pages) page.goes();
      await hide();
      for (const page of pages) page.didLeave('popped');
      return true;
    });
  }

  /** Makes `plan` of the pages that stand there when its turn has come the new state. */
  private change(plan: Plan, how: Partial<Change>): Promise<boolean> {
    if (!mayAct()) return Promise.resolve(false);
    const { askedCaller: answered } = this;
    const by = Work.current;
    by?.noteShown();
    const done = this.queue(() => this.apply(plan, { back: false, animated: true, answered, by, ...how }));
    // Each page on its way has a limit of its own.
    takesItsTime(done);
    return done;
  }

  private queue(operation: () => Promise<boolean>): Promise<boolean> {
    this.latestPush = undefined;
    return this.turns.take(() => Promise.race([this.gone, operation()]));
  }

  private async apply(plan: Plan, change: Change): Promise<boolean> {
    const view = await this.view;
    let after = plan(this.pages);
    if (change.wish?.signal.aborted || !after.length) return false;
    if (after.at(-1) === this.top) return this.takeOut(after, view, change);
    if (change.back && !(await this.mayLeave(change))) return false;
    for (let page = after.at(-1)!; !page.component; page = after.at(-1)!) {
      const wish = change.wish ?? this.openings.begin(change.grace ?? impatience);
      if (await this.make(page, view, wish, change)) break;
      // There is always a way back: past a page that can't be shown.
      after = after.slice(0, -1);
      const goesOn = change.back && after.length && !wish.signal.aborted && !this.ended;
      if (!goesOn || change.drag?.outcome === false) return false;
    }
    if (change.clearWay && !(await change.clearWay())) {
      after.at(-1)!.destroy();
      return false;
    }
    return this.swap(after, view, change);
  }

  /** Makes a page that was not shown yet, unless it refuses, does not come in time, or the user gives it up. */
  private async make(page: PlacedPage, view: StackView, wish: AbortController, change: Change): Promise<boolean> {
    // Who goes back after this wants to leave the page, which takes more than not opening it.
    const ready = await this.isReady(page, view, wish.signal, change).finally(() => this.openings.end(wish));
    if (ready && !this.ended && change.drag?.outcome !== false) {
      view.insert(page.component!);
      return true;
    }
    page.destroy();
    return false;
  }

  private async isReady(page: PlacedPage, view: StackView, wish: AbortSignal, change: Change): Promise<boolean> {
    const work = new Work(page);
    const ready = unlessAborted(Promise.race([this.gone, this.prepare(page, view, work)]), wish);
    // The app's first page is waited for however long it takes: there is nothing else to show.
    if (change.replaces && !this.top && !this.holder) return ready;
    if (await new WaitingTime(work.errand).for(ready.then(() => true))) return ready;
    if (!change.by?.isOver) this.injector.get(Overlays).toast({ ...pageFailed, message: tooLate().message });
    return false;
  }

  private async mayLeave({ drag, answered }: Change): Promise<boolean> {
    // The question comes when the finger has let go, and the page moves after the answer.
    if (drag && this.top?.asksBeforeLeaving && !(await drag.released)) return false;
    return this.top === answered || this.canLeave();
  }

  /** Pages below the top one go: nothing moves on screen. */
  private async takeOut(after: Pages, view: StackView, change: Change): Promise<boolean> {
    const top = after.at(-1)!;
    const gone = goneFrom(this.pages, after);
    if (!gone.length) return false;
    this.pages = after;
    for (const page of gone) page.willLeave('popped');
    if (gone.some((page) => page === change.by?.place)) moveOn(change.by, top);
    for (const page of gone) page.leaveForGood();
    this.news.tell(this.news.changed);
    await view.show(top.element!, undefined, { ...change, canGoBack: after.length > 1 });
    return true;
  }

  /** The page on top makes room for another one. */
  private async swap(after: Pages, view: StackView, change: Change): Promise<boolean> {
    const entering = after.at(-1)!;
    // Once the finger has let go, the page moves by itself.
    const drag = change.drag?.outcome ? undefined : change.drag;
    const leaving = this.top;
    const gone = goneFrom(this.pages, after);
    const covered = leaving && !gone.includes(leaving) ? leaving : undefined;
    const leave = () => {
      this.pages = after;
      // From here on, pressing back again means the next page. A swipe may reach the browser too, and end there later.
      if (change.back && !drag) this.goingBack = false;
      if (change.replaces && gone.length) for (const callback of this.news.replaced) callback(this);
      if (change.clearWay) for (const page of after.slice(0, -1)) page.wasInterrupted = true;
      covered?.willLeave('covered');
      for (const page of gone) page.willLeave('popped');
      if (change.back || change.replaces) moveOn(change.by, entering);
      for (const page of gone) page.goes();
      entering.willEnter();
      entering.wake();
      this.news.tell(this.news.changed);
    };

    entering.wake();
    // A page that is only dragged aside is not left yet.
    if (drag) void drag.released.then((far) => far && this.zone.run(leave));
    else leave();
    await view.show(entering.element!, leaving?.element, { ...change, canGoBack: after.length > 1, drag });

    if (this.ended) return false;
    if (drag?.outcome === false) {
      entering.rest();
      return false;
    }
    covered?.didLeave('covered');
    covered?.rest();
    for (const page of gone) page.leaveForGood();
    entering.didEnter();
    return true;
  }

  /** Makes the page if need be, and asks it whether it may be shown. */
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
          { provide: PageStack, useValue: lentTo(page, view.stack ?? this) },
          { provide: Overlays, useFactory: () => lentTo(page, this.injector.get(Overlays)) },
          ...(modal ? [{ provide: ModalRef, useValue: lentTo(page, modal) }] : []),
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

  /** A page that fails to answer does not lock the user in. */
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

/** From the top down. */
function goneFrom(before: Pages, after: Pages): Pages {
  return before.filter((page) => !after.includes(page)).reverse();
}

function unlessAborted(ready: Promise<boolean>, signal: AbortSignal): Promise<boolean> {
  return Promise.race([ready, new Promise<false>((resolve) => signal.addEventListener('abort', () => resolve(false)))]);
}

/** Plain records and lists inside count by what they hold, all other objects by what they are. */
export function haveSameValues(a: unknown, b: unknown): boolean {
  if (a === b || typeof a !== 'object' || typeof b !== 'object' || !a || !b) return a === b;
  const [one, other] = [Object.entries(a), new Map(Object.entries(b))];
  const isSame = (x: unknown, y: unknown) => (isPlain(x) && isPlain(y) ? haveSameValues(x, y) : x === y);
  return one.length === other.size && one.every(([key, value]) => other.has(key) && isSame(value, other.get(key)));
}

const isPlain = (value: unknown) => value?.constructor === Object || value?.constructor === Array;

/** Whoever leads the user back goes on from there. */
function moveOn(work: Work | undefined, to: PlacedPage): void {
  if (work && !work.isOver) work.place = to;
}
