import { type AnyTripDetail } from '@models/trip/trip-detail';
import { topic } from '@shared/event-bus';

/** Published when the user selects the approved trip to book. */
export const tripChosen = topic<AnyTripDetail>('current-trip');
