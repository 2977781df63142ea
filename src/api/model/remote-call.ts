import { ofThisLogin } from '@shared/work';
import { ERR } from '../errors';
import { API } from '../rpc/client';
import { idOf, type ModelClass, ModelObject } from './model-object';

declare module '../rpc/client' {
  interface RemoteModules {
    model: {
      /** Runs a method of a record, or without an id one of its class. */
      call(entity: string, method: string, id: string | undefined, args: unknown[]): Promise<unknown>;
    };
  }
}

/** With these a server says that it could not answer just now, rather than what is wrong. */
const hiccups: unknown[] = [ERR.SYSTEM_ERROR.code, ERR.INTERNAL_ERROR.code];

/**
 * On a poor line one call in many fails, and a page needs many of them: what changes nothing is asked again at once, or
 * once there is a connection again. No answer at all is not waited for twice.
 */
export async function atHiccupAgain<Answer>(ask: () => Promise<Answer>): Promise<Answer> {
  const checkLogin = ofThisLogin();
  try {
    return await ask();
  } catch (error) {
    // A call whose connection ended while it was out says so itself.
    const hasBroken = error instanceof Error && 'isUnanswered' in error;
    if (!hasBroken && !hiccups.includes((error as { code?: number } | null)?.code)) throw error;
    checkLogin();
    return ask();
  }
}

type MemberDecorator = (owner: object, name: string, member?: PropertyDescriptor) => void;
type Body = (...args: unknown[]) => unknown;

/**
 * An operation that the entity's server runs: `@RemoteCall() getStaffNum!: () => Promise<number>`. On a method,
 * the body runs where the store is local. One whose name begins with "get" changes nothing.
 */
export function RemoteCall(): MemberDecorator {
  return replaceBody((type, id, name, args) => {
    const ask = () => API.module('model').call(type.$name, name, id, args);
    return name.startsWith('get') ? atHiccupAgain(ask) : ask();
  });
}

// Nothing in the app uses this yet.
/** An operation that runs only where the store is local. */
export function LocalCall(): MemberDecorator {
  return replaceBody(() => {
    throw ERR.PERMISSION_DENY('LocalCall can not be called by RemoteModel');
  });
}

function replaceBody(
  remotely: (type: ModelClass, id: string | undefined, name: string, args: unknown[]) => unknown,
): MemberDecorator {
  return (owner, name, member) => {
    const body = member?.value as Body | undefined;
    const value = async function (this: ModelObject | ModelClass, ...args: unknown[]) {
      const type = (this instanceof ModelObject ? this.constructor : this) as ModelClass;
      if (type.$model.isLocal && body) return body.apply(this, args);
      return remotely(type, this instanceof ModelObject ? idOf(this) : undefined, name, args);
    };
    if (member) member.value = value;
    else Object.defineProperty(owner, name, { value, configurable: true, writable: true });
  };
}
