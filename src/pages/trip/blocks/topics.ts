import { type TripApprove } from '@models/approval/trip-approve';
import { topic } from '@shared/event-bus';

/** A request on screen has a newer record. */
export const newTripApproveChanged = topic<[TripApprove]>('newTripApprove:changed');
