import { afterAll } from 'vitest';
import { type LocalServer, startServer } from '../server';
import { authString } from './test-app';

/** A server for the tests of one file, with a stopped clock. */
export async function testServer(): Promise<LocalServer> {
  const server = await startServer();
  server.clock.stop();
  afterAll(() => server.close());
  return server;
}

export async function reset(server: LocalServer): Promise<void> {
  await control(server, 'reset');
  server.clock.stop();
}

export const control = (server: LocalServer, name: string, body = {}) => requestsOf(server)(`_control/${name}`, body);

/** The returned function sends requests as a sample person, or without a login, and returns the reply's body. */
export function requestsOf(server: LocalServer, mobile?: string) {
  const { auth, staffId } = mobile ? server.signIn(mobile) : {};
  const headers = { 'content-type': 'application/json', ...(auth && { authstr: authString(auth), staffid: staffId! }) };
  return async (path: string, body?: object, method = body ? 'POST' : 'GET') =>
    (await fetch(server.url + path, { method, headers, body: JSON.stringify(body) })).json();
}
