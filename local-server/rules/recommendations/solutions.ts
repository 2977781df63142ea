import { ERR } from '@api/errors';
import { date } from '@shared/dates';
import { isDeepStrictEqual } from 'node:util';
import { type Database, type Row } from '../../core/database';
import { type TravelRoute, travelRoutes, travelSolutions } from '../../tables/recommendations';
import { type TripPlan } from '../../tables/trips/plans';
import { type Costs, type Offer, offersFor, stepsOf } from './offers';

/** Three travel plans ("solutions") are recommended for a trip. Each plan keeps one of the `Costs` low. */
const styles: { title: string; saves: keyof Costs }[] = [
  { title: '省钱优先', saves: 'money' },
  { title: '省时优先', saves: 'time' },
  { title: '舒适优先', saves: 'discomfort' },
];

/** If there is no offer for a journey or stay, its route is null. */
export function recommend(db: Database, plan: Row<TripPlan>) {
  const steps = stepsOf(db, plan).map((_, at) => bestOf(offersFor(db, plan, at + 1)));
  const solutions = styles.map(({ title }, index) => ({
    title,
    routes: steps.map((best) => (best.length ? keep(db, best[index % best.length]) : null)),
  }));
  return solutions.filter(({ routes }) => routes.some(Boolean));
}

/**
 * A different offer for each recommended travel plan. Offers that don't fit the trip application are only used if there
 * are too few others.
 */
export function bestOf(offers: readonly Offer[]): Offer[] {
  const left = offers.filter(({ miss }, at) => !miss || at < styles.length);
  return styles.flatMap(({ saves }) => left.sort((a, b) => a[saves] - b[saves]).shift() ?? []);
}

/** A journey or stay that the user has chosen. It has no offer if it is already booked or no longer on sale. */
export interface Choice {
  route: Row<TravelRoute>;
  offer?: Offer;
}

/**
 * Saves the offers that the user has chosen, in place of an earlier choice. Throws if a newly chosen offer is no longer
 * available.
 */
export function adopt(db: Database, plan: Row<TripPlan>, ids: readonly string[]): Choice[] {
  const solutions = db.table(travelSolutions);
  const earlier = solutions.first({ approveId: plan.approveId });
  const offers = stepsOf(db, plan).flatMap((_, at) => offersFor(db, plan, at + 1));
  const choices = ids.map((id): Choice => {
    const stored = db.table(travelRoutes).get(id);
    const offer = offers.find(({ record }) => (stored ? isSame(stored, record) : record.id === id));
    if (offer) return { route: stored ?? keep(db, offer), offer };
    // The user may confirm the same choice again.
    if (stored && earlier?.routes.includes(id)) return { route: stored };
    throw ERR.INVALID_ARGUMENT('routes');
  });
  const steps = new Set(choices.map(({ route }) => route.step));
  if (!steps.size || steps.size < choices.length) throw ERR.INVALID_ARGUMENT('routes');

  const solution = { approveId: plan.approveId, isAdopted: true, routes: choices.map(({ route }) => route.id) };
  if (earlier) solutions.update(earlier.id, solution);
  else solutions.create(solution);
  return choices;
}

function keep(db: Database, { record }: Offer): Row<TravelRoute> {
  return db.table(travelRoutes).get(record.id) ?? db.table(travelRoutes).create(record);
}

const isSame = (a: TravelRoute, b: TravelRoute): boolean =>
  (['approveId', 'budgetId', 'step', 'type'] as const).every((field) => a[field] === b[field]) &&
  isDeepStrictEqual(withMoments(a.route), withMoments(b.route));

/** The app may send times in another format than it got them, so compare them as milliseconds. */
function withMoments(route: object): object {
  const times = ['departTime', 'arrivalTime', 'checkInDate', 'checkOutDate'];
  const moments = Object.entries(route).filter(([key]) => times.includes(key));
  return { ...route, ...Object.fromEntries(moments.map(([key, time]) => [key, date(time).valueOf()])) };
}
