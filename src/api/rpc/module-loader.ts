import { ERR } from '../errors';
import { type ClientState, type LoadCallback, type LoadEntry } from './client-state';
import { type RemoteModule, wrapRemoteModule } from './remote-call';

/** By name: a module once it is loaded, null where the server refused it. */
export type Modules = Record<string, RemoteModule | null | undefined>;

/** Loads a client's modules, all that are queued in one pass, and answers those who wait for them. */
export class ModuleLoader {
  /** The modules that the running pass has still to settle. */
  private pass: Map<string, LoadEntry[]> | undefined;

  constructor(
    private readonly I: ClientState,
    private readonly modules: Modules,
  ) {}

  queue(name: string, callback?: LoadCallback): void {
    const queue = (this.I.load_queue ??= new Map());
    queue.set(name, [...(queue.get(name) ?? []), callback ?? 'needed']);
  }

  async load(): Promise<void> {
    const { I } = this;
    if (I.loading) return;
    I.loading = true;
    I.onload ??= [];
    const pass = (this.pass = I.load_queue ?? new Map<string, LoadEntry[]>());
    I.load_queue = new Map();
    const refused = await Promise.all([...pass.keys()].map((name) => this.settle(name, pass)));
    if (this.pass !== pass) return;

    this.pass = undefined;
    I.loading = false;
    if (I.load_queue.size) return this.load();
    const waiters = I.onload;
    I.load_queue = undefined;
    I.onload = undefined;
    if (refused.includes(true)) {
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

  /** The connection is gone: queues again what the running pass still owes. */
  interrupt(): void {
    this.I.loading = false;
    const unsettled = this.pass ?? [];
    this.pass = undefined;
    for (const [name, entries] of unsettled) {
      for (const entry of entries) this.queue(name, entry === 'needed' ? undefined : entry);
    }
  }

  /** Fails all who wait. What pages need stays queued. */
  giveUp(error: unknown): void {
    const { I } = this;
    for (const [name, entries] of I.load_queue ?? []) {
      const needed = entries.filter((entry) => entry === 'needed');
      if (needed.length) I.load_queue?.set(name, needed);
      else I.load_queue?.delete(name);
      for (const entry of entries) if (entry !== 'needed') answer(entry, error);
    }
    const waiters = I.onload ?? [];
    I.onload = waiters.filter((waiter) => !waiter.fail);
    for (const waiter of waiters) waiter.fail?.(error);
  }

  /** Loads one module of a pass and answers those who asked. Tells whether a page needed it in vain. */
  private async settle(name: string, pass: Map<string, LoadEntry[]>): Promise<boolean> {
    const { I } = this;
    let failure: unknown;
    let module = this.modules[name];
    if (!module) {
      module = await I.remote!.require(name).then(
        (loaded) => wrapRemoteModule(loaded, name, I.listener, 'WsCall'),
        (error) => ((failure = error), null),
      );
      // The connection is gone, and the module with it; its entries are queued again.
      if (this.pass !== pass) return false;
      if (failure) console.error(`require(${name}) error:`, failure);
      this.modules[name] = module;
    }
    const entries = pass.get(name) ?? [];
    pass.delete(name);
    for (const entry of entries) if (entry !== 'needed') answer(entry, failure, module);
    return !!failure && entries.includes('needed');
  }
}

function answer(callback: LoadCallback, failure: unknown, module?: RemoteModule | null): void {
  try {
    if (failure) callback(failure);
    else callback(null, module ?? undefined);
  } catch (error) {
    console.error(error);
  }
}
