/*
 * Lets the stores run in Vitest without a network. `API.module` is replaced by a fake that records
 * each operation in `calls` and answers it from `records`. `entityTable` tells which store a
 * module and operation belong to, and its models become the targets in `ModelRegistry`. Creating
 * and updating change the passed `records`, so later searches see the new values.
 */
import { type ModelObject, ModelRegistry, ModelRemoteOld, type SlotName, type Values } from '@api/model';
import { API } from '@api/rpc/client';
import { type EntityName, entityTable } from '../entity-table';

type Call = [operation: string, argument: unknown];

/**
 * Replaces the servers in a test: the stores load the given `records`. Searches support single values, lists and `$in`.
 * A new record gets the id "new". Operations that don't belong to a store return undefined.
 */
export function fakeServers(records: Partial<Record<EntityName, Values[]>>): { calls: Call[] } {
  const calls: Call[] = [];
  vi.spyOn(API, 'addEventListener').mockReturnValue();
  vi.spyOn(API, 'module').mockImplementation(((module: string) => {
    const operation = (name: string) => async (argument: Values) => {
      // The JSON copy keeps the argument as it was at the time of the call, even if it is changed
      // later. Dates become strings in it.
      calls.push([`${module}.${name}`, JSON.parse(JSON.stringify(argument))]);
      return answer(module, name, argument);
    };
    // `then` must be undefined. Otherwise `await` would take the proxy for a promise and call
    // `then` as an operation.
    return new Proxy({}, { get: (_, name) => (name === 'then' ? undefined : operation(String(name))) });
  }) as never);

  const answer = (module: string, name: string, argument: Values) => {
    const found = Object.entries(entityTable).find(([, entity]) => {
      const { modname, funcs = [] } = entity as { modname: string; funcs?: (string | null)[] };
      return modname === module && funcs.includes(name);
    });
    if (!found) return undefined;
    const [slot, { type, funcs }] = found;
    const rows = (records[slot as EntityName] ??= []);
    // The third entry of `funcs` creates a record. `push` returns the new length, so 1 less is the
    // index of the new row. An `id` in the argument replaces "new".
    if (name === funcs[2]) return new type(rows[rows.push({ id: 'new', ...argument }) - 1]);
    // The argument is merged into the stored row, so one with only an `id` leaves the row as it
    // is. An unknown id gives undefined.
    if ('id' in argument) {
      const row = rows.find(({ id }) => id === argument['id']);
      return row && new type(Object.assign(row, argument));
    }
    const { where = {}, offset, limit } = argument as { where?: Values; offset: number; limit: number };
    const fits = (row: Values) =>
      Object.entries(where).every(([field, wanted]) => {
        // A single value 5 becomes [5], and a list stays as it is. An operator without `$in` gives
        // undefined, which lets the row pass.
        const values = isOperator(wanted) ? wanted.$in : [wanted].flat();
        return !values || values.includes(row[field]);
      });
    const ids = rows.filter(fits).map(({ id }) => id);
    // `count` is the number of matches before paging: 25 matches with offset 20 and limit 10 give
    // 5 ids and a count of 25.
    return { ids: ids.slice(offset, offset + limit), count: ids.length };
  };

  for (const [slot, entity] of Object.entries(entityTable)) {
    ModelRegistry[slot as SlotName].setTarget(new ModelRemoteOld<ModelObject>(entity.type, entity) as never);
  }
  return { calls };
}

const isOperator = (value: unknown): value is { $in?: unknown[] } =>
  typeof value === 'object' && value !== null && !Array.isArray(value);
