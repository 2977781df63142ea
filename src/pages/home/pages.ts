/*
 * Defines the handles with which other code opens the pages of this folder. Each handle joins a
 * name, the type of the page's parameters and a function that imports the page on demand. Pages
 * import these handles in turn, so a static import of a page class here would create a cycle and
 * load all pages together. For the same reason, the parameter types are imported with `import
 * type`, which leaves nothing at run time.
 */
import { page } from '@app/navigation';
import type { ENoticeType } from '@models/notice/notice.enums';
import type { EBudgetInfoType } from '@models/trip/trip.enums';
import type { ApprovedTripParams } from './approved-trip/approved-trip.page';
import type { TabIndexParams } from './tab-index/tab-index.page';

/**
 * `void` allows opening the tabs without parameters, in which case they start with the first tab.
 */
export const tabIndexPage = page<TabIndexParams | void>('TabIndexPage', () =>
  import('./tab-index/tab-index.page').then((m) => m.TabIndexPage),
);
export const newHomeIndexPage = page('NewHomeIndexPage', () =>
  import('./new-home-index/new-home-index.page').then((m) => m.NewHomeIndexPage),
);
export const newPersonalPage = page('NewPersonalPage', () =>
  import('./new-personal/new-personal.page').then((m) => m.NewPersonalPage),
);
export const listIndexTplPage = page('ListIndexTplPage', () =>
  import('./list-index-tpl/list-index-tpl.page').then((m) => m.ListIndexTplPage),
);
export const homeBookingPage = page<{ bookingType: EBudgetInfoType }>('HomeBookingPage', () =>
  import('./home-booking/home-booking.page').then((m) => m.HomeBookingPage),
);
export const approvedTripPage = page<ApprovedTripParams>('ApprovedTripPage', () =>
  import('./approved-trip/approved-trip.page').then((m) => m.ApprovedTripPage),
);
export const staffInfoPage = page('StaffInfoPage', () =>
  import('./staff-info/staff-info.page').then((m) => m.StaffInfoPage),
);
export const editMobilePage = page('EditMobilePage', () =>
  import('./edit-mobile/edit-mobile.page').then((m) => m.EditMobilePage),
);
export const editEmailPage = page('EditEmailPage', () =>
  import('./edit-email/edit-email.page').then((m) => m.EditEmailPage),
);
export const editPwdPage = page('EditPwdPage', () => import('./edit-pwd/edit-pwd.page').then((m) => m.EditPwdPage));
export const noticeIndexPage = page('NoticeIndexPage', () =>
  import('./notice-index/notice-index.page').then((m) => m.NoticeIndexPage),
);
/**
 * The type is required, since the list takes both its title and its search filter from it.
 */
export const noticeListPage = page<{ type: ENoticeType }>('NoticeListPage', () =>
  import('./notice-list/notice-list.page').then((m) => m.NoticeListPage),
);
/**
 * Only the id is passed, so the page reads the notification itself and can also be opened from a
 * link.
 */
export const noticeDetailPage = page<{ noticeId: string }>('NoticeDetailPage', () =>
  import('./notice-detail/notice-detail.page').then((m) => m.NoticeDetailPage),
);
export const feedBackPage = page('FeedBackPage', () =>
  import('./feed-back/feed-back.page').then((m) => m.FeedBackPage),
);
