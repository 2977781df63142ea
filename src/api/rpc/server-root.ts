import { askedTwice } from '@shared/patience';
import { awaitsReply } from './endpoint';
import { type RemoteModule, toError } from './remote-call';

/** What the server offers on a connection, as it comes. */
export interface ServerRoot {
  authenticate(
    request: { tokenId: string; timestamp: Date; sign: string; staffId: string | null },
    reply: (error: unknown, root?: ServerRoot) => void,
  ): void;
  require(module: string, reply: (error: unknown, module?: RemoteModule | false) => void): void;
  /** Missing where the server tells nothing without a login. */
  addEventListener?(subscription: { event: string; listener: (...args: unknown[]) => void }): void;
  /** The accepted login; false when it was refused. */
  authenticated?: { staffId: string } | false;
}

/** Signs a new connection: calls `done` with the root to use from then on, or with the reason why there is none. */
export type Authenticate = (root: ServerRoot, done: (error?: unknown, root?: ServerRoot) => void) => void;

/** The root that the client uses, with its `require` as a promise. */
export type Remote = Omit<ServerRoot, 'require'> & { require(module: string): Promise<RemoteModule> };

/** Makes the root's `require` a promise, which fails also when the server gives no module. */
export function withPromises(root: ServerRoot): Remote {
  const { require } = root;
  return Object.assign(root as object as Remote, {
    require: (name: string) =>
      new Promise<RemoteModule>((resolve, reject) => {
        const reply = (error: unknown, module?: RemoteModule | false) => {
          if (module && !error) resolve(module);
          else reject(toError(error || { code: -1, msg: 'module not loaded' }));
        };
        require(name, awaitsReply(reply));
      }),
  });
}

/** Has a login asked for a second time when no answer comes, since nothing else works on the connection until then. */
export function withLoginRetry(root: ServerRoot): ServerRoot {
  const { authenticate } = root;
  const ask: ServerRoot['authenticate'] = (request, reply) => {
    const signed = askedTwice(
      () =>
        new Promise<ServerRoot | undefined>((resolve, reject) => {
          authenticate(
            request,
            awaitsReply((error: unknown, root) => (error ? reject(error) : resolve(root))),
          );
        }),
    );
    signed.then((root) => reply(null, root), reply);
  };
  return Object.assign(root, { authenticate: ask });
}
