import { afterAll } from 'vitest';
import { type LocalServer, startServer } from '../server';
import { authString } from './test-app';

/** A server for the tests of one file, on which nothing happens by itself. Its end is that of all its connections. */
export async function testServer(): Promise<LocalServer> {
  const server = await startServer();
  server.clock.stop();
  afterAll(() => server.close());
  return server;
}

/** Brings the sample data back. */
export async function reset(server: LocalServer): Promise<void> {
  await control(server, 'reset');
  server.clock.stop();
}

export const control = (server: LocalServer, name: string, body = {}) => requestsOf(server)(`_control/${name}`, body);

/** Sends requests as a sample person, or as nobody: GET, or POST with a body. Gives the body of the reply. */
export function requestsOf(server: LocalServer, mobile?: string) {
  const { auth, staffId } = mobile ? server.signIn(mobile) : {};
  const headers = { 'content-type': 'application/json', ...(auth && { authstr: authString(auth), staffid: staffId! }) };
  return async (path: string, body?: object, method = body ? 'POST' : 'GET') =>
    (await fetch(server.url + path, { method, headers, body: JSON.stringify(body) })).json();
}
