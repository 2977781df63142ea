import { isUnanswered } from './error-text';

/**
 * Finds the values that the user has changed in a form. Only these are sent, because the server may have newer versions
 * of the others. Put fields that must be sent together, such as a city's name and code, into one value of the form.
 */
export class FormChanges<T extends object> {
  /** The values on the server, as far as the app knows them. */
  private known: Partial<T>;

  /** @param shown the values with which the form opens; empty for a new record, so that all values are sent */
  constructor(shown: Partial<T> = {}) {
    this.known = { ...shown };
  }

  /** The values that differ from those on the server. `form` may have only some of the fields. */
  in(form: Partial<T>): Partial<T> {
    const { known } = this;
    const differs = (field: string, value: unknown) =>
      !(field in known) || textOf(value) !== textOf(known[field as keyof T]);
    const changes = Object.entries(form).filter(([field, value]) => value !== undefined && differs(field, value));
    return Object.fromEntries(changes) as Partial<T>;
  }

  /**
   * If no answer arrives, the values on the server are unknown, so the next `save` sends these fields again, even if
   * the user has changed them back.
   */
  async save(form: Partial<T>, send: (changes: Partial<T>) => Promise<unknown>): Promise<void> {
    const before = this.known;
    const changes = this.in(form);
    this.known = Object.fromEntries(Object.entries(before).filter(([field]) => !(field in changes))) as Partial<T>;
    try {
      await send(changes);
    } catch (error) {
      if (!isUnanswered(error)) this.known = before;
      throw error;
    }
    this.known = { ...this.known, ...changes };
  }
}

/** Makes values comparable: records by id, lists in any order, null like an empty text. */
function textOf(value: unknown): string {
  if (Array.isArray(value)) return value.map(textOf).sort().join();
  return JSON.stringify((value as { id?: unknown } | null | undefined)?.id ?? value ?? '');
}
