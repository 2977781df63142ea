/*
 * Gives tests a client that speaks the remote-call protocol over a WebSocket, and the proofs of
 * login for both remote calls and HTTP requests. `connect` waits for the server's root object and,
 * for a sample person, replaces it by the one that `authenticate` returns. `call` then loads
 * modules through that root, and `promised` turns each reply callback into a promise.
 */
import protocol from 'dnode-protocol';
import { createHash } from 'node:crypto';
import SockJS from 'sockjs-client';
import { type LocalServer } from '../server';

type Reply = (error: { code: number; msg: string } | null, result?: never) => void;
type Module = Record<string, (...args: unknown[]) => void>;

export interface Root {
  authenticated?: { accountId: string; staffId?: string } | false;
  authenticate(request: object, reply: Reply): void;
  require(name: string, reply: Reply): void;
  addEventListener(subscription: { event: string; listener: (...args: unknown[]) => void }): void;
}

/**
 * Talks to the server through an independent implementation of the protocol. Values stay as they were sent: `{ __class:
 * 'Date', value: … }`.
 */
export class TestApp {
  private modules = new Map<string, Module>();

  private constructor(
    private socket: WebSocket,
    readonly root: Root,
  ) {}

  /** With a mobile number, signs in as this sample person. */
  static async connect(server: LocalServer, mobile?: string): Promise<TestApp> {
    const socket = new SockJS(`${server.url}API`, null, { transports: ['websocket'] });
    const endpoint = protocol({});
    endpoint.on('request', (message) => socket.send(JSON.stringify(message) + '\n'));
    socket.onmessage = ({ data }) => endpoint.handle(JSON.parse(data));
    // This listener is added in the same synchronous run as `onmessage`, so the server's first
    // message can't come too early for it.
    const root = await new Promise<Root>((arrived) =>
      endpoint.on('remote', (remote) => arrived({ ...(remote as Root) })),
    );
    if (!mobile) return new TestApp(socket, root);
    const { auth, staffId } = server.signIn(mobile);
    const signed = await promised<Root>((reply) => root.authenticate({ ...signature(auth), staffId }, reply));
    return new TestApp(socket, signed);
  }

  /** For example, `call('tripPlan.getTripPlan', { id })`. */
  async call<T>(name: string, ...args: unknown[]): Promise<T> {
    const [moduleName, operation] = name.split('.');
    // Later calls reuse the module. Two simultaneous first calls both request it, and the later
    // reply stays in the map.
    let module = this.modules.get(moduleName);
    if (!module) {
      module = await promised<Module>((reply) => this.root.require(moduleName, reply));
      this.modules.set(moduleName, module);
    }
    return promised<T>((reply) => module[operation](...args, reply));
  }

  /**
   * Resolves with the arguments of the first event only. Subscribe before the action that causes
   * the event.
   */
  event(event: string): Promise<unknown[]> {
    return new Promise((arrived) => this.root.addEventListener({ event, listener: (...args) => arrived(args) }));
  }

  /**
   * Ask for this before the socket closes: a promise made afterwards never resolves.
   */
  closed(): Promise<void> {
    return new Promise((done) => this.socket.addEventListener('close', () => done()));
  }

  close(): void {
    this.socket.close();
  }
}

export interface LoginRecord {
  accountId: string;
  tokenId: string;
  token: string;
}

/** The data with which the app proves its login. */
export function signature({ accountId, tokenId, token }: LoginRecord, time = Date.now()) {
  // For example, 1700000000000 ms becomes 1700000000 s, in hexadecimal `6553f100`.
  const seconds = Math.floor(time / 1000).toString(16);
  const sign = createHash('md5').update(`${accountId}|${tokenId}|${token}|${seconds}`).digest('hex');
  return { tokenId, timestamp: { __class: 'Date', value: time }, sign };
}

/** The data of `signature()` as one text, for the `authstr` header of HTTP requests. */
export function authString(login: LoginRecord, time = Date.now()): string {
  const seconds = Math.floor(time / 1000).toString(16);
  // Both uses need the same `time`, or the sent seconds could differ from the signed ones. A UUID
  // as token id gives 16 + 16 + 4 = 36 bytes, thus 48 characters without padding.
  const bytes = Buffer.from(login.tokenId.replaceAll('-', '') + signature(login, time).sign + seconds, 'hex');
  return bytes.toString('base64').replaceAll('+', '-').replaceAll('/', '_').replaceAll('=', '~');
}

/**
 * Rejects with the server's own `{ code, msg }`, so tests can match the code.
 */
function promised<T>(call: (reply: Reply) => void): Promise<T> {
  return new Promise((done, failed) => call((error, result) => (error ? failed(error) : done(result as T))));
}
