import { EHotelLevel, EPlaneLevel, ETrainLevel } from '@api/model/enums';
import { type TripQuery } from '@models/trip/trip-query';
import { ETripType } from '@models/trip/trip.enums';
import { daysBetween, inZone } from '@shared/dates';
import { sampleId } from '../../core/samples';
import { type Terms } from '../../tables/travel-policies';
import { type BudgetItem } from '../../tables/trips/budgets';
import { cityOf, kilometres, nightPrice } from '../../world/cities';
import { placeOf } from '../../world/places';
import { limitsAt } from '../travel-policies';

/** People who travel together, and the travel policy's terms for them. */
interface Party {
  size: number;
  terms: Terms;
}

/** The price of each class, as a multiple of the usual price. */
type Rates = Record<number, number | undefined>;

const cabinRates: Rates = { [EPlaneLevel.PREMIUM_ECONOMY]: 1.4, [EPlaneLevel.BUSINESS]: 2.5, [EPlaneLevel.FIRST]: 3 };
const seatRates: Rates = { [ETrainLevel.FIRST_SEAT]: 1.6, [ETrainLevel.BUSINESS_SEAT]: 3 };
const starRates: Rates = { [EHotelLevel.TWO_STAR]: 0.6, [EHotelLevel.FOUR_STAR]: 1.3, [EHotelLevel.FIVE_STAR]: 2 };

/**
 * One item for each journey and stay, and one for the allowances at each destination. The items' ids are derived from
 * `requestId`.
 */
export function budgetsOf(requestId: string, query: TripQuery, terms: Terms): BudgetItem[] {
  const party = { size: query.staffList?.length || 1, terms };
  const items: Omit<BudgetItem, 'id' | 'tripType'>[] = [];
  let from = query.originPlace;
  let paidUntil: ReturnType<typeof inZone> | undefined;

  query.destinationPlacesInfo.forEach((stay, index) => {
    const place = stay.destinationPlace;
    const arrival = new Date(stay.latestArrivalDateTime);
    const departure = new Date(stay.earliestGoBackDateTime);
    const zone = placeOf(place)?.timezone;
    const nights = Math.max(0, daysBetween(inZone(arrival, zone), inZone(departure, zone)));

    if (from) items.push(journey(ETripType.OUT_TRIP, index, from, place, arrival, party));
    if (nights && stay.isNeedHotel !== false) {
      const { hotelLevels } = limitsAt(party.terms, cityOf(place).isAbroad);
      const usual = Math.round(nightPrice(place) * dearest(hotelLevels, starRates));
      const night = Math.max(usual, party.terms.agreedNights?.[place] ?? 0);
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
    // On the day of the journey between two cities, the travellers only get the first city's daily allowance.
    const isPaid = !!paidUntil && daysBetween(inZone(arrival, zone), paidUntil) === 0;
    const firstDay = inZone(arrival, zone).add(Number(isPaid), 'day');
    const days = nights + 1 - Number(isPaid);
    paidUntil = inZone(departure, zone);
    from = place;
    if (!days) return;
    const templates = party.terms.allowances.map((each) => {
      const paidDays = each.noSubsidyDaysType === 1 ? workingDays(firstDay, days) : days;
      return { ...each, subsidyDay: paidDays, price: each.subsidyMoney * paidDays * party.size };
    });
    items.push({
      index,
      type: ETripType.SUBSIDY,
      price: templates.reduce((sum, { price }) => sum + price, 0),
      fromDate: firstDay.toDate(),
      endDate: departure,
      duringDays: days,
      templates,
    });
  });

  if (query.isRoundTrip && query.originPlace && from) {
    const last = query.destinationPlacesInfo.length;
    const leave = new Date(query.destinationPlacesInfo[last - 1].earliestGoBackDateTime);
    const home = query.goBackPlace ?? query.originPlace;
    items.push(journey(ETripType.BACK_TRIP, last, from, home, leave, party));
  }
  return items.map((item, at) => ({ ...item, id: sampleId('budget', requestId, at), tripType: item.type }));
}

function workingDays(first: ReturnType<typeof inZone>, days: number): number {
  return Array.from({ length: days }, (_, at) => first.add(at, 'day').day()).filter((day) => day % 6).length;
}

/** A trip application contains a position as the text "latitude,longitude". */
function positionOf(text: unknown) {
  const [latitude, longitude] = String(text).split(',').map(Number);
  return latitude && longitude ? { latitude, longitude } : {};
}

/** The price is -1 if there is neither a flight nor a train. */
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
