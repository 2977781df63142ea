// @vitest-environment jsdom
import 'zone.js';
import { type ModelClass } from '@api/model';
import { API } from '@api/rpc/client';
import { entityTable } from '@models/entity-table';
import { loadParts } from './parts';

// Runs the entities' methods against a fake remote module that only notes which operation was
// asked for, then compares these names with the methods that the server's parts define.
it("the server has every method that the app's entities call on it", async () => {
  const called = new Set<string>();
  // A call with an id comes from a record and one without from the class, so `getStaffs` of a
  // department is noted as `department.getStaffs`, not `static department.getStaffs`.
  const call = async (entity: string, method: string, id?: string) =>
    void called.add(id ? `${entity}.${method}` : `static ${entity}.${method}`);
  const operations = new Proxy({}, { get: (_, name) => (name === 'call' ? call : async () => undefined) });
  vi.spyOn(API, 'module').mockReturnValue(operations as never);
  vi.spyOn(API, 'signedIn').mockResolvedValue();
  vi.spyOn(console, 'warn').mockReturnValue();

  // Only the methods' remote calls matter here, so errors from their other steps are ignored.
  const entities = Object.values(entityTable).map(({ type }) => type as ModelClass);
  // Waits for all methods to settle, because a remote call may come only after an earlier `await`.
  await Promise.allSettled(
    entities.flatMap((type) => [...methodsOf(type.prototype, new type({ id: 'x' })), ...methodsOf(type, type)]),
  );

  const { methods, classMethods } = await loadParts();
  const names = (all: Map<string, object>, prefix = '') =>
    [...all].flatMap(([entity, own]) => Object.keys(own).map((method) => `${prefix}${entity}.${method}`));
  const offered = [...names(methods), ...names(classMethods, 'static ')];
  // Without this check, an empty `called` would pass the comparison below.
  expect(called).toContain('department.getStaffs');
  expect([...called].filter((name) => !offered.includes(name))).toEqual([]);
});

/** Runs the methods that `owner` itself defines, but no constructors and no methods named `create…` or `$…`. */
function methodsOf(owner: object, target: object): Promise<unknown>[] {
  // Class methods aren't enumerable, so they are read from the descriptors, which also avoids
  // running getters. The `async` callback turns an immediate throw into a rejected promise.
  return Object.entries(Object.getOwnPropertyDescriptors(owner))
    .filter(([name, { value }]) => typeof value === 'function' && !/^(constructor|create|\$)/i.test(name))
    .map(async ([, { value }]) => value.call(target, {}));
}
