import { fieldOf } from '@shared/reply-fields';

/**
 * Arguments of remote calls are JSON, with special forms for functions, circular references and objects of registered
 * classes.
 */

export type Callback = (...args: never[]) => unknown;
export type WireRecord = Record<string, unknown>;

/** The keys that lead from the argument list to a value. */
type WirePath = (string | number)[];

export interface WireMessage {
  arguments: unknown[];
  /** The place of each callback by id. */
  callbacks: Record<string, WirePath>;
  /** Circular references: the value at `from` also belongs at `to`. */
  links: { from: WirePath; to: WirePath }[];
}

type WireClass<T extends object> = abstract new (...args: never[]) => T;
type ToWire = (value: object) => unknown;
type FromWire = (record: WireRecord) => object;

/** The keys are prototypes, not classes: in tests, a fake clock replaces the class `Date`, but keeps its prototype. */
const toWireOf = new Map<object, ToWire>();
const fromWireOf = new Map<unknown, FromWire>();

/**
 * Remote calls can contain objects of registered classes and their subclasses.
 *
 * @param name the full name on the server, as a literal, because production builds shorten class names
 * @param toWire returns the record to send, with its `__class`. By default, `__class` is added to the object itself
 * @param fromWire creates the object from a received record. By default, the record gets the prototype of the class
 */
export function registerClass<T extends object>(
  type: WireClass<T>,
  name: string,
  toWire?: (value: T) => unknown,
  fromWire?: (record: WireRecord) => T,
): void {
  if (toWireOf.has(type.prototype)) console.warn(`class ${type.name} has already registered for API`);
  if (fromWireOf.has(name)) console.warn(`type ${name} has already registered for API`);
  toWireOf.set(type.prototype, (toWire as ToWire | undefined) ?? ((value) => Object.assign(value, { __class: name })));
  fromWireOf.set(
    name,
    fromWire ??
      ((record) => {
        delete record['__class'];
        return Object.setPrototypeOf(record, type.prototype) as T;
      }),
  );
}

registerClass(
  Date,
  'Date',
  (date) => ({ __class: 'Date', value: date.getTime() }),
  (record) => new Date(record['value'] as number),
);

/**
 * `idOf` returns an id for a callback. It must not return a key of `used`, because the message already contains that
 * id.
 */
export function encode(
  args: readonly unknown[],
  idOf: (callback: Callback, used: WireMessage['callbacks']) => number,
): WireMessage {
  const callbacks: WireMessage['callbacks'] = {};
  const links: WireMessage['links'] = [];
  const path: string[] = [];
  const ancestors: object[] = [];

  const visit = (value: unknown): unknown => {
    if (typeof value === 'function') {
      callbacks[idOf(value as Callback, callbacks)] = [...path];
      return '[Function]';
    }
    if (!isObject(value)) return value;
    const depth = ancestors.indexOf(value);
    if (depth >= 0) {
      links.push({ from: path.slice(0, depth), to: [...path] });
      return '[Circular]';
    }
    Reflect.deleteProperty(value, 'error@context');
    const plain = plainForm(value);
    if (!isObject(plain)) return plain;
    const copy: WireRecord | unknown[] = Array.isArray(plain) ? [] : {};
    ancestors.push(value);
    for (const [key, member] of Object.entries(plain)) {
      path.push(key);
      (copy as WireRecord)[key] = visit(member);
      path.pop();
    }
    ancestors.pop();
    return copy;
  };

  return { arguments: visit(args) as unknown[], callbacks, links };
}

function plainForm(value: object): unknown {
  for (let type = Object.getPrototypeOf(value) as object | null; type; type = Object.getPrototypeOf(type)) {
    const toWire = toWireOf.get(type);
    if (toWire) return toWire(value);
  }
  if ('toJSON' in value && typeof value.toJSON === 'function') return value.toJSON();
  return value instanceof Error ? { ...value, message: value.message } : value;
}

/**
 * `callbackOf` returns a function that calls the callback with the given id on the other side. If objects in the
 * arguments are still loading, the result has one more item: a promise that resolves when they are loaded.
 */
export function decode(message: Partial<WireMessage>, callbackOf: (id: number) => Callback): unknown[] {
  const args = message.arguments ?? [];
  const root = { args };
  for (const [id, path] of Object.entries(message.callbacks ?? {})) {
    const place = find(root, path);
    if (place) place.holder[place.key] = callbackOf(Number(id));
  }
  // Find the circular references first: their paths may no longer be right after `restore` has replaced records by
  // objects.
  const links = (message.links ?? []).map(({ from, to }) => ({ from: find(root, from), to: find(root, to) }));

  const waits: unknown[] = [];
  const restore = (value: unknown, nested: boolean): unknown => {
    if (!isObject(value)) return value;
    const record = value as WireRecord;
    const fromWire = record['__class'] ? fromWireOf.get(record['__class']) : undefined;
    for (const key of Object.keys(record)) record[key] = restore(fieldOf(key, record[key]), nested || !!fromWire);
    if (!fromWire) return record;
    const made = fromWire(record);
    if (!nested && '$waitresolved' in made && isPromise(made.$waitresolved)) waits.push(made.$waitresolved);
    return made;
  };
  restore(args, false);

  for (const { from, to } of links) if (from && to) to.holder[to.key] = from.holder[from.key];
  if (waits.length) {
    const ready = Promise.all(waits);
    // Without this handler, a rejection would be reported as uncaught if nobody uses the promise.
    ready.catch(() => {});
    args.push(ready);
  }
  return args;
}

/** The record or list that contains the value at `path`, and the key of this value. */
function find(root: { args: unknown[] }, path: WirePath): { holder: WireRecord; key: string | number } | undefined {
  let holder: WireRecord = root;
  let key: string | number = 'args';
  for (const step of path) {
    const next = holder[key];
    if (!isObject(next) || !Object.hasOwn(next, step)) return undefined;
    holder = next as WireRecord;
    key = step;
  }
  return { holder, key };
}

function isObject(value: unknown): value is object {
  return typeof value === 'object' && value !== null;
}

export function isPromise(value: unknown): value is Promise<unknown> {
  return isObject(value) && 'then' in value && typeof value.then === 'function';
}
