import { type AnyTripDetail } from '@models/trip/trip-detail';
import { topic } from '@shared/event-bus';

/** The user has picked the approved trip to book for. */
export const tripChosen = topic<AnyTripDetail>('current-trip');
