import { type EApproveUserType } from '@models/approval/approval.enums';
import { table } from '../core/database';

/*
 * Who decides on a trip, where the company does not leave that to the traveller.
 */

/** The one approver of the trips that a department or project pays. */
interface FixedApprover {
  type: EApproveUserType;
  /** The department or project. */
  costCenterId: string;
  approveUserId: string;
}

/** Approvers who decide one after the other. */
interface ApprovalProcess {
  companyId: string;
  name: string;
  /** The department or project whose trips go this way; null for all trips of the company. */
  payerId: string | null;
  approverIds: string[];
}

export const fixedApprovers = table<FixedApprover>('ApproveUser');

export const approvalProcesses = table<ApprovalProcess>('ApprovalProcess');
