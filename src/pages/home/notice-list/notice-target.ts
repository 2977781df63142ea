import { type PageToOpen } from '@app/navigation';
import { resolveDeepLink } from '@app/services/deep-links';
import { type Notice } from '@models/notice/notice';
import { EPageType } from '@models/trip/trip.enums';
import { approveDetailPage } from '@pages/approval/pages';
import { cardCouponsPage } from '@pages/coins/pages';
import { tripListDetailPage } from '@pages/trip/detail/pages';
import { noticeDetailPage, staffInfoPage } from '../pages';

/** If the decoded content of a notification starts with this text, the rest is a link. */
const linkMark = 'skipLink@';

/** The page that a notification opens. Undefined if its link is invalid. */
export function noticeTarget({ id, content }: Pick<Notice, 'id' | 'content'>): PageToOpen | undefined {
  const text = decoded(content ?? '');
  if (!text.startsWith(linkMark)) return { page: noticeDetailPage, params: { noticeId: id } };

  const link = text.slice(linkMark.length);
  const [switchPath] = /\/link-switch\/.*/.exec(link) ?? [];
  if (switchPath) {
    const { component, args } = resolveDeepLink(switchPath);
    return component && { page: component, params: args };
  }
  // Links look like "#/trip-approval/approve-detail/ID/1". Some contain "approveId=ID" instead.
  const linkedId = /approveId=(.+)/.exec(link)?.[1] ?? link.split('/')[3];
  if (link.includes('trip-approval')) {
    return { page: approveDetailPage, params: { approveId: linkedId, titleId: link.endsWith('/1') ? 1 : 0 } };
  }
  if (link.includes('trip-list-detail')) {
    return { page: tripListDetailPage, params: { tripId: linkedId, isTripPlanList: EPageType.PLAN } };
  }
  // After an expense audit, the user can submit the trip again or get the report on this page.
  if (link.includes('make-expense')) {
    return { page: tripListDetailPage, params: { tripId: linkedId, isTripPlanList: EPageType.INVOICE } };
  }
  return { page: link.includes('card-coupons') ? cardCouponsPage : staffInfoPage };
}

/** A text with a normal "%" can't be decoded. It isn't a link, so it stays unchanged. */
function decoded(content: string): string {
  try {
    return decodeURIComponent(content);
  } catch {
    return content;
  }
}
