import { EHotelLevel, EPlaneLevel, ETrainLevel } from '@api/model/enums';
import { ETripType } from '@models/trip/trip.enums';
import { type TripQuery } from '@models/trip/trip-query';
import { daysBetween, inZone } from '@shared/dates';
import { sampleId } from '../../core/samples';
import { placeOf } from '../places';
import { limitsAt, termsOf, type Allowance, type Terms } from '../travel-policies';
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
  /** How long the journey takes, in minutes. */
  duration?: number;
  leaveDate?: Date;
  city?: City;
  cityName?: string;
  rawCity?: string;
  /** The landmark that the travellers stay near. */
  selectAddress?: { selectName: string; latitude?: number; longitude?: number };
  checkInDate?: Date;
  checkOutDate?: Date;
  fromDate?: Date;
  endDate?: Date;
  duringDays?: number;
  /** Allowances with their amounts for all travellers and days. */
  templates?: (Allowance & { price: number })[];
  policies?: { minPriceLimit: number; maxPriceLimit: number };
}

/** Those who travel together, and the terms that hold for them all. */
interface Party {
  size: number;
  terms: Terms;
}

/** What a level costs, as a multiple of the usual one. */
type Rates = Record<number, number | undefined>;

const cabinRates: Rates = { [EPlaneLevel.PREMIUM_ECONOMY]: 1.4, [EPlaneLevel.BUSINESS]: 2.5, [EPlaneLevel.FIRST]: 3 };
const seatRates: Rates = { [ETrainLevel.FIRST_SEAT]: 1.6, [ETrainLevel.BUSINESS_SEAT]: 3 };
const starRates: Rates = { [EHotelLevel.TWO_STAR]: 0.6, [EHotelLevel.FOUR_STAR]: 1.3, [EHotelLevel.FIVE_STAR]: 2 };

/** The budget of an application, item by item, by the policy that it names. The ids follow from the one given. */
export function budgetsOf(requestId: string, query: TripQuery): BudgetItem[] {
  const party = { size: query.staffList?.length || 1, terms: termsOf(query.travelPolicyId) };
  const items: Omit<BudgetItem, 'id' | 'tripType'>[] = [];
  let from = query.originPlace;

  query.destinationPlacesInfo.forEach((stay, index) => {
    const place = stay.destinationPlace;
    const arrival = new Date(stay.latestArrivalDateTime);
    const departure = new Date(stay.earliestGoBackDateTime);
    const zone = placeOf(place)?.timezone;
    const nights = Math.max(0, daysBetween(inZone(arrival, zone), inZone(departure, zone)));

    if (from) items.push(journey(ETripType.OUT_TRIP, index, from, place, arrival, party));
    if (nights && stay.isNeedHotel !== false) {
      const { hotelLevels } = limitsAt(party.terms, cityOf(place).isAbroad);
      const night = Math.round(nightPrice(place) * dearest(hotelLevels, starRates));
      items.push({
        index,
        type: ETripType.HOTEL,
        price: night * nights * party.size,
        city: cityOf(place),
        cityName: cityOf(place).name,
        rawCity: place,
        ...(stay.hotelName && { selectAddress: { selectName: stay.hotelName, ...positionOf(stay.businessDistrict) } }),
        checkInDate: arrival,
        checkOutDate: departure,
        duringDays: nights,
        policies: { minPriceLimit: 0, maxPriceLimit: night },
      });
    }
    const days = nights + 1;
    const templates = party.terms.allowances.map((each) => ({
      ...each,
      subsidyDay: days,
      price: each.subsidyMoney * days * party.size,
    }));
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
    items.push(journey(ETripType.BACK_TRIP, last, from, home, leave, party));
  }
  return items.map((item, at) => ({ ...item, id: sampleId('budget', requestId, at), tripType: item.type }));
}

/** Applications write it "latitude,longitude". */
function positionOf(text: unknown) {
  const [latitude, longitude] = String(text).split(',').map(Number);
  return latitude && longitude ? { latitude, longitude } : {};
}

/** Trains for what they reach within the day, flights for the rest. A route that neither serves has the price -1. */
function journey(type: ETripType, index: number, from: string, to: string, leaveDate: Date, party: Party) {
  const ends = [from, to].map(placeOf);
  const distance = kilometres(from, to);
  const isAbroad = ends.some((place) => place?.isAbroad);
  const hasTrain = distance <= (isAbroad ? 200 : 2500);
  const isFlight = ends.every((place) => place?.code) && (distance > 900 || !hasTrain);
  const { planeLevels, trainLevels } = limitsAt(party.terms, isAbroad);
  const fare = isFlight
    ? (300 + distance * 0.7) * dearest(planeLevels, cabinRates)
    : distance * 0.6 * dearest(trainLevels, seatRates);
  return {
    index,
    type,
    price: isFlight || hasTrain ? Math.round(fare) * party.size : -1,
    originPlace: cityOf(from),
    destination: cityOf(to),
    rawDepartPlace: from,
    rawArrPlace: to,
    trafficType: Number(isFlight),
    duration: Math.round(isFlight ? 8 + distance / 62 : 3 + distance / 17) * 5,
    leaveDate,
  };
}

const dearest = (levels: number[], rates: Rates): number =>
  levels.length ? Math.max(...levels.map((level) => rates[level] ?? 1)) : 1;
