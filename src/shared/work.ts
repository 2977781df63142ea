/// <reference types="zone.js" />
import { Freshness } from './outcomes';

/** The page on which a task began. A task, or `Work`, is the code that a tap or a lifecycle hook has started. */
export interface Workplace {
  /** Whether the page was closed. A page that lies under another page isn't closed. */
  readonly isGone: boolean;
  /** Whether the user is on another tab of the app, or on a page opened by a link or notification. */
  readonly isInBackground?: boolean;
  /** The latest tap on this page that is still opening another page or overlay. */
  readonly opening?: Work;
}

const key = 'work';
const endKey = 'work to its end';
const preparationKey = 'preparation';

/**
 * Stands for the current user and company. A login, logout or change of company replaces this object. Each task keeps
 * the object with which it began, and so notices that its login has ended.
 */
let user: object = {};

/** The login and the timeout that a task shares with everything it starts. */
export interface WorkContext {
  user: object;
  /** The number of open dialogs, uploads and the like that now stop the timeout. */
  pauses: number;
  /**
   * The timeouts of the running `Tap`s: a `Tap` can start another one. Only the newest timeout is running. Every server
   * answer restarts it.
   */
  readonly timers: { restart(): void }[];
}

const newContext = (): WorkContext => ({ user, pauses: 0, timers: [] });

/** The stages of a task. Each stage forbids something that was still allowed before. */
enum Step {
  /** The task is loading what it needs. Another tap cancels the task. */
  BEGUN,
  /** The task has begun to open a page or an overlay. */
  SHOWN,
  /**
   * The user was told about a failure or timeout, and may try again. So the task must not change anything more on a
   * server.
   */
  GIVEN_UP,
  /**
   * The user is checking the result on another page, such as the list of orders. So the task must not open anything
   * more.
   */
  LEFT,
  /** Usually, a later tap has cancelled the task. The task must not show messages or store anything. */
  CANCELLED,
}

/**
 * A task: the code that a tap or a page's lifecycle hook has started, with everything that this code awaits. After the
 * page is closed or the login has ended, the task can no longer open or close pages and dialogs.
 */
export class Work {
  private step = Step.BEGUN;
  private readonly outer = Work.current;
  readonly context: WorkContext = this.outer?.context ?? newContext();
  /**
   * Whether a request was skipped because the task had timed out or failed. The task may then end without an error
   * although not everything was done.
   */
  hasSkippedRequests = false;
  /** Whether the last page that this task opened was really shown. */
  lastOpening?: Promise<boolean>;
  private sinceLeft?: Freshness;

  /** Whether the task has sent a request that may change something on a server. */
  hasSent = false;

  /**
   * `from` is the page on which the task began, and `place` the page whose closing stops the task. If the task closes
   * its own page and continues, `place` becomes the page that appears.
   */
  constructor(
    public place: Workplace | undefined,
    readonly from = place,
    /** The element that the user tapped, if the task began with a tap. */
    readonly control?: Element,
  ) {}

  /** The task that has started the running code. Undefined if the app acts by itself, for example on a push message. */
  static get current(): Work | undefined {
    return Zone.current.get(key);
  }

  get isOver(): boolean {
    return this.step >= Step.LEFT || this.isDropped || !!this.place?.isGone;
  }

  /** Whether the task was cancelled or its login has ended. Such a task must not even store its results. */
  get isDropped(): boolean {
    return this.isCancelled || this.context.user !== user;
  }

  /** Whether the task must not show any more messages, not even about its own failure. */
  get isSilent(): boolean {
    return this.isDropped || this.hasNewerAction;
  }

  /**
   * Whether the user has stopped waiting for this task, and has then ordered or paid something else. A message of this
   * task would seem to be about the newer order.
   */
  private get hasNewerAction(): boolean {
    return !!this.sinceLeft?.isStale || !!this.outer?.hasNewerAction;
  }

  get isCancelled(): boolean {
    return this.step === Step.CANCELLED;
  }

  get isGivenUp(): boolean {
    return this.step >= Step.GIVEN_UP;
  }

  /** Whether the page or overlay that the task opens has appeared. */
  get isOpen(): boolean {
    return this.step >= Step.SHOWN && !this.opening;
  }

  noteShown(): void {
    this.goOn(Step.SHOWN);
  }

  giveUp(): void {
    this.goOn(Step.GIVEN_UP);
  }

  leave(): void {
    this.goOn(Step.LEFT);
    this.sinceLeft = new Freshness();
  }

  cancel(): void {
    this.goOn(Step.CANCELLED);
    this.opening?.giveUp();
  }

  private goOn(step: Step): void {
    this.step = Math.max(this.step, step);
  }

  noteSkippedRequest(): void {
    this.hasSkippedRequests = true;
    this.outer?.noteSkippedRequest();
  }

  noteSent(): void {
    this.hasSent = true;
    this.outer?.noteSent();
  }

  private get opening(): Opening | undefined {
    const opening = this.from && openings.get(this.from);
    return opening?.by === this ? opening : undefined;
  }

  run<T>(task: () => T): T {
    return Zone.current.fork({ name: key, properties: { [key]: this, [endKey]: false } }).run(task);
  }
}

/**
 * Whether the running code may still open and close pages and overlays. False, for example, after the user has closed
 * the page.
 */
export function mayAct(): boolean {
  return !Work.current?.isOver;
}

/**
 * Like `mayAct`, but also false while the user is on another tab of the app, or on a page that a link or notification
 * has opened.
 */
export function mayOpen(): boolean {
  return !Work.current?.place?.isInBackground && mayAct();
}

interface Opening {
  by?: Work;
  giveUp(): void;
}

const openings = new WeakMap<Workplace, Opening>();

/**
 * Call this when the current task begins to open a page or overlay. `settled` must resolve when the opening has ended.
 * If the user taps something else earlier, `giveUp` is called. If a link or notification opens the page, pass the page
 * on the screen as `from`.
 */
export function registerOpening(giveUp: () => void, settled: Promise<unknown>, from = Work.current?.from): void {
  const by = Work.current;
  if (!from) return;
  cancelOthers(from);
  const former = openings.get(from);
  if (former && former.by !== by && !former.by?.isCancelled) former.giveUp();
  const opening = { by, giveUp };
  openings.set(from, opening);
  void settled.then(() => openings.get(from) === opening && openings.delete(from));
}

/** Cancels an earlier tap on the same page if the page or overlay that it opens is still loading. */
export function cancelOthers(from = Work.current?.from): void {
  const other = from?.opening;
  if (other && other.context !== Work.current?.context && !other.isCancelled && !other.isOpen) other.cancel();
}

/** For code that must continue after the user has closed the page, such as a connection, a listener or a timer. */
export function runDetached<T>(task: () => T): T {
  let zone = Zone.current;
  while (zone.get(key)) zone = zone.getZoneWith(key)!.parent!;
  return zone.run(task);
}

/** Thrown when a request isn't sent, or its answer is ignored, because the login has ended since the request began. */
export class LoginEnded extends Error {
  constructor() {
    super('登录状态已改变，请重试');
  }
}

/**
 * Thrown if a task wants to change something on a server after the task has timed out or failed. Earlier requests of
 * the task may have changed something, so `isUnanswered` is true.
 */
export class GivenUp extends Error {
  readonly isUnanswered = true;

  constructor() {
    super('连接超时，请重试');
  }
}

/**
 * Call this just before you change something on a server. Throws `GivenUp` if the app has already told the user that
 * their action has timed out or failed. Otherwise notes that the server may have changed something.
 */
export function failIfGivenUp(): void {
  newGivenUpCheck()();
}

/** When the last request that may have changed something was sent, in milliseconds since 1970. */
export let lastSent = -Infinity;

/**
 * Like `failIfGivenUp`, in two steps: call this before you prepare a request, and the returned function just before you
 * send the request.
 */
export function newGivenUpCheck(): () => void {
  const { current } = Work;
  const mustEnd = Zone.current.get(endKey);
  const isPreparation = Zone.current.get(preparationKey);
  return () => {
    if (!mustEnd && current?.isGivenUp) {
      current.noteSkippedRequest();
      throw new GivenUp();
    }
    lastSent = Date.now();
    if (!isPreparation) current?.noteSent();
  };
}

/**
 * Runs code whose requests are sent even after the task has timed out. Needed for steps that must not stay half done,
 * and for loading data by POST. GET requests that only read are always sent.
 */
export function runToEnd<T>(task: () => T): T {
  return Zone.current.fork({ name: endKey, properties: { [endKey]: true } }).run(task);
}

/**
 * Runs a request that only prepares an order or the like. If no answer comes, the app doesn't ask the user to check the
 * result, because nothing was ordered.
 */
export function inPreparation<T>(task: () => T): T {
  return Zone.current.fork({ name: preparationKey, properties: { [preparationKey]: true } }).run(task);
}

/** Stops the current timeout until `done` settles, for example during a choice in a dialog or an upload. */
export function pauseTimeout(done: Promise<unknown>): void {
  const context = Work.current?.context;
  if (!context) return;
  const pause = (change: number) => {
    context.pauses += change;
    restartTimers(context);
  };
  const resume = () => pause(-1);
  pause(1);
  done.then(resume, resume);
}

export function failIfLoginEnded(): void {
  newLoginCheck()();
}

/** Call the returned function before you use an answer: it throws `LoginEnded` if the login has ended since. */
export function newLoginCheck(): () => void {
  const context = Work.current?.context ?? newContext();
  return () => {
    if (context.user !== user) throw new LoginEnded();
  };
}

export function noteAnswer(): void {
  if (Work.current) restartTimers(Work.current.context);
}

export function restartTimers({ timers }: WorkContext): void {
  for (const clock of timers) clock.restart();
}

/**
 * Ends all tasks of the former login, because their `context.user` no longer equals `user`. Only the current task
 * continues: it is changing the login.
 */
export function changeUser(): void {
  user = {};
  if (Work.current) Work.current.context.user = user;
}
