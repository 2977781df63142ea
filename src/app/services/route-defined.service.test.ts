/*
 * Checks that `backPage` takes the last match: with `TripPage` at 0 and 2, it pops to 2, and
 * without a match it leaves the stack alone.
 */
import { type PageStack } from '@app/navigation';
import { RouteDefinedService } from './route-defined.service';

describe('RouteDefinedService', () => {
  it.each([
    ['the upper of two pages with the same name', 'TripPage', [[2]]],
    ['nowhere without such a page', 'LoginPage', []],
  ])('goes back to %s', async (_, name, calls) => {
    vi.spyOn(console, 'log').mockImplementation(() => {});
    const popTo = vi.fn();
    const pages = ['TripPage', 'HomePage', 'TripPage', 'CityPage'].map((name) => ({ handle: { name } }));
    await new RouteDefinedService().backPage(name, { pages, popTo } as unknown as PageStack);
    expect(popTo.mock.calls).toEqual(calls);
  });
});
