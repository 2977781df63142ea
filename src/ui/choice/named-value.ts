/**
 * Pairs a name with a value of any type, such as an option of `SortList`.
 */
export interface NamedValue<T = unknown> {
  name: string;
  value: T;
}
