import { type AnyTripDetail } from '@models/trip/trip-detail';
import { ETripType } from '@models/trip/trip.enums';
import { isExactly, isForTrip } from './trip-match';

const [hangzhou, beijing, newYork] = [{ id: '1' }, { id: '2' }, { id: '3', timezone: 'America/New_York' }] as never[];
const journey = { type: ETripType.BACK_TRIP, deptCity: '1', arrivalCity: '2', leaveDate: '2031-03-05T18:00:00+08:00' };
const stay = {
  type: ETripType.HOTEL,
  city: '3',
  checkInDate: '2031-03-05T20:00-05:00',
  checkOutDate: '2031-03-07T11:00-05:00',
};
const there = { origin: hangzhou, destination: beijing, leaveDate: '2031-03-05T18:00:00', arrivalDate: '' };
const nights = { origin: newYork, leaveDate: '2031-03-05', arrivalDate: '2031-03-07' };

it.each<[boolean, string, object, object]>([
  [true, 'the journey as it was approved', journey, there],
  [true, 'before its cities are known', journey, { ...there, origin: undefined, destination: undefined }],
  [true, 'three days earlier', journey, { ...there, leaveDate: '2031-03-02T00:10:00' }],
  [false, 'four days later', journey, { ...there, leaveDate: '2031-03-09T00:10:00' }],
  [false, 'to another city', journey, { ...there, destination: newYork }],
  [false, 'the other way round', journey, { ...there, origin: beijing, destination: hangzhou }],
  [true, 'the stay by the days of its city', stay, { ...nights, arrivalDate: '2031-03-10' }],
  [false, 'a stay that ends later', stay, { ...nights, arrivalDate: '2031-03-11' }],
  [
    true,
    'a part of a long stay',
    { ...stay, checkOutDate: '2031-03-20T11:00-05:00' },
    { ...nights, arrivalDate: '2031-03-09' },
  ],
  [false, 'a stay that begins four days earlier', stay, { ...nights, leaveDate: '2031-03-01' }],
  [false, 'a stay elsewhere', stay, { ...nights, origin: beijing }],
])('matches the approved trip (%s): %s', (expected, _, trip, wanted) => {
  expect(isForTrip(trip as AnyTripDetail, wanted as never)).toBe(expected);
});

it.each<[boolean, string, object, object]>([
  [true, 'the journey as it was approved', journey, there],
  [false, 'a day later', journey, { ...there, leaveDate: '2031-03-06' }],
  [false, 'before its cities are known', journey, { ...there, destination: undefined }],
  [true, 'the stay by the days of its city', stay, nights],
  [false, 'a part of a long stay', { ...stay, checkOutDate: '2031-03-20T11:00-05:00' }, nights],
])('matches the approved trip exactly (%s): %s', (expected, _, trip, wanted) => {
  expect(isExactly(trip as AnyTripDetail, wanted as never)).toBe(expected);
});
