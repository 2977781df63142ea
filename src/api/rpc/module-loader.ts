import { isPassing } from '@shared/error-text';
import { askedTwice } from '@shared/patience';
import { ERR } from '../errors';
import { type ClientState, type LoadEntry, type Waiter } from './client-state';
import { type RemoteModule, wrapRemoteModule } from './remote-call';
import { soon } from './soon';

/** Loads a client's modules, each by itself, and answers those who wait for them. */
export class ModuleLoader {
  /** What has come on this connection, by name. */
  readonly held = new Map<string, RemoteModule>();
  /** What is still to come, with those who asked for it. */
  private readonly wanted = new Map<string, LoadEntry[]>();
  private waiters: Waiter[] = [];
  /** Whether a page needs something that was refused. */
  private isRefused = false;

  constructor(private readonly I: ClientState) {}

  want(name: string, entry: LoadEntry = 'needed'): void {
    const entries = this.wanted.get(name);
    if (entries) return void entries.push(entry);
    this.wanted.set(name, [entry]);
    if (this.I.connected) void this.load(name);
  }

  /** Calls the waiter once nothing is wanted any more. */
  wait(waiter: Waiter): void {
    this.waiters.push(waiter);
    this.wake();
  }

  /** A connection is there: asks it for all that is wanted. */
  loadAll(): void {
    for (const name of this.wanted.keys()) void this.load(name);
    this.wake();
  }

  /** The connection is gone, and its modules with it. The next one, perhaps with another login, is asked for them again. */
  interrupt(): void {
    this.isRefused = false;
    const names = [...this.held.keys()];
    this.held.clear();
    for (const name of names) this.want(name);
  }

  /** Fails all who wait. */
  giveUp(error: unknown): void {
    const entries = [...this.wanted.values()].flat();
    this.wanted.clear();
    for (const entry of entries) answer(entry, error);
  }

  /** A module that is never handed over is given up, and holds up no other. Who wants it then asks anew. */
  private async load(name: string): Promise<void> {
    const remote = this.I.remote!;
    let failure: unknown;
    // It is the connection's, which stays while the user passes to another company.
    const anyLogin = () => {};
    const module = await soon(askedTwice(() => remote.require(name), anyLogin)).then(
      (loaded) => wrapRemoteModule(loaded, name, this.I.listener, 'WsCall'),
      (error) => void (failure = error),
    );
    // The connection is gone, and the module with it.
    if (this.I.remote !== remote) return;
    if (module) this.held.set(name, module);
    else console.error(`require(${name}) error:`, failure);

    const entries = this.wanted.get(name) ?? [];
    this.wanted.delete(name);
    const { size } = this.wanted;
    for (const entry of entries) answer(entry, failure, module);
    // Who heard of the refusal may go on with something else instead.
    const isRefusal = !module && !isPassing(failure);
    this.isRefused ||= isRefusal && entries.includes('needed') && this.wanted.size === size;
    this.wake();
  }

  private wake(): void {
    const { I, isRefused, waiters } = this;
    if (!I.connected || this.wanted.size) return;
    this.waiters = [];
    this.isRefused = false;
    if (isRefused) {
      I.goto_login();
      for (const waiter of waiters) waiter.fail?.(ERR.NEED_LOGIN());
      return;
    }
    for (const waiter of waiters) {
      try {
        waiter();
      } catch (error) {
        if (I.remote?.authenticated) console.error(error, 'called from:', waiter.onload_stack);
      }
    }
  }
}

function answer(entry: LoadEntry, failure: unknown, module?: RemoteModule | void): void {
  if (entry === 'needed') return;
  try {
    if (module) entry(null, module);
    else entry(failure);
  } catch (error) {
    console.error(error);
  }
}
