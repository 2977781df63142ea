/*
 * Maps the paths in messages and notifications to pages of the app. `deepLinks` is the table,
 * `resolveDeepLink` looks a path up in it without side effects, and `openDeepLink` uses the result
 * to open the page. A path has to match a segment pattern as a whole, so the free company
 * registration has two entries, with and without a phone number.
 */
import { type AnyPageHandle, Navigation, type PageStack, type Route, matchRoute } from '@app/navigation';
import { approveDetailPage } from '@pages/approval/pages';
import { cardCouponsPage } from '@pages/coins/pages';
import { staffDetailPage } from '@pages/company/pages';
import { staffInfoPage, tabIndexPage } from '@pages/home/pages';
import {
  activePage,
  companyRegisterPage,
  freeCompanyRegisterPage,
  freeCompanyWelcomePage,
  invitedStaffOnePage,
  linkSwitchPage,
  loginPage,
} from '@pages/login/pages';
import { createPage } from '@pages/trip/application/pages';
import { tripListDetailPage } from '@pages/trip/detail/pages';
import { makeExpensePage } from '@pages/trip/expenses/pages';
import { tripListPage } from '@pages/trip/list/pages';
import { recommendPage } from '@pages/trip/recommendation/pages';

/**
 * The routes below share this one array, so changing it in place would affect them all.
 */
const history = [tabIndexPage];

/** Names and segments must not change, because old messages contain them. */
export const deepLinks: readonly Route[] = [
  { name: 'Create', segment: 'trip/create', page: createPage, history },
  { name: 'TripList', segment: 'trip/trip-list/:isTripPlanList', page: tripListPage, history },
  { name: 'Active', segment: 'login/active/:accountId/:sign/:timestamp/:email', page: activePage, history },
  { name: 'StaffInfo', segment: 'home/staff-info/', page: staffInfoPage, history },
  { name: 'StaffInvited', segment: 'login/invited-staff-one/:linkId/:timestamp/:sign', page: invitedStaffOnePage },
  {
    name: 'ApproveDetail',
    segment: 'trip-approval/approve-detail/:approveId/:titleId',
    page: approveDetailPage,
    history,
  },
  {
    name: 'TripDetail',
    segment: 'trip/trip-list-detail/:tripId/:isTripPlanList',
    page: tripListDetailPage,
    history,
  },
  { name: 'StaffDetail', segment: 'department/staff-detail/:staffId', page: staffDetailPage, history },
  { name: 'Expense', segment: 'trip/make-expense/:tripId', page: makeExpensePage },
  { name: 'FreeCompanyRegister', segment: 'login/free-company-register/:phone', page: freeCompanyRegisterPage },
  { name: 'FreeCompanyRegister', segment: 'login/free-company-register', page: freeCompanyRegisterPage },
  { name: 'FreeCompanyWelcome', segment: 'login/free-company-welcome', page: freeCompanyWelcomePage },
  { name: 'CardCoupons', segment: 'card-coupons/card-coupons', page: cardCouponsPage, history },
  {
    name: 'LinkSwitchPage',
    segment: 'link-switch/:link/:companyId',
    page: linkSwitchPage,
    history,
    undecoded: ['link'],
  },
  { name: 'RecommendPage', segment: 'recommend/:tripId', page: recommendPage, history },
  {
    name: 'CompanyRegisterPage',
    segment: 'login/company-register',
    page: companyRegisterPage,
    history: [loginPage],
  },
];

/**
 * Arguments are strings cut from the path: `/trip/trip-list/1` gives `tripListPage` with `{
 * isTripPlanList: '1' }`, not the number 1. Without a match, as for `/trip/create/more` or an
 * undefined path, `component` is undefined and `args` is an empty object, so callers can
 * destructure the result but must check `component`.
 */
export function resolveDeepLink(path?: string): { component?: AnyPageHandle; args: Record<string, string> } {
  const found = matchRoute(deepLinks, path);
  return { component: found?.route.page, args: found?.args ?? {} };
}

/**
 * On a `PageStack`, the page opens on top. With `Navigation`, open dialogs close first. Resolves with whether the page
 * has opened.
 */
export async function openDeepLink(path: string | undefined, where: PageStack | Navigation): Promise<boolean> {
  const { component, args } = resolveDeepLink(path);
  // Both branches pass on the promise of the opening call, so a page that doesn't open gives false
  // here too, without the warning below.
  if (component)
    return where instanceof Navigation ? where.openFromOutside(component, args) : where.push(component, args);
  // An unknown path is no error: the current page stays, and the caller learns of it only from the
  // result false.
  console.warn('没有匹配的deepurl: ', path);
  return false;
}
