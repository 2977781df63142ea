import { EApproveStatus } from '@models/approval/approval.enums';
import { type ApprovalLog } from '../approval.service';

export interface Step {
  name: string;
  lines: { text: string; tone?: 'done' | 'warn' }[];
}

export interface Progress {
  /** The request's history, the newest entry first. */
  logs: readonly ApprovalLog[];
  status: EApproveStatus;
  /** The name of the approver who has to decide or decided last. */
  approver?: string;
  travellers: number;
}

const { WAIT_APPROVE, PASS, REJECT } = EApproveStatus;

/** The newest step comes first. */
export function stepsOf({ logs, status, approver = '', travellers }: Progress): Step[] {
  const taken = logs.map(({ remark, staff }, at): Step => {
    const isOldest = at === logs.length - 1;
    const lines: Step['lines'] = [];
    if (at === 0 && status === REJECT) lines.push({ text: '审批驳回', tone: 'warn' });
    else if (at === 0 && status === PASS) lines.push({ text: '审批通过', tone: 'done' });
    else if (!isOldest && remark) lines.push({ text: remark });
    if (isOldest) lines.push({ text: `出差人\u00a0${travellers}人` });
    // The log entry for a timeout has no staff member, so the step shows the approver.
    return { name: remark === '超时未审批' ? approver : (staff?.name ?? ''), lines };
  });
  return status === WAIT_APPROVE ? [{ name: approver, lines: [{ text: '等待审批' }] }, ...taken] : taken;
}
