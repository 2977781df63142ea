import { ERR, ERROR_CODE_C } from '@api/errors';
import { EventEmitter } from 'node:events';
import { type IncomingMessage, type ServerResponse } from 'node:http';
import { type Duplex } from 'node:stream';
import { createServer, type Connection, type ServerOptions } from 'sockjs';
import { loginOf, type Signature } from '../data/logins';
import { type Context } from './context';
import { type Control } from './control';
import { Endpoint, type Callback } from './endpoint';
import { isOpen, type Operation, type Operations } from './parts';
import { refusalOf } from './refusal';

type Reply = (error: unknown, result?: unknown) => void;

/** What the app can ask for before anybody has signed in. */
const openModules = ['auth', 'checkcode', 'ddtalk', 'wechat', 'wangXin'];

/** Characters of a line, and bytes of a frame. */
const longest = 2 * 1024 * 1024;

type Handle = (request: IncomingMessage, response: ServerResponse | Duplex, head?: Buffer) => boolean;

/** The remote-call channel: gives each app that connects a root, from which it gets the remote modules. */
export class Socket {
  private connections = new Set<Connection>();
  private listeners = new EventEmitter().setMaxListeners(0);
  private handle: Handle;

  constructor(
    private modules: Map<string, Operations>,
    private control: Control,
    private newContext: () => Context,
  ) {
    const options = { prefix: '/API', log: () => {}, faye_server_options: { maxLength: longest } };
    const sockets = createServer(options as ServerOptions);
    sockets.on('connection', (connection: Connection | null) => connection && this.connected(connection));
    this.handle = (sockets as unknown as { middleware(): Handle }).middleware();
  }

  /** Answers the app's probe; false for other requests. Of the library's ways to connect, only WebSocket is offered. */
  answerProbe(request: IncomingMessage, response: ServerResponse): boolean {
    return /^\/API\/info(\?|$)/.test(request.url ?? '') && this.handle(request, response);
  }

  /** Takes a connection that asks for another protocol, and ends it unless it is a WebSocket of the channel. */
  upgrade(request: IncomingMessage, connection: Duplex, head: Buffer): void {
    connection.on('error', () => connection.destroy());
    const { method, url = '', headers } = request;
    const isWebSocket = method === 'GET' && headers.upgrade?.toLowerCase() === 'websocket';
    if (isWebSocket && /^\/API\/[\w-]+\/[\w-]+\/websocket$/.test(url)) this.handle(request, connection, head);
    else connection.end('HTTP/1.1 400 Bad Request\r\nConnection: close\r\n\r\n');
  }

  /** Sends an event to the apps that listen to it. */
  emit(event: string, ...args: unknown[]): void {
    this.listeners.emit(event, ...args);
  }

  disconnectAll(): void {
    for (const connection of this.connections) connection.close();
  }

  private connected(connection: Connection): void {
    const subscriptions: [event: string, listener: Callback][] = [];
    this.connections.add(connection);
    connection.on('close', () => {
      this.connections.delete(connection);
      for (const [event, listener] of subscriptions) this.listeners.off(event, listener);
    });

    const rootOf = (context: Context) => ({
      require: (name: string, reply: Reply) => this.hand(name, context, reply),
      addEventListener: ({ event, listener }: { event: string; listener: Callback }) => {
        if (!context.isSignedIn) return;
        if (typeof event !== 'string' || typeof listener !== 'function') throw new Error('No event and listener');
        this.listeners.on(event, listener);
        subscriptions.push([event, listener]);
      },
    });
    const authenticate = ({ staffId, ...signature }: Signature & { staffId?: string | null }, reply: Reply) => {
      const context = this.newContext();
      const login = loginOf(context.db, signature);
      if (login) context.signIn(login, staffId);
      const authenticated = !!login && { accountId: login.accountId, staffId: context.staffId };
      reply(null, { authenticated, ...rootOf(context) });
    };

    const root = { authenticate, ...rootOf(this.newContext()) };
    const endpoint = new Endpoint(root, (line) => connection.write(line));
    let rest = '';
    let isBroken = false;
    connection.on('data', (text: unknown) => {
      if (isBroken) return;
      try {
        if (typeof text !== 'string') throw new Error('A frame holds no text');
        if (rest.length + text.length > longest) throw new Error('A line is too long');
        const lines = (rest + text).split('\n');
        rest = lines.pop() ?? '';
        for (const line of lines) if (line) endpoint.receive(line);
      } catch (error) {
        console.error('The remote-call channel closes, for a line can not be handled:', error);
        isBroken = true;
        // The library can't bear a close while it is handing out the texts of a frame.
        setImmediate(() => connection.close());
      }
    });
    endpoint.start();
  }

  /** Hands out a remote module. The app takes a refusal as a lost login, so an unknown module is an empty one. */
  private hand(name: string, context: Context, reply: Reply): void {
    if (!context.isSignedIn && !openModules.includes(name)) return reply(ERR.NEED_LOGIN());
    const operations = this.modules.get(name);
    if (!operations) console.warn(`The app asks for the remote module "${name}", which the local server does not have`);
    const callables = Object.entries(operations ?? {}).map(([operation, perform]) => [
      operation,
      (...args: unknown[]) => this.answer(`${name}.${operation}`, perform, context, args),
    ]);
    reply(null, Object.fromEntries(callables));
  }

  private async answer(name: string, operation: Operation, context: Context, args: unknown[]): Promise<void> {
    const reply = (typeof args[args.length - 1] === 'function' ? args.pop() : () => {}) as Reply;
    try {
      const rule = await this.control.arrived({ kind: 'rpc', name, arguments: args });
      if (rule?.error) throw new ERROR_CODE_C(rule.error.code, rule.error.msg);
      if (rule?.reply !== undefined) return reply(null, rule.reply);
      if (!isOpen(operation) && !context.isSignedIn) throw ERR.NEED_LOGIN();
      reply(null, await operation(context, ...(args as never[])));
    } catch (error) {
      reply(refusalOf(error, name));
    }
  }
}
