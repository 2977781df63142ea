import { type Callback, decode, encode, type WireMessage } from './wire';

interface EndpointLink {
  send(text: string): void;
  /** Called when the other side has sent its functions. */
  onRemote?(root: object): void;
  /** Called once when the endpoint ends, before its open calls fail. */
  onEnd?(): void;
  /**
   * Called when the other side calls an unknown function, or when one of our functions throws an error. The endpoint
   * goes on.
   */
  onFault?(error: unknown): void;
  /** Creates the error for calls that are open when the endpoint ends, and for later calls. */
  endedError?(wasSent: boolean): Error;
}

const reply = Symbol('waits for one answer');

/**
 * Marks a callback `(error, result)` that gets one answer. If the endpoint ends before the answer, the callback gets an
 * error.
 */
export function awaitsReply<T extends Callback>(callback: T): T {
  return Object.assign(callback, { [reply]: true });
}

/**
 * One end of a connection on which each side can call functions of the other. Arguments may contain callbacks. Each
 * message is a line of JSON.
 */
export class Endpoint {
  readonly #callbacks = new Map<number, Callback>();
  readonly #ids = new Map<Callback, number>();
  #nextId = 0;
  #unfinishedLine = '';
  #ended = false;

  constructor(
    private readonly link: EndpointLink,
    private readonly offered: object = {},
  ) {}

  get hasOpenRequests(): boolean {
    return [...this.#callbacks.values()].some((callback) => reply in callback);
  }

  /** Tells the other side which functions it can call. */
  start(): void {
    this.#request('methods', [this.offered]);
  }

  /** The text may contain several messages, or only a part of one. */
  receive(text: string): void {
    const lines = (this.#unfinishedLine + text).split('\n');
    this.#unfinishedLine = lines.pop() ?? '';
    for (const line of lines) {
      if (this.#ended) return;
      let message: WireMessage & { method?: unknown };
      try {
        message = JSON.parse(line);
      } catch {
        return this.end();
      }
      try {
        this.#handle(message);
      } catch (error) {
        this.link.onFault?.(error);
      }
    }
  }

  end(): void {
    if (this.#ended) return;
    this.#ended = true;
    const open = [...this.#callbacks.values()].filter((callback) => reply in callback);
    this.#callbacks.clear();
    this.#ids.clear();
    this.link.onEnd?.();
    for (const callback of open) this.#run(callback, [this.#endedError(true)]);
  }

  /** Calls a function of the other side by its name, or a callback by its id. */
  #request(method: string | number, args: readonly unknown[]): void {
    if (this.#ended) throw this.#endedError(false);
    const message = encode(args, (callback, used) => this.#idOf(callback, used));
    this.link.send(JSON.stringify({ method, ...message }) + '\n');
  }

  /**
   * A callback keeps its id in later messages. But a message has only one place for each id, so a callback that occurs
   * twice in a message gets a second id.
   */
  #idOf(callback: Callback, used: WireMessage['callbacks']): number {
    const known = this.#ids.get(callback);
    if (known !== undefined && !(known in used)) return known;
    const id = this.#nextId++;
    this.#callbacks.set(id, callback);
    if (known === undefined) this.#ids.set(callback, id);
    return id;
  }

  #handle(message: WireMessage & { method?: unknown }): void {
    const { method } = message;
    const args = decode(
      message,
      (id) =>
        (...args: unknown[]) =>
          this.#request(id, args),
    );
    if (method === 'methods') this.link.onRemote?.(Object(args[0]) as object);
    else if (method === 'cull') args.forEach((id) => this.#forget(id as number));
    else if (typeof method === 'number') this.#answer(method, args);
    else this.#callOffered(String(method), args);
  }

  #answer(id: number, args: unknown[]): void {
    const callback = this.#callbacks.get(id);
    if (!callback) throw new Error(`no callback ${id}`);
    if (reply in callback) this.#forget(id);
    this.#run(callback, args);
  }

  #callOffered(name: string, args: unknown[]): void {
    const offered = Object.entries(this.offered).find(([key]) => key === name)?.[1] as unknown;
    if (typeof offered !== 'function') throw new Error(`no function ${name}`);
    this.#run(offered as Callback, args);
  }

  #run(callback: Callback, args: unknown[]): void {
    try {
      callback(...(args as never[]));
    } catch (error) {
      this.link.onFault?.(error);
    }
  }

  #forget(id: number): void {
    const callback = this.#callbacks.get(id);
    this.#callbacks.delete(id);
    if (callback && this.#ids.get(callback) === id) this.#ids.delete(callback);
  }

  #endedError(wasSent: boolean): Error {
    return this.link.endedError?.(wasSent) ?? new Error('the channel has ended');
  }
}
