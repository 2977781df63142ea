import { isTemporary } from '@shared/error-text';
import { withRetry } from '@shared/timeouts';
import { ERR } from '../errors';
import { type ClientState, type LoadCallback, type Waiter } from './client-state';
import { type RemoteModule, wrapRemoteModule } from './remote-call';
import { withStepTimeout } from './timeouts';

/** A callback, or `required` for a page that can't work without the module. */
type LoadRequest = 'required' | LoadCallback;

/** Loads the server's modules, and loads them again after a reconnect. */
export class ModuleLoader {
  readonly loaded = new Map<string, RemoteModule>();
  readonly #pending = new Map<string, LoadRequest[]>();
  #waiters: Waiter[] = [];
  /** Whether the server has refused a required module. */
  #isRefused = false;

  constructor(private readonly shared: ClientState) {}

  request(name: string, request: LoadRequest = 'required'): void {
    const requests = this.#pending.get(name);
    if (requests) return void requests.push(request);
    this.#pending.set(name, [request]);
    if (this.shared.connected) void this.#load(name);
  }

  /** Calls the waiter when no module is pending any more. */
  wait(waiter: Waiter): void {
    this.#waiters.push(waiter);
    this.#wake();
  }

  loadPending(): void {
    for (const name of this.#pending.keys()) void this.#load(name);
    this.#wake();
  }

  /** The next connection loads the same modules, perhaps for another login. */
  reset(): void {
    this.#isRefused = false;
    const names = [...this.loaded.keys()];
    this.loaded.clear();
    for (const name of names) this.request(name);
  }

  failPending(error: unknown): void {
    const requests = [...this.#pending.values()].flat();
    this.#pending.clear();
    for (const request of requests) answer(request, error);
  }

  async #load(name: string): Promise<void> {
    const remote = this.shared.remote!;
    let failure: unknown;
    // `withRetry` must also send the second request after a change of company, because a module belongs to the
    // connection, and not to the login.
    const anyLogin = () => {};
    const module = await withStepTimeout(withRetry(() => remote.require(name), anyLogin)).then(
      (loaded) => wrapRemoteModule(loaded, name, this.shared.listener, 'WsCall'),
      (error) => void (failure = error),
    );
    // If the connection has ended meanwhile, the module is still pending, and the next connection loads it.
    if (this.shared.remote !== remote) return;
    if (module) this.loaded.set(name, module);
    else console.error(`require(${name}) error:`, failure);

    const requests = this.#pending.get(name) ?? [];
    this.#pending.delete(name);
    const { size } = this.#pending;
    for (const request of requests) answer(request, failure, module);
    // If the callback of a refused module has just requested another module, `#pending` has grown, and the login page
    // isn't needed.
    const isRefused = !module && !isTemporary(failure);
    this.#isRefused ||= isRefused && requests.includes('required') && this.#pending.size === size;
    this.#wake();
  }

  #wake(): void {
    const { shared } = this;
    if (!shared.connected || this.#pending.size) return;
    const waiters = this.#waiters;
    const isRefused = this.#isRefused;
    this.#waiters = [];
    this.#isRefused = false;
    if (isRefused) {
      shared.goto_login();
      for (const waiter of waiters) waiter.fail?.(ERR.NEED_LOGIN());
      return;
    }
    for (const waiter of waiters) {
      try {
        waiter();
      } catch (error) {
        if (shared.remote?.authenticated) console.error(error, 'called from:', waiter.onload_stack);
      }
    }
  }
}

function answer(request: LoadRequest, failure: unknown, module?: RemoteModule | void): void {
  if (request === 'required') return;
  try {
    if (module) request(null, module);
    else request(failure);
  } catch (error) {
    console.error(error);
  }
}
