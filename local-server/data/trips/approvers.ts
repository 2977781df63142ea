import { ERR } from '@api/errors';
import { EApproveFixedType, EApproveUserType } from '@models/approval/approval.enums';
import { type TripQuery } from '@models/trip/trip-query';
import { table, type Database, type Row } from '../../core/database';
import { sampleId } from '../../core/samples';
import { companies } from '../companies';
import { headOf } from '../departments';
import { hemu, yunling } from '../people';
import { projectIdOf } from '../projects';
import { staffs, type Staff } from '../staffs';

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

export const fixedApprovers = table<FixedApprover>('ApproveUser', () => [
  {
    type: EApproveUserType.PROJECT,
    costCenterId: projectIdOf('医疗影像云'),
    approveUserId: sampleId('staff', yunling, '沈知远'),
  },
  {
    type: EApproveUserType.DEPARTMENT,
    costCenterId: sampleId('department', yunling, '华南销售部'),
    approveUserId: sampleId('staff', yunling, '钟国栋'),
  },
]);

export const approvalProcesses = table<ApprovalProcess>('ApprovalProcess', () => [
  {
    companyId: sampleId('company', yunling),
    name: '重点项目两级审批',
    payerId: projectIdOf('工业质检升级'),
    approverIds: ['周明轩', '沈知远'].map((name) => sampleId('staff', yunling, name)),
  },
  {
    companyId: sampleId('company', hemu),
    name: '出差审批',
    payerId: null,
    approverIds: ['柳依依', '温书墨'].map((name) => sampleId('staff', hemu, name)),
  },
]);

export function fixedApproverOf(db: Database, staff: Row<Staff>, type: unknown, payerId: unknown) {
  const { approveType } = db.table(companies).need(staff.companyId);
  const setting = type === EApproveUserType.PROJECT ? approveType?.project : approveType?.department;
  if (setting !== EApproveFixedType.FIXED) return undefined;
  const entry = db
    .table(fixedApprovers)
    .find()
    .find((each) => each.type === type && each.costCenterId === payerId);
  return colleague(db, staff, entry?.approveUserId);
}

/** The approvers of the payer's process, else of the company's, in their order. Nobody approves their own trip. */
export function approvalStreamOf(db: Database, staff: Row<Staff>, payerId: unknown): Row<Staff>[] {
  const processes = db.table(approvalProcesses).find({ where: { companyId: staff.companyId } });
  const process = processes.find((each) => each.payerId === payerId) ?? processes.find((each) => !each.payerId);
  return (process?.approverIds ?? []).flatMap((id) => (id !== staff.id && colleague(db, staff, id)) || []);
}

/** Who decides on an application, in their order: its stream, the fixed approver, the chosen one, or the head. */
export function approversOf(db: Database, applicant: Row<Staff>, query: TripQuery, chosenId?: string): Row<Staff>[] {
  const stream = approvalStreamOf(db, applicant, query.feeCollected);
  if (stream.length) return stream;
  const fixed = fixedApproverOf(db, applicant, query.feeCollectedType, query.feeCollected);
  const approver = fixed ?? (chosenId ? colleague(db, applicant, chosenId) : headOf(db, applicant));
  if (!approver) throw ERR.INVALID_ARGUMENT('approveUser');
  return [approver];
}

function colleague(db: Database, { companyId }: Row<Staff>, id: string | undefined): Row<Staff> | undefined {
  const staff = db.table(staffs).get(id);
  return staff?.companyId === companyId ? staff : undefined;
}
