import { API } from './client';

/**
 * Resolves once the server's modules are loaded. Unlike `onload` it does not mind that the connection under way
 * turns out to have no login, so that pages for people who are not signed in can wait for their modules.
 */
export async function modulesReady(...names: string[]): Promise<void> {
  const load = (name: string) =>
    new Promise<void>((resolve, reject) => {
      API.require(name, (error, module) => (module ? resolve() : reject(error)));
    });
  await Promise.all(names.map(load));
}
