/*
 * Checks which kind of booking a trip item leads to, if any.
 */
import { kindOfItem } from './booking-kinds';
import { ETripType } from './trip/trip.enums';

// Transport 1 means a plane for a journey, but must be ignored for an allowance.
it.each([
  [ETripType.OUT_TRIP, 1, 'plane'],
  [ETripType.BACK_TRIP, 0, 'train'],
  [ETripType.OUT_TRIP, undefined, undefined],
  [ETripType.HOTEL, undefined, 'hotel'],
  [ETripType.SUBSIDY, 1, undefined],
])('a trip item of type %i with the means of transport %s is booked as %s', (type, trafficType, kind) => {
  expect(kindOfItem(type, trafficType)).toBe(kind);
});
