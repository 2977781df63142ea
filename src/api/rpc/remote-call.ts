/// <reference types="zone.js" />
import { type EventEmitter } from 'eventemitter3';
import { hasNoAnswer, isTemporary } from '@shared/error-text';
import { withRetry } from '@shared/timeouts';
import { fieldOf } from '@shared/reply-fields';
import { newGivenUpCheck, newLoginCheck, noteAnswer } from '@shared/work';
import { ERROR_CODE_C } from '../errors';
import { awaitsReply } from './endpoint';
import { isPromise } from './wire';

/** Returns a promise, unless the last argument is a callback `(error, result)`. */
type RemoteOperation = (...args: unknown[]) => Promise<unknown>;
export type RemoteModule = Record<string, RemoteOperation>;

/** If objects in the result are still loading, `whole` resolves when they are complete. */
type Answer = (error: unknown, result?: unknown, whole?: unknown) => void;

/** A result whose objects are still loading. */
class Unfinished {
  constructor(
    readonly result: unknown,
    readonly whole: Promise<unknown>,
  ) {}
}

/** Operations that only read data, as "module.operation", or as "model.entity.method" for the methods of records. */
const lookups = new Set<string>();

/**
 * Declares that operations of a module only read data. The app repeats such calls if no answer comes, and still sends
 * them after it has told the user about a timeout. All other calls may change data, so the app does neither.
 */
export function onlyLook(module: string, operations: readonly (string | null)[]): void {
  for (const operation of operations) lookups.add(`${module}.${operation}`);
}

/** Methods of records are called through the module `model`, with the entity and the method as arguments. */
function isLookup(module: string, operation: string, args: unknown[]): boolean {
  return lookups.has(module === 'model' ? `model.${args[0]}.${args[1]}` : `${module}.${operation}`);
}

/**
 * The returned object also works after a reconnect, because each call gets the module of the present connection from
 * `load`.
 */
export function operationsOf(name: string, load: () => Promise<RemoteModule>): RemoteModule {
  const call = async (operation: string, args: unknown[]) => {
    const checkLogin = newLoginCheck();
    const ask = async () => {
      const module = await load();
      checkLogin();
      const found = module[operation] as unknown;
      if (typeof found !== 'function') throw new TypeError(`API.${name}.${operation} is ${found}, not a Function.`);
      return found.apply(module, args) as unknown;
    };
    const reply = await (isLookup(name, operation, args) ? lookUp(load, ask) : ask());
    if (!(reply instanceof Unfinished)) return reply;
    await reply.whole;
    checkLogin();
    return reply.result;
  };
  return new Proxy({} as RemoteModule, {
    // JavaScript reads `then` and some symbols to find out whether this object is a promise. They must be undefined.
    get: (_, operation) =>
      typeof operation === 'string' && operation !== 'then' ? (...args: unknown[]) => call(operation, args) : undefined,
  });
}

async function lookUp(load: () => Promise<unknown>, ask: () => Promise<unknown>): Promise<unknown> {
  // If connecting takes long, `withRetry` would make a second call before the first one is sent. So wait for the module
  // first.
  await load().catch((error) => {
    if (!isTemporary(error)) throw error;
  });
  return withRetry(ask).catch((error) => {
    // Both tries may have failed because the connection ended, so ask once more.
    if (hasNoAnswer(error)) return ask();
    throw error;
  });
}

/** A remote call, as listeners of `beforeWsCall` and `afterWsCall` get it. */
export interface CallRecord {
  __module: object;
  __function: (...args: unknown[]) => unknown;
  __modname: string;
  __funcname: string;
  /** The arguments to send. The last one is the reply callback. */
  __arguments: unknown[];
  __through: string;
  __this: unknown;
  /** The answer for the caller. Listeners may change it. */
  __returns?: [error: unknown, result: unknown];
}

/**
 * Changes the functions of a module, so that they take a callback or return a promise. Each call is a zone task, so
 * Angular updates the screen after the answer. `events` gets an event before and after each call.
 */
export function wrapRemoteModule<T extends object | null | undefined>(
  module: T,
  name: string,
  events: EventEmitter,
  through: string,
): T {
  if (!module) return module;
  const members = module as Record<string, unknown>;
  const origin = { ...members };
  for (const [member, value] of Object.entries(origin)) {
    if (typeof value !== 'function' || member.startsWith('__')) continue;
    members[member] = function (this: unknown, ...args: unknown[]) {
      const call: CallRecord = {
        __module: members,
        __function: value as CallRecord['__function'],
        __modname: name,
        __funcname: member,
        __arguments: args,
        __through: through,
        __this: this,
      };
      if (typeof args.at(-1) === 'function') return send(call, events);
      return new Promise((resolve, reject) => {
        const settle: Answer = (error, result, whole) => {
          if (error) reject(error);
          else resolve(isPromise(whole) ? new Unfinished(result, whole) : result);
        };
        args.push(settle);
        send(call, events);
      });
    };
  }
  return Object.defineProperty(module, '$origin', { value: origin });
}

/** The call's last argument is the caller's callback. */
function send(call: CallRecord, events: EventEmitter): void {
  const args = call.__arguments;
  const caller = args.pop() as Answer;
  const checkLogin = newLoginCheck();
  const { __modname, __funcname } = call;
  const operation = __modname === 'model' ? String(args[1]) : __funcname;
  const checkWish = isLookup(__modname, __funcname, args) ? () => {} : newGivenUpCheck();

  const answer: Answer = (error, result, ...whole) => {
    noteAnswer();
    try {
      checkLogin();
    } catch (ended) {
      [error, result] = [ended, undefined];
    }
    call.__returns = [error, fieldOf(operation, result)];
    events.emit(`after${call.__through}`, call);
    caller(...call.__returns, ...whole);
  };

  const task = Zone.current.scheduleMacroTask(
    callName(call),
    answer,
    undefined,
    (scheduled) => args.push(awaitsReply(scheduled.invoke as Answer)),
    () => {},
  );
  try {
    checkLogin();
    checkWish();
    events.emit(`before${call.__through}`, call);
    call.__function.apply(call.__this, args);
  } catch (error) {
    task.zone.cancelTask(task);
    answer(error);
  }
}

function callName(call: CallRecord): string {
  return `${call.__through}:${call.__modname}.${call.__funcname}`;
}

/** Replaces the plain error record of the server by an `Error`. */
export function fixErrorType(debug: boolean, call: CallRecord): void {
  const returns = call.__returns;
  if (returns?.[0]) returns[0] = toError(returns[0], debug ? `${callName(call)}: ` : '');
}

export function toError(failure: unknown, prefix = ''): Error {
  if (failure instanceof Error) return failure;
  const { code, msg, message } = Object(failure) as { code?: number; msg?: string; message?: string };
  if (code && msg) return new ERROR_CODE_C(code, prefix + msg);
  const error = new Error(prefix + (message || (typeof failure === 'string' ? failure : JSON.stringify(failure))));
  // `isTemporary` needs the code to tell a fault of the server from a refusal.
  return code ? Object.assign(error, { code }) : error;
}
