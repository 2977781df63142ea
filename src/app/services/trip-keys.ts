import { storedJson, storedList, storedRecord } from '@shared/stored-key';

// They stand here, not with the application form, because a logout and a change of company remove them.

/** The unfinished trip application. */
export const storedTrip = storedRecord<object>('trip');
/** The last applications, the newest first. */
export const tripHistory = storedList<object>('trip_history');
export const lastFeeCollectedType = storedJson<number>('lastFeeCollectedType');
export const lastFeeCollected = storedRecord<object>('lastFeeCollected');
export const lastCostCenter = storedRecord<object>('newCostCenter');
export const lastApproveUser = storedRecord<object>('lastApproveUser');
export const auditUser = storedJson<unknown>('auditUser');
export const hideRecommend = storedJson<boolean>('hideRecommend');

/** The unfinished trip application and the choices that are remembered for the next one. */
export const tripKeys = [storedTrip, lastFeeCollectedType, lastFeeCollected, lastCostCenter, lastApproveUser];
