/*
 * Checks that a registry hands back the handles it was built with, typed by key through `get()`
 * and looked up by any string through `find()`.
 */
import { type ParamsOf, page } from './page';
import { PageRegistry } from './page-registry';

const load = async () => class {};
const listPage = page<{ date: string }>('ListPage', load);
const registry = new PageRegistry({ list: listPage, start: page<{ type: string } | void>('StartPage', load) });

it('gives each key its own handle, with the type of its parameters', () => {
  const list = registry.get('list');
  const start = registry.get('start');
  expect([list.name, start.name]).toEqual(['ListPage', 'StartPage']);
  // These two assertions do nothing at run time; only a type check makes them fail.
  expectTypeOf<ParamsOf<typeof list>>().toEqualTypeOf<{ date: string }>();
  expectTypeOf<ParamsOf<typeof start>>().toEqualTypeOf<{ type: string } | undefined>();
});

it('finds a page by a string, and nothing if the string is no key', () => {
  // `constructor` is inherited from `Object.prototype`, so a plain index would return a function;
  // `Object.hasOwn()` in `find()` rules it out.
  expect(['list', 'detail', 'constructor'].map((key) => registry.find(key))).toEqual([listPage, undefined, undefined]);
});
