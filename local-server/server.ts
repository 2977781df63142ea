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
  /** 0 takes a free one. */
  port?: number;
  /** The address to listen on. By default only this machine reaches the server: its passwords are no secret. */
  host?: string;
  /** Folder of the built app. */
  dist?: string;
  /** Tells the app through its configuration to offer its workshop pages. */
  workshop?: boolean;
  /** A file in which the logins outlive the server. */
  logins?: string;
  /** Milliseconds by which every call comes late. */
  lag?: number;
  /** Milliseconds by which every file of the app comes late. */
  fileLag?: number;
}

export interface LocalServer {
  url: string;
  port: number;
  /** Stops, or moves on, what happens by itself. */
  clock: Pick<Clock, 'stop' | 'start' | 'advance'>;
  /** Signs a sample person in without the app: `auth` is what the app stores as "auth_data". */
  signIn(mobile: string): { auth: ReturnType<typeof startLogin>; staffId: string };
  /** Opens the app in a platform as a sample person: gives the code, or the cookie, that the app then finds. */
  platformCode(platform: Platform, mobile: string): string;
  /** The link in the last e-mail to an address: a fragment of the app's address. */
  mailedLink(address: string): string | undefined;
  /** An invitation to the company of a sample person: the address at which the app opens it. */
  invitationFrom(mobile: string): string;
  /** The records of a table, to see what was done in the end, or to change what no control does. */
  table<R extends object>(definition: Table<R>): Store<R>;
  close(): Promise<void>;
}

/** Starts the servers' side of the app: its files, the remote-call channel, the HTTP services, and sample data. */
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
  // A connection that is closed for being idle can lose the request that is just on its way.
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

/** Tells the apps of each changed record once, after the call that changed it has got its answer. */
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

/** From this machine, and not on behalf of another site's page that is open in a browser here. */
function isFromHere({ socket: { remoteAddress = '' }, headers: { host = '', origin } }: IncomingMessage): boolean {
  // A foreign site can have its own name lead to this machine.
  const isOwnName = /^(localhost|127(\.\d+){3}|\[::1\])(:\d+)?$/.test(host);
  return /^(::ffff:)?127\.|^::1$/.test(remoteAddress) && isOwnName && (!origin || origin === `http://${host}`);
}
