import { priceOf, type RouteRecord, type Solution } from '../solutions';

/**
 * The offers that the user has selected, at most one for each step of the trip. All recommended plans show a selected
 * offer in place of their own.
 */
export class Picks {
  /**
   * The selected offers by step, in the order in which the user first selected the steps. Null if the user has
   * deselected the offer.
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

  /** Replaces a recommended plan's offers with those that the user has selected. */
  appliedTo({ routes }: Solution): Solution['routes'] {
    return routes.map((own, index) => this.hasUse.get(index + 1) ?? own);
  }

  /** Replaces the selected offer of the same step. */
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

  /** Deselects the steps for which nothing is recommended any more, because the user has booked them. */
  dropBooked(solutions: readonly Solution[]): void {
    for (const route of this.taken) {
      if (!solutions.some(({ routes }) => routes[route.step - 1])) this.disUse(route);
    }
  }

  /** Selects the new offer, even if the old one wasn't selected. */
  swap(old: RouteRecord, chosen: RouteRecord): void {
    this.disUse(old);
    this.use(chosen);
  }
}
