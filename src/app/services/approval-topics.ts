import { topic } from '@shared/event-bus';

/** An approval request was decided or withdrawn, so the number of waiting requests has changed. */
export const tripApproveNumberChanged = topic('tripApproveNumber: changed');
