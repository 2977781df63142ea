/**
 * Reads a stored field that arrives either as a record or as its JSON text. Nothing when it is neither.
 *
 * The field itself is never written, so reading one of a model object leaves no change that a later save
 * would send. Text gives a new record at each call: a page keeps the one it shows.
 */
export function asRecord<T extends object = Record<string, unknown>>(value: unknown): T | undefined {
  const parsed = parse(value);
  return parsed && typeof parsed === 'object' && !Array.isArray(parsed) ? (parsed as T) : undefined;
}

/** `asRecord` for a field that holds a list; an empty one when there is none. */
export function asList<T = unknown>(value: unknown): T[] {
  const parsed = parse(value);
  return Array.isArray(parsed) ? (parsed as T[]) : [];
}

function parse(value: unknown): unknown {
  if (typeof value !== 'string') return value;
  try {
    return JSON.parse(value);
  } catch {
    return undefined;
  }
}
