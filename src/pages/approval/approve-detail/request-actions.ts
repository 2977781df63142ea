import { EModifyStatus } from '@api/model/enums';
import { EApproveChannel, EApproveStatus } from '@models/approval/approval.enums';
import { type TripApprove } from '@models/approval/trip-approve';
import { date, now } from '@shared/dates';

/** How the user stands to a request. */
export interface Standing {
  channel?: EApproveChannel | null;
  isApproverView: boolean;
  status: EApproveStatus;
  isModification: boolean;
  /** The trip goes on as another one. */
  isReplaced: boolean;
  isBeforeBackTime: boolean;
  /** The request is, or was last, with the user. */
  isHasPermissionApprove: boolean;
  /** Somebody has approved it. */
  isHasApprove: boolean;
  /** The user applied. */
  isSelf: boolean;
}

export function standingOf(
  request: TripApprove,
  user: { id: string; company?: { oa?: EApproveChannel | null } | null },
  isApproverView: boolean,
): Standing {
  return {
    channel: user.company?.oa,
    isApproverView,
    status: request.status,
    isModification: !!request.oldId,
    isReplaced: request.modifyStatus === EModifyStatus.MODIFIED,
    isBeforeBackTime: now().isBefore(date(request.backAt)),
    isHasPermissionApprove: !!request.approveUser && user.id === request.approveUserId,
    isHasApprove: !!request.approvedUsers,
    isSelf: user.id === request.accountId,
  };
}

/** The operations of the page that its buttons can start. */
export type Operation =
  | 'rejectApprove'
  | 'confirmButton'
  | 'cancelTripApprove'
  | 'cancelTripPlan'
  | 'cancelModify'
  | 'modifyApproveList'
  | 'reCommitTripApprove'
  | 'checkTrip'
  | 'approveDetail';

/** Whether an operation only opens something, and changes nothing. */
export const leadsOn = (operation: Operation): boolean =>
  ['modifyApproveList', 'reCommitTripApprove', 'checkTrip', 'approveDetail'].includes(operation);

export interface Action {
  text: string;
  operation: Operation;
  /** Classes of its button. */
  look: string;
}

type Offer = [when: boolean, text: string, operation: Operation, look?: string];

const { WAIT_APPROVE, PASS, REJECT, CANCEL } = EApproveStatus;

/** The buttons of the bottom bar. A company that approves in DingTalk has none here. */
export function actionsOf(standing: Standing): Action[] {
  const { channel } = standing;
  const offers =
    channel === EApproveChannel.AUTO
      ? automatic(standing)
      : !channel || channel === EApproveChannel.VX
        ? builtIn(standing)
        : [];
  return offers.filter(([when]) => when).map(([, text, operation, look = '']) => ({ text, operation, look }));
}

/** Whether the applicant may take a modification back, whatever the channel. */
export function canRollBack({ isApproverView, isModification, status, isSelf }: Standing): boolean {
  return !isApproverView && isModification && status === WAIT_APPROVE && isSelf;
}

/** Nobody has decided before the trip was over, and nobody can any more. */
export function isOverdue({ channel, status, isBeforeBackTime }: Standing): boolean {
  return status === WAIT_APPROVE && !isBeforeBackTime && channel !== EApproveChannel.AUTO;
}

function builtIn(standing: Standing): Offer[] {
  const { isApproverView, status, isModification, isReplaced, isSelf } = standing;
  const { isBeforeBackTime, isHasPermissionApprove, isHasApprove } = standing;
  const decides = isApproverView && status === WAIT_APPROVE && isBeforeBackTime && isHasPermissionApprove;
  const follows = (!isApproverView && !isHasApprove) || status === REJECT;
  const owns = follows && isSelf;
  // Beside the way to the trip there is little room.
  const beside = status === PASS ? 'quiet' : 'secondary';
  return [
    [decides, '驳回', 'rejectApprove', 'secondary'],
    [decides, '同意', 'confirmButton'],
    [owns && status === WAIT_APPROVE && !isModification, '撤销申请', 'cancelTripApprove', 'secondary'],
    // What has been travelled can't be called off.
    [owns && status === PASS && !isReplaced && isBeforeBackTime, '撤销申请', 'cancelTripPlan', beside],
    [follows && isModification, '查看修改记录', 'modifyApproveList', beside],
    [status === REJECT && isSelf, '修改申请单', 'reCommitTripApprove'],
    [status === PASS && !isApproverView, '查看行程', 'checkTrip'],
  ];
}

function automatic({ isApproverView, status, isHasPermissionApprove, isHasApprove, isSelf }: Standing): Offer[] {
  const waits = status === WAIT_APPROVE;
  return [
    [waits && isHasPermissionApprove, '驳回', 'rejectApprove', 'secondary warn'],
    [waits && isHasPermissionApprove, '同意', 'confirmButton'],
    [waits && !isHasApprove && isSelf, '撤销申请', 'cancelTripApprove', 'secondary'],
    [status === REJECT && isSelf, '重新提交', 'reCommitTripApprove'],
    [status === PASS && (isHasPermissionApprove || !isApproverView), '查看行程', 'checkTrip'],
    [status === CANCEL, '查看审批详情', 'approveDetail', 'quiet'],
  ];
}
