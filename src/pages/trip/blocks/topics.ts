import { type TripApprove } from '@models/approval/trip-approve';
import { topic } from '@shared/event-bus';

/** Published after an approval request was loaded again. */
export const newTripApproveChanged = topic<[TripApprove]>('newTripApprove:changed');
