import { type EApproveUserType } from '@models/approval/approval.enums';
import { table } from '../core/database';

/* The approvers of trips, where the company doesn't let the traveller choose. */

/** The only approver of trips that a department or project pays for. */
interface FixedApprover {
  type: EApproveUserType;
  /** The id of the department or project. */
  costCenterId: string;
  approveUserId: string;
}

/** Several approvers who decide one after the other. */
interface ApprovalProcess {
  companyId: string;
  name: string;
  /** The department or project that pays. Null: all payers without a process of their own. */
  payerId: string | null;
  approverIds: string[];
}

export const fixedApprovers = table<FixedApprover>('ApproveUser');

export const approvalProcesses = table<ApprovalProcess>('ApprovalProcess');
