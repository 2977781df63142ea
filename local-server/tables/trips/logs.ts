import { type EApproveResult } from '@models/approval/approval.enums';
import { table } from '../../core/database';

/** One line of the history of a trip and of the request that it came from, which have the same id. */
export interface TripPlanLog {
  tripPlanId: string;
  tripDetailId?: string;
  /** The staff member who acted. */
  userId: string;
  approveStatus: EApproveResult;
  remark?: string;
}

export const tripPlanLogs = table<TripPlanLog>('TripPlanLog', {
  module: 'tripPlan',
  operations: { create: null, update: null, delete: null },
});
