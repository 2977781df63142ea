import { type Labels } from '@shared/labels';

/** State of an approval request. */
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

/** What one line of a trip's history says of the approval. `NULL`: the line is no approval step. */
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

/** Outcome of an approval request as the approval module reports it. */
export enum EApproveResultKind {
  TIMEOUT = -4,
  CANCEL = -3,
  FAIL = -1,
  WAIT_APPROVE = 0,
  SUCCESS = 1,
}

/** How a company approves trips: in the app, in DingTalk, or not at all (requests pass by themselves). */
export enum EApproveChannel {
  VX = 1,
  DING_TALK = 2,
  AUTO = 3,
}

/** What an approval request asks for. */
export enum EApproveType {
  TRAVEL_BUDGET = 1,
}

/** Stage of a budget result, as the server's budget event names it. */
export enum EBudgetResultKind {
  FULL = 'FULL',
  CACHE = 'CACHE',
  FINAL = 'FIN',
}

/** When requests pass by themselves. */
export enum EAutoApproveType {
  Disabled = 0,
  BeforeDeparture = 1,
  AfterSubmit = 2,
}

/** Whether the approver of trips paid by a department or a project is fixed by the company. */
export enum EApproveFixedType {
  NOT_FIXED = 0,
  FIXED = 1,
}

/** Who pays the trips that a fixed approver decides on. */
export enum EApproveUserType {
  DEFAULT = -1,
  DEPARTMENT = 0,
  PROJECT = 1,
}

/** Order of approval and booking: approval first. */
export enum EApproveRule {
  FIRST_APPROVE = 0,
}
