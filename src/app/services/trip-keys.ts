import { type EFeeCollectedType } from '@models/trip/trip.enums';
import { storedJson, storedList, storedRecord } from '@shared/stored-key';
import type { FeeCollector, Named, StoredTrip, TripDefine } from './trip-draft';

// They stand here, not with the application form, because a logout and a change of company remove them.

/** The unfinished trip application. */
export const storedTrip = storedRecord<StoredTrip>('trip', 'company');
/** The last applications, the newest first. */
export const tripHistory = storedList<TripDefine>('trip_history', 'company');
export const lastFeeCollectedType = storedJson<EFeeCollectedType>('lastFeeCollectedType', 'company');
export const lastFeeCollected = storedRecord<FeeCollector>('lastFeeCollected', 'company');
/** An empty text once the payer has changed. */
export const lastCostCenter = storedJson<Named | ''>('newCostCenter', 'company');
export const lastApproveUser = storedRecord<Named>('lastApproveUser', 'company');
/** When true, the next form starts empty, whatever was kept. */
export const isApprove = storedJson<boolean>('isApprove', 'company');
// Nothing in the app uses this yet.
/** Who made the last decision on a request on this phone. */
export const auditUser = storedJson<unknown>('auditUser', 'company');
// Nothing in the app uses this yet.
/** The plan whose details were shown last, with its travellers. */
export const storedTripPlan = storedRecord<object>('tripPlan', 'company');
// Nothing in the app uses this yet.
export const hideRecommend = storedJson<boolean>('hideRecommend', 'person');
