import { type Values } from '@api/model';

import { type Approve } from './approve';
import { type TripApprove } from './trip-approve';

/** Takes a request back. */
export interface Withdrawal {
  id: string;
  cancelRemark?: string;
}

/** The server's module `tripApprove`: requests as their approvers have them. */
interface TripApproveApi {
  /** Nothing for a request that has not reached an approver. */
  getTripApprove(params: { id: string }): Promise<TripApprove | null | undefined>;
  updateTripApprove(changes: Partial<TripApprove> & { id: string }): Promise<TripApprove>;
  /** 1 approves and -1 rejects: these are not the numbers of `EApproveResult`. */
  oaApproveTripPlan(params: { id: string; approveResult: 1 | -1; isUserApprove?: true }): Promise<unknown>;
  oaCancelTripApprove(params: Withdrawal): Promise<unknown>;
  /** Answers the request that holds again. The spelling is the server's. */
  oaRrollBackTripModification(params: Withdrawal): Promise<Approve | null | undefined>;
  /** The requests that this one has replaced, the newest first. */
  getOldApproves(approveId: string): Promise<Approve[]>;
}

export type ApprovalStep = 'approvePass' | 'approveReject' | 'cancelTripApprove' | 'rollBackTripModification';

/** The server's module `eventListener`, which tells the company's approval system of each step. */
interface EventListenerApi {
  /** True when the step was accepted. */
  sendRequestToApprove(params: {
    modelName: 'tripApprove';
    methodName: ApprovalStep;
    data: Values | Withdrawal;
    companyId: string;
  }): Promise<unknown>;
}

/** The server's module `approve`: requests as their applicants have them. */
interface ApproveApi {
  getApprove(params: { id: string }): Promise<Approve | null | undefined>;
  /** Hands a request that has its budget over to its approver. */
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
