import { EModifyStatus } from '@api/model/enums';
import { EApproveChannel, EApproveStatus } from '@models/approval/approval.enums';
import { type TripApprove } from '@models/approval/trip-approve';
import { date, now } from '@shared/dates';

/** A request's state and the user's role, which decide on the page's buttons. */
export interface RequestState {
  channel?: EApproveChannel | null;
  isApproverView: boolean;
  status: EApproveStatus;
  isModification: boolean;
  /** A modification has replaced this request. */
  isReplaced: boolean;
  isBeforeBackTime: boolean;
  /** The user is the approver who has to decide, or who has decided last. */
  isHasPermissionApprove: boolean;
  /** At least one approver has approved the request. */
  isHasApprove: boolean;
  /** The user is the applicant. */
  isSelf: boolean;
}

export function requestStateOf(
  request: TripApprove,
  user: { id: string; company?: { oa?: EApproveChannel | null } | null },
  isApproverView: boolean,
): RequestState {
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

/** The methods of `ApproveDetailPage` that the buttons call. */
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

export const opensPage = (operation: Operation): boolean =>
  ['modifyApproveList', 'reCommitTripApprove', 'checkTrip', 'approveDetail'].includes(operation);

export interface Action {
  text: string;
  operation: Operation;
  /** CSS classes of the button. */
  look: string;
}

type Offer = [when: boolean, text: string, operation: Operation, look?: string];

const { WAIT_APPROVE, PASS, REJECT, CANCEL } = EApproveStatus;

/** No buttons if the company approves trips in DingTalk. */
export function actionsOf(standing: RequestState): Action[] {
  const { channel } = standing;
  const offers =
    channel === EApproveChannel.AUTO
      ? automatic(standing)
      : !channel || channel === EApproveChannel.VX
        ? builtIn(standing)
        : [];
  return offers.filter(([when]) => when).map(([, text, operation, look = '']) => ({ text, operation, look }));
}

/** The applicant can withdraw a modification even if the company approves trips in DingTalk. */
export function canRollBack({ isApproverView, isModification, status, isSelf }: RequestState): boolean {
  return !isApproverView && isModification && status === WAIT_APPROVE && isSelf;
}

/** The trip has ended without a decision, and nobody can decide any more. */
export function isOverdue({ channel, status, isBeforeBackTime }: RequestState): boolean {
  return status === WAIT_APPROVE && !isBeforeBackTime && channel !== EApproveChannel.AUTO;
}

function builtIn(standing: RequestState): Offer[] {
  const { isApproverView, status, isModification, isReplaced, isSelf } = standing;
  const { isBeforeBackTime, isHasPermissionApprove, isHasApprove } = standing;
  const decides = isApproverView && status === WAIT_APPROVE && isBeforeBackTime && isHasPermissionApprove;
  const follows = (!isApproverView && !isHasApprove) || status === REJECT;
  const owns = follows && isSelf;
  // An approved request also has the button 查看行程. The buttons beside it are `quiet`, which makes them narrower.
  const beside = status === PASS ? 'quiet' : 'secondary';
  return [
    [decides, '驳回', 'rejectApprove', 'secondary'],
    [decides, '同意', 'confirmButton'],
    [owns && status === WAIT_APPROVE && !isModification, '撤销申请', 'cancelTripApprove', 'secondary'],
    [owns && status === PASS && !isReplaced && isBeforeBackTime, '撤销申请', 'cancelTripPlan', beside],
    [follows && isModification, '查看修改记录', 'modifyApproveList', beside],
    [status === REJECT && isSelf, '修改申请单', 'reCommitTripApprove'],
    [status === PASS && !isApproverView, '查看行程', 'checkTrip'],
  ];
}

function automatic({ isApproverView, status, isHasPermissionApprove, isHasApprove, isSelf }: RequestState): Offer[] {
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
