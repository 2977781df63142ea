/*
 * Chooses the short coloured labels that describe a request: tags about modifications, and the
 * state on its card. Both functions work from the request's fields alone, plus the place or the
 * viewer, and leave a label out when there is nothing to say.
 */
import { EModifyStatus } from '@api/model/enums';
import { EApproveStatus } from '@models/approval/approval.enums';
import { type TripApprove } from '@models/approval/trip-approve';
import { type Tag, statusTag } from '@pages/trip/blocks';

type Request = Pick<TripApprove, 'status' | 'modifyStatus' | 'oldId' | 'approveUserId' | 'approvedUsers'>;

const { WAIT_APPROVE, PASS, REJECT, NO_BUDGET } = EApproveStatus;

const modified: Tag = { text: '已修改', tone: 'mark' };
const ofModification: Partial<Record<EApproveStatus, Tag>> = {
  [WAIT_APPROVE]: { text: '修改待审批', tone: 'mark' },
  [PASS]: { text: '修改已同意', tone: 'done' },
  [REJECT]: { text: '修改审批被拒绝', tone: 'warn' },
};

/** If a modification has replaced the request, only its card says so, not the progress view. */
export function modificationTags({ status, modifyStatus, oldId }: Request, place: 'card' | 'progress'): Tag[] {
  // A request being modified counts only if it isn't a modification itself: MODIFYING with `oldId`
  // 'a' gets no 已修改.
  const isModified =
    (modifyStatus === EModifyStatus.MODIFYING && !oldId) ||
    (modifyStatus === EModifyStatus.MODIFIED && place === 'card');
  // States without an entry in `ofModification`, such as CANCEL, give no tag.
  const own = oldId ? ofModification[status] : undefined;
  return [...(isModified ? [modified] : []), ...(own ? [own] : [])];
}

/** While a request waits, its applicant and its approvers see different texts. */
export function cardState(request: Request, viewer: { isApplicant: boolean; id?: string }): Tag | undefined {
  if (request.status === NO_BUDGET) return undefined;
  if (request.status !== WAIT_APPROVE || viewer.isApplicant) return statusTag(request.status);
  if (!viewer.id) return undefined;
  // An empty `approvedUsers` counts as the viewer's turn, whoever `approveUserId` names. Once
  // someone has approved, only the present approver gets 待我审批.
  const isTheirTurn = !request.approvedUsers || request.approveUserId === viewer.id;
  return isTheirTurn ? { text: '待我审批', tone: 'mark' } : { text: '未完结审批', tone: '' };
}
