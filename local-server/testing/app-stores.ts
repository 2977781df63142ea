/*
 * Signs a sample person in directly at the server, starts the app's shared `API` client with that
 * login, and gives each registry slot a remote store as its target. `close` ends only the client;
 * the slots keep their new targets.
 */
import { type ModelObject, ModelRegistry, ModelRemoteOld, type SlotName } from '@api/model';
import { API } from '@api/rpc/client';
import { entityTable } from '@models/entity-table';
import { type LocalServer } from '../server';
import { signature } from './test-app';

/** Connects the app's own record stores to the server as a sample person. */
export function connectStores(server: LocalServer, mobile: string): { staffId: string; close: () => void } {
  const { auth, staffId } = server.signIn(mobile);
  API.setpath(`${server.url}API`);
  API.start({
    authenticate: (root, done) => {
      // The timestamp of `signature()` is in wire form, so it isn't used here.
      const { tokenId, sign } = signature(auth);
      root.authenticate({ tokenId, sign, timestamp: new Date(), staffId }, done);
    },
  });
  for (const [name, entity] of Object.entries(entityTable)) {
    ModelRegistry[name as SlotName].setTarget(new ModelRemoteOld<ModelObject>(entity.type, entity) as never);
  }
  return { staffId, close: () => API.end() };
}
