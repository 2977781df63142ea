import { EApproveStatus } from '@models/approval/approval.enums';
import { EAuditStatus, EInvoiceStatus } from '@models/trip/invoice.enums';
import { EOrderStatus, EPlanStatus, ETripDetailStatus } from '@models/trip/trip.enums';
import { type TripPlan } from '../../tables/trips/plans';
import { hemu, people } from '../people';

/** How far a sample trip has come, from its approval request to the audit of its invoices. */
export interface Stage {
  request?: EApproveStatus;
  /** The first approver has agreed, and now the second has to decide. */
  isSecondStep?: boolean;
  /** The first approver has to decide, and the second afterwards. */
  hasSecondStep?: boolean;
  /** The trip was approved automatically. */
  isAutomatic?: boolean;
  plan?: Partial<TripPlan>;
  detail?: ETripDetailStatus;
  /** The trip's items get these booking states in turn. */
  bookings?: EOrderStatus[];
  /** Absent: there are no invoices yet. */
  invoices?: EInvoiceStatus[];
  isOver?: boolean;
}

const { WAIT_SUBMIT, SUCCESS, DEAL_DONE, WAIT_PAYMENT, FAILED, REFUND_SUCCESS, WAIT_TICKET } = EOrderStatus;
const { WAIT_AUDIT, AUDIT_PASS, AUDIT_FAIL } = EInvoiceStatus;

export const stages = {
  待审批: { request: EApproveStatus.WAIT_APPROVE },
  待初审: { request: EApproveStatus.WAIT_APPROVE, hasSecondStep: true },
  逾期未批: { request: EApproveStatus.WAIT_APPROVE, isOver: true },
  自动通过: { isAutomatic: true },
  待复审: { request: EApproveStatus.WAIT_APPROVE, isSecondStep: true },
  驳回: { request: EApproveStatus.REJECT },
  撤销申请: { request: EApproveStatus.CANCEL },
  审批超时: { request: EApproveStatus.TIMEOUT },
  没有预算: { request: EApproveStatus.NO_BUDGET },
  待预订: { bookings: [WAIT_SUBMIT] },
  部分预订: { bookings: [SUCCESS, WAIT_SUBMIT, WAIT_PAYMENT, FAILED, REFUND_SUCCESS, WAIT_TICKET] },
  已预订: { plan: { status: EPlanStatus.RESERVED }, detail: ETripDetailStatus.EXECUTABLE, bookings: [SUCCESS] },
  撤销行程: {
    plan: { status: EPlanStatus.CANCEL, cancelRemark: '客户临时改期' },
    detail: ETripDetailStatus.CANCEL,
    bookings: [EOrderStatus.CANCEL],
  },
  过期: {
    plan: { status: EPlanStatus.EXPIRED, auditStatus: EAuditStatus.WAIT_UPLOAD },
    detail: ETripDetailStatus.WAIT_UPLOAD,
    bookings: [WAIT_SUBMIT],
    isOver: true,
  },
  刚结束: {
    plan: { status: EPlanStatus.RESERVED },
    detail: ETripDetailStatus.EXECUTABLE,
    bookings: [DEAL_DONE],
    isOver: true,
  },
  待完成: {
    plan: { status: EPlanStatus.RESERVED, auditStatus: EAuditStatus.WAIT_UPLOAD },
    detail: ETripDetailStatus.WAIT_UPLOAD,
    bookings: [DEAL_DONE],
    isOver: true,
  },
  待传票: {
    plan: { status: EPlanStatus.COMPLETE, auditStatus: EAuditStatus.WAIT_UPLOAD },
    detail: ETripDetailStatus.WAIT_UPLOAD,
    bookings: [DEAL_DONE],
    isOver: true,
  },
  待提交: {
    plan: { status: EPlanStatus.COMPLETE, auditStatus: EAuditStatus.WAIT_COMMIT },
    detail: ETripDetailStatus.WAIT_COMMIT,
    bookings: [DEAL_DONE],
    invoices: [WAIT_AUDIT],
    isOver: true,
  },
  审核中: {
    plan: { status: EPlanStatus.COMPLETE, auditStatus: EAuditStatus.AUDITING, isCommit: true },
    detail: ETripDetailStatus.AUDITING,
    bookings: [DEAL_DONE],
    invoices: [WAIT_AUDIT],
    isOver: true,
  },
  审核不通过: {
    plan: { status: EPlanStatus.COMPLETE, auditStatus: EAuditStatus.INVOICE_NOT_PASS, auditRemark: '发票不清晰' },
    detail: ETripDetailStatus.AUDIT_NOT_PASS,
    bookings: [DEAL_DONE],
    invoices: [AUDIT_FAIL, AUDIT_PASS],
    isOver: true,
  },
  已报销: {
    plan: { status: EPlanStatus.COMPLETE, auditStatus: EAuditStatus.INVOICE_PASS, isCommit: true },
    detail: ETripDetailStatus.COMPLETE,
    bookings: [DEAL_DONE],
    invoices: [AUDIT_PASS],
    isOver: true,
  },
} satisfies Record<string, Stage>;

export type StageName = keyof typeof stages;

const salesTeam = people
  .filter(({ department, isInvited, hasLeft }) => department === '华东销售部' && !isInvited && !hasLeft)
  .map(({ name }) => name);

const others = ['林晓舟', '周明轩', '王建国'];

/** Each traveller has this number of trips in each stage. The default company is `yunling`. */
export const travels: [travellers: string[], Partial<Record<StageName, number>>, company?: string][] = [
  [
    ['林晓舟'],
    {
      待审批: 4,
      待复审: 1,
      驳回: 3,
      撤销申请: 2,
      审批超时: 1,
      没有预算: 1,
      待预订: 7,
      部分预订: 6,
      已预订: 6,
      撤销行程: 3,
      待完成: 2,
      待传票: 4,
      过期: 2,
      待提交: 2,
      审核中: 3,
      审核不通过: 2,
      已报销: 12,
    },
  ],
  [['周明轩', '沈知远'], { 待审批: 2, 驳回: 1, 待预订: 2, 部分预订: 1, 已预订: 2, 待传票: 2, 已报销: 3 }],
  [salesTeam.filter((name) => !others.includes(name)), { 待审批: 1, 待复审: 1, 驳回: 1, 已预订: 1 }],
  [['王建国'], { 待审批: 1, 待复审: 1, 驳回: 1, 已预订: 1, 待初审: 1, 逾期未批: 1 }],
  // This company now approves trips automatically. The trips in the other states are older.
  [['沈知远'], { 待审批: 1, 驳回: 1, 撤销申请: 1, 自动通过: 2 }, hemu],
];

/** People who are on a trip now or leave tomorrow. `start` is in days from today. */
export const onTheRoad: [travellers: string, city: string, start: number][] = [
  ['曹俊峰 彭雪 许诺', '北京', -1],
  ['蔡佳怡', '北京', 0],
  ['丁海涛', '北京', 0],
  ['袁梦', '武汉', -1],
  ['傅强', '武汉', 0],
  ['姚瑶', '成都', 0],
  ['廖一帆 石磊', '深圳', -1],
  ['苏晴', '上海', 1],
  ['孟繁星 邱实', '广州', 1],
  ['范晓棠', '重庆', 1],
];
