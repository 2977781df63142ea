import { ERR, ERROR_CODE_C } from '@api/errors';
import { EApproveFixedType, EApproveUserType } from '@models/approval/approval.enums';
import { type TripQuery } from '@models/trip/trip-query';
import { type Database, type Row } from '../../core/database';
import { approvalProcesses, fixedApprovers } from '../../tables/approvers';
import { companies } from '../../tables/companies';
import { type Staff, staffs } from '../../tables/staffs';
import { colleaguesOf, headOf } from '../departments';

export function fixedApproverOf(db: Database, staff: Row<Staff>, type: unknown, payerId: unknown) {
  const { approveType } = db.table(companies).need(staff.companyId);
  const setting = type === EApproveUserType.PROJECT ? approveType?.project : approveType?.department;
  if (setting !== EApproveFixedType.FIXED) return undefined;
  const entry = db
    .table(fixedApprovers)
    .find()
    .find((each) => each.type === type && each.costCenterId === payerId);
  return approverFor(db, staff, entry?.approveUserId);
}

/**
 * These approvers decide one after the other. The department or project that pays can have its own list. Otherwise, the
 * company's list applies.
 */
export function approvalStreamOf(db: Database, staff: Row<Staff>, payerId: unknown): Row<Staff>[] {
  const processes = db.table(approvalProcesses).find({ where: { companyId: staff.companyId } });
  const process = processes.find((each) => each.payerId === payerId) ?? processes.find((each) => !each.payerId);
  return (process?.approverIds ?? []).flatMap((id) => approverFor(db, staff, id) ?? []);
}

/**
 * The company's settings name the approvers. Without such settings, the applicant chooses an approver, or the head of
 * the department decides.
 */
export function approversOf(db: Database, applicant: Row<Staff>, query: TripQuery, chosenId?: string): Row<Staff>[] {
  const stream = approvalStreamOf(db, applicant, query.feeCollected);
  if (stream.length) return stream;
  const fixed = fixedApproverOf(db, applicant, query.feeCollectedType, query.feeCollected);
  if (!fixed && chosenId && !mayDecide(db, applicant, chosenId)) {
    throw new ERROR_CODE_C(ERR.FORBIDDEN.code, '不能审批自己的出差申请，请由其他同事审批');
  }
  const approver = fixed ?? (chosenId ? approverFor(db, applicant, chosenId) : headOf(db, applicant));
  if (!approver) throw ERR.INVALID_ARGUMENT('approveUser');
  return [approver];
}

/** People decide on their own trips only if they have no colleagues. */
export function mayDecide(db: Database, applicant: Row<Staff>, approverId: string): boolean {
  return approverId !== applicant.id || !colleaguesOf(db, applicant).length;
}

function approverFor(db: Database, applicant: Row<Staff>, id = ''): Row<Staff> | undefined {
  const staff = db.table(staffs).get(id);
  return staff?.companyId === applicant.companyId && mayDecide(db, applicant, id) ? staff : undefined;
}
