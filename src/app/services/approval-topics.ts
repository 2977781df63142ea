import { topic } from '@shared/event-bus';

/** An approval request was decided or withdrawn. */
export const tripApproveNumberChanged = topic('tripApproveNumber: changed');
