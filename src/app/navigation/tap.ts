import { inject } from '@angular/core';
import { errorText, isUnanswered } from '@shared/error-text';
import { storedLogin } from '@shared/login-keys';
import { saysCompanyLost } from '@shared/login-topics';
import { noteOutcome } from '@shared/outcomes';
import { tooLate } from '@shared/patience';
import { GivenUp, Work, apart, callOffOthers } from '@shared/work';
import { Navigation } from './navigation';
import { Overlays } from './overlays';
import { PagePlace } from './page-stack';
import { PlacedPage } from './placed-page';
import { WaitingTime } from './waiting-time';

/** Where the user sees what came of a request whose answer never arrives. */
export interface Outcome {
  /** The name of the page that shows it, as the user knows it. */
  at: string;
  open(): unknown;
  /** What to do there, where that doesn't show by itself. */
  advice?: string;
}

export interface TapOptions {
  /** Covers the page while the work goes on: the text below the spinner, or a loading service to start and end. */
  overlay?: string | { start(): void; end(): void };
  /** What the user is told about a failure, in place of `errorText(error)`; that also stands in for an empty text. */
  failure?: string | ((error: unknown) => string | undefined);
  /** Whether the user knows of the failure already: from an alert, or because the page shows it by itself. */
  isTold?: (error: unknown) => boolean;
  /** Shows the text about a failure in place of the usual toast: a package's own, an alert, a line in the form. */
  toast?: (message: string) => void;
  /** Marks the usual toast as a warning. */
  warn?: boolean;
  /** The page stays in use: the user can go on typing while an SMS code is on its way. A late answer still counts. */
  aside?: boolean;
  /**
   * For work that must not be done twice: it applies, orders, pays, cancels or gives back. The user can't leave before
   * it has ended, and when no answer comes in time the page leads to where the outcome can be seen. Where it was refused
   * without an error, or sends nothing of what was typed, the task gives false: that still counts.
   */
  outcome?: Outcome;
}

/**
 * Carries out what a tap starts: what was tapped looks busy meanwhile, a second tap is ignored, the overlay ends
 * whatever happens, and the user is told of a failure, also when no answer comes. Make it where `inject` works; buttons
 * that exclude each other share one.
 *
 *     protected readonly saving = new Tap();
 *     save() {
 *       return this.saving.run(async () => {
 *         await this.orders.save(this.form);
 *         await this.stack.pop();
 *       });
 *     }
 *
 *     <button class="cf-button" (click)="save()">保存</button>
 */
export class Tap {
  private readonly overlays = inject(Overlays);
  private readonly place = inject(PagePlace, { optional: true });
  private readonly navigation = inject(Navigation, { optional: true });
  private work?: Work;
  /** What was tapped last to open something. */
  private control?: Element;

  constructor(private readonly usual: TapOptions = {}) {}

  get busy(): boolean {
    return !!this.work;
  }

  /**
   * For what acts on the page. Until it is done the page takes no other choices, only ways back. Never rejects.
   * Resolves with whether the work was done: false after a failure, and for a tap that was ignored.
   */
  run(task: () => unknown, thisTime: TapOptions = {}): Promise<boolean> {
    const options = { ...this.usual, ...thisTime };
    // What counts is not begun for somebody who has left, or given up, while the page was still making ready for it.
    const outer = Work.current;
    const comesLate = !!options.outcome && (outer?.isOver || outer?.isGivenUp);
    if (comesLate) outer!.cutShort();
    if (this.busy || comesLate) return Promise.resolve(false);
    return this.carryOut(task, options, !options.aside);
  }

  /**
   * For what opens something that it has to look up first: a row of a list, a picker. The page stays in use, and the
   * last tap counts.
   */
  open(task: () => unknown, thisTime: TapOptions = {}): Promise<boolean> {
    const control = Work.current?.control;
    // Whoever taps again what is on its way already waits for it no longer than before.
    const isAgain = control === this.control;
    if (this.work && !this.work.isCalledOff && (isAgain || this.work.isOpen)) return Promise.resolve(false);
    this.control = control;
    const { page } = this;
    callOffOthers(page);
    const done = this.carryOut(task, { ...this.usual, ...thisTime }, false);
    if (page) page.opening = this.work;
    return done;
  }

  private get page(): PlacedPage | undefined {
    const place = this.place ?? Work.current?.place;
    return place instanceof PlacedPage ? place : undefined;
  }

  private async carryOut(task: () => unknown, options: TapOptions, locks: boolean): Promise<boolean> {
    const { page } = this;
    const { outcome } = options;
    if (locks) callOffOthers(page);
    const control = Work.current?.control;
    const outer = Work.current;
    const work = (this.work = new Work(page ?? outer?.place, undefined, control));
    if (outer?.isGivenUp) work.giveUp();
    const unlock = locks ? page?.lock({ binds: !!outcome }) : undefined;
    const rest = showBusy(control);
    const uncover = work.run(() => this.cover(options));
    // Made before any tap within this one: of the two, only that one counts.
    const wait = new WaitingTime(work.errand);
    try {
      const done = work.run(async () => task());
      if (outcome) return await this.outcomeOf(done, work, wait, options);
      const isDone = done.then(() => true);
      if (await wait.for(isDone)) return !work.isCalledOff;
      return this.endInVain(work, options);
    } catch (error) {
      console.error(error);
      work.giveUp();
      if (!work.isSilent) work.run(() => this.tell(error, options));
      return false;
    } finally {
      if (this.work === work) this.work = undefined;
      if (page?.opening === work) page.opening = undefined;
      uncover();
      unlock?.();
      rest();
    }
  }

  /** No answer has come, and nothing was changed on a server that the user would have to look for. */
  private endInVain(work: Work, options: TapOptions): false {
    work.giveUp();
    // A tap within it may have told that already.
    if (!work.isSilent && !work.isCutShort) work.run(() => this.tell(tooLate(), options));
    if (!options.aside) work.callOff();
    return false;
  }

  /** Whether the work has ended before the user went to look for the outcome. */
  private async outcomeOf(
    done: Promise<unknown>,
    work: Work,
    wait: WaitingTime,
    options: TapOptions,
  ): Promise<boolean> {
    const { at, open, advice = `请先到“${at}”查看。过一会儿仍未成功，再重新操作。` } = options.outcome!;
    const { page } = this;
    noteOutcome();
    page?.sent.add(work);
    const takeBack = () => page?.sent.delete(work);
    let isOut = true;
    const ended = done.catch(() => {}).then(() => ((isOut = false), noteOutcome()));
    const wasOnline = navigator.onLine;
    const seek = () => (page ? page.begin(open) : open());
    const isKnown = done.then(
      async (result) => {
        if (result === false) takeBack();
        if (work.isCutShort) return false;
        // What is done must not stand there to be done again, because the page that was to follow can't be had.
        if ((await work.ledOn) === false && !work.isOver) await seek();
        return true;
      },
      (error) => {
        // The connection broke while the request was out: the same as no answer at all.
        if ((wasOnline || error instanceof GivenUp) && work.run(() => isUnanswered(error))) return false;
        takeBack();
        throw error;
      },
    );
    if (await wait.for(isKnown)) return true;
    if (!work.hasSent) {
      takeBack();
      return this.endInVain(work, options);
    }
    work.giveUp();
    const told = this.overlays.alert({
      title: '还没有收到结果',
      subTitle: `可能已经成功，${advice}`,
      buttons: [`查看${at}`],
      backdropDismiss: false,
    });
    // An answer that comes all the same counts, as long as the user has not gone to look. It takes the news away.
    const isRead = told.closed.then(() => !!page?.isGone);
    const comes = isKnown.then((known) => known || isRead);
    if (await Promise.race([comes, isRead]).finally(() => void told.close())) return true;
    // From now on it opens nothing, but what it brings is still stored, and its failure told.
    work.leave();
    void work.run(() => done.catch((error) => isUnanswered(error) || work.isSilent || this.tell(error, options)));
    const opened = seek();
    if (isOut) void this.showOnceKnown(ended, opened);
    return false;
  }

  /** Whoever has gone to look sees the outcome also when it comes only then, and doesn't do it again. */
  private async showOnceKnown(ended: Promise<void>, opened: unknown): Promise<void> {
    await opened;
    const seenAt = this.navigation?.activeStack.top;
    await ended;
    if (seenAt instanceof PlacedPage) apart(() => seenAt.lookAgain());
  }

  private cover({ overlay }: TapOptions): () => void {
    if (overlay === undefined) return () => {};
    if (typeof overlay !== 'string') {
      overlay.start();
      return () => overlay.end();
    }
    const shown = this.overlays.loading(overlay);
    return () => void shown.close();
  }

  private tell(error: unknown, { failure, isTold, toast, warn }: TapOptions): void {
    const isLedOn = saysCompanyLost(error) && storedLogin.get();
    if (error instanceof GivenUp || isLedOn || isTold?.(error)) return;
    const message = (typeof failure === 'function' ? failure(error) : failure) || errorText(error);
    if (toast) return toast(message);
    const cssClass = warn ? 'waring toastText' : 'toastText';
    this.overlays.toast({ message, duration: 3000, position: 'middle', cssClass });
  }
}

/** How many works of taps each control waits for: one tap often carries out another. */
const busyWith = new WeakMap<Element, number>();

/** Shows on what was tapped that it works. Returns the end. */
function showBusy(control: Element | undefined): () => void {
  const count = (change: number) => {
    if (!control) return;
    const works = (busyWith.get(control) ?? 0) + change;
    busyWith.set(control, works);
    control.setAttribute('aria-busy', String(works > 0));
  };
  count(1);
  return () => count(-1);
}
