/*
 * Checks the texts of the modification tags and of the card's state, using small request objects
 * and comparing both places or both kinds of viewer at once.
 */
import { EModifyStatus } from '@api/model/enums';
import { EApproveStatus } from '@models/approval/approval.enums';
import { cardState, modificationTags } from './request-tags';

const { WAIT_APPROVE, PASS, REJECT, CANCEL, NO_BUDGET } = EApproveStatus;
const { MODIFYING, MODIFIED } = EModifyStatus;

// A request with `oldId` is itself a modification, so it can carry a tag for its own decision. The
// second case has both tags on the card, but only its own next to the progress.
it.each([
  [{ status: PASS, modifyStatus: MODIFYING }, ['已修改'], ['已修改']],
  [{ status: PASS, modifyStatus: MODIFIED, oldId: 'a' }, ['已修改', '修改已同意'], ['修改已同意']],
  [{ status: PASS, modifyStatus: MODIFYING, oldId: 'a' }, ['修改已同意'], ['修改已同意']],
  [{ status: WAIT_APPROVE, oldId: 'a' }, ['修改待审批'], ['修改待审批']],
  [{ status: REJECT, oldId: 'a' }, ['修改审批被拒绝'], ['修改审批被拒绝']],
  [{ status: CANCEL, oldId: 'a' }, [], []],
])('tags of the request %j: %j on its card, %j next to its progress', (request, card, progress) => {
  const texts = (place: 'card' | 'progress') => modificationTags(request, place).map(({ text }) => text);
  expect([texts('card'), texts('progress')]).toEqual([card, progress]);
});

// The viewer's id is 'me' in all cases. In the first, nobody has approved yet, so the approver's
// text is 待我审批 although `approveUserId` is 'other'.
it.each([
  [{ status: WAIT_APPROVE, approveUserId: 'other' }, '等待审批', '待我审批'],
  [{ status: WAIT_APPROVE, approveUserId: 'me', approvedUsers: 'other' }, '等待审批', '待我审批'],
  [{ status: WAIT_APPROVE, approveUserId: 'other', approvedUsers: 'me' }, '等待审批', '未完结审批'],
  [{ status: NO_BUDGET }, undefined, undefined],
])('the state of the request %j is "%s" for the applicant and "%s" for an approver', (request, own, other) => {
  expect([true, false].map((isApplicant) => cardState(request, { isApplicant, id: 'me' })?.text)).toEqual([own, other]);
});
