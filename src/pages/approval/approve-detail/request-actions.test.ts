import { EApproveChannel, EApproveStatus } from '@models/approval/approval.enums';
import { type RequestState, actionsOf, isOverdue } from './request-actions';

const { WAIT_APPROVE, PASS, REJECT, CANCEL, TIMEOUT } = EApproveStatus;
const { AUTO, DING_TALK } = EApproveChannel;

const applicant: RequestState = {
  channel: EApproveChannel.VX,
  isApproverView: false,
  status: WAIT_APPROVE,
  isModification: false,
  isReplaced: false,
  isBeforeBackTime: true,
  isHasPermissionApprove: false,
  isHasApprove: false,
  isSelf: true,
};
const approver: RequestState = { ...applicant, isApproverView: true, isHasPermissionApprove: true, isSelf: false };

it.each<[string, RequestState, string]>([
  ['the approver of a waiting request', approver, '驳回 同意'],
  ['the approver in a company that never chose a channel', { ...approver, channel: null }, '驳回 同意'],
  ['the approver after the trip has ended', { ...approver, isBeforeBackTime: false }, ''],
  ['an earlier approver', { ...approver, isHasPermissionApprove: false, isHasApprove: true }, ''],
  ['the approver of a passed request', { ...approver, status: PASS }, ''],
  ['the approver of a rejected request', { ...approver, status: REJECT }, ''],
  ['the approver of a rejected modification', { ...approver, status: REJECT, isModification: true }, '查看修改记录'],
  ['the applicant of a waiting request', applicant, '撤销申请'],
  ['the applicant of a waiting modification', { ...applicant, isModification: true }, '查看修改记录'],
  [
    'the applicant of a passed modification',
    { ...applicant, status: PASS, isModification: true },
    '撤销申请 查看修改记录 查看行程',
  ],
  ['the applicant of a passed request', { ...applicant, status: PASS }, '撤销申请 查看行程'],
  ['the applicant after the trip has ended', { ...applicant, status: PASS, isBeforeBackTime: false }, '查看行程'],
  ['a companion on a waiting request', { ...applicant, isSelf: false }, ''],
  ['a companion on a passed request', { ...applicant, isSelf: false, status: PASS }, '查看行程'],
  ['a companion on a rejected request', { ...applicant, isSelf: false, status: REJECT }, ''],
  ['the applicant of a replaced one', { ...applicant, status: PASS, isReplaced: true }, '查看行程'],
  ['the applicant of a rejected request', { ...applicant, status: REJECT }, '修改申请单'],
  ['the applicant after a timeout', { ...applicant, status: TIMEOUT }, ''],
  ['automatic: the approver, also too late', { ...approver, channel: AUTO, isBeforeBackTime: false }, '驳回 同意'],
  ['automatic: a waiting modification', { ...applicant, channel: AUTO, isModification: true }, '撤销申请'],
  ['automatic: the applicant of a rejected request', { ...applicant, channel: AUTO, status: REJECT }, '重新提交'],
  ['automatic: its approver', { ...approver, channel: AUTO, status: REJECT }, ''],
  ['automatic: the approver of a passed request', { ...approver, channel: AUTO, status: PASS }, '查看行程'],
  ['automatic: the applicant of a passed request', { ...applicant, channel: AUTO, status: PASS }, '查看行程'],
  ['automatic: a withdrawn request', { ...applicant, channel: AUTO, status: CANCEL }, '查看审批详情'],
  ['DingTalk: the approver', { ...approver, channel: DING_TALK }, ''],
  ['DingTalk: a rejected request', { ...applicant, channel: DING_TALK, status: REJECT }, ''],
])('shows the right buttons to %s', (_, standing, buttons) => {
  expect(
    actionsOf(standing)
      .map(({ text }) => text)
      .join(' '),
  ).toBe(buttons);
});

it.each<[Partial<RequestState>, boolean]>([
  [{ isBeforeBackTime: false }, true],
  [{ isBeforeBackTime: false, status: PASS }, false],
  [{ isBeforeBackTime: false, channel: AUTO }, false],
  [{}, false],
])('a request is overdue only if the trip ended without a decision: %j', (differences, expected) => {
  expect(isOverdue({ ...approver, ...differences })).toBe(expected);
});
