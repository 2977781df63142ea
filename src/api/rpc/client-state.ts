import { EventEmitter } from 'eventemitter3';
import { type Liveness } from './liveness';
import { type RemoteModule } from './remote-call';
import { type Remote } from './server-root';
import { type ServerSocket } from './server-socket';

/**
 * The comment of `Connector` shows how the states follow each other. Each change creates a new object, except for
 * `closed`. So a callback can compare the objects to find out whether it comes too late.
 */
export type ConnectionState = Closed | Pausing | Opening | Authenticating | Connected;

interface WithoutSocket {
  socket: null;
  competing?: undefined;
}

/** The app hasn't needed a connection yet, or has closed it. The next request opens a socket. */
interface Closed extends WithoutSocket {
  name: 'closed';
}

/** The main socket has failed. A timer, the user's return or the next request opens a new one. */
interface Pausing extends WithoutSocket {
  name: 'pausing';
}

interface WithSocket {
  socket: ServerSocket;
  /** A second socket, opened because the server is silent on the main socket. The app uses the faster one. */
  competing?: ServerSocket;
}

/** The app waits for the server's first message, the greeting. */
export interface Opening extends WithSocket {
  name: 'opening';
}

export interface Authenticating extends WithSocket {
  name: 'authenticating';
}

/** The app can send requests, with or without a valid login. */
export interface Connected extends WithSocket {
  name: 'connected';
  remote: Remote;
  liveness: Liveness;
}

export const closed: Closed = { name: 'closed', socket: null };

/** The state that the parts of an `APIClient` share. */
export class ClientState {
  /** The address of the socket endpoint. May be relative to the page. */
  path = './API';
  state: ConnectionState = closed;
  /** Emits the events of the client, such as `beforeConnect`, and those of the server. */
  listener = new EventEmitter();
  goto_login = () => console.log('need login');

  get connected(): boolean {
    return this.state.name === 'connected';
  }

  get remote(): Remote | undefined {
    return this.state.name === 'connected' ? this.state.remote : undefined;
  }

  get liveness(): Liveness | undefined {
    return this.state.name === 'connected' ? this.state.liveness : undefined;
  }
}

export type LoadCallback = (error: unknown, module?: RemoteModule) => void;

/** Called when no requested module is still loading, unless the server has refused one that a page needs. */
export interface Waiter {
  (): void;
  fail?(error: unknown): void;
  /** Where `onload` was called, for the log. */
  onload_stack?: string;
}
