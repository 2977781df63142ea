// Nothing in the app uses this yet.
import { type Place } from '@models/place/place';
import { type AnyTripDetail } from '@models/trip/trip-detail';
import { type TripDetailHotel } from '@models/trip/trip-detail-hotel';
import { type TripDetailTraffic } from '@models/trip/trip-detail-traffic';
import { type TripPlan } from '@models/trip/trip-plan';
import { ETripType } from '@models/trip/trip.enums';
import { placeCode } from '@pages/trip/blocks';
import { asList } from '@shared/as-record';
import { type Time, date, formatDate } from '@shared/dates';

/** A part of a trip that the user can remove. */
export interface Segment {
  /**
   * The id of the trip item, which the edit page returns to its caller.
   */
  id: string;
  cities: string;
  /** Empty if the item has no dates. */
  dates: string;
  /**
   * Set only for journeys, and used only for sorting.
   */
  departure?: Time;
}

type GetCity = (code?: string | null) => Promise<Place | null | undefined>;

/** The journeys of a trip, sorted by departure. Without journeys, its hotel stays. */
export async function segmentsOf(
  plan: Pick<TripPlan, 'deptCityCode' | 'arrivalCityCodes'>,
  details: readonly AnyTripDetail[],
  getCity: GetCity,
): Promise<Segment[]> {
  // A failed lookup counts as an unknown city. Without the catch, one error would reject the whole
  // list.
  const nameOf = async (code?: string | null) => (await getCity(code).catch(() => null))?.name;
  // False only if there is no departure city and exactly one arrival city. Two arrival cities, or
  // none, count as a trip with journeys.
  const hasJourneys = !!plan.deptCityCode || asList(plan.arrivalCityCodes).length !== 1;

  // An unknown code is shown as it is. The check-in date alone decides whether there are dates.
  const stay = async ({ id, city, checkInDate, checkOutDate }: TripDetailHotel): Promise<Segment> => ({
    id,
    cities: (await nameOf(city)) ?? city ?? '',
    dates: checkInDate ? `${day(checkInDate)}至${day(checkOutDate)}` : '',
  });
  const journey = async (detail: TripDetailTraffic): Promise<Segment | undefined> => {
    const { id, deptCity, arrivalCity, deptDateTime: departure, arrivalDateTime } = detail;
    // `Promise.all` keeps the order, so the departure city stays in front, as in 杭州-北京.
    const names = await Promise.all([deptCity, arrivalCity].map((city) => nameOf(placeCode(city))));
    // One missing name drops the journey from the list, so the user can't choose it.
    return names.every(Boolean) ? { id, cities: names.join('-'), dates: day(arrivalDateTime), departure } : undefined;
  };

  const found = await Promise.all(
    details.map(async (detail) => {
      // Stays and journeys exclude each other, so a result never mixes them.
      if (detail.type === ETripType.HOTEL) return hasJourneys ? undefined : stay(detail);
      const isJourney = detail.type === ETripType.OUT_TRIP || detail.type === ETripType.BACK_TRIP;
      return isJourney && hasJourneys ? journey(detail) : undefined;
    }),
  );
  // If a difference is NaN, it counts as 0, and the stable sort leaves the two parts in their
  // order.
  return found.filter((each) => !!each).sort((a, b) => date(a.departure).diff(date(b.departure)) || 0);
}

/**
 * The text has no year, so it can't serve for sorting.
 */
const day = (time: Time) => formatDate(time, 'MM-DD');
