/** The app's query for a list of records. */
export interface Query {
  where?: Where;
  order?: Order;
  limit?: number;
  offset?: number;
  /** False: deleted records are included. */
  paranoid?: boolean;
}

/** Conditions by field, all of which must hold. `$or` and `$and` take lists of such conditions. */
export type Where = Record<string, unknown>;

/** "createdAt", ["createdAt", "desc"], or a list of these. Columns like "created_at" work too. */
export type Order = string | readonly (string | readonly string[])[];

type Test = (value: unknown) => boolean;

const operators: Record<string, (wanted: unknown) => Test> = {
  $eq: equals,
  $ne: (wanted) => not(equals(wanted)),
  $in: (wanted) => equals(listOf(wanted)),
  $notIn: (wanted) => not(equals(listOf(wanted))),
  $gt: (wanted) => (value) => compare(value, wanted) > 0,
  $gte: (wanted) => (value) => compare(value, wanted) >= 0,
  $lt: (wanted) => (value) => compare(value, wanted) < 0,
  $lte: (wanted) => (value) => compare(value, wanted) <= 0,
  $like: (wanted) => like(wanted, 'su'),
  $ilike: (wanted) => like(wanted, 'siu'),
};

/** Throws if an operator is unknown. */
export function filter(where: Where = {}): (record: object) => boolean {
  const tests = Object.entries(where)
    .filter(([, wanted]) => wanted !== undefined)
    .map(([name, wanted]): ((record: object) => boolean) => {
      if (name === '$or' || name === '$and') {
        const parts = listOf(wanted).map((each) => filter(each as Where));
        return (record) => (name === '$or' ? parts.some((test) => test(record)) : parts.every((test) => test(record)));
      }
      const conditions = isPlainRecord(wanted) ? Object.entries(wanted) : [['$eq', wanted] as const];
      const checks = conditions.map(([operator, value]) => {
        if (!Object.hasOwn(operators, operator)) throw new Error(`Unknown operator "${operator}" for "${name}"`);
        return operators[operator](value);
      });
      return (record) => checks.every((check) => check(fieldOf(record, name)));
    });
  return (record) => tests.every((test) => test(record));
}

/** Records that compare equal keep their order. */
export function sort<R extends object>(records: readonly R[], order: Order = []): R[] {
  const isOne = typeof order === 'string' || (typeof order[0] === 'string' && /^(asc|desc)$/i.test(String(order[1])));
  const keys = (isOne ? [order as string | string[]] : order).map((each) => {
    const [name, direction = 'asc'] = typeof each === 'string' ? [each] : each;
    return { name, sign: direction.toLowerCase() === 'desc' ? -1 : 1 };
  });
  return [...records].sort((a, b) => {
    for (const { name, sign } of keys) {
      const [left, right] = [fieldOf(a, name), fieldOf(b, name)];
      // Records without a value come last, in descending order too.
      const difference =
        left == null || right == null ? Number(left == null) - Number(right == null) : sign * compare(left, right);
      if (difference) return difference;
    }
    return 0;
  });
}

function fieldOf(record: object, name: string): unknown {
  const field = Object.hasOwn(record, name) ? name : name.replace(/_+(\w)/g, (_, letter) => letter.toUpperCase());
  return Object.hasOwn(record, field) ? (record as Record<string, unknown>)[field] : undefined;
}

function equals(wanted: unknown): Test {
  if (Array.isArray(wanted)) {
    const tests = wanted.map(equals);
    return (value) => tests.some((test) => test(value));
  }
  return (value) => (wanted == null ? value == null : compare(value, wanted) === 0);
}

const not =
  (test: Test): Test =>
  (value) =>
    !test(value);

/** Returns NaN if a value is null, so conditions like `$gt` and `$lte` are false. */
function compare(a: unknown, b: unknown): number {
  if (a == null || b == null) return NaN;
  if (a instanceof Date || b instanceof Date) return timeOf(a) - timeOf(b);
  if (typeof a === 'string' && typeof b === 'string') return a === b ? 0 : chinese.compare(a, b) || (a < b ? -1 : 1);
  return Number(a) - Number(b);
}

const chinese = new Intl.Collator('zh-CN');

/** In milliseconds. A text without a time zone is in China's time. */
export function timeOf(value: unknown): number {
  if (typeof value !== 'string') return Number(value);
  const hasZone = /(Z|[+-]\d\d:?\d\d)$/.test(value);
  const [day, time = '00:00:00'] = value.split(/[T ]/);
  return Date.parse(hasZone ? value : `${day}T${time}+08:00`);
}

/** In a pattern, "%" stands for any text and "_" for any character. */
function like(pattern: unknown, flags: string): Test {
  const source = String(pattern)
    .replace(/[\\^$.*+?()[\]{}|]/g, '\\$&')
    .replace(/_/g, '.');
  // Searches for each text between "%" separately, because a single regular expression could run for ever.
  const pieces = `^${source}$`.split('%').map((piece) => new RegExp(piece, `${flags}g`));
  return (value) => {
    if (value == null) return false;
    let from = 0;
    return pieces.every((piece) => {
      piece.lastIndex = from;
      const isFound = piece.test(String(value));
      from = piece.lastIndex;
      return isFound;
    });
  };
}

const listOf = (value: unknown): unknown[] => (Array.isArray(value) ? value : [value]);

const isPlainRecord = (value: unknown): value is Record<string, unknown> =>
  Object.prototype.toString.call(value) === '[object Object]';
