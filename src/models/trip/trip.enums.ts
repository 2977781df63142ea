import { type Labels } from '@shared/labels';

/** The booking state of a trip plan. */
export enum EPlanStatus {
  CANCEL = -4,
  NO_BUDGET = -1,
  COMPLETE = 4,
  WAIT_RESERVE = 5,
  RESERVED = 6,
  EXPIRED = 7,
}

export enum ETripDetailStatus {
  CANCEL = -4,
  AUDIT_NOT_PASS = -3,
  NO_BUDGET = -1,
  WAIT_UPLOAD = 1,
  WAIT_COMMIT = 2,
  AUDITING = 3,
  COMPLETE = 4,
  EXECUTABLE = 5,
  WAIT_RESERVE = 6,
  WAIT_TICKET = 7,
}

export enum ETripType {
  OUT_TRIP = 0,
  BACK_TRIP = 1,
  HOTEL = 2,
  SUBSIDY = 3,
  SPECIAL_APPROVE = 4,
}

export const isJourney = (type: ETripType): boolean => type === ETripType.OUT_TRIP || type === ETripType.BACK_TRIP;

/** What a budget item pays for. Bookings use the same numbers. */
export enum EBudgetInfoType {
  FLIGHT = 0,
  TRAIN = 1,
  HOTEL = 2,
  SUBSIDY = 3,
}

export enum EPageType {
  PLAN = 1,
  INVOICE = 2,
}

export enum ToBudegtPage {
  TripPlan = 1,
  TripApprove = 2,
}

export enum EExistStatus {
  NORMAL = 1,
  DELETED = 2,
}

/** The booking state of a trip item. */
export enum EOrderStatus {
  WAIT_SUBMIT = -3,
  CANCEL = -2,
  FAILED = -1,
  AUDITING = 0,
  WAIT_TICKET = 1,
  SUCCESS = 2,
  WAIT_PAYMENT = 3,
  NO_SUFFICIENT_MONEY = 4,
  WAIT_REFUND = 5,
  WAIT_ENDORSEMENT = 6,
  DEAL_DONE = 7,
  ENDORSEMENT_SUCCESS = 8,
  REFUND_SUCCESS = 9,
  ENDORSEMENT_CREATED = 10,
  REFUND_FAILED = 11,
  ENDORSEMENT_FAILED = 12,
}

/** The states with a valid ticket: issued, changed or used. */
export const ticketedStates = [EOrderStatus.SUCCESS, EOrderStatus.ENDORSEMENT_SUCCESS, EOrderStatus.DEAL_DONE];

/** An item in one of these states needs no other booking. */
const bookedStates = [
  EOrderStatus.AUDITING,
  EOrderStatus.WAIT_TICKET,
  EOrderStatus.SUCCESS,
  EOrderStatus.WAIT_PAYMENT,
  EOrderStatus.WAIT_REFUND,
  EOrderStatus.WAIT_ENDORSEMENT,
  EOrderStatus.DEAL_DONE,
  EOrderStatus.ENDORSEMENT_SUCCESS,
  EOrderStatus.ENDORSEMENT_CREATED,
  EOrderStatus.REFUND_FAILED,
  EOrderStatus.ENDORSEMENT_FAILED,
];

const unpaidStates = [EOrderStatus.WAIT_PAYMENT, EOrderStatus.NO_SUFFICIENT_MONEY];

/** An item stays 已预订 while its ticket is being changed or refunded. */
export function bookingText(state: EOrderStatus): '待预订' | '待支付' | '已预订' {
  if (unpaidStates.includes(state)) return '待支付';
  return bookedStates.includes(state) ? '已预订' : '待预订';
}

export const EOrderStatus2Text: Labels = {
  [EOrderStatus.WAIT_SUBMIT]: '待预订',
  [EOrderStatus.CANCEL]: '行程取消',
  [EOrderStatus.FAILED]: '出票失败',
  [EOrderStatus.AUDITING]: '订单审核中',
  [EOrderStatus.WAIT_TICKET]: '出票中',
  [EOrderStatus.SUCCESS]: '出票成功',
  [EOrderStatus.WAIT_PAYMENT]: '待支付',
  [EOrderStatus.NO_SUFFICIENT_MONEY]: '待支付',
  [EOrderStatus.WAIT_REFUND]: '退票中',
  [EOrderStatus.WAIT_ENDORSEMENT]: '改签中',
  [EOrderStatus.DEAL_DONE]: '交易完成，即已出行或已入驻',
  [EOrderStatus.ENDORSEMENT_SUCCESS]: '改签成功',
  [EOrderStatus.REFUND_SUCCESS]: '退票成功',
  [EOrderStatus.ENDORSEMENT_CREATED]: '改签中',
  [EOrderStatus.REFUND_FAILED]: '退票失败',
  [EOrderStatus.ENDORSEMENT_FAILED]: '改签失败',
};

export enum EProjectStatus {
  NEW_CREATE = 1,
  START = 2,
  STOP = 3,
}

/** Whether a department or a project pays for a trip. */
export enum EFeeCollectedType {
  DEPARTMENT = 0,
  PROJECT = 1,
}
