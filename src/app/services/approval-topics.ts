import { topic } from '@shared/event-bus';

/** A request was decided or withdrawn, so counts of waiting ones are out of date. */
export const tripApproveNumberChanged = topic('tripApproveNumber: changed');
