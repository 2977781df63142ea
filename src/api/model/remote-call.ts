import { ERR } from '../errors';
import { API } from '../rpc/client';
import { onlyLook } from '../rpc/remote-call';
import { idOf, type ModelClass, ModelObject } from './model-object';

declare module '../rpc/client' {
  interface RemoteModules {
    model: {
      /** Runs a record's method on the server or, without an id, a static method of the class. */
      call(entity: string, method: string, id: string | undefined, args: unknown[]): Promise<unknown>;
    };
  }
}

type MemberDecorator = (owner: object, name: string, member?: PropertyDescriptor) => void;
type Body = (...args: unknown[]) => unknown;

/**
 * A method that runs on the server: `@RemoteCall() stopProject!: () => Promise<unknown>`. If the records of the class
 * aren't on a server, the method's own body runs instead.
 */
export function RemoteCall(): MemberDecorator {
  return replaceBody((type, id, name, args) => API.module('model').call(type.$name, name, id, args));
}

/** A `RemoteCall` that only reads, so it is sent a second time if no answer comes. */
export function RemoteLookup(): MemberDecorator {
  return replaceBody((type, id, name, args) => {
    // Do this at each call, because `$name` isn't set yet when the decorator runs.
    onlyLook('model', [`${type.$name}.${name}`]);
    return API.module('model').call(type.$name, name, id, args);
  });
}

// Nothing in the app uses this yet.
/** Replaces the method's body by this error if the records of the class are on a server. */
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
