/*
 * Checks the names and texts that `stepsOf` gives for waiting, passed, rejected and timed-out
 * requests, with logs listed newest first.
 */
import { EApproveStatus } from '@models/approval/approval.enums';
import { type Staff } from '@models/staff/staff';
import { stepsOf } from './steps';

const { WAIT_APPROVE, PASS, REJECT, TIMEOUT } = EApproveStatus;
const log = (name: string, remark: string) => ({ staff: { name } as Staff, remark });
const submitted = log('林', '提交审批');
/**
 * The space before the number is a non-breaking one, as in `stepsOf`; an ordinary space would fail
 * the comparison.
 */
const start = '林 出差人\u00a02人';

it.each([
  [WAIT_APPROVE, [submitted], ['沈 等待审批', start]],
  [WAIT_APPROVE, [log('周', '同意'), submitted], ['沈 等待审批', '周 同意', start]],
  [PASS, [submitted], ['林 审批通过 出差人\u00a02人']],
  [PASS, [log('沈', '好'), log('周', '同意'), submitted], ['沈 审批通过', '周 同意', start]],
  [REJECT, [log('周', '重新安排时间'), submitted], ['周 审批驳回', start]],
  [TIMEOUT, [log('系统', '超时未审批'), submitted], ['沈 超时未审批', start]],
])('names the steps of a request in state %i (case %#)', (status, logs, expected) => {
  const steps = stepsOf({ logs, status, approver: '沈', travellers: 2 });
  // Joins each step into one string, so the expected values cover order and text but not tone.
  expect(steps.map(({ name, lines }) => [name, ...lines.map(({ text }) => text)].join(' '))).toEqual(expected);
});
