import { ETripType } from '@models/trip/trip.enums';
import { daysBetween, inZone } from '@shared/dates';
import { type Database } from '../../core/database';
import { type Order, orders } from '../../tables/orders';
import { type BudgetItem } from '../../tables/trips/budgets';
import { tripDetails, tripPlans } from '../../tables/trips/plans';
import { placeOf } from '../../world/places';
import { startOf } from '../../world/products';
import { moveOrder } from './trip-items';

/**
 * Moves the orders of a modified trip, with their costs, to the trip that replaces it. Each order goes to the most
 * similar journey or stay.
 */
export function handOverOrders(db: Database, fromTripId: string, toTripId: string): void {
  const items = db.table(tripDetails).find({ where: { tripPlanId: toTripId, type: { $ne: ETripType.SUBSIDY } } });
  if (!items.length) return;
  const travellersOf = (tripId: string) => db.table(tripPlans).need(tripId).staffList;
  for (const order of db.table(orders).find({ where: { tripId: fromTripId } })) {
    const { budgetInfo: booked, tripPlanId } = db.table(tripDetails).need(order.madeFor ?? order.tripDetailId);
    const [{ item, misses }] = items
      .map((item) => ({ item, misses: mismatchOf(order, booked, item.budgetInfo) }))
      .sort((a, b) => similarity(b, booked) - similarity(a, booked));
    // Guests from outside the company are in neither list of travellers, so they never count as removed from the trip.
    const { id } = order.traveller;
    const staysBehind = travellersOf(tripPlanId).includes(id) && !travellersOf(toTripId).includes(id);
    moveOrder(db, order, item, staysBehind ? 'person' : misses);
  }
}

interface Candidate {
  item: { budgetInfo: BudgetItem };
  misses: Order['misses'];
}

const similarity = ({ item: { budgetInfo }, misses }: Candidate, booked: BudgetItem): number =>
  (misses ? (misses === 'time' ? 4 : 0) : 8) +
  (budgetInfo.type === booked.type ? 2 : 0) +
  (budgetInfo.index === booked.index ? 1 : 0);

/** Why an order doesn't fit the modified trip. A ticket fits if the user has already changed it to the new day. */
function mismatchOf(order: Order, booked: BudgetItem, now: BudgetItem): Order['misses'] {
  const placesOf = ({ type, rawDepartPlace, rawArrPlace, rawCity }: BudgetItem) =>
    [type, rawDepartPlace, rawArrPlace, rawCity].join();
  if (placesOf(booked) !== placesOf(now)) return 'place';
  const [start, end] = [now.leaveDate ?? now.checkInDate, now.checkOutDate];
  const zone = placeOf(now.rawCity ?? '')?.timezone;
  const days = (from?: Date, to?: Date) => daysBetween(inZone(from, zone), inZone(to, zone));
  const isUnchanged = !days(booked.leaveDate ?? booked.checkInDate, start) && (!end || !days(booked.checkOutDate, end));
  const { hotel } = order;
  // A room can be booked for more nights than the trip needs.
  const isTimely = hotel
    ? days(hotel.checkinTime, start) >= 0 && days(end, hotel.checkoutTime) >= 0
    : !days(startOf(order), start);
  return isUnchanged || isTimely ? undefined : 'time';
}
