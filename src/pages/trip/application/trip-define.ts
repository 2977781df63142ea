import { type DestinationDefine, type StoredTrip, type TripDefine } from '@app/services/trip-draft';
import { type Place } from '@models/place/place';
import { EBudgetInfoType } from '@models/trip/trip.enums';
import { type Time, date, daysFromToday, inZone, now } from '@shared/dates';

export type * from '@app/services/trip-draft';

/** A search on the home page that starts a trip application. */
export interface TripData {
  origin?: Place | null;
  destination?: Place | null;
  leaveDate?: Time;
  arrivalDate?: Time;
  bookingType: EBudgetInfoType;
}

export const mostDestinations = 3;

/** The default hours at which a stay begins and ends. */
const evening = 18;
const morning = 9;

export const timeText = (time: Time): string => inZone(time).format();

/** On the form, 9:00 in London is "09:00+08:00": the local time, but with the UTC offset of China. */
export function asOnForm(time: Time, place?: Place | null): string {
  return timeText(place?.timezone ? inZone(time, place.timezone).format('YYYY-MM-DDTHH:mm:ss') : time);
}

/** Whether a time from the form has passed at the place. */
export const isBeforeNow = (time: Time, place?: Place | null): boolean => date(time).isBefore(asOnForm(now(), place));

export const isReasonLength = ({ length }: string): boolean => length >= 10 && length <= 20;

/** Each destination gets one night. The first night is three days from today. */
function defaultTimes(position = 0) {
  return {
    beginDate: timeText(daysFromToday(3 + position, evening)),
    endDate: timeText(daysFromToday(4 + position, morning)),
  };
}

const morningAfter = (time: Time): string => timeText(date(time).startOf('day').add(1, 'day').hour(morning));

export function defaultTrip(): TripDefine {
  return {
    ...defaultTimes(),
    destinationList: [],
    project: '',
    projectName: '',
    staffList: [],
    traffic: true,
    round: true,
    regenerate: false,
  };
}

/** A stay of one night, from the first 18:00 after the end of the `previous` stay. */
export function newDestination(destinationPlace: Place, previous?: DestinationDefine): DestinationDefine {
  if (!previous) return { destinationPlace, reason: '', ...defaultTimes() };
  const left = date(previous.endDate);
  const arrival = left
    .startOf('day')
    .add(left.hour() < evening ? 0 : 1, 'day')
    .hour(evening);
  return { destinationPlace, reason: '', beginDate: timeText(arrival), endDate: morningAfter(arrival) };
}

/** Sets the departure to `leaving`, or to the next morning if `leaving` isn't after the new arrival. */
export function setArrival(destination: DestinationDefine, arrival: Time, leaving = destination.endDate): void {
  destination.beginDate = timeText(arrival);
  destination.endDate = date(destination.beginDate).isBefore(date(leaving)) ? leaving : morningAfter(arrival);
}

export function formatToTrip({ origin, destination, leaveDate, arrivalDate, bookingType }: TripData): TripDefine {
  const trip = defaultTrip();
  const isHotel = bookingType === EBudgetInfoType.HOTEL;
  if (leaveDate) trip.beginDate = timeText(leaveDate);
  if (origin && !isHotel) trip.origin = trip.goBackPlace = origin;
  // If the user searched for a hotel, `origin` is the hotel's city.
  const place = destination ?? (isHotel ? origin : undefined);
  if (place) {
    const endDate = timeText(arrivalDate ?? date(leaveDate ?? now()).add(1, 'day'));
    trip.destinationList.push({ ...newDestination(place), beginDate: trip.beginDate!, endDate });
  }
  return trip;
}

/** Returns a deep copy. Its times are null for `storage`, and new default times for `reuse`. */
export function formatHistoryTrip(trip: TripDefine, purpose: 'storage' | 'reuse'): TripDefine {
  const copy: TripDefine = JSON.parse(JSON.stringify(trip));
  const times = (position: number) =>
    purpose === 'reuse' ? defaultTimes(position) : { beginDate: null, endDate: null };
  return { ...copy, ...times(0), destinationList: copy.destinationList.map((stay, at) => ({ ...stay, ...times(at) })) };
}

/** For example, "杭州-北京-杭州". */
export function routeText({ origin, destinationList, round, goBackPlace }: TripDefine): string {
  const stays = destinationList.map(({ destinationPlace }) => `${origin ? '-' : ''}${destinationPlace?.name ?? ''}`);
  return `${origin?.name ?? ''}${stays.join('')}${round && goBackPlace ? `-${goBackPlace.name}` : ''}`;
}

/** One of the trips may come from the storage, so this function compares their content, not the objects. */
export function isSameTrip(one: StoredTrip, other: StoredTrip): boolean {
  const contentOf = ({ origin, destinationList }: StoredTrip) =>
    JSON.stringify([
      origin?.id,
      destinationList.map((stay) => [stay.destinationPlace?.id, stay.beginDate, stay.endDate, stay.reason]),
    ]);
  return contentOf(one) === contentOf(other);
}
