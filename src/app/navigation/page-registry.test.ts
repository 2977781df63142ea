import { type ParamsOf, pendingPage } from './page';
import { PageRegistry } from './page-registry';

const listPage = pendingPage<{ date: string }>('ListPage');
const registry = new PageRegistry({ list: listPage, start: pendingPage<{ type: string } | void>('StartPage') });

it('gives each key its own handle, with the type of its parameters', () => {
  const list = registry.get('list');
  const start = registry.get('start');
  expect([list.name, start.name]).toEqual(['ListPage', 'StartPage']);
  expectTypeOf<ParamsOf<typeof list>>().toEqualTypeOf<{ date: string }>();
  expectTypeOf<ParamsOf<typeof start>>().toEqualTypeOf<{ type: string } | undefined>();
});

it('finds a page by any text, and nothing for one that is no key', () => {
  expect(['list', 'detail', 'constructor'].map((key) => registry.find(key))).toEqual([listPage, undefined, undefined]);
});
