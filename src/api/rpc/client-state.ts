import { EventEmitter } from 'eventemitter3';
import { type Endpoint } from './endpoint';
import { type RemoteModule } from './remote-call';
import { type Remote, type ServerRoot } from './server-root';
import { type TextStream } from './socket';

/** Where a client stands with its connection and its modules. */
export class ClientState {
  /** The socket endpoint; relative to the page. */
  path = './API';
  /** The last attempt has settled, accepted or not, and its root can be asked for modules. */
  connected = false;
  /** Modules are being loaded. */
  loading = false;
  /** Who waits for the modules; absent when all that was asked for is loaded. */
  onload: Waiter[] | undefined = [];
  defer_conn: Attempt | null = null;
  /** Modules to load, with those who asked for them. */
  load_queue: Map<string, LoadEntry[]> | undefined;
  /** The server's root in use. */
  remote: Remote | null = null;
  stream: TextStream | null = null;
  protocol: Endpoint | null = null;
  /** Whether a dropped connection is followed by a reconnect. */
  isShowNetError = false;
  listener = new EventEmitter();
  goto_login = () => console.log('need login');
}

export type LoadCallback = (error: unknown, module?: RemoteModule) => void;

/** `needed` stands for a page that can't do without the module: a refusal leads to the login. */
export type LoadEntry = 'needed' | LoadCallback;

export interface Waiter {
  (): void;
  fail?(error: unknown): void;
  /** Where the waiter was registered, for the log. */
  onload_stack?: string;
}

export class Attempt {
  fulfil!: (root: ServerRoot) => void;
  reject!: (error: unknown) => void;
  readonly promise = new Promise<ServerRoot>((fulfil, reject) => {
    this.fulfil = fulfil;
    this.reject = reject;
  });
}
