import { priceOf, type RouteRecord, type Solution } from '../solutions';

/**
 * The routes that the user has selected, at most one for each step. All solutions show a selected route in place of
 * their own. The solutions themselves don't change, so they show their own route again after the user deselects it.
 */
export class Picks {
  /**
   * The selected routes by step, in the order in which the user first selected a step. Null if the user has deselected
   * it.
   */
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

  /** The routes that the page shows for a solution: the selected ones and, for all other steps, its own. */
  appliedTo({ routes }: Solution): Solution['routes'] {
    return routes.map((own, index) => this.hasUse.get(index + 1) ?? own);
  }

  /** Selects a route. It replaces the selected route of the same step. */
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

  /** Selects the new route, even if the old one wasn't selected. */
  swap(old: RouteRecord, chosen: RouteRecord): void {
    this.disUse(old);
    this.use(chosen);
  }
}
