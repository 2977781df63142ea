/*
 * Dispatches a call by entity and method name: without an id to the entity's class methods, with
 * an id to a method that gets the loaded record. Names that match nothing end in
 * `NOT_IMPLEMENTED`.
 */
import { ERR } from '@api/errors';
import { isChanging, loadParts, type Operations } from '../core/parts';

/** Runs the methods that records have on the server. */
export default {
  async call(context, entity: string, method: string, id: string | null, args: unknown[] = []) {
    const { methods, classMethods } = await loadParts();
    // Only own properties count, so inherited names such as `toString` can't be called.
    const own = (all: object | undefined) => !!all && Object.hasOwn(all, method);
    if (id == null) {
      const operations = classMethods.get(entity);
      if (own(operations)) return operations![method](context, ...(args as never[]));
    } else {
      const operations = methods.get(entity);
      if (own(operations)) {
        const perform = operations![method];
        // The guarded name starts with a capital: `tripPlan` becomes `TripPlan`. A method marked
        // as changing gets its record through `needToChange`, others through `need`.
        const records = context.guarded(entity[0].toUpperCase() + entity.slice(1));
        return perform(
          context,
          isChanging(perform) ? records.needToChange(id) : records.need(id),
          ...(args as never[]),
        );
      }
    }
    throw ERR.NOT_IMPLEMENTED();
  },
} satisfies Operations;
