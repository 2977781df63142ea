/** A choice by its name, and the value that the page gets for it. */
export interface NamedValue<T = unknown> {
  name: string;
  value: T;
}
