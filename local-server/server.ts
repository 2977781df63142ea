import { readFile } from 'node:fs/promises';
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import { type AddressInfo, type Socket as NetSocket } from 'node:net';
import { join, resolve } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { Context } from './access/context';
import { answer as answerFor, callerOf } from './access/gate';
import { type Clock } from './core/clock';
import { Control, type Rule } from './core/control';
import { Database, type Store, type Table } from './core/database';
import { BodyTooLarge, readBody, Router, sendJson } from './core/router';
import { Socket } from './core/socket';
import { staticFiles } from './core/static-files';
import { keepLogins } from './access/kept-logins';
import { startLogin, usableStaffs } from './access/logins';
import { accountOf } from './rules/accounts';
import { newInvitation } from './rules/invitations';
import { newPlatformCode } from './rules/platforms';
import { mails } from './tables/mails';
import { type Platform } from './tables/platforms';
import { loadParts } from './parts';

interface ServerOptions {
  /** 0 or undefined: any free port. */
  port?: number;
  /** The address to listen on. Default: this machine only, because everybody knows the sample passwords. */
  host?: string;
  /** The folder of the built app. */
  dist?: string;
  /** Shows the app's workshop, the pages on which developers try out components. */
  workshop?: boolean;
  /** A file that keeps the logins while the server restarts. */
  logins?: string;
  /** Milliseconds by which every call is delayed. */
  lag?: number;
  /** Milliseconds by which every file of the app is delayed. */
  fileLag?: number;
}

export interface LocalServer {
  url: string;
  port: number;
  /** Runs all automatic changes. */
  clock: Pick<Clock, 'stop' | 'start' | 'advance'>;
  /** `auth` is the value that the app stores as "auth_data". */
  signIn(mobile: string): { auth: ReturnType<typeof startLogin>; staffId: string };
  /** The code or cookie with which a messaging client signs in a sample person. */
  platformCode(platform: Platform, mobile: string): string;
  /** The link in the last e-mail to this address, from "#" on. */
  mailedLink(address: string): string | undefined;
  /** Returns the link of a new invitation to this person's company. */
  invitationFrom(mobile: string): string;
  /** Gives tests direct access to a table's records. */
  table<R extends object>(definition: Table<R>): Store<R>;
  close(): Promise<void>;
}

export async function startServer(options: ServerOptions = {}): Promise<LocalServer> {
  const dist = resolve(options.dist ?? join(import.meta.dirname, '../dist'));
  const files = staticFiles(dist);
  const { tables, samples, modules, routes } = await loadParts();

  const control = new Control(options.lag);
  const db = new Database(
    tables,
    samples,
    announceChanges((event) => socket.emit(event)),
  );
  if (options.logins) keepLogins(db, options.logins);
  const newContext = () => new Context(db, (event, ...args) => socket.emit(event, ...args));
  const socket = new Socket(control, (signed) => callerOf(newContext(), modules, signed));
  const router = new Router(routes, control, (handler, request) => answerFor(newContext(), handler, request));

  const controls: Record<string, (body: unknown) => unknown> = {
    'POST /_control/reset': () => {
      db.reset();
      control.reset();
    },
    'POST /_control/rules': (rules) => (control.rules = rules as Rule[]),
    'POST /_control/release': () => control.release(),
    'GET /_control/calls': () => control.calls,
    'POST /_control/emit': (body) => {
      const { event, arguments: args = [] } = body as { event: string; arguments?: unknown[] };
      socket.emit(event, ...args);
    },
    'POST /_control/disconnect': () => socket.disconnectAll(),
    'POST /_control/clock': (body) => {
      const { stopped, advance } = body as { stopped?: boolean; advance?: number };
      if (stopped === true) db.clock.stop();
      if (stopped === false) db.clock.start();
      if (Number.isFinite(advance)) db.clock.advance(advance!);
    },
  };

  async function answer(request: IncomingMessage, response: ServerResponse): Promise<void> {
    const url = new URL(request.url ?? '/', 'http://localhost');
    if (url.pathname.startsWith('/_control/') && !isFromHere(request)) {
      return sendJson(response, 403, 'The controls answer to this machine only');
    }
    const perform = controls[`${request.method} ${url.pathname}`];
    if (perform) return sendJson(response, 200, (await perform(await readBody(request))) ?? null);

    if (socket.answerProbe(request, response)) return;
    response.setHeader('Access-Control-Allow-Origin', '*');
    if (request.method === 'OPTIONS') {
      response.setHeader('Access-Control-Allow-Methods', 'GET, POST, PUT, DELETE');
      response.setHeader('Access-Control-Allow-Headers', 'content-type, authstr, staffid, accountid, x-auth-token');
      response.setHeader('Access-Control-Max-Age', '600');
      response.writeHead(204).end();
      return;
    }
    if (await router.answer(request, response, url)) return;
    if (url.pathname === '/config.json') return sendConfig(response);
    if (options.fileLag) await wait(options.fileLag);
    if (await files(request, response, decodeURIComponent(url.pathname))) return;
    response.writeHead(404, { 'Content-Type': 'text/plain; charset=utf-8' }).end('Not found');
  }

  async function sendConfig(response: ServerResponse): Promise<void> {
    const text = await readFile(join(dist, 'config.json'), 'utf8').catch(() => '{}');
    sendJson(response, 200, { ...JSON.parse(text), ...(options.workshop && { workshop: true }) });
  }

  function accountWith(mobile: string): string {
    const account = accountOf(db, mobile);
    if (!account) throw new Error(`There is no account with the mobile number ${mobile}`);
    return account.id;
  }

  const http = createServer((request, response) => {
    answer(request, response).catch((error) => {
      if (error instanceof BodyTooLarge) {
        request.resume();
        return sendJson(response, 413, { code: -413, msg: '发送的内容过大' });
      }
      const isBadAddress = error instanceof URIError || error.code === 'ERR_INVALID_URL';
      if (!isBadAddress) console.error(`${request.method} ${request.url}:`, error);
      if (!response.headersSent) response.writeHead(isBadAddress ? 400 : 500);
      response.end();
    });
  });
  // Never closes idle connections, because a request that is just arriving could be lost.
  http.keepAliveTimeout = 0;
  const connections = new Set<NetSocket>();
  http.on('connection', (connection) => {
    connections.add(connection);
    connection.on('close', () => connections.delete(connection));
  });
  http.on('upgrade', (request, connection, head) => socket.upgrade(request, connection, head));

  await new Promise<void>((done, failed) => {
    http.once('error', failed);
    http.listen(options.port ?? 0, options.host || '127.0.0.1', done);
  });
  const { port } = http.address() as AddressInfo;

  return {
    url: `http://localhost:${port}/`,
    port,
    clock: db.clock,
    signIn(mobile) {
      const accountId = accountWith(mobile);
      return { auth: startLogin(db, accountId), staffId: usableStaffs(db, accountId)[0]?.id };
    },
    platformCode: (platform, mobile) => newPlatformCode(db, platform, accountWith(mobile)),
    mailedLink: (to) => db.table(mails).find({ where: { to } }).at(-1)?.link,
    invitationFrom: (mobile) =>
      newInvitation(db, usableStaffs(db, accountWith(mobile))[0].id, `http://localhost:${port}`).goInvitedLink,
    table: (definition) => db.table(definition),
    close: () =>
      new Promise((done) => {
        db.clock.reset();
        http.close(() => done());
        for (const connection of connections) connection.destroy();
      }),
  };
}

/** Sends one event for each changed record, after the app has got the answer to its call. */
function announceChanges(emit: (event: string) => void): (table: string, id: string) => void {
  const changed = new Set<string>();
  return (table, id) => {
    if (!changed.size) {
      setImmediate(() => {
        const events = [...changed];
        changed.clear();
        events.forEach(emit);
      });
    }
    changed.add(`modelUpdated:${table}:${id}`);
  };
}

/** False for requests from other machines, and from other sites' pages in a browser on this machine. */
function isFromHere({ socket, headers }: IncomingMessage): boolean {
  const { host = '', origin, 'x-forwarded-for': proxied } = headers;
  // A proxy adds the address of the machine that has sent the request.
  const senders = [socket.remoteAddress, ...(proxied ? String(proxied).split(',') : [])];
  // The host name is checked, too, because another site can make its domain name lead to this machine.
  const isOwnName = /^(localhost|127(\.\d+){3}|\[::1\])(:\d+)?$/.test(host);
  const isOwnMachine = senders.every((address = '') => /^(::ffff:)?127\.|^::1$/.test(address.trim()));
  return isOwnMachine && isOwnName && (!origin || origin === `http://${host}`);
}
