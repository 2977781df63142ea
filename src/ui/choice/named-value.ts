/** An option: its name on the screen, and the value that the page gets when the user chooses it. */
export interface NamedValue<T = unknown> {
  name: string;
  value: T;
}
