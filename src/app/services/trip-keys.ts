import { type EFeeCollectedType } from '@models/trip/trip.enums';
import { storedJson, storedList, storedRecord } from '@shared/stored-key';
import type { FeeCollector, Named, StoredTrip, TripDefine } from './trip-draft';

// These keys have their own file, so that a logout or a change of company can remove them without loading the trip
// application form.

/** The unfinished trip application. */
export const storedTrip = storedRecord<StoredTrip>('trip', 'company');
/** The last two applications, the newest first. */
export const tripHistory = storedList<TripDefine>('trip_history', 'company');
export const lastFeeCollectedType = storedJson<EFeeCollectedType>('lastFeeCollectedType', 'company');
export const lastFeeCollected = storedRecord<FeeCollector>('lastFeeCollected', 'company');
/**
 * The cost centre that the user chose last. An empty string if they have chosen another payer (department or project)
 * since.
 */
export const lastCostCenter = storedJson<Named | ''>('newCostCenter', 'company');
export const lastApproveUser = storedRecord<Named>('lastApproveUser', 'company');
/** If true, the trip application form opens empty the next time, despite stored data. */
export const isApprove = storedJson<boolean>('isApprove', 'company');
// Nothing in the app uses this yet.
/** The person who last decided about a request on this phone. */
export const auditUser = storedJson<unknown>('auditUser', 'company');
// Nothing in the app uses this yet.
/** The trip plan whose details the user has last looked at, with its travellers. */
export const storedTripPlan = storedRecord<object>('tripPlan', 'company');
// Nothing in the app uses this yet.
export const hideRecommend = storedJson<boolean>('hideRecommend', 'person');
