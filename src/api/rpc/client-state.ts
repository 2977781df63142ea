import { EventEmitter } from 'eventemitter3';
import { type Endpoint } from './endpoint';
import { type RemoteModule } from './remote-call';
import { type Remote } from './server-root';

/** Where a client stands with its connection. */
export class ClientState {
  /** The socket endpoint; relative to the page. */
  path = './API';
  /** Our end of the socket in use, or of the one that is being opened. */
  protocol: Endpoint | null = null;
  /** The server's root, from when the login was accepted or refused until the connection ends. */
  remote: Remote | null = null;
  listener = new EventEmitter();
  goto_login = () => console.log('need login');

  /** Whether the server can be asked for modules. */
  get connected(): boolean {
    return !!this.remote;
  }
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
