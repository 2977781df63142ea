import { type Callback, decode, encode, type WireMessage } from './wire';

/** What an endpoint needs of the stream it runs over, and tells of what happens on it. */
interface EndpointLink {
  /** Sends text; the endpoint ends each message with a line feed. */
  send(text: string): void;
  /** The peer has announced its functions. */
  onRemote?(root: object): void;
  /** Called once, before calls that are still open fail. */
  onEnd?(): void;
  /** The peer asked for something that isn't there, or one of our functions failed. Nothing else changes. */
  onFault?(error: unknown): void;
  /** The failure of calls that can't be answered any more, and of those that were never sent. */
  endedError?(wasSent: boolean): Error;
}

const reply = Symbol('waits for one answer');

/**
 * Marks a callback that waits for one answer, `(error, result)`. An endpoint forgets it once it was called,
 * and calls it with an error when the channel ends first.
 */
export function awaitsReply<T extends Callback>(callback: T): T {
  return Object.assign(callback, { [reply]: true });
}

/**
 * One end of the remote-call channel. Each side offers the functions of an object; functions handed over as
 * arguments can be called back by the other side. A message is one JSON text on a line.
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

  /** Whether a call is still to be answered. */
  get hasOpenRequests(): boolean {
    return [...this.#callbacks.values()].some((callback) => reply in callback);
  }

  /** Announces our functions to the peer. */
  start(): void {
    this.#request('methods', [this.offered]);
  }

  /** Takes text from the stream, in whatever pieces it arrives. */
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

  /** Calls a function of the peer's root by name, or one of its callbacks by id. */
  #request(method: string | number, args: readonly unknown[]): void {
    if (this.#ended) throw this.#endedError(false);
    const message = encode(args, (callback, used) => this.#idOf(callback, used));
    this.link.send(JSON.stringify({ method, ...message }) + '\n');
  }

  /** A callback keeps its id from message to message; where one message has it twice, it gets a second. */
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
