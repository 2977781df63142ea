import { APIClient } from './api-client';

export { type Authenticate, type ServerRoot } from './server-root';
export { getSession } from './session';

/**
 * The servers' modules by name, each with the operations it has. A module's operations are declared where its
 * models stand: `declare module '@api/rpc/client' { interface RemoteModules { notice: NoticeApi } }`.
 */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type
export interface RemoteModules {}

const client = new APIClient();

/** What the app asks of its connection to the servers. All else about that is the client's own affair. */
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

/** Whether the servers have accepted the login on the connection in use. */
export function isLoginAccepted(): boolean {
  return client.isLoginAccepted;
}

/**
 * Resolves once the server's modules are loaded. Unlike `API.signedIn` it does not mind that the connection under
 * way turns out to have no login, so that pages for people who are not signed in can wait for their modules.
 */
export async function modulesReady(...names: (keyof RemoteModules)[]): Promise<void> {
  await Promise.all(names.map((name) => client.loaded(name)));
}
