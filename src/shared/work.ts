/// <reference types="zone.js" />
import { Freshness } from './outcomes';

/** Where work is done, for example a page. */
export interface Workplace {
  /** Whether the user has left it for good. */
  readonly isGone: boolean;
  /** Whether the user has turned to another tab meanwhile. */
  readonly isAside?: boolean;
  /** The tap that is on its way to opening something from there. */
  readonly opening?: Work;
}

const key = 'work';
const endKey = 'work to its end';
const preparationKey = 'preparation';

/** Stands for who uses the app now: a person in one of their companies. */
let user: object = {};

/** What works share of which one has started the other. */
export interface Errand {
  user: object;
  /** How many things it waits for that may take their time. */
  pauses: number;
  /** Count how long the user waits: the last one does, anew whenever something has come of it. */
  readonly clocks: { restart(): void }[];
}

const newErrand = (): Errand => ({ user, pauses: 0, clocks: [] });

/** How far a work has got. Each step leaves it less to do than the one before, and none is taken back. */
enum Step {
  /** It looks up what it needs. What is tapped next takes its place. */
  BEGUN,
  /** It has put something on screen. */
  SHOWN,
  /** The user was told that it failed, or that no answer comes, and may do it anew: it changes nothing more on a server. */
  GIVEN_UP,
  /** The user has gone to see what came of it: it opens nothing more. */
  LEFT,
  /** Something else has taken its place: it tells and keeps nothing, either. */
  CALLED_OFF,
}

/**
 * What somebody has set going: a tap, or a page as it is shown, with all that it awaits. It ends when its place is
 * gone or its login has ended: from then on it opens, closes and covers nothing, wherever in the code it has got to.
 */
export class Work {
  private step = Step.BEGUN;
  private readonly outer = Work.current;
  readonly errand: Errand = this.outer?.errand ?? newErrand();
  /** Something was left out of it because the user had given up: its end doesn't say that all was done. */
  isCutShort = false;
  /** Whether the page came to which it has led last. */
  ledOn?: Promise<boolean>;
  private sinceLeft?: Freshness;

  /** Whether something that may change a server has left the phone. */
  hasSent = false;

  /** `place` is where it goes on, `from` where it began. Whoever goes back goes on from where that leads. */
  constructor(
    public place: Workplace | undefined,
    readonly from = place,
    /** What the user has tapped, where it began with that. */
    readonly control?: Element,
  ) {}

  /** The work of the code which is running. There is none for what the app does by itself, as on a push message. */
  static get current(): Work | undefined {
    return Zone.current.get(key);
  }

  get isOver(): boolean {
    return this.step >= Step.LEFT || this.isDropped || !!this.place?.isGone;
  }

  /** Whether nothing of it counts any more, not even what it would keep. */
  get isDropped(): boolean {
    return this.isCalledOff || this.errand.user !== user;
  }

  /** Whether nobody is to hear of it any more, not even that it failed. */
  get isSilent(): boolean {
    return this.isDropped || this.isOvertaken;
  }

  /** The user has ordered, paid or the like since they left it, and would take its refusal for what came of that. */
  private get isOvertaken(): boolean {
    return !!this.sinceLeft?.isLost || !!this.outer?.isOvertaken;
  }

  get isCalledOff(): boolean {
    return this.step === Step.CALLED_OFF;
  }

  get isGivenUp(): boolean {
    return this.step >= Step.GIVEN_UP;
  }

  /** Whether what it has opened is there, and not just on its way. */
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

  /** Gives up what it is about to open, too. */
  callOff(): void {
    this.goOn(Step.CALLED_OFF);
    this.opening?.giveUp();
  }

  private goOn(step: Step): void {
    this.step = Math.max(this.step, step);
  }

  /** Notes that something was left out, also for the works in which it was started. */
  cutShort(): void {
    this.isCutShort = true;
    this.outer?.cutShort();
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

/** Asked by whatever is about to put something on screen, or to take something off it. */
export function mayAct(): boolean {
  return !Work.current?.isOver;
}

/** Asked by whatever is about to open something: it belongs on the tab where it was asked for, and on no other. */
export function mayOpen(): boolean {
  return !Work.current?.place?.isAside && mayAct();
}

interface Opening {
  by?: Work;
  giveUp(): void;
}

const openings = new WeakMap<Workplace, Opening>();

/**
 * Called with how to give up what the present work is about to open, until that is `settled`. Of two things tapped one
 * after the other, the last one opens. What nobody has tapped there, such as a link, is opened `from` the page on screen.
 */
export function noteOpening(giveUp: () => void, settled: Promise<unknown>, from = Work.current?.from): void {
  const by = Work.current;
  if (!from) return;
  callOffOthers(from);
  const former = openings.get(from);
  if (former && former.by !== by && !former.by?.isCalledOff) former.giveUp();
  const opening = { by, giveUp };
  openings.set(from, opening);
  void settled.then(() => openings.get(from) === opening && openings.delete(from));
}

/** Whatever opens calls off the tap before it that was still looking up what to open. */
export function callOffOthers(from = Work.current?.from): void {
  const other = from?.opening;
  if (other && other.errand !== Work.current?.errand && !other.isCalledOff && !other.isOpen) other.callOff();
}

/** Runs what outlives the work that happens to start it, or belongs to somebody else: a connection, a listener. */
export function apart<T>(task: () => T): T {
  let zone = Zone.current;
  while (zone.get(key)) zone = zone.getZoneWith(key)!.parent!;
  return zone.run(task);
}

/** Why a request was not sent, or its answer dropped: it belongs to a login that has ended. */
export class LoginEnded extends Error {
  constructor() {
    super('登录状态已改变，请重试');
  }
}

/** Why a request was not sent: the user had given up. What came of the requests before it, nobody knows. */
export class GivenUp extends Error {
  readonly isUnanswered = true;

  constructor() {
    super('连接超时，请重试');
  }
}

/** Fails once the present work was given up. Called just before something is changed on a server: it counts as sent. */
export function failIfGivenUp(): void {
  newGivenUpCheck()();
}

/** When something that may change a server was last sent. */
export let lastSent = -Infinity;

/** Gives the check of `failIfGivenUp` for the present work, for a request that is still to be made ready. */
export function newGivenUpCheck(): () => void {
  const { current } = Work;
  const mustEnd = Zone.current.get(endKey);
  const isPreparation = Zone.current.get(preparationKey);
  return () => {
    if (!mustEnd && current?.isGivenUp) {
      current.cutShort();
      throw new GivenUp();
    }
    lastSent = Date.now();
    if (!isPreparation) current?.noteSent();
  };
}

/**
 * Runs the rest of what would be wrong if it stayed half done: it goes on even when nobody waits for it any more. So do
 * loads, which change nothing, whatever their requests are called.
 */
export function toItsEnd<T>(task: () => T): T {
  return Zone.current.fork({ name: endKey, properties: { [endKey]: true } }).run(task);
}

/**
 * Runs a request that only prepares what a later one brings about: where it gets no answer, nothing has come of it that
 * the user would have to look for.
 */
export function inPreparation<T>(task: () => T): T {
  return Zone.current.fork({ name: preparationKey, properties: { [preparationKey]: true } }).run(task);
}

/** Called with what may take as long as it likes, such as the user's choice or an upload: nobody loses patience. */
export function takesItsTime(done: Promise<unknown>): void {
  const errand = Work.current?.errand;
  if (!errand) return;
  const pause = (change: number) => {
    errand.pauses += change;
    restartClocks(errand);
  };
  const resume = () => pause(-1);
  pause(1);
  done.then(resume, resume);
}

/** Fails once the login has ended under which the present work began. */
export function failIfLoginEnded(): void {
  newLoginCheck()();
}

/** Gives the check of `failIfLoginEnded` for later. Every answer passes it. */
export function newLoginCheck(): () => void {
  const errand = Work.current?.errand ?? newErrand();
  return () => {
    if (errand.user !== user) throw new LoginEnded();
  };
}

/** Called with every answer of a server: whoever waits has heard something, and is patient anew. */
export function noteAnswer(): void {
  if (Work.current) restartClocks(Work.current.errand);
}

export function restartClocks({ clocks }: Errand): void {
  for (const clock of clocks) clock.restart();
}

/** Ends all work of whoever has used the app until now, but that which brings the change about. */
export function changeUser(): void {
  user = {};
  if (Work.current) Work.current.errand.user = user;
}
