/**
 * Gives a value whose keys are all in the other case, at every depth; the value itself stays as it was.
 * Services beside the remote-call channel write their keys in snake_case, the app in camelCase.
 */
export const deepConvertObj = {
  deepConvertObjectKeysToCamelCase: (value: unknown): unknown => convert(value, camelCase, null),
  /** Null becomes an empty record: the services expect it so. */
  deepConvertObjectKeysToSnakeCase: (value: unknown): unknown => convert(value, snakeCase, {}),
};

/** Gives a value whose keys are in snake_case, for those who may send null. */
export const snakeCaseKeys = (value: unknown): unknown => convert(value, snakeCase, null);

function convert(value: unknown, keyCase: (key: string) => string, forNull: object | null): unknown {
  if (value === null) return forNull && { ...forNull };
  if (Array.isArray(value)) return value.map((each) => convert(each, keyCase, forNull));
  // Dates, files, form data and the like have tags of their own, and no keys to convert.
  if (Object.prototype.toString.call(value) !== '[object Object]') return value;
  const record = value as Record<string, unknown>;
  if (typeof record['toJSON'] === 'function') return convert(record['toJSON'](), keyCase, forNull);
  return Object.fromEntries(
    Object.entries(record).map(([key, each]) => [keyCase(key), convert(each, keyCase, forNull)]),
  );
}

function camelCase(key: string): string {
  return wordsOf(key)
    .map((word, at) => (at ? word[0].toUpperCase() + word.slice(1) : word))
    .join('');
}

export function snakeCase(key: string): string {
  return wordsOf(key).join('_');
}

/** Ordinals such as "21st", digits, capitals up to the start of the next word, and letters after at most one capital. */
const words = /\d*(?:1st|2nd|3rd|[04-9]th)(?=$|[A-Z_])|\d+|\p{Lu}+(?!\p{Ll})|\p{Lu}?[\p{Ll}\p{Lo}]+/gu;

function wordsOf(key: string): string[] {
  return (key.match(words) ?? []).map((word) => word.toLowerCase());
}
