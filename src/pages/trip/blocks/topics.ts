import { type TripApprove } from '@models/approval/trip-approve';
import { topic } from '@shared/event-bus';

/** Published after an approval request was loaded again, so that components show its new data. */
export const newTripApproveChanged = topic<[TripApprove]>('newTripApprove:changed');
