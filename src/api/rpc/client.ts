import { APIClient } from './api-client';

export { type Authenticate, type ServerRoot } from './server-root';
export { getSession } from './session';

/**
 * The server's modules by name, with their operations. Each module is declared beside its models:
 * `declare module '@api/rpc/client' { interface RemoteModules { notice: NoticeApi } }`.
 */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type
export interface RemoteModules {}

const client = new APIClient();

/** The part of the client that the app may use. */
export const API: Pick<
  APIClient,
  | 'module'
  | 'addEventListener'
  | 'address'
  | 'setpath'
  | 'start'
  | 'signedIn'
  | 'reload_all_modules'
  | 'beforeConnect'
  | 'connect'
  | 'connection'
  | 'end'
  | 'isRestored'
> = client;

/** Whether the server has accepted the login on this connection. */
export function isLoginAccepted(): boolean {
  return client.isLoginAccepted;
}

/**
 * Resolves when the modules are loaded. Unlike `API.signedIn`, this function never opens the login page, so pages for
 * users without a login can call it.
 */
export async function modulesReady(...names: (keyof RemoteModules)[]): Promise<void> {
  await Promise.all(names.map((name) => client.loaded(name)));
}
