import { type EApproveResult } from '@models/approval/approval.enums';
import { table } from '../../core/database';

/** An entry in the history of a trip and of its approval request, which have the same id. */
export interface TripPlanLog {
  tripPlanId: string;
  tripDetailId?: string;
  /** The staff member whose action is logged. */
  userId: string;
  approveStatus: EApproveResult;
  remark?: string;
}

export const tripPlanLogs = table<TripPlanLog>('TripPlanLog', {
  module: 'tripPlan',
  operations: { create: null, update: null, delete: null },
});
