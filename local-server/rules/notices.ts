import { EApproveStatus2Text } from '@models/approval/approval.enums';
import { ENoticeSendType, ENoticeType } from '@models/notice/notice.enums';
import { formatDate, inZone } from '@shared/dates';
import { escapeMarkup } from '@shared/escape-markup';
import { type Database } from '../core/database';
import { type Notice, noticeAccounts, notices } from '../tables/notices';
import { type TripApprove } from '../tables/trips/requests';
import { placeOf } from '../world/places';

export function notify(db: Database, readers: string[], notice: Notice): void {
  const sendType = readers.length > 1 ? ENoticeSendType.MORE_ACCOUNT : ENoticeSendType.ONE_ACCOUNT;
  deliver(db, db.table(notices).create({ sendType, ...notice }).id, readers);
}

export function deliver(db: Database, noticeId: string, readers: string[]): void {
  for (const accountId of readers) {
    const reading = { accountId, noticeId };
    if (!db.table(noticeAccounts).count(reading)) db.table(noticeAccounts).create({ ...reading, isRead: false });
  }
  db.table(notices).update(noticeId, { isSend: true, sendTime: new Date() });
}

const applicantOf = ({ submitterSnapshot }: TripApprove) => submitterSnapshot.name;

/** Tells an approver of a new approval request. */
export const requestNotice = (request: TripApprove & { id: string }): Notice => ({
  type: ENoticeType.TRIP_APPLY_NOTICE,
  title: `${applicantOf(request)}的${request.oldId ? '行程修改' : '出差申请'}等待您审批`,
  description: summary(request),
  content: linkTo(`trip-approval/approve-detail/${request.id}/1`),
});

/** Tells the applicant whether the trip was approved. */
export const decisionNotice = (request: TripApprove & { id: string }): Notice => ({
  type: ENoticeType.TRIP_APPROVE_NOTICE,
  title: `您的${request.oldId ? '行程修改' : '出差申请'}${EApproveStatus2Text[request.status]}`,
  description: summary(request),
  content: linkTo(`trip-approval/approve-detail/${request.id}/0`),
});

/**
 * Tells the approver that an approval request was withdrawn. If the request was to modify a trip, the notification
 * opens the original request, which is valid again.
 */
export const withdrawalNotice = (request: TripApprove & { id: string }): Notice => ({
  ...requestNotice({ ...request, id: request.oldId ?? request.id }),
  title: `${applicantOf(request)}${request.oldId ? '撤回了行程修改' : '撤销了出差申请'}`,
});

/**
 * Tells the applicant's companions news of a trip. Links to the trip, because it isn't in the companions' own lists.
 */
export const companionNotice = (request: TripApprove & { id: string }, news: string): Notice => ({
  type: ENoticeType.CC_NOTICE,
  title: `${applicantOf(request)}${news}`,
  description: summary(request),
  content: linkTo(`trip/trip-list-detail/${request.id}/1`),
});

/** The content of a notification that opens a page of the app. */
export const linkTo = (path: string) => encodeURIComponent(`skipLink@#/${path}`);

/** Shows the dates in the time zones of the places, like the trip's page. */
function summary({ query, startAt, backAt }: TripApprove): string {
  const stays = query.destinationPlacesInfo;
  const dayAt = (time: Date, stay = stays[0]) =>
    formatDate(inZone(time, placeOf(stay.destinationPlace)?.timezone), 'YYYY-MM-DD');
  return `<p>${dayAt(startAt)} 至 ${dayAt(backAt, stays.at(-1))}</p><p>出差事由：${escapeMarkup(stays[0].reason ?? '')}</p>`;
}
