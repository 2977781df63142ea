import { ERROR_CODE_C } from '@api/errors';
import { EventEmitter } from 'node:events';
import { type IncomingMessage, type ServerResponse } from 'node:http';
import { type Duplex } from 'node:stream';
import { createServer, type Connection, type ServerOptions } from 'sockjs';
import { type Control } from './control';
import { Endpoint, type Callback } from './endpoint';
import { refusalOf } from './refusal';

type Reply = (error: unknown, result?: unknown) => void;

/** Whoever is at the other end of a connection. */
export interface Caller {
  readonly isSignedIn: boolean;
  /** What the app gets to know of its login; false without one. */
  readonly identity: object | false;
  /** The operations of a remote module, if there is such a module. Refuses one that is not for this caller. */
  operationsOf(module: string): Record<string, Perform> | undefined;
}

type Perform = (...args: unknown[]) => unknown;

/** Characters of a line, and bytes of a frame. */
const longest = 2 * 1024 * 1024;

type Handle = (request: IncomingMessage, response: ServerResponse | Duplex, head?: Buffer) => boolean;

/** The remote-call channel: gives each app that connects a root, from which it gets the remote modules. */
export class Socket {
  private connections = new Set<Connection>();
  private listeners = new EventEmitter().setMaxListeners(0);
  private handle: Handle;

  constructor(
    private control: Control,
    /** Gives a new caller, with a signature the one who made it. */
    private callerOf: (signature?: object) => Caller,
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
    if (this.control.hasRuleFor('connect')) return;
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

    const rootOf = (caller: Caller) => ({
      require: (name: string, reply: Reply) =>
        this.overLine(`require ${name}`, reply, (reply) => this.hand(name, caller, reply)),
      addEventListener: ({ event, listener }: { event: string; listener: Callback }) => {
        if (!caller.isSignedIn) return;
        if (typeof event !== 'string' || typeof listener !== 'function') throw new Error('No event and listener');
        this.listeners.on(event, listener);
        subscriptions.push([event, listener]);
      },
    });
    const authenticate = (signature: object, reply: Reply) =>
      this.overLine('authenticate', reply, (reply) => {
        const caller = this.callerOf(signature);
        reply(null, { authenticated: caller.identity, ...rootOf(caller) });
      });

    const root = { authenticate, ...rootOf(this.callerOf()) };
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

  /** Answers a question of the connection itself. A rule may refuse it, or have the question or its answer get lost. */
  private overLine(name: string, reply: Reply, answer: (reply: Reply) => void): void {
    const { error, drop } = this.control.ruleFor({ name }) ?? {};
    if (error) reply(error);
    else if (drop !== true) answer(drop ? () => {} : reply);
  }

  /** Hands out a remote module. The app takes a refusal as a lost login, so an unknown module is an empty one. */
  private hand(name: string, caller: Caller, reply: Reply): void {
    let operations: Record<string, Perform> | undefined;
    try {
      operations = caller.operationsOf(name);
    } catch (refusal) {
      return reply(refusal);
    }
    if (!operations) console.warn(`The app asks for the remote module "${name}", which the local server does not have`);
    const callables = Object.entries(operations ?? {}).map(([operation, perform]) => [
      operation,
      (...args: unknown[]) => this.answer(`${name}.${operation}`, perform, args),
    ]);
    reply(null, Object.fromEntries(callables));
  }

  private async answer(name: string, perform: Perform, args: unknown[]): Promise<void> {
    let reply = (typeof args[args.length - 1] === 'function' ? args.pop() : () => {}) as Reply;
    try {
      const rule = await this.control.arrived({ kind: 'rpc', name, arguments: args });
      if (rule?.drop) reply = () => {};
      if (rule?.error) throw new ERROR_CODE_C(rule.error.code, rule.error.msg);
      if (rule?.reply !== undefined) return reply(null, rule.reply);
      reply(null, await perform(...args));
    } catch (error) {
      reply(refusalOf(error, name));
    }
  }
}
