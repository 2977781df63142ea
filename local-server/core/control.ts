import { type IncomingHttpHeaders } from 'node:http';
import { setTimeout as wait } from 'node:timers/promises';

/** What happens to a call that a test has something planned for. */
export interface Rule {
  /**
   * "module.operation", or "METHOD /path". A method of a record is "model.call staff.getDepartments". The connection's
   * own questions, "authenticate" and "require staff", can only be refused with `error` or dropped. "*" is all of these,
   * but no pictures and scripts. As long as there is a rule for "connect", sockets that are being opened get no answer.
   */
  match: string;
  /** Lets so many calls pass first. */
  skip?: number;
  /** Once `skip` has run out, the rule decides on one call in so many. */
  every?: number;
  /** After so many uses the rule is gone. */
  times?: number;
  /** Milliseconds to wait before anything else happens. */
  delay?: number;
  /** Waits until the test releases it. */
  hold?: boolean;
  error?: { code: number; msg: string };
  reply?: unknown;
  /** For HTTP. */
  status?: number;
  body?: unknown;
  /** Never answers: the call is not carried out or, with "answer", it is, and only its answer gets lost. */
  drop?: boolean | 'answer';
}

export interface Call {
  kind: 'rpc' | 'http';
  name: string;
  arguments?: unknown[];
  body?: unknown;
  headers?: IncomingHttpHeaders;
  at: Date;
}

type Asked = Pick<Call, 'name' | 'arguments' | 'headers'>;

/** What is kept of the calls: so many, and no more characters or bytes than that. */
const most = { calls: 10_000, size: 50_000_000 };

/** What tests ask of the server: which calls arrived, and how some of them are to be answered. */
export class Control {
  calls: Call[] = [];
  rules: Rule[] = [];
  private held: (() => void)[] = [];
  /** Of each recorded call, and of all together. */
  private sizes: number[] = [];
  private size = 0;

  constructor(private readonly lag = 0) {}

  reset(): void {
    this.calls = [];
    this.sizes = [];
    this.size = 0;
    this.rules = [];
    this.held = [];
  }

  /** Lets the calls go on that are held, and holds none that is still on its way. */
  release(): void {
    for (const rule of this.rules) rule.hold = false;
    for (const goOn of this.held.splice(0)) goOn();
  }

  hasRuleFor(name: string): boolean {
    return this.rules.some(({ match }) => match === name);
  }

  /** Notes a call, and gives the rule that decides on its answer, after the delay that the rule asks for. */
  async arrived(call: Omit<Call, 'at'>): Promise<Rule | undefined> {
    this.record({ ...call, at: new Date() });
    const rule = this.ruleFor(call);
    if (rule?.hold) await new Promise<void>((goOn) => this.held.push(goOn));
    if (this.lag) await wait(this.lag);
    if (!rule) return undefined;
    if (rule.delay) await wait(rule.delay);
    if (rule.drop === true) await new Promise(() => {});
    return rule;
  }

  /** The rule that decides on a call. */
  ruleFor(call: Asked): Rule | undefined {
    const rule = this.rules.find((each) => isCallOf(each.match, call) && isDue(each));
    if (rule?.times !== undefined && --rule.times <= 0) this.rules = this.rules.filter((each) => each !== rule);
    return rule;
  }

  private record(call: Call): void {
    this.calls.push(call);
    this.size += this.sizes[this.sizes.push(sizeOf(call)) - 1];
    while (this.calls.length > most.calls || this.size > most.size) {
      this.calls.shift();
      this.size -= this.sizes.shift()!;
    }
  }
}

function sizeOf({ body, arguments: args }: Call): number {
  if (body instanceof Uint8Array) return body.length;
  return JSON.stringify([body, args]).length;
}

/** Pictures and scripts, which the browser itself fetches for the page. */
const isFile = ({ headers }: Asked) => !['empty', undefined].includes(headers?.['sec-fetch-dest'] as string);

/** Counts the calls that match a rule. */
function isDue(rule: Rule): boolean {
  const isDue = !rule.skip;
  rule.skip = isDue ? (rule.every ?? 1) - 1 : rule.skip! - 1;
  return isDue;
}

/** Whether a call goes by that name: see `Rule.match`. */
export function isCallOf(name: string, call: Asked): boolean {
  if (name === '*') return !isFile(call);
  return name === call.name || name === `${call.name} ${call.arguments?.slice(0, 2).join('.')}`;
}
