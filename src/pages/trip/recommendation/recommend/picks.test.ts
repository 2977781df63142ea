import { type RouteRecord, type Solution } from '../solutions';
import { Picks } from './picks';

/** The last character of the id is the step. */
const route = (id: string, price = 100) => ({ id, step: Number(id.at(-1)), route: { price } }) as RouteRecord;
const solutions = (...ids: (string | null)[][]): Solution[] =>
  ids.map((own) => ({ routes: own.map((id) => (id ? route(id) : null)) }));

let picks: Picks;
beforeEach(() => void (picks = new Picks()));

const shown = (list: Solution[]) =>
  list.map((solution) => picks.appliedTo(solution).map((each) => each && `${each.id}${each.isUse ? '✓' : ''}`));

it('puts a taken route into every solution that has its step, and gives each its own back', () => {
  const list = solutions(['a1', 'a2'], ['b1', 'b2'], ['c1', null], ['d1']);
  const taken = list[1].routes[1]!;
  picks.use(taken);
  expect(shown(list)).toEqual([['a1', 'b2✓'], ['b1', 'b2✓'], ['c1', 'b2✓'], ['d1']]);
  picks.disUse(taken);
  expect(shown(list)).toEqual([['a1', 'a2'], ['b1', 'b2'], ['c1', null], ['d1']]);
  expect([picks.useCount, picks.useMoney]).toEqual([0, 0]);
});

it('keeps its picks over a reload, and then gives the fresh routes back', () => {
  const taken = route('a1');
  picks.use(taken);
  const fresh = solutions(['x1'], ['y1'], ['z1']);
  expect(shown(fresh)).toEqual([['a1✓'], ['a1✓'], ['a1✓']]);
  picks.disUse(taken);
  expect(shown(fresh)).toEqual([['x1'], ['y1'], ['z1']]);
});

it('takes the new route of a swap whether or not the old one was taken, and sums to the fen', () => {
  const [first, second] = [route('a1', 500), route('a2', 300)];
  picks.use(first);
  picks.swap(first, route('x1', 1000.2));
  expect([picks.useCount, picks.useMoney, first.isUse]).toEqual([1, 1000.2, false]);
  picks.swap(second, route('x2', 0.1));
  expect([picks.useCount, picks.useMoney]).toEqual([2, 1000.3]);
});

it('hands the routes in as their steps were first taken, without the dropped ones', () => {
  const [one, two, three] = [route('a1'), route('a2'), route('a3')];
  for (const each of [three, one, two]) picks.use(each);
  picks.disUse(three);
  picks.disUse(one);
  picks.use(route('b3'));
  expect(picks.taken.map(({ id }) => id)).toEqual(['b3', 'a2']);
});
