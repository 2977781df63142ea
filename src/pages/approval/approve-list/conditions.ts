/*
 * Holds the filter choices of the two request lists and turns a choice into the `where` condition
 * of a server query. The filter types are derived from the option arrays, so a new option without
 * a matching condition fails to compile.
 */
import { EApproveStatus } from '@models/approval/approval.enums';

const { TIMEOUT, CANCEL, NO_BUDGET, REJECT, WAIT_APPROVE, PASS } = EApproveStatus;

export const approverFilters = [
  { name: '全部', value: 'ALL' },
  { name: '待我审批', value: 'WAIT_APPROVE' },
  { name: '未完结审批', value: 'APPROVING' },
  { name: '审批驳回', value: 'APPROVE_FAIL' },
  { name: '审批通过', value: 'APPROVE_PASS' },
  { name: '超时未审批', value: 'TIMEOUT' },
  { name: '已撤销', value: 'CANCEL' },
] as const;
export type ApproverFilter = (typeof approverFilters)[number]['value'];

export function approverCondition(filter: ApproverFilter, staffId: string): Record<string, unknown> {
  const present = { approveUserId: staffId };
  // Finds the id anywhere in the text of `approvedUsers`, so for staff id `7` the pattern is
  // `%7%`.
  const earlier = { approvedUsers: { $like: `%${staffId}%` } };
  // Builds the conditions for all filters and picks one. A waiting request matches WAIT_APPROVE
  // through its present approver, but APPROVING through an earlier one.
  return {
    ALL: { $or: [present, earlier] },
    WAIT_APPROVE: { status: WAIT_APPROVE, ...present },
    APPROVING: { status: WAIT_APPROVE, $or: [earlier] },
    APPROVE_FAIL: { status: REJECT, $or: [present, earlier] },
    APPROVE_PASS: { status: PASS, $or: [present, earlier] },
    TIMEOUT: { status: TIMEOUT, ...present },
    CANCEL: { status: CANCEL, ...present },
  }[filter];
}

export const applicantFilters = [
  { name: '全部', value: 'ALL' },
  { name: '等待审批', value: 'WAIT_APPROVE' },
  { name: '审批驳回', value: 'REJECT' },
  { name: '审批通过', value: 'PASS' },
  { name: '已撤销', value: 'CANCEL' },
  { name: '超时未审批', value: 'TIMEOUT' },
] as const;
export type ApplicantFilter = (typeof applicantFilters)[number]['value'];

/** Needs no staff id, because the server only returns the user's own requests. */
export function applicantCondition(filter: ApplicantFilter): Record<string, unknown> {
  // Apart from ALL, a filter's value must be a member name of `EApproveStatus`, because it is the
  // key for the lookup. NO_BUDGET has no filter of its own, so such requests appear only under
  // ALL.
  return {
    status:
      filter === 'ALL' ? { $in: [TIMEOUT, CANCEL, NO_BUDGET, REJECT, WAIT_APPROVE, PASS] } : EApproveStatus[filter],
  };
}
