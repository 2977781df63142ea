import { type Labels } from '@shared/labels';

export enum EApproveStatus {
  TIMEOUT = -4,
  CANCEL = -3,
  NO_BUDGET = -2,
  REJECT = -1,
  WAIT_APPROVE = 0,
  PASS = 1,
}

export const EApproveStatus2Text: Labels = {
  [EApproveStatus.TIMEOUT]: '超时未审批',
  [EApproveStatus.CANCEL]: '已撤销',
  [EApproveStatus.NO_BUDGET]: '没有预算',
  [EApproveStatus.REJECT]: '审批驳回',
  [EApproveStatus.WAIT_APPROVE]: '等待审批',
  [EApproveStatus.PASS]: '审批通过',
};

/** The approval step in an entry of a trip's history. `NULL` for other entries. */
export enum EApproveResult {
  TIMEOUT = -4,
  NULL = -1,
  WAIT_APPROVE = 0,
  AUTO_APPROVE = 1,
  PASS = 2,
  REJECT = 3,
}

export const APPROVE_LOG_TEXT: Labels = {
  [EApproveResult.TIMEOUT]: '超时未审批',
  [EApproveResult.WAIT_APPROVE]: '提交审批',
  [EApproveResult.AUTO_APPROVE]: '自动通过',
  [EApproveResult.PASS]: '审批通过',
  [EApproveResult.REJECT]: '审批驳回',
};

/** The outcome of an approval request, as the server reports it. */
export enum EApproveResultKind {
  TIMEOUT = -4,
  CANCEL = -3,
  FAIL = -1,
  WAIT_APPROVE = 0,
  SUCCESS = 1,
}

/** How a company approves trips. `VX` is approval in the app. */
export enum EApproveChannel {
  VX = 1,
  DING_TALK = 2,
  AUTO = 3,
}

export enum EApproveType {
  TRAVEL_BUDGET = 1,
}

/** The stage of a budget calculation in the server's events. */
export enum EBudgetResultKind {
  FULL = 'FULL',
  CACHE = 'CACHE',
  FINAL = 'FIN',
}

export enum EAutoApproveType {
  Disabled = 0,
  BeforeDeparture = 1,
  AfterSubmit = 2,
}

/** Whether a company has fixed approvers for trips. */
export enum EApproveFixedType {
  NOT_FIXED = 0,
  FIXED = 1,
}

/** Who pays for a trip. The fixed approver depends on this. */
export enum EApproveUserType {
  DEFAULT = -1,
  DEPARTMENT = 0,
  PROJECT = 1,
}

/** The servers only support approval before the booking. */
export enum EApproveRule {
  FIRST_APPROVE = 0,
}
