import { ERR } from '@api/errors';
import { type Row } from '../core/database';
import { type HttpRequest } from '../core/router';
import { type Context } from './context';

/** Answers a call of the app; what it throws reaches the app as `code` and `msg`. */
export type Operation = (context: Context, ...args: never[]) => unknown;

/** The operations of a remote module: the default export of a file in `modules/`. */
export type Operations = Record<string, Operation>;

/** The methods that the records of a table have on the server: the default export of a file in `methods/`. */
export type Methods<R> = Record<string, (context: Context, record: Row<R>, ...args: never[]) => unknown>;

/**
 * Answers a request with the data that the app asked for, or with a `Response` where that does not do. What it
 * throws reaches the app as `code` and message.
 */
export type Handler = (context: Context, request: HttpRequest<never>) => unknown;

/** Handlers by "METHOD /path": the default export of a file in `routes/`. A part ":name" of the path stands for any. */
export type Routes = Record<string, Handler>;

const forEverybody = new WeakSet<object>();

/** Lets an operation or a handler be called without a login; all others are refused then. */
export function open<F extends Operation | Handler>(callable: F): F {
  forEverybody.add(callable);
  return callable;
}

export const isOpen = (callable: object): boolean => forEverybody.has(callable);

const changingMethods = new WeakSet<object>();

/** Keeps a method to those who may change its record; all others are for everybody who sees the record. */
export function changing<F extends (context: Context, ...args: never[]) => unknown>(method: F): F {
  changingMethods.add(method);
  return method;
}

export const isChanging = (method: object): boolean => changingMethods.has(method);

/** Keeps methods of staff records to the person whose record it is: not even the company's owner calls them. */
export function confidential<R extends { accountId?: string | null }>(methods: Methods<R>): Methods<R> {
  const kept: Methods<R> = {};
  for (const [name, method] of Object.entries(methods)) {
    kept[name] = (context, record, ...args) => {
      if (record.accountId !== context.login.accountId) throw ERR.FORBIDDEN();
      return method(context, record, ...args);
    };
  }
  return kept;
}
