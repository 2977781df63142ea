import { beforeEach } from 'vitest';
import { Context } from '../access/context';
import { Database } from '../core/database';
import { sampleId } from '../core/samples';
import { startLogin } from '../access/logins';
import { yunling } from '../samples/people';
import { logins } from '../tables/logins';
import { loadParts } from '../parts';

// eslint-disable-next-line @typescript-eslint/no-explicit-any -- replies are looked into freely
export type Reply = any;

interface Sent {
  body?: unknown;
  params?: Record<string, string>;
  query?: URLSearchParams;
  who?: string;
}

/** For calling HTTP routes without HTTP. Each test starts with the sample data and a stopped clock. */
export async function testRoutes() {
  const { tables, samples, routes } = await loadParts();
  const db = new Database(tables, samples, () => {});
  beforeEach(() => {
    db.reset();
    db.clock.stop();
  });

  /** Signed in as a person of the first sample company. */
  function contextOf(name = '林晓舟'): Context {
    const context = new Context(db, () => {});
    const login = db.table(logins).need(startLogin(db, sampleId('account', name)).tokenId);
    context.signIn(login, sampleId('staff', yunling, name));
    return context;
  }

  const callRoute = (name: string, { body, params = {}, query = new URLSearchParams(), who }: Sent = {}): Reply =>
    routes[name](contextOf(who), { body: body as never, params, query, headers: {} });

  return { db, contextOf, callRoute };
}
