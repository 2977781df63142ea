import { priceOf, type RouteRecord, type Solution } from '../solutions';

/**
 * The routes that a traveller has taken, one for each step at most. A taken route stands in every solution. The
 * solutions themselves are never changed, so each shows its own route again when the pick is dropped.
 */
export class Picks {
  /** A dropped step keeps its place: the routes are handed in as their steps were first taken. */
  private readonly hasUse = new Map<number, RouteRecord | null>();

  get taken(): RouteRecord[] {
    return [...this.hasUse.values()].filter((route) => !!route);
  }

  get useCount(): number {
    return this.taken.length;
  }

  get useMoney(): number {
    return priceOf(this.taken);
  }

  /** What a solution shows: its own routes, and the taken ones in their places. */
  appliedTo({ routes }: Solution): Solution['routes'] {
    return routes.map((own, index) => this.hasUse.get(index + 1) ?? own);
  }

  /** Takes a route, in place of the one that was taken for its step. */
  use(route: RouteRecord): void {
    const former = this.hasUse.get(route.step);
    if (former) former.isUse = false;
    route.isUse = true;
    this.hasUse.set(route.step, route);
  }

  disUse(route: RouteRecord): void {
    if (this.hasUse.get(route.step) !== route) return;
    route.isUse = false;
    this.hasUse.set(route.step, null);
  }

  /** The new route is taken, whether or not the old one was. */
  swap(old: RouteRecord, chosen: RouteRecord): void {
    this.disUse(old);
    this.use(chosen);
  }
}
