import { topic } from '@shared/event-bus';

/** A request was approved, rejected or withdrawn, so the number of waiting requests has changed. */
export const tripApproveNumberChanged = topic('tripApproveNumber: changed');
