import { isList } from '@shared/reply-fields';
import { Page, tableOf, type Table } from './database';

/**
 * With SPARSE=1, replies leave out null fields and have null for empty lists. The app must accept such replies, because
 * many servers send them.
 */
const sparse = process.env['SPARSE'] ? withoutEmpty : undefined;

function withoutEmpty(key: string, value: unknown): unknown {
  const name = key.replace(/_(\w)/g, (_, letter: string) => letter.toUpperCase());
  return Array.isArray(value) && !value.length && isList(name) ? null : (value ?? undefined);
}

export const jsonOf = (reply: unknown): string => JSON.stringify(reply, sparse);

/** Converts a value for the remote-call channel. The caller converts the value's members. */
export function toWire(value: object): object {
  if (value instanceof Date) return { __class: 'Date', value: value.getTime() };
  if (value instanceof Page) {
    const { table, rows, total, query } = value;
    const model = table[0].toLowerCase() + table.slice(1);
    return { __class: 'Pager', ids: rows.map((row) => row.id), count: total, model, query };
  }
  const table = (value as { [tableOf]?: Table<object> })[tableOf];
  if (!table) return value;
  const record: Record<string, unknown> = { ...value, __class: `API.${table.name}` };
  for (const field of (table.options.jsonText ?? []) as string[]) {
    if (record[field] != null) record[field] = JSON.stringify(record[field]);
  }
  return record;
}

/** Dates become `Date` objects, and entities plain records. */
export function fromWire(line: string): unknown {
  return JSON.parse(line, (key, value) => {
    if (key === '__proto__') return undefined;
    if (typeof value?.__class !== 'string') return value;
    if (value.__class === 'Date') return new Date(value.value);
    if (value.__class.startsWith('API.')) delete value.__class;
    return value;
  });
}
