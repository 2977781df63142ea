import { type ETrainSeatType } from '../../../src/booking/core/booking.enums';
import { type Database } from '../../core/database';
import { type Offer, orders } from '../../tables/orders';
import { type Run, timetable } from '../../world/trains/timetable';
import { isPending, isValid } from '../orders/booking';

export const trainRules = '开车前退票，收取票面价5%的退票费；开车后不得退票。';

/** The offer for one seat. */
export function trainOfferOf(run: Run, { seatType, fare }: Run['classes'][number], supplier: string): Offer {
  const { classes: _, ...train } = run;
  return { train: { ...train, seatType }, price: { ticket: fare }, supplier, rules: trainRules };
}

/** The trains that haven't left yet, with their free seats. */
export function trainsOnSale(db: Database, from: string, to: string, day: string): Run[] {
  const held = db
    .table(orders)
    .find()
    .flatMap((order) => (order.train && (isValid(order) || isPending(order)) ? [order.train] : []));
  const taken = ({ trainNo, departureTime }: Run, seatType: ETrainSeatType) =>
    held.filter(
      (train) => train.trainNo === trainNo && train.seatType === seatType && +train.departureTime === +departureTime,
    ).length;

  return timetable(from, to, day)
    .filter(({ departureTime }) => departureTime.getTime() > Date.now())
    .map((run) => ({
      ...run,
      classes: run.classes.map((each) => ({ ...each, seats: Math.max(0, each.seats - taken(run, each.seatType)) })),
    }));
}

/** Both suppliers sell the same seats at the same fares, but `ctrip` only sells fast trains. */
export const suppliersOf = ({ trainNo }: Run): string[] => (/^[GD]/.test(trainNo) ? ['meiya', 'ctrip'] : ['meiya']);
