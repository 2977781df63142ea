import { fromWire, jsonOf, toWire } from './wire';

export type Callback = (...args: unknown[]) => void;
/** The functions that the other side can call by name from the start. */
export type Root = Record<string, (...args: never[]) => void>;
type Path = (string | number)[];

/** One line of the channel. `method` is a function's name, or its number if the function was sent as an argument. */
interface Message {
  method: string | number;
  arguments: unknown[];
  /** The functions among the arguments. The keys are the numbers for calling them, the values their paths. */
  callbacks: Record<string, Path>;
  /** Circular references: the object at the path `from` contains itself at the path `to`. */
  links: { from: Path; to: Path }[];
}

/** The server's end of a remote-call channel on which both sides call each other's functions. */
export class Endpoint {
  private functions: Callback[] = [];
  private numbers = new Map<Callback, number>();

  constructor(
    private root: Root,
    private send: (line: string) => void,
  ) {}

  /** Tells the other side the functions of `root`. */
  start(): void {
    this.call('methods', [this.root]);
  }

  /** Throws if the line isn't a valid message. */
  receive(line: string): void {
    const message = fromWire(line) as Partial<Message>;
    const args = message.arguments ?? [];
    if (!Array.isArray(args)) throw new Error('The arguments are no list');
    for (const [id, path] of Object.entries(message.callbacks ?? {})) {
      put(args, path, (...values: unknown[]) => this.call(Number(id), values));
    }
    for (const { from, to } of message.links ?? []) {
      // Only accept a link to an object that contains the link. With other links, a short message could produce a value
      // of any size.
      if (!from.every((key, at) => String(key) === String(to[at]))) throw new Error('A link leads to no ancestor');
      put(args, to, valueAt(args, from));
    }

    const { method } = message;
    if (typeof method === 'number') this.functions[method]?.(...args);
    else if (method === 'cull') for (const id of args) this.release(Number(id));
    else if (method && Object.hasOwn(this.root, method)) this.root[method](...(args as never[]));
  }

  private call(method: string | number, args: unknown[]): void {
    const callbacks: Message['callbacks'] = {};
    const path: Path = [];
    const pack = (value: unknown): unknown => {
      if (typeof value === 'function') {
        callbacks[this.numberOf(value as Callback, callbacks)] = path.map(String);
        return '[Function]';
      }
      if (typeof value !== 'object' || value === null) return value;
      const plain = toWire(value);
      const packed = (Array.isArray(plain) ? [] : {}) as Record<string, unknown>;
      for (const [key, each] of Object.entries(plain)) {
        path.push(key);
        packed[key] = pack(each);
        path.pop();
      }
      return packed;
    };
    const packed = pack(args);
    this.send(jsonOf({ method, arguments: packed, callbacks, links: [] }) + '\n');
  }

  /**
   * The number for calling a function. A message can't contain a number twice, so a function that occurs twice in a
   * message gets a second number.
   */
  private numberOf(callback: Callback, listed: Message['callbacks']): number {
    const known = this.numbers.get(callback);
    if (known !== undefined && !(known in listed)) return known;
    const number = this.functions.push(callback) - 1;
    this.numbers.set(callback, number);
    return number;
  }

  private release(id: number): void {
    this.numbers.delete(this.functions[id]);
    delete this.functions[id];
  }
}

function valueAt(root: unknown, path: Path): unknown {
  return path.reduce((value, key) => {
    // Paths may only lead to values in the message itself, not to a list's `length`, for example.
    const isThere = typeof value === 'object' && value && Object.prototype.propertyIsEnumerable.call(value, key);
    if (!isThere) throw new Error('No such path');
    return (value as Record<string | number, unknown>)[key];
  }, root);
}

/** Replaces the placeholder text at a path by its real value. */
function put(root: unknown, path: Path, value: unknown): void {
  if (typeof valueAt(root, path) !== 'string') throw new Error('No placeholder at that path');
  const owner = valueAt(root, path.slice(0, -1)) as Record<string | number, unknown>;
  owner[path[path.length - 1]] = value;
}
