import { withRetry } from '@shared/timeouts';
import { awaitsReply } from './endpoint';
import { type RemoteModule, toError } from './remote-call';

/** The functions that the server offers on a connection. */
export interface ServerRoot {
  authenticate(
    request: { tokenId: string; timestamp: Date; sign: string; staffId: string | null },
    reply: (error: unknown, root?: ServerRoot) => void,
  ): void;
  require(module: string, reply: (error: unknown, module?: RemoteModule | false) => void): void;
  /** May be missing until the user is logged in. */
  addEventListener?(subscription: { event: string; listener: (...args: unknown[]) => void }): void;
  /** False if the server has refused the login. */
  authenticated?: { staffId: string } | false;
}

/**
 * Asks the server to check the login of a new connection. `done` gets the functions that the server offers to this
 * login. If the server refuses the login, `root.authenticated` is false. `error` means that no login is stored, or that
 * the server couldn't check it. `mustReload` returns whether the pages must load again, because their requests may have
 * failed before this connection.
 */
export type Authenticate = (
  root: ServerRoot,
  done: (error?: unknown, root?: ServerRoot) => void,
  mustReload: () => boolean,
) => void;

export type Remote = Omit<ServerRoot, 'require'> & { require(module: string): Promise<RemoteModule> };

/** Makes `require` return a promise. The promise also rejects if the server sends no module. */
export function withPromises(root: ServerRoot): Remote {
  const require = (name: string) =>
    new Promise<RemoteModule>((resolve, reject) => {
      const reply = (error: unknown, module?: RemoteModule | false) => {
        if (module && !error) resolve(module);
        else reject(toError(error || { code: -1, msg: 'module not loaded' }));
      };
      root.require(name, awaitsReply(reply));
    });
  return { ...root, require };
}

/**
 * Sends a small request to find out whether the connection works. Any answer proves that, even an error. `onAnswer` is
 * also called when the socket ends.
 */
export function sendProbe(root: ServerRoot, onAnswer = () => {}): void {
  root.require('auth', awaitsReply(onAnswer));
}

/**
 * All other requests wait for the login check. So the check is repeated after only 5 s without an answer, or at once if
 * the server can't check the login yet. If the second try fails, too, the `Connector` tries again on another socket.
 */
export function withLoginRetry(root: ServerRoot): ServerRoot {
  const { authenticate } = root;
  const ask: ServerRoot['authenticate'] = (request, reply) => {
    const signed = withRetry(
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
  return { ...root, authenticate: ask };
}
