/*
 * Builds the five standard operations for each table that names a remote module, and groups them
 * by that module. The operations know only the entity's name and reach the records through the
 * rights of whoever calls.
 */
import { type Fields, type StoreCall, type Table } from '../core/database';
import { type Query } from '../core/query';
import { type Operation, type Operations } from './operations';

/** The app's record stores call these operations. */
const operations = {
  get:
    (entity) =>
    ({ guarded }, { id }: { id: string }) =>
      guarded(entity).get(id) ?? null,

  find:
    (entity) =>
    ({ guarded }, query?: Query) =>
      guarded(entity).found(query),

  create:
    (entity) =>
    ({ guarded }, values: Fields) =>
      guarded(entity).create(values),

  update:
    (entity) =>
    ({ guarded }, { id, ...changes }: Fields & { id: string }) =>
      guarded(entity).update(id, changes),

  delete:
    (entity) =>
    ({ guarded }, { id }: { id: string }) => {
      guarded(entity).delete(id);
      return true;
    },
} satisfies Record<StoreCall, (entity: string) => Operation>;

/** The result's keys are the names of remote modules. */
export function storeOperations(tables: readonly Table<Fields>[]): Map<string, Operations> {
  const modules = new Map<string, Operations>();
  for (const { name, options } of tables) {
    if (!options.module) continue;
    // A table `Notice` gets `getNotice`, `getNotices`, `createNotice` and so on. The table's own
    // names come last, so they replace single defaults, and null leaves an operation out.
    const names: Record<StoreCall, string | null> = {
      get: `get${name}`,
      find: `get${name}s`,
      create: `create${name}`,
      update: `update${name}`,
      delete: `delete${name}`,
      ...options.operations,
    };
    // Starts with what earlier tables added to the same module. Otherwise the last table would
    // replace them.
    const offered = { ...modules.get(options.module) };
    for (const [call, operation] of Object.entries(names)) {
      if (operation) offered[operation] = operations[call as StoreCall](name);
    }
    modules.set(options.module, offered);
  }
  return modules;
}
