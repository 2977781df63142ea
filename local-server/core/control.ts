import { type IncomingHttpHeaders } from 'node:http';
import { setTimeout as wait } from 'node:timers/promises';

/** A test's instruction for certain calls of the app, for example to delay them. */
export interface Rule {
  /**
   * The matching calls:
   * - "module.operation" or "METHOD /path"
   * - "model.call staff.getDepartments": a method of a record
   * - "*": all calls, except requests for pictures and scripts
   * - "authenticate", or "require staff" (loading the module `staff`): only `error` and `drop` work
   * - "connect": new sockets get no answer
   */
  match: string;
  /** The rule starts after this number of matching calls. */
  skip?: number;
  /** 8: the rule applies to every eighth matching call. */
  every?: number;
  /** The rule is removed after this number of uses. */
  times?: number;
  /** In milliseconds, before the call is handled. */
  delay?: number;
  /** The call waits until the test sends `POST /_control/release`. */
  hold?: boolean;
  error?: { code: number; msg: string };
  reply?: unknown;
  /** `status` and `body` are only for HTTP requests. */
  status?: number;
  body?: unknown;
  /** The app gets no answer. With "answer", the server still handles the call. */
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

/** `size` is the sum for all recorded calls, in characters or bytes. */
const recordLimits = { calls: 10_000, size: 50_000_000 };

/** Lets tests see which calls have arrived, and decide how some of them are answered. */
export class Control {
  calls: Call[] = [];
  rules: Rule[] = [];
  private held: (() => void)[] = [];
  /** The size of each call in `calls`; `size` is their sum. */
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

  release(): void {
    for (const rule of this.rules) rule.hold = false;
    for (const goOn of this.held.splice(0)) goOn();
  }

  hasRuleFor(name: string): boolean {
    return this.rules.some(({ match }) => match === name);
  }

  /** Resolves when the server may handle the call, or never if the rule's `drop` is true. */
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

  /** Calling this method counts as one use of the returned rule, see `Rule.times`. */
  ruleFor(call: Asked): Rule | undefined {
    const rule = this.rules.find((each) => isCallOf(each.match, call) && isDue(each));
    if (rule?.times !== undefined && --rule.times <= 0) this.rules = this.rules.filter((each) => each !== rule);
    return rule;
  }

  private record(call: Call): void {
    this.calls.push(call);
    this.size += this.sizes[this.sizes.push(sizeOf(call)) - 1];
    while (this.calls.length > recordLimits.calls || this.size > recordLimits.size) {
      this.calls.shift();
      this.size -= this.sizes.shift()!;
    }
  }
}

function sizeOf({ body, arguments: args }: Call): number {
  if (body instanceof Uint8Array) return body.length;
  return JSON.stringify([body, args]).length;
}

/** Whether the browser itself loads this file for the page, like a picture or a script. */
const isFile = ({ headers }: Asked) => !['empty', undefined].includes(headers?.['sec-fetch-dest'] as string);

/** Also counts the call for `skip` and `every`. */
function isDue(rule: Rule): boolean {
  const isDue = !rule.skip;
  rule.skip = isDue ? (rule.every ?? 1) - 1 : rule.skip! - 1;
  return isDue;
}

/** `Rule.match` describes the possible names. */
export function isCallOf(name: string, call: Asked): boolean {
  if (name === '*') return !isFile(call);
  return name === call.name || name === `${call.name} ${call.arguments?.slice(0, 2).join('.')}`;
}
