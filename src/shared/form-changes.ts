import { isUnanswered } from './error-text';

/**
 * What the user has changed in the form of a record. Only that is sent: the rest may have changed on the server since the
 * form was opened. Fields that belong together, such as a city's name and code, are one value of the form.
 */
export class FormChanges<T extends object> {
  /** Of the server's values what is known. */
  private known: Partial<T>;

  /** @param shown what the form shows as it opens; nothing for a new record, of which all is sent */
  constructor(shown: Partial<T> = {}) {
    this.known = { ...shown };
  }

  /** The values that differ from what is known. The form may also be given in parts. */
  in(form: Partial<T>): Partial<T> {
    const { known } = this;
    const differs = (field: string, value: unknown) =>
      !(field in known) || textOf(value) !== textOf(known[field as keyof T]);
    const changes = Object.entries(form).filter(([field, value]) => value !== undefined && differs(field, value));
    return Object.fromEntries(changes) as Partial<T>;
  }

  /**
   * Has the changes sent. Until they are answered, nobody knows what the server holds: then they are sent again, also when
   * the user has set them back.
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

/** The text by which values compare: records go by their ids, lists by what is in them, and an empty text is none. */
function textOf(value: unknown): string {
  if (Array.isArray(value)) return value.map(textOf).sort().join();
  return JSON.stringify((value as { id?: unknown } | null | undefined)?.id ?? value ?? '');
}
