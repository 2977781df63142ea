import { type ModelCached } from './model-cached';
import { type ModelObject } from './model-object';

/** The class of each entry in `ModelRegistry`. The entity classes are added in `src/models/entity-table.ts`. */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type
export interface ModelSlots {}

export type SlotName = keyof ModelSlots;

/** Passes every call on to a store, so that decorators can refer to a store that is created later. */
export type ModelSlot<T extends ModelObject = ModelObject> = ModelCached<T> & {
  setTarget(store: ModelCached<T>): void;
};

/**
 * The stores of all entities by name: `ModelRegistry.staff.get(id)`. An entry is created when its name is first used.
 */
export const ModelRegistry = new Proxy(Object.create(null) as Record<string, object>, {
  get: (slots, name: string) => (slots[name] ??= makeSlot()),
}) as unknown as { readonly [Name in SlotName]: ModelSlot<ModelSlots[Name]> };

function makeSlot(): object {
  let store: object = {};
  const setTarget = (target: object) => (store = target);
  return new Proxy(store, {
    get: (_, member) => (member === 'setTarget' ? setTarget : Reflect.get(store, member)),
    set: (_, member, value) => Reflect.set(store, member, value),
    has: (_, member) => member in store,
  });
}

export function initModels(stores: Record<string, ModelCached>): void {
  for (const [name, store] of Object.entries(stores)) ModelRegistry[name as SlotName].setTarget(store as never);
}
