import { inject } from '@angular/core';
import { errorText, isUnanswered } from '@shared/error-text';
import { storedLogin } from '@shared/login-keys';
import { saysCompanyLost } from '@shared/login-topics';
import { noteOutcome } from '@shared/outcomes';
import { timeoutError } from '@shared/timeouts';
import { GivenUp, Work, runDetached, cancelOthers } from '@shared/work';
import { Navigation } from './navigation';
import { Overlays } from './overlays';
import { PagePlace } from './page-stack';
import { PlacedPage } from './placed-page';
import { WaitingTime } from './waiting-time';

/** The page that shows the user whether a request has succeeded, if its answer never arrives. */
export interface Outcome {
  /** The title of the page that `open` opens. */
  at: string;
  open(): unknown;
  /**
   * What the alert after a timeout tells the user to do. Default: check the page `at` first, and try again later if
   * necessary.
   */
  advice?: string;
}

export interface TapOptions {
  /** Shows a spinner over the page while the task runs, with this text. An object brings its own spinner. */
  overlay?: string | { start(): void; end(): void };
  /** The message about a failure. If it is undefined or empty, the user sees `errorText(error)`. */
  failure?: string | ((error: unknown) => string | undefined);
  /** Whether the user already knows about the failure, from an alert or the page itself. Then no toast appears. */
  isTold?: (error: unknown) => boolean;
  /** Shows the message about a failure instead of a toast, for example in the form. */
  toast?: (message: string) => void;
  /** Whether the toast about a failure looks like a warning. */
  warn?: boolean;
  /**
   * Leaves the page usable while the task runs, for example while an SMS code is requested. An answer after the timeout
   * still takes effect.
   */
  keepsPageUsable?: boolean;
  /**
   * For tasks that must not run twice, such as an order, a payment or a refund: the page that shows the outcome. The
   * user can't leave the current page before the task has ended. If no answer comes in time, an alert leads to the
   * outcome.
   *
   * If the server has refused without an error, or the user's input wasn't sent, return false from the task. Then the
   * app still asks the user before a reload discards the input.
   */
  outcome?: Outcome;
}

/**
 * Runs the task of a tap. Meanwhile, the tapped control looks busy, and a second tap is ignored. The user is told about
 * a failure or a timeout. Buttons that must not run at the same time share one `Tap`.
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
  /** The control that the user last tapped to open something. */
  private control?: Element;

  constructor(private readonly usual: TapOptions = {}) {}

  get busy(): boolean {
    return !!this.work;
  }

  /**
   * For tasks that save or send something. By default, the page ignores taps and input until the task ends, but the
   * user can go back. Never rejects. Resolves with false if the task has failed or timed out, or if the tap was
   * ignored.
   */
  run(task: () => unknown, thisTime: TapOptions = {}): Promise<boolean> {
    const options = { ...this.usual, ...thisTime };
    // Inside a task that has failed or timed out, or whose page the user has left, don't start an order or payment.
    const outer = Work.current;
    const comesLate = !!options.outcome && (outer?.isOver || outer?.isGivenUp);
    if (comesLate) outer!.noteSkippedRequest();
    if (this.busy || comesLate) return Promise.resolve(false);
    return this.carryOut(task, options, !options.keepsPageUsable);
  }

  /**
   * For taps that load something and then open it, such as on a row of a list. The page stays usable. If the user taps
   * something else meanwhile, only the last tap opens a page.
   */
  open(task: () => unknown, thisTime: TapOptions = {}): Promise<boolean> {
    const control = Work.current?.control;
    // A second tap on the same control is ignored: starting again would only make the user wait longer.
    const isAgain = control === this.control;
    if (this.work && !this.work.isCancelled && (isAgain || this.work.isOpen)) return Promise.resolve(false);
    this.control = control;
    const { page } = this;
    cancelOthers(page);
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
    if (locks) cancelOthers(page);
    const control = Work.current?.control;
    const outer = Work.current;
    const work = (this.work = new Work(page ?? outer?.place, undefined, control));
    if (outer?.isGivenUp) work.giveUp();
    const unlock = locks ? page?.lock({ binds: !!outcome }) : undefined;
    const rest = showBusy(control);
    const uncover = work.run(() => this.cover(options));
    // Create this timeout before the task runs. The task may run a second `Tap`, and only the newest timeout counts.
    const wait = new WaitingTime(work.context);
    try {
      const done = work.run(async () => task());
      if (outcome) return await this.outcomeOf(done, work, wait, options);
      const isDone = done.then(() => true);
      if (await wait.for(isDone)) return !work.isCancelled;
      return this.endAfterTimeout(work, options);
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

  /** Only for taps that have sent no order, payment or the like: the user can simply try again. */
  private endAfterTimeout(work: Work, options: TapOptions): false {
    work.giveUp();
    // If a request was skipped, a `Tap` inside this task has already failed or timed out, and has told the user.
    if (!work.isSilent && !work.hasSkippedRequests) work.run(() => this.tell(timeoutError(), options));
    if (!options.keepsPageUsable) work.cancel();
    return false;
  }

  /**
   * Waits for a task that must not run twice. After a timeout, leads the user to the page that shows the outcome.
   * Resolves with true if the answer came before the user went there.
   */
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
        if (work.hasSkippedRequests) return false;
        // The order has succeeded, but the next page couldn't open. Show the outcome instead, so that the user doesn't
        // order again.
        if ((await work.lastOpening) === false && !work.isOver) await seek();
        return true;
      },
      (error) => {
        // If the connection broke after the request was sent, the order may have succeeded. An alert then tells the
        // user where to check.
        if ((wasOnline || error instanceof GivenUp) && work.run(() => isUnanswered(error))) return false;
        takeBack();
        throw error;
      },
    );
    if (await wait.for(isKnown)) return true;
    if (!work.hasSent) {
      takeBack();
      return this.endAfterTimeout(work, options);
    }
    work.giveUp();
    const told = this.overlays.alert({
      title: '还没有收到结果',
      subTitle: `可能已经成功，${advice}`,
      buttons: [`查看${at}`],
      backdropDismiss: false,
    });
    // An answer that arrives while the alert is open still counts, and closes the alert.
    const isRead = told.closed.then(() => !!page?.isGone);
    const comes = isKnown.then((known) => known || isRead);
    if (await Promise.race([comes, isRead]).finally(() => void told.close())) return true;
    // From now on, the task opens no pages. A late answer is still stored, and the user is told about a late failure.
    work.leave();
    void work.run(() => done.catch((error) => isUnanswered(error) || work.isSilent || this.tell(error, options)));
    const opened = seek();
    if (isOut) void this.showOnceKnown(ended, opened);
    return false;
  }

  /**
   * If the answer arrives after all, refreshes the page that shows the outcome, so that the user doesn't repeat the
   * action.
   */
  private async showOnceKnown(ended: Promise<void>, opened: unknown): Promise<void> {
    await opened;
    const seenAt = this.navigation?.activeStack.top;
    await ended;
    if (seenAt instanceof PlacedPage) runDetached(() => seenAt.reloadData());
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

/**
 * The number of running `Tap`s for each control. The task of a `Tap` often runs a second one, so the control stays busy
 * until both have ended.
 */
const busyWith = new WeakMap<Element, number>();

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
