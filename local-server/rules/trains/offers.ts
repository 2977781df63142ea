import { type ETrainSeatType } from '../../../src/booking/core/booking.enums';
import { type Database } from '../../core/database';
import { orders } from '../../tables/orders';
import { type Run, timetable } from '../../world/trains/timetable';
import { isPending, isValid } from '../orders/booking';

export const trainRules = '开车前退票，收取票面价5%的退票费；开车后不得退票。';

/** The trains that can still be booked, with the seats that the order book has left on them. */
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

/** All sell the same seats at the railway's fares; the second one has fast trains only. */
export const suppliersOf = ({ trainNo }: Run): string[] => (/^[GD]/.test(trainNo) ? ['meiya', 'ctrip'] : ['meiya']);
