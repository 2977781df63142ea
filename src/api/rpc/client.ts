import { APIClient } from './api-client';

export { type Authenticate, type ServerRoot } from './server-root';
export { getSession } from './session';

/**
 * Each module of the server is declared beside its models:
 *
 *     declare module '@api/rpc/client' { interface RemoteModules { company: CompanyApi } }
 */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type
export interface RemoteModules {}

const client = new APIClient();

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
> = client;

/** Also false while the app isn't connected. */
export function isLoginAccepted(): boolean {
  return client.isLoginAccepted;
}

/** Unlike `API.signedIn`, this never opens the login page, so pages for users without a login can call it. */
export async function modulesReady(...names: (keyof RemoteModules)[]): Promise<void> {
  await Promise.all(names.map((name) => client.loaded(name)));
}
