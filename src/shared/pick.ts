/** A plain record with the named fields of another. It also reads those of model objects, which `...` does not. */
export function pick<T extends object, Key extends keyof T>(record: T, ...keys: readonly Key[]): Pick<T, Key> {
  return Object.fromEntries(keys.map((key) => [key, record[key]])) as Pick<T, Key>;
}
