/*
 * Provides sample rules for who approves trips: fixed approvers for a project and a department,
 * and processes with several approvers.
 */
import { EApproveUserType } from '@models/approval/approval.enums';
import { samplesOf } from '../core/database';
import { sampleId } from '../core/samples';
import { approvalProcesses, fixedApprovers } from '../tables/approvers';
import { hemu, yunling } from './people';
import { projectIdOf } from './projects';

/**
 * `costCenterId` holds the id of the project or department itself, as `type` tells, and not the id
 * of a cost center record.
 */
export const fixedApproverSamples = samplesOf(fixedApprovers, () => [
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

/**
 * The first process is tied to one project; the second has a null `payerId`. The names keep their
 * order in `approverIds`.
 */
export const approvalProcessSamples = samplesOf(approvalProcesses, () => [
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
