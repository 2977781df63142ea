import { ERROR_CODE_C } from '@api/errors';
import { EventEmitter } from 'node:events';
import { type IncomingMessage, type ServerResponse } from 'node:http';
import { type Duplex } from 'node:stream';
import { createServer, type Connection, type ServerOptions } from 'sockjs';
import { type Control } from './control';
import { Endpoint, type Callback } from './endpoint';
import { refusalOf } from './refusal';

type Reply = (error: unknown, result?: unknown) => void;

/** The user of a connection, signed in or not. */
export interface Caller {
  readonly isSignedIn: boolean;
  /** The ids of the account and the staff record, which the app gets when it signs in. False without a login. */
  readonly identity: object | false;
  /** Returns undefined if there is no such remote module. Throws if the user may not use the module. */
  operationsOf(module: string): Record<string, Perform> | undefined;
}

type Perform = (...args: unknown[]) => unknown;

/** The longest allowed line in characters, and the largest WebSocket frame in bytes. */
const longest = 2 * 1024 * 1024;

type Handle = (request: IncomingMessage, response: ServerResponse | Duplex, head?: Buffer) => boolean;

/** The remote-call channel. Each app that connects gets a root object, from which it gets the remote modules. */
export class Socket {
  private connections = new Set<Connection>();
  private listeners = new EventEmitter().setMaxListeners(0);
  private handle: Handle;

  constructor(
    private control: Control,
    /** Without a valid signature, returns a caller who isn't signed in. */
    private callerOf: (signature?: object) => Caller,
  ) {
    const options = { prefix: '/API', log: () => {}, faye_server_options: { maxLength: longest } };
    const sockets = createServer(options as ServerOptions);
    sockets.on('connection', (connection: Connection | null) => connection && this.connected(connection));
    this.handle = (sockets as unknown as { middleware(): Handle }).middleware();
  }

  /** Answers `/API/info`, which tells the app to connect by WebSocket only. Returns false for other requests. */
  answerProbe(request: IncomingMessage, response: ServerResponse): boolean {
    return /^\/API\/info(\?|$)/.test(request.url ?? '') && this.handle(request, response);
  }

  upgrade(request: IncomingMessage, connection: Duplex, head: Buffer): void {
    connection.on('error', () => connection.destroy());
    const { method, url = '', headers } = request;
    const isWebSocket = method === 'GET' && headers.upgrade?.toLowerCase() === 'websocket';
    if (this.control.hasRuleFor('connect')) return;
    if (isWebSocket && /^\/API\/[\w-]+\/[\w-]+\/websocket$/.test(url)) this.handle(request, connection, head);
    else connection.end('HTTP/1.1 400 Bad Request\r\nConnection: close\r\n\r\n');
  }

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
        this.answerConnectionCall(`require ${name}`, reply, (reply) => this.sendModule(name, caller, reply)),
      addEventListener: ({ event, listener }: { event: string; listener: Callback }) => {
        if (!caller.isSignedIn) return;
        if (typeof event !== 'string' || typeof listener !== 'function') throw new Error('No event and listener');
        this.listeners.on(event, listener);
        subscriptions.push([event, listener]);
      },
    });
    const authenticate = (signature: object, reply: Reply) =>
      this.answerConnectionCall('authenticate', reply, (reply) => {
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
        // The socket library fails if a connection is closed while the library delivers a frame.
        setImmediate(() => connection.close());
      }
    });
    endpoint.start();
  }

  /** Answers "authenticate" and "require". A test's rule can refuse the call, or lose the call or its answer. */
  private answerConnectionCall(name: string, reply: Reply, answer: (reply: Reply) => void): void {
    const { error, drop } = this.control.ruleFor({ name }) ?? {};
    if (error) reply(error);
    else if (drop !== true) answer(drop ? () => {} : reply);
  }

  /** An unknown module is sent empty, because the app would take an error for an expired login. */
  private sendModule(name: string, caller: Caller, reply: Reply): void {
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
