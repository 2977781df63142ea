import type { Place } from '../models/place/place';
import type { ENoticeType } from '../models/notice/notice.enums';
import type { EBudgetInfoType } from '../models/trip/trip.enums';
import type { ApprovedTripParams } from '../pages/home/approved-trip/approved-trip.page';
import type { TabIndexParams } from '../pages/home/tab-index/tab-index.page';
import type { ActivationLink } from '../pages/login/active/active.page';
import type { Invitation, InvitationLink } from '../pages/login/invitation';
import type { SelectCityParams } from '../pages/trip/select-city/select-city.page';
import type { ListParams } from '../widgets/modal-dialog/list-options';
import type { PreviewParams } from '../widgets/image-preview/preview-image.page';
import type { MapParams, MapPlace } from '../widgets/map/map-params';
import type { SearchOptions } from '../widgets/search/search-options';
import type { ResetPermission } from '../models/staff/auth.api';
import type { SortRecord } from '../widgets/choice/select-list-time.page';
import type { Environment } from '../pages/shell/switch-config/environment';
import type { EnvironmentChoice } from '../pages/shell/switch-config/switch-config-select.page';
import { page, pendingPage } from './navigation';

/**
 * The map of the app: every page of the host, by its name. Pages and services open each other through
 * these handles and never import a page's class. Keep the sections in the order of the folders.
 */

// widgets
export const selectFromListPage = page<ListParams, unknown>('SelectFromListPage', () =>
  import('../widgets/select-list/select-from-list.page').then((m) => m.SelectFromListPage),
);
export const searchPage = page<{ options: SearchOptions }>('SearchPage', () =>
  import('../widgets/search/search.page').then((m) => m.SearchPage),
);
export const mapPage = page<MapParams, MapPlace>('MapPage', () =>
  import('../widgets/map/map.page').then((m) => m.MapPage),
);
export const previewImagePage = page<PreviewParams, Blob[]>('PreviewImagePage', () =>
  import('../widgets/image-preview/preview-image.page').then((m) => m.PreviewImagePage),
);
export const selectListTimePage = page<{ selected?: SortRecord }, SortRecord>('SelectListTimePage', () =>
  import('../widgets/choice/select-list-time.page').then((m) => m.SelectListTimePage),
);

// pages/shell
export const splashPage = page('SplashPage', () =>
  import('../pages/shell/splash/splash.page').then((m) => m.SplashPage),
);
export const networkPage = page('NetworkPage', () =>
  import('../pages/shell/no-network/network.page').then((m) => m.NetworkPage),
);
export const switchConfigPage = page('SwitchConfigPage', () =>
  import('../pages/shell/switch-config/switch-config.page').then((m) => m.SwitchConfigPage),
);
export const switchConfigSelectPage = page<EnvironmentChoice, Environment>('SwitchConfigSelectPage', () =>
  import('../pages/shell/switch-config/switch-config-select.page').then((m) => m.SwitchConfigSelectPage),
);

// pages/login
export const loginPage = page('LoginPage', () => import('../pages/login/login/login.page').then((m) => m.LoginPage));
export const forgetPwdPage = page('ForgetPwdPage', () =>
  import('../pages/login/forget-pwd/forget-pwd.page').then((m) => m.ForgetPwdPage),
);
export const resetPwdPage = page<ResetPermission>('ResetPwdPage', () =>
  import('../pages/login/reset-pwd/reset-pwd.page').then((m) => m.ResetPwdPage),
);
export const changePwdPage = page('ChangePwdPage', () =>
  import('../pages/login/change-pwd/change-pwd.page').then((m) => m.ChangePwdPage),
);
export const companyRegisterPage = page<{ promoCode?: string } | void>('CompanyRegisterPage', () =>
  import('../pages/login/company-register/company-register.page').then((m) => m.CompanyRegisterPage),
);
export const companyWelcomePage = page<{ company?: string; decrib?: string } | void>('CompanyWelcomePage', () =>
  import('../pages/login/company-welcome/company-welcome.page').then((m) => m.CompanyWelcomePage),
);
export const freeCompanyRegisterPage = page<{ phone?: string } | void>('FreeCompanyRegisterPage', () =>
  import('../pages/login/free-company-register/free-company-register.page').then((m) => m.FreeCompanyRegisterPage),
);
export const freeCompanyWelcomePage = page('FreeCompanyWelcomePage', () =>
  import('../pages/login/free-company-welcome/free-company-welcome.page').then((m) => m.FreeCompanyWelcomePage),
);
export const invitedStaffOnePage = page<InvitationLink>('InvitedStaffOnePage', () =>
  import('../pages/login/invited-staff-one/invited-staff-one.page').then((m) => m.InvitedStaffOnePage),
);
export const invalidLinkPage = page('InvalidLinkPage', () =>
  import('../pages/login/invalid-link/invalid-link.page').then((m) => m.InvalidLinkPage),
);
export const invitedStaffTwoPage = page<Invitation>('InvitedStaffTwoPage', () =>
  import('../pages/login/invited-staff-two/invited-staff-two.page').then((m) => m.InvitedStaffTwoPage),
);
export const invitedStaffTwoThenNewPage = page<Invitation>('InvitedStaffTwoThenNewPage', () =>
  import('../pages/login/invited-staff-two-then-new/invited-staff-two-then-new.page').then(
    (m) => m.InvitedStaffTwoThenNewPage,
  ),
);
export const invitedStaffTwoThenOldPage = page<Invitation>('InvitedStaffTwoThenOldPage', () =>
  import('../pages/login/invited-staff-two-then-old/invited-staff-two-then-old.page').then(
    (m) => m.InvitedStaffTwoThenOldPage,
  ),
);
/** `inCompany` is the text "true" for who was a member before. */
export const invitedStaffThreePage = page<{ company: string; inCompany?: string }>('InvitedStaffThreePage', () =>
  import('../pages/login/invited-staff-three/invited-staff-three.page').then((m) => m.InvitedStaffThreePage),
);
export const activePage = page<ActivationLink>('ActivePage', () =>
  import('../pages/login/active/active.page').then((m) => m.ActivePage),
);
/** `link` is a percent-encoded address of the app, to open once the user acts in that company. */
export const linkSwitchPage = page<{ link?: string; companyId: string }>('LinkSwitchPage', () =>
  import('../pages/login/link-switch/link-switch.page').then((m) => m.LinkSwitchPage),
);

// pages/home
export const tabIndexPage = page<TabIndexParams | void>('TabIndexPage', () =>
  import('../pages/home/tab-index/tab-index.page').then((m) => m.TabIndexPage),
);
export const newHomeIndexPage = page('NewHomeIndexPage', () =>
  import('../pages/home/new-home-index/new-home-index.page').then((m) => m.NewHomeIndexPage),
);
export const newPersonalPage = page('NewPersonalPage', () =>
  import('../pages/home/new-personal/new-personal.page').then((m) => m.NewPersonalPage),
);
export const listIndexTplPage = page('ListIndexTplPage', () =>
  import('../pages/home/list-index-tpl/list-index-tpl.page').then((m) => m.ListIndexTplPage),
);
export const homeBookingPage = page<{ bookingType: EBudgetInfoType }>('HomeBookingPage', () =>
  import('../pages/home/home-booking/home-booking.page').then((m) => m.HomeBookingPage),
);
export const approvedTripPage = page<ApprovedTripParams>('ApprovedTripPage', () =>
  import('../pages/home/approved-trip/approved-trip.page').then((m) => m.ApprovedTripPage),
);
export const staffInfoPage = page('StaffInfoPage', () =>
  import('../pages/home/staff-info/staff-info.page').then((m) => m.StaffInfoPage),
);
export const editMobilePage = page('EditMobilePage', () =>
  import('../pages/home/edit-mobile/edit-mobile.page').then((m) => m.EditMobilePage),
);
export const editEmailPage = page('EditEmailPage', () =>
  import('../pages/home/edit-email/edit-email.page').then((m) => m.EditEmailPage),
);
export const editPwdPage = page('EditPwdPage', () =>
  import('../pages/home/edit-pwd/edit-pwd.page').then((m) => m.EditPwdPage),
);
export const noticeIndexPage = page('NoticeIndexPage', () =>
  import('../pages/home/notice-index/notice-index.page').then((m) => m.NoticeIndexPage),
);
export const noticeListPage = page<{ type: ENoticeType }>('NoticeListPage', () =>
  import('../pages/home/notice-list/notice-list.page').then((m) => m.NoticeListPage),
);
export const noticeDetailPage = page<{ noticeId: string }>('NoticeDetailPage', () =>
  import('../pages/home/notice-detail/notice-detail.page').then((m) => m.NoticeDetailPage),
);
export const feedBackPage = page('FeedBackPage', () =>
  import('../pages/home/feed-back/feed-back.page').then((m) => m.FeedBackPage),
);

// pages/trip
export const selectCityPage = page<SelectCityParams, Place>('SelectCityPage', () =>
  import('../pages/trip/select-city/select-city.page').then((m) => m.SelectCityPage),
);
export const recentlyTripPage = pendingPage('RecentlyTripPage');
export const createPage = pendingPage<{
  query?: unknown;
  tripPlanId?: string;
  approveId?: string;
  tripData?: unknown;
  params?: string;
} | void>('CreatePage');
export const tripListPage = pendingPage<{ isTripPlanList?: number | string; status?: number | string } | void>(
  'TripListPage',
);
export const tripListDetailPage = pendingPage<{ tripId: string; isTripPlanList: number | string }>(
  'TripListDetailPage',
);
export const policyBtnPage = pendingPage<{ staffId?: string; tid?: string; isShowTitle?: boolean } | void>(
  'PolicyBtnPage',
);
export const makeExpensePage = pendingPage<{ tripId: string }>('MakeExpensePage');
export const recommendInfoPage = pendingPage('RecommendInfoPage');
export const recommendPage = pendingPage<{ tripId: string }>('RecommendPage');

// pages/approval
/** The requests that the user decides on. */
export const approveListPage = pendingPage('ApproveListPage');
/** The user's own requests. */
export const approvePendingPage = pendingPage('ApprovePendingPage');
export const approveDetailPage = pendingPage<{ approveId: string; titleId: number | string }>('ApproveDetailPage');

// pages/company
export const manageIndexPage = pendingPage('ManageIndexPage');
export const otherServerPage = pendingPage('OtherServerPage');
export const staffDetailPage = pendingPage<{ staffId: string; isLeaveStaff?: boolean }>('StaffDetailPage');

// pages/coins
export const mallIndexPage = pendingPage('MallIndexPage');
export const coinAccountListPage = pendingPage('CoinAccountListPage');
export const cardCouponsPage = pendingPage('CardCouponsPage');
