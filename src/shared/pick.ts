/** Also works for model objects, whose fields the spread syntax doesn't copy. */
export function pick<T extends object, Key extends keyof T>(record: T, ...keys: readonly Key[]): Pick<T, Key> {
  return Object.fromEntries(keys.map((key) => [key, record[key]])) as Pick<T, Key>;
}
