import { type Values } from '@api/model';

import { type Approve } from './approve';
import { type TripApprove } from './trip-approve';

export interface Withdrawal {
  id: string;
  cancelRemark?: string;
}

/** For the approvers' record of an approval request. `ApproveApi` is for the applicant's record. */
interface TripApproveApi {
  /** Null for a request that was never sent to an approver. */
  getTripApprove(params: { id: string }): Promise<TripApprove | null | undefined>;
  updateTripApprove(changes: Partial<TripApprove> & { id: string }): Promise<TripApprove>;
  /** `approveResult`: 1 approves, -1 rejects. The numbers of `EApproveResult` have other meanings. */
  oaApproveTripPlan(params: { id: string; approveResult: 1 | -1; isUserApprove?: true }): Promise<unknown>;
  oaCancelTripApprove(params: Withdrawal): Promise<unknown>;
  /** Undoes a modification of a trip. Returns the earlier request, which is valid again. */
  oaRrollBackTripModification(params: Withdrawal): Promise<Approve | null | undefined>;
  /** The requests that this request replaced, newest first. */
  getOldApproves(approveId: string): Promise<Approve[]>;
}

export type ApprovalStep = 'approvePass' | 'approveReject' | 'cancelTripApprove' | 'rollBackTripModification';

/** Reports approval steps to the company's own approval system. */
interface EventListenerApi {
  /** True if the approval system accepted the step. */
  sendRequestToApprove(params: {
    modelName: 'tripApprove';
    methodName: ApprovalStep;
    data: Values | Withdrawal;
    companyId: string;
  }): Promise<unknown>;
}

/** For the applicant's record of an approval request. `TripApproveApi` is for the approvers' record. */
interface ApproveApi {
  getApprove(params: { id: string }): Promise<Approve | null | undefined>;
  /** Sends a request to its approver. Before that, the server must have computed the trip's budget. */
  submitApproveNew(params: {
    approveId: string;
    approveUser?: { id: string };
    project: string;
    version: 2;
  }): Promise<unknown>;
  cancelApprove(params: { approveId: string; cancelRemark: string }): Promise<unknown>;
}

declare module '@api/rpc/client' {
  interface RemoteModules {
    approve: ApproveApi;
    tripApprove: TripApproveApi;
    eventListener: EventListenerApi;
  }
}
