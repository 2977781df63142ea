import { ERecommendTrafficType, EStepType } from '@models/recommendation/recommendation.enums';
import { ETripType } from '@models/trip/trip.enums';
import { formatDate } from '@shared/dates';
import { multiplyMoney } from '@shared/money';
import { type Database, type Row } from '../../core/database';
import { sampleId } from '../../core/samples';
import { metresBetween } from '../../maps/ways';
import { type Offer as SupplierOffer, orders, State } from '../../tables/orders';
import { type TravelRoute } from '../../tables/recommendations';
import { type BudgetItem } from '../../tables/trips/budgets';
import { staffs } from '../../tables/staffs';
import { tripDetails, type TripPlan } from '../../tables/trips/plans';
import { approves } from '../../tables/trips/requests';
import { townOf } from '../../world/hotels/areas';
import { hotelsOf } from '../../world/hotels/hotels';
import { nightsBetween, roomsOf } from '../../world/hotels/rooms';
import { placeOf } from '../../world/places';
import { isTooLate, offerOf, roomsLeft, staysSold } from '../hotels/stays';
import { isPending, isValid } from '../orders/booking';
import { limitsAt, termsOf } from '../travel-policies';
import { connectionsOf } from './connections';

/** The values by which offers are compared. Lower is better. */
export interface Costs {
  /**
   * By how much the offer doesn't fit the trip application: in minutes for a journey, in yuan above the budget for a
   * stay.
   */
  miss: number;
  money: number;
  time: number;
  discomfort: number;
}

export interface Offer extends Costs {
  record: TravelRoute & { id: string };
  /** The ticket or room for each traveller. */
  perPerson: SupplierOffer;
}

type Weighed = Omit<Offer, 'record'> & Pick<TravelRoute, 'route'>;

/** Recommendations call a trip's journeys and stays "steps", and number them from 1. */
export const stepsOf = (db: Database, { approveId }: TripPlan): BudgetItem[] =>
  db
    .table(approves)
    .need(approveId)
    .data.budgets.filter(({ type }) => type !== ETripType.SUBSIDY);

/** What is left to order for a journey or stay of the trip. */
export function openItem(db: Database, { id: tripPlanId, staffList }: Row<TripPlan>, budgetId: string) {
  const items = db.table(tripDetails).find({ where: { tripPlanId } });
  const { id: tripDetailId } = items.find(({ budgetInfo }) => budgetInfo.id === budgetId)!;
  const placed = db
    .table(orders)
    .find({ where: { tripDetailId } })
    .filter((order) => !order.misses && (isValid(order) || isPending(order)));
  const unpaid = placed.filter(({ status }) => status === State.WAIT_CONFIRM);
  const isBooked = (id: string) => placed.some((order) => order.traveller.id === id && !unpaid.includes(order));
  return {
    tripDetailId,
    /** The travellers without a paid order. */
    people: staffList.flatMap((id) => (isBooked(id) ? [] : (db.table(staffs).get(id) ?? []))),
    unpaid,
  };
}

/**
 * Offers that the travel policy allows, with enough seats or rooms. Those that fit the trip application best
 * come first. There are none if all travellers have a ticket or room.
 */
export function offersFor(db: Database, plan: Row<TripPlan>, step: number): Offer[] {
  const budget = stepsOf(db, plan)[step - 1] as BudgetItem | undefined;
  if (!budget) return [];
  const type = budget.type === ETripType.HOTEL ? EStepType.HOTEL : EStepType.TRAFFIC;
  const needed = openItem(db, plan, budget.id).people.length;
  if (!needed) return [];
  return (type === EStepType.HOTEL ? stays(db, plan, budget, needed) : journeys(db, plan, budget, needed))
    .sort((a, b) => a.miss - b.miss)
    .map(({ route, ...rest }) => {
      const id = sampleId('travelRoute', budget.id, JSON.stringify(route));
      return { ...rest, record: { id, type, step, route, budgetId: budget.id, approveId: plan.approveId } };
    });
}

const minutesBetween = (from: Date, to: Date) => (to.getTime() - from.getTime()) / 60_000;

function journeys(db: Database, { query, staffList }: TripPlan, budget: BudgetItem, needed: number): Weighed[] {
  const [from, to, limit] = [budget.originPlace!, budget.destination!, budget.leaveDate!];
  const { planeLevels, trainLevels } = limitsAt(termsOf(db, query.travelPolicyId), from.isAbroad || to.isAbroad);

  const all = connectionsOf(db, from.id, to.id, limit).flatMap((connection) => {
    const { type, no, airline, departureTime, arrivalTime, originStation, destinationStation } = connection;
    const levels: number[] = type === ERecommendTrafficType.FLIGHT ? planeLevels : trainLevels;
    const fare = connection.fares.find(({ level, seats }) => levels.includes(level) && seats >= needed);
    if (!fare) return [];
    const price = multiplyMoney(fare.price, staffList.length);
    const duration = minutesBetween(departureTime, arrivalTime);
    // `limit` is the latest arrival of the outbound journey, or the earliest departure of the return journey.
    const isWayHome = budget.type === ETripType.BACK_TRIP;
    const spare = isWayHome ? minutesBetween(limit, departureTime) : minutesBetween(arrivalTime, limit);
    const route = {
      ...{ trafficType: type, no, cabin: fare.level, price, duration, originStation, destinationStation },
      ...(airline && { carry: airline.shortName }),
      ...{ departTime: departureTime.toJSON(), arrivalTime: arrivalTime.toJSON(), fromCity: from.id, toCity: to.id },
    };
    const costs = { money: price, time: duration, discomfort: duration + Math.abs(spare) };
    return { route, perPerson: fare.offer, miss: Math.max(0, -spare), ...costs };
  });
  // A night train is often the cheapest offer, but nobody takes it instead of a flight of two hours.
  const fastest = Math.min(...all.map(({ time }) => time));
  return all.filter(({ time }) => time <= fastest * 4);
}

/** One offer for each hotel: its simplest rooms, one for each traveller. */
function stays(db: Database, { query, staffList }: TripPlan, budget: BudgetItem, needed: number): Weighed[] {
  const [city, checkIn, checkOut] = [budget.city!, budget.checkInDate!, budget.checkOutDate!];
  const dayOf = (time: Date) => formatDate(time, 'YYYY-MM-DD', placeOf(city.id)?.timezone);
  const [town, nights] = [townOf(city.id), nightsBetween(dayOf(checkIn), dayOf(checkOut))];
  if (!town || !nights || isTooLate(nights, town)) return [];
  const sold = staysSold(db);
  const { hotelLevels } = limitsAt(termsOf(db, query.travelPolicyId), city.isAbroad);

  return hotelsOf(town)
    .filter(({ star }) => hotelLevels.includes(star))
    .flatMap((hotel) => {
      const [room] = roomsOf(hotel, nights);
      const [rate] = room.rates;
      if (roomsLeft(sold, hotel, room, rate, nights) < needed) return [];
      const offer = offerOf(hotel, room, rate, nights);
      const price = multiplyMoney(offer.price.ticket, staffList.length);
      const route = {
        ...{ name: hotel.name, address: hotel.address, telephone: `400-820-${1000 + (hotel.seed % 9000)}` },
        ...{ roomType: room.name, roomSize: room.area, bedType: room.bed },
        windowType: room.hasWindows ? '有窗' : '无窗',
        meals: rate.breakfasts ? '含早' : '不含早',
        ...{ checkInDate: checkIn.toJSON(), checkOutDate: checkOut.toJSON(), duringDays: nights.length },
        ...{ cancellation: offer.rules, city: city.id, price },
      };
      const time = metresBetween(town.spot, hotel.spot);
      const costs = { money: price, time, discomfort: -hotel.rating };
      return { route, perPerson: offer, miss: Math.max(0, price - budget.price), ...costs };
    });
}
