import { ERR } from '@api/errors';
import { type Row } from '../core/database';
import { type HttpRequest } from '../core/router';
import { type Context } from './context';

/** Answers a remote call. If it throws, the app gets the error's `code` and `msg`. */
export type Operation = (context: Context, ...args: never[]) => unknown;

/** The operations of a remote module: the default export of a file in `modules/`. */
export type Operations = Record<string, Operation>;

/** The methods that the app can call on a table's records: the default export of a file in `methods/`. */
export type Methods<R> = Record<string, (context: Context, record: Row<R>, ...args: never[]) => unknown>;

/** Answers an HTTP request with JSON data or a `Response`. If it throws, the app gets the error's code and message. */
export type Handler = (context: Context, request: HttpRequest<never>) => unknown;

/**
 * Handlers by "METHOD /path": the default export of a file in `routes/`. A part ":name" in the path matches any value.
 */
export type Routes = Record<string, Handler>;

const forEverybody = new WeakSet<object>();

/** Lets callers without a login use an operation or a handler. */
export function open<F extends Operation | Handler>(callable: F): F {
  forEverybody.add(callable);
  return callable;
}

export const isOpen = (callable: object): boolean => forEverybody.has(callable);

const changingMethods = new WeakSet<object>();

/** Restricts a record's method to callers who may change the record. */
export function changing<F extends (context: Context, ...args: never[]) => unknown>(method: F): F {
  changingMethods.add(method);
  return method;
}

export const isChanging = (method: object): boolean => changingMethods.has(method);

/** Restricts methods of a staff record to that staff member. Even the company's owner can't call them. */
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
