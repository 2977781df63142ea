import { ETripType } from '@models/trip/trip.enums';
import { type TripQuery } from '@models/trip/trip-query';
import { sampleId } from '../../core/samples';
import { allowances, type Allowance } from '../travel-policies';
import { cityOf, kilometres, nightPrice, type City } from './cities';

/** What the travel policy gives for one journey, stay or allowance of a trip, for all travellers together. */
export interface BudgetItem {
  id: string;
  /** Place of the destination in the application; the way home stands after the last one. */
  index: number;
  type: ETripType;
  tripType: ETripType;
  price: number;
  reason?: string;
  originPlace?: City;
  destination?: City;
  rawDepartPlace?: string;
  rawArrPlace?: string;
  /** 0: train, 1: flight. */
  trafficType?: number;
  leaveDate?: Date;
  city?: City;
  cityName?: string;
  rawCity?: string;
  checkInDate?: Date;
  checkOutDate?: Date;
  fromDate?: Date;
  endDate?: Date;
  duringDays?: number;
  /** Allowances with their amounts for all travellers and days. */
  templates?: (Allowance & { price: number })[];
  policies?: { minPriceLimit: number; maxPriceLimit: number };
}

const day = 24 * 60 * 60 * 1000;

/** The budget of an application, item by item. The ids follow from the one given. */
export function budgetsOf(requestId: string, query: TripQuery): BudgetItem[] {
  const travellers = query.staffList?.length || 1;
  const items: Omit<BudgetItem, 'id' | 'tripType'>[] = [];
  let from = query.originPlace;

  query.destinationPlacesInfo.forEach((stay, index) => {
    const place = stay.destinationPlace;
    const arrival = new Date(stay.latestArrivalDateTime);
    const departure = new Date(stay.earliestGoBackDateTime);
    const nights = Math.max(0, Math.round((departure.getTime() - arrival.getTime()) / day));

    if (from) items.push(journey(ETripType.OUT_TRIP, index, from, place, arrival, travellers));
    if (nights && stay.isNeedHotel !== false) {
      const night = nightPrice(place);
      items.push({
        index,
        type: ETripType.HOTEL,
        price: night * nights * travellers,
        city: cityOf(place),
        cityName: cityOf(place).name,
        rawCity: place,
        checkInDate: arrival,
        checkOutDate: departure,
        duringDays: nights,
        policies: { minPriceLimit: 0, maxPriceLimit: night },
      });
    }
    const days = nights + 1;
    const templates = allowances.map((each) => ({ ...each, price: each.subsidyMoney * days * travellers }));
    items.push({
      index,
      type: ETripType.SUBSIDY,
      price: templates.reduce((sum, { price }) => sum + price, 0),
      fromDate: arrival,
      endDate: departure,
      duringDays: days,
      templates,
    });
    from = place;
  });

  if (query.isRoundTrip && query.originPlace && from) {
    const last = query.destinationPlacesInfo.length;
    const leave = new Date(query.destinationPlacesInfo[last - 1].earliestGoBackDateTime);
    const home = query.goBackPlace ?? query.originPlace;
    items.push(journey(ETripType.BACK_TRIP, last, from, home, leave, travellers));
  }
  return items.map((item, at) => ({ ...item, id: sampleId('budget', requestId, at), tripType: item.type }));
}

/** Trains for what they reach within the day, flights for the rest. */
function journey(type: ETripType, index: number, from: string, to: string, leaveDate: Date, travellers: number) {
  const distance = kilometres(from, to);
  const isFlight = distance > 900;
  return {
    index,
    type,
    price: Math.round(isFlight ? 300 + distance * 0.7 : distance * 0.6) * travellers,
    originPlace: cityOf(from),
    destination: cityOf(to),
    rawDepartPlace: from,
    rawArrPlace: to,
    trafficType: Number(isFlight),
    leaveDate,
  };
}
