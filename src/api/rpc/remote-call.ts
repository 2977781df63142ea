/// <reference types="zone.js" />
import { type EventEmitter } from 'eventemitter3';
import { fieldOf } from '@shared/reply-fields';
import { noteAnswer, ofThisLogin, stillWanted } from '@shared/work';
import { ERROR_CODE_C } from '../errors';
import { awaitsReply } from './endpoint';
import { isPromise } from './wire';

/** A function of a server's module: gives a promise, unless the last argument is a callback `(error, result)`. */
type RemoteOperation = (...args: unknown[]) => Promise<unknown>;
export type RemoteModule = Record<string, RemoteOperation>;

type Answer = (error: unknown, result?: unknown) => void;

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
        args.push((error: unknown, result: unknown) => (error ? reject(error) : resolve(result)));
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
  const checkLogin = ofThisLogin();
  const operation = operationOf(call);
  const checkWish = changesNothing(operation) ? () => {} : stillWanted();

  const answer: Answer = (error, result) => {
    noteAnswer();
    try {
      checkLogin();
    } catch (ended) {
      [error, result] = [ended, undefined];
    }
    call.__returns = [error, fieldOf(operation, result)];
    events.emit(`after${call.__through}`, call);
    caller(...call.__returns);
  };
  // Objects in the reply may still be on their way; the caller gets them when they are complete.
  const onReply = (error: unknown, result: unknown, pending: unknown) => {
    if (!isPromise(pending)) return answer(error, result);
    pending.then(
      () => answer(error, result),
      (failure) => answer(failure, result),
    );
  };

  const task = Zone.current.scheduleMacroTask(
    callName(call),
    onReply,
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

/** They send an SMS, and make the record of an application. */
const makers = ['getMsgCheckCode', 'getTravelPolicyBudgetNew'];

/** A record's method travels as an argument. */
function operationOf({ __modname, __funcname, __arguments }: CallRecord): string {
  return __modname === 'model' ? String(__arguments[1]) : __funcname;
}

/** Operations that only look are known by their names, but for these two. */
function changesNothing(operation: string): boolean {
  return /^(get|list|query|find)/.test(operation) && !makers.includes(operation);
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
  return new Error(prefix + (message || (typeof failure === 'string' ? failure : JSON.stringify(failure))));
}
