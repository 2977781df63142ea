import { type ModelSlot } from './registry';
import { idOf, type ModelObject } from './model-object';

/** What each lookup has fetched already, while it waits for the lookups of what that object refers to. */
const arrived = new WeakMap<object, ModelObject>();
const awaited = new WeakMap<object, object[]>();

/**
 * Fetches what a reference of the owner leads to, with all that this refers to in turn. Where references lead in
 * a circle, as those of two departments that are each other's parent, the lookups would wait for each other for
 * ever: the one that would close the circle takes the object as it has arrived.
 */
export async function getReferred(owner: ModelObject, slot: ModelSlot, id: string): Promise<ModelObject | null> {
  const found = slot.get(id);
  const own = owner.$model.getCached(idOf(owner) ?? '');
  const other = slot.getCached(id);
  if (own instanceof Promise && other instanceof Promise) {
    arrived.set(own, owner);
    if (waitsFor(other, own)) {
      found.catch(() => {});
      return arrived.get(other) ?? null;
    }
    awaited.set(own, [...(awaited.get(own) ?? []), other]);
  }
  return (await found) ?? null;
}

function waitsFor(lookup: object, other: object): boolean {
  return lookup === other || (awaited.get(lookup) ?? []).some((next) => waitsFor(next, other));
}
