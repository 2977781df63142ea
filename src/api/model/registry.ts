import { type ModelCached } from './model-cached';
import { type ModelObject } from './model-object';

/** Which class each slot of the registry holds. The entity classes are added in `src/models/entity-table.ts`. */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type
export interface ModelSlots {}

export type SlotName = keyof ModelSlots;

/** Stands for a store, and may be named before there is one. */
export type ModelSlot<T extends ModelObject = ModelObject> = ModelCached<T> & {
  setTarget(store: ModelCached<T>): void;
};

/**
 * The stores by entity name, for model classes and pages: `ModelRegistry.staff.get(id)`. A slot is there as soon as
 * it is named.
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

/** Points each slot at the store that the source holds under its name. */
export function initModels(stores: Record<string, ModelCached>): void {
  for (const [name, store] of Object.entries(stores)) ModelRegistry[name as SlotName].setTarget(store as never);
}
