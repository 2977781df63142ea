/*
 * Decides who is calling and whether they may use an operation or a handler. Both entry points
 * look up a login, sign the context in if there is one, and refuse callers without a login unless
 * the target is marked as open. Everything after that works with the same context.
 */
import { ERR } from '@api/errors';
import { type HttpRequest } from '../core/router';
import { type Caller } from '../core/socket';
import { holderOf } from './access-tokens';
import { loginOf, loginOfText, type Signature } from './logins';
import { type Context } from './context';
import { isOpen, type Handler, type Operation, type Operations } from './operations';

/** The user of a remote-call connection, signed in if the signature `signed` is valid. */
export function callerOf(context: Context, modules: Map<string, Operations>, signed?: object): Caller {
  const { staffId, ...signature } = (signed ?? {}) as Signature & { staffId?: string | null };
  const login = signed && loginOf(context.db, signature);
  if (login) context.signIn(login, staffId);

  const checked =
    (operation: Operation) =>
    (...args: unknown[]) => {
      // Checked at each call and not when the operations are listed, because the context can be
      // signed in after that.
      if (!isOpen(operation) && !context.isSignedIn) throw ERR.NEED_LOGIN();
      return operation(context, ...(args as never[]));
    };
  return {
    get isSignedIn() {
      return context.isSignedIn;
    },
    identity: !!login && { accountId: login.accountId, staffId: context.staffId },
    operationsOf(module) {
      const operations = Object.entries(modules.get(module) ?? {});
      // This comes before the check for an unknown module, so callers without a login get the same
      // error for a module that doesn't exist as for one without open operations.
      if (!context.isSignedIn && !operations.some(([, operation]) => isOpen(operation))) throw ERR.NEED_LOGIN();
      if (!modules.has(module)) return undefined;
      return Object.fromEntries(operations.map(([name, operation]) => [name, checked(operation)]));
    },
  };
}

/** Runs a handler for the person whose login is in the request's headers. */
export function answer(context: Context, handler: Handler, request: HttpRequest<never>): unknown {
  const { authstr, staffid, 'x-auth-token': token } = request.headers;
  const { login, staffId } = authstr
    ? { login: loginOfText(context.db, String(authstr)), staffId: String(staffid) }
    : holderOf(context.db, String(token));
  if (login) context.signIn(login, staffId);
  else if (!isOpen(handler)) throw token && !authstr ? ERR.UNAUTHORIZED() : ERR.NEED_LOGIN();
  return handler(context, request);
}
