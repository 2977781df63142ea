/// <reference types="zone.js" />
import { type EventEmitter } from 'eventemitter3';
import { hasNoAnswer, isPassing } from '@shared/error-text';
import { askedTwice } from '@shared/patience';
import { fieldOf } from '@shared/reply-fields';
import { newGivenUpCheck, newLoginCheck, noteAnswer } from '@shared/work';
import { ERROR_CODE_C } from '../errors';
import { awaitsReply } from './endpoint';
import { isPromise } from './wire';

/** A function of a server's module: gives a promise, unless the last argument is a callback `(error, result)`. */
type RemoteOperation = (...args: unknown[]) => Promise<unknown>;
export type RemoteModule = Record<string, RemoteOperation>;

/** Objects in the result may still be on their way: then `whole` settles once they are there. */
type Answer = (error: unknown, result?: unknown, whole?: unknown) => void;

/** A reply that has come, but for some of its objects. */
class Unfinished {
  constructor(
    readonly result: unknown,
    readonly whole: Promise<unknown>,
  ) {}
}

/** Operations that change nothing on any server: "module.operation", or "model.entity.method" for those of records. */
const lookups = new Set<string>();

/**
 * Declares that operations of a module only look: they are asked a second time when no answer comes, and also after the
 * user has given up. Any other counts as one that changes something.
 */
export function onlyLook(module: string, operations: readonly (string | null)[]): void {
  for (const operation of operations) lookups.add(`${module}.${operation}`);
}

/** A record's method travels as an argument. */
function isLookup(module: string, operation: string, args: unknown[]): boolean {
  return lookups.has(module === 'model' ? `model.${args[0]}.${args[1]}` : `${module}.${operation}`);
}

/**
 * The operations of a module by name, to call as long as the app runs: `load` gives the module as the connection in use
 * has it.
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
    // Symbols and `then` are asked for by the language, to find out whether this is a promise.
    get: (_, operation) =>
      typeof operation === 'string' && operation !== 'then' ? (...args: unknown[]) => call(operation, args) : undefined,
  });
}

async function lookUp(load: () => Promise<unknown>, ask: () => Promise<unknown>): Promise<unknown> {
  // The seconds without an answer begin with a connection; else all would be asked twice as soon as there is one.
  await load().catch((error) => {
    if (!isPassing(error)) throw error;
  });
  return askedTwice(ask).catch((error) => {
    // A connection that ends may take both questions with it.
    if (hasNoAnswer(error)) return ask();
    throw error;
  });
}

/** One remote call while it runs, as listeners of "beforeWsCall" and "afterWsCall" see it. */
export interface CallRecord {
  __module: object;
  __function: (...args: unknown[]) => unknown;
  __modname: string;
  __funcname: string;
  /** What is sent; ends with the reply callback. */
  __arguments: unknown[];
  __through: string;
  __this: unknown;
  /** `[error, result]`, as the caller will get them. */
  __returns?: [error: unknown, result: unknown];
}

/**
 * Makes the functions of a module that the server handed over callable by the app: with a callback or as a
 * promise, as a task that refreshes the screen, announced on `events` before and after. Changes the module itself.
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

/** Sends a call whose last argument is the caller's callback. */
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

/** Gives the caller an error object in place of the plain record that the server sent. */
export function fixErrorType(debug: boolean, call: CallRecord): void {
  const returns = call.__returns;
  if (returns?.[0]) returns[0] = toError(returns[0], debug ? `${callName(call)}: ` : '');
}

export function toError(failure: unknown, prefix = ''): Error {
  if (failure instanceof Error) return failure;
  const { code, msg, message } = Object(failure) as { code?: number; msg?: string; message?: string };
  if (code && msg) return new ERROR_CODE_C(code, prefix + msg);
  const error = new Error(prefix + (message || (typeof failure === 'string' ? failure : JSON.stringify(failure))));
  // By the code, `isPassing` tells a fault of the server from a refusal.
  return code ? Object.assign(error, { code }) : error;
}
