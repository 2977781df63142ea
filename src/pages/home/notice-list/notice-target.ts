import { type PageToOpen } from '@app/navigation';
import { resolveDeepLink } from '@app/services/deep-links';
import { type Notice } from '@models/notice/notice';
import { EPageType } from '@models/trip/trip.enums';
import { approveDetailPage } from '@pages/approval/pages';
import { cardCouponsPage } from '@pages/coins/pages';
import { tripListDetailPage } from '@pages/trip/detail/pages';
import { noticeDetailPage, staffInfoPage } from '../pages';

/** What the content of a notice begins with, once decoded, when it is a link. The rest is the link. */
const linkMark = 'skipLink@';

/** The page that a notice opens: the one that its link names, else that of its text. None for a link to nowhere. */
export function noticeTarget({ id, content }: Pick<Notice, 'id' | 'content'>): PageToOpen | undefined {
  const text = decoded(content ?? '');
  if (!text.startsWith(linkMark)) return { page: noticeDetailPage, params: { noticeId: id } };

  const link = text.slice(linkMark.length);
  const [switchPath] = /\/link-switch\/.*/.exec(link) ?? [];
  if (switchPath) {
    const { component, args } = resolveDeepLink(switchPath);
    return component && { page: component, params: args };
  }
  // Links are "#/trip-approval/approve-detail/ID/1" and the like; some name the id as "approveId=ID" instead.
  const linkedId = /approveId=(.+)/.exec(link)?.[1] ?? link.split('/')[3];
  if (link.includes('trip-approval')) {
    return { page: approveDetailPage, params: { approveId: linkedId, titleId: link.endsWith('/1') ? 1 : 0 } };
  }
  if (link.includes('trip-list-detail')) {
    return { page: tripListDetailPage, params: { tripId: linkedId, isTripPlanList: EPageType.PLAN } };
  }
  // The auditor's answer: there the trip can be handed in again, or its report be had.
  if (link.includes('make-expense')) {
    return { page: tripListDetailPage, params: { tripId: linkedId, isTripPlanList: EPageType.INVOICE } };
  }
  return { page: link.includes('card-coupons') ? cardCouponsPage : staffInfoPage };
}

/** A text with a "%" of its own is no link, and stays as it is. */
function decoded(content: string): string {
  try {
    return decodeURIComponent(content);
  } catch {
    return content;
  }
}
