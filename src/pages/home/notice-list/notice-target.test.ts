/*
 * Checks which page and parameters `noticeTarget()` derives from the content of a notification.
 * The table covers plain text, plain and percent-encoded links, nested links and an invalid link.
 */
import { approveDetailPage } from '@pages/approval/pages';
import { cardCouponsPage } from '@pages/coins/pages';
import { linkSwitchPage } from '@pages/login/pages';
import { tripListDetailPage } from '@pages/trip/detail/pages';
import { noticeDetailPage, staffInfoPage } from '../pages';
import { noticeTarget } from './notice-target';

const text = { page: noticeDetailPage, params: { noticeId: 'n' } };
const approval = (approveId: string, titleId: number) => ({ page: approveDetailPage, params: { approveId, titleId } });
/**
 * Links to the trip details expect the default 1, and links to an expense expect 2. The number at
 * the end of a trip link is ignored.
 */
const trip = (tripId: string, isTripPlanList = 1) => ({ page: tripListDetailPage, params: { tripId, isTripPlanList } });
const otherLink = 'https%3A%2F%2Fa.example%2F%23%2Ftrip-approval%2Fapprove-detail%2Fa1%2F1';

// The "%" in the second text can't be decoded, so the text stays as it is. A leading space or a
// lowercase "l" stops the mark from matching, so those cases count as text. In "approveId=a/b\n1"
// the id may contain a slash but ends at the line break, and the title id is 0 because the link
// doesn't end with "/1".
it.each<[content: string | null, target: object | undefined]>([
  [null, text],
  ['<p>上调 15%</p>', text],
  ['%20skipLink@#/card-coupons/card-coupons', text],
  ['skiplink@#/card-coupons/card-coupons', text],
  ['skipLink@#/trip-approval/approve-detail/a1/1', approval('a1', 1)],
  ['skipLink%40%23%2Ftrip-approval%2Fapprove-detail%2Fa1%2F0', approval('a1', 0)],
  ['skipLink@#/trip-approval?approveId=a/b\n1', approval('a/b', 0)],
  ['skipLink@#/trip/trip-list-detail/t1/2', trip('t1')],
  ['skipLink@#/trip/trip-list-detail?approveId=t1', trip('t1')],
  ['skipLink%40%23%2Ftrip%2Fmake-expense%2Ft1', trip('t1', 2)],
  ['skipLink@#/card-coupons/card-coupons', { page: cardCouponsPage }],
  ['skipLink@#/home', { page: staffInfoPage }],
  // `otherLink` is encoded a second time here, so it is a single part of the path and doesn't decide which page opens.
  [
    `skipLink@#/link-switch/${encodeURIComponent(otherLink)}/c1`,
    { page: linkSwitchPage, params: { link: otherLink, companyId: 'c1' } },
  ],
  ['skipLink@#/link-switch/', undefined],
])('a notice with the content %j opens the right page', (content, target) => {
  expect(noticeTarget({ id: 'n', content })).toEqual(target);
});
