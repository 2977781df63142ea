/**
 * Returns a copy in which the keys are converted at every depth. The app uses camelCase, some HTTP services use
 * snake_case.
 */
export const deepConvertObj = {
  deepConvertObjectKeysToCamelCase: (value: unknown): unknown => convert(value, camelCase, null),
  /** The services expect an empty object in place of null. */
  deepConvertObjectKeysToSnakeCase: (value: unknown): unknown => convert(value, snakeCase, {}),
};

/** Keeps null, for services that accept null. */
export const snakeCaseKeys = (value: unknown): unknown => convert(value, snakeCase, null);

function convert(value: unknown, keyCase: (key: string) => string, forNull: object | null): unknown {
  if (value === null) return forNull && { ...forNull };
  if (Array.isArray(value)) return value.map((each) => convert(each, keyCase, forNull));
  // Dates, files and form data have no keys to convert.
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

/**
 * One word of a key: an ordinal such as "21st", a number, an abbreviation in capitals, or a word with at most one
 * capital, at its start.
 */
const words = /\d*(?:1st|2nd|3rd|[04-9]th)(?=$|[A-Z_])|\d+|\p{Lu}+(?!\p{Ll})|\p{Lu}?[\p{Ll}\p{Lo}]+/gu;

function wordsOf(key: string): string[] {
  return (key.match(words) ?? []).map((word) => word.toLowerCase());
}
