/**
 * Reads a field that arrives either as an object or as JSON text. Returns undefined for any other value.
 *
 * For JSON text, each call returns a new object, so a page has to keep the result. Changes to this object aren't saved
 * with the record.
 */
export function asRecord<T extends object = Record<string, unknown>>(value: unknown): T | undefined {
  const parsed = parse(value);
  return parsed && typeof parsed === 'object' && !Array.isArray(parsed) ? (parsed as T) : undefined;
}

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
