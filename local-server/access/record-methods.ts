/*
 * Finds the method that a remote call names and runs it: with an id on a record, without one on
 * the entity's class. A record is fetched with the caller's rights first, so the method never runs
 * for a record that the caller may not see.
 */
import { ERR } from '@api/errors';
import { isChanging, type Methods, type Operations } from './operations';

/** The remote module that runs the server-side methods of records and of their classes. */
export function methodCalls(methods: Map<string, Methods<object>>, classMethods: Map<string, Operations>): Operations {
  return {
    call(context, entity: string, method: string, id: string | null, args: unknown[] = []) {
      // Inherited names such as `toString` don't count as methods.
      const own = (all: object | undefined) => !!all && Object.hasOwn(all, method);
      if (id == null) {
        const operations = classMethods.get(entity);
        if (own(operations)) return operations![method](context, ...(args as never[]));
      } else {
        const operations = methods.get(entity);
        if (own(operations)) {
          const perform = operations![method];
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
  };
}
