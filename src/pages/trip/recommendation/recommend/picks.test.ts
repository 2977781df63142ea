import { type RouteRecord, type Solution } from '../solutions';
import { Picks } from './picks';

/** The last character of the id is the number of the step. */
const route = (id: string, price = 100) => ({ id, step: Number(id.at(-1)), route: { price } }) as RouteRecord;
const solutions = (...ids: (string | null)[][]): Solution[] =>
  ids.map((own) => ({ routes: own.map((id) => (id ? route(id) : null)) }));

let picks: Picks;
beforeEach(() => void (picks = new Picks()));

const shown = (list: Solution[]) =>
  list.map((solution) => picks.appliedTo(solution).map((each) => each && `${each.id}${each.isUse ? '✓' : ''}`));

it('shows a selected route in every solution with this step, and their own routes after it is deselected', () => {
  const list = solutions(['a1', 'a2'], ['b1', 'b2'], ['c1', null], ['d1']);
  const taken = list[1].routes[1]!;
  picks.use(taken);
  expect(shown(list)).toEqual([['a1', 'b2✓'], ['b1', 'b2✓'], ['c1', 'b2✓'], ['d1']]);
  picks.disUse(taken);
  expect(shown(list)).toEqual([['a1', 'a2'], ['b1', 'b2'], ['c1', null], ['d1']]);
  expect([picks.useCount, picks.useMoney]).toEqual([0, 0]);
});

it('keeps the selected routes after a reload, and shows the new routes after they are deselected', () => {
  const taken = route('a1');
  picks.use(taken);
  const fresh = solutions(['x1'], ['y1'], ['z1']);
  expect(shown(fresh)).toEqual([['a1✓'], ['a1✓'], ['a1✓']]);
  picks.disUse(taken);
  expect(shown(fresh)).toEqual([['x1'], ['y1'], ['z1']]);
});

it('deselects a route if no solution has a route for its step any more', () => {
  for (const id of ['a1', 'a2']) picks.use(route(id));
  picks.dropBooked(solutions([null, 'x2'], [null, null]));
  expect(picks.taken.map(({ id }) => id)).toEqual(['a2']);
  picks.dropBooked([]);
  expect(picks.useCount).toBe(0);
});

it('selects the new route of a swap even if the old one was not selected, and adds up prices exactly', () => {
  const [first, second] = [route('a1', 500), route('a2', 300)];
  picks.use(first);
  picks.swap(first, route('x1', 1000.2));
  expect([picks.useCount, picks.useMoney, first.isUse]).toEqual([1, 1000.2, false]);
  picks.swap(second, route('x2', 0.1));
  expect([picks.useCount, picks.useMoney]).toEqual([2, 1000.3]);
});

it('returns the selected routes in the order in which their steps were first selected', () => {
  const [one, two, three] = [route('a1'), route('a2'), route('a3')];
  for (const each of [three, one, two]) picks.use(each);
  picks.disUse(three);
  picks.disUse(one);
  picks.use(route('b3'));
  expect(picks.taken.map(({ id }) => id)).toEqual(['b3', 'a2']);
});
