/*
 * Checks which page and arguments a link path leads to, and that pages linked outside `login/`
 * extend `PageBase`.
 */
import { staffInfoPage } from '@pages/home/pages';
import { freeCompanyRegisterPage, linkSwitchPage } from '@pages/login/pages';
import { createPage } from '@pages/trip/application/pages';
import { tripListPage } from '@pages/trip/list/pages';
import { deepLinks, resolveDeepLink } from './deep-links';
import { PageBase } from './page-base';

// Surplus slashes and a query don't matter, but upper case and extra segments prevent a match. In
// `link`, `%2F` stays encoded, and the lone `%` of `100%` must not throw.
it.each([
  ['/trip/trip-list/1', tripListPage, { isTripPlanList: '1' }],
  ['/home/staff-info', staffInfoPage, {}],
  ['home//staff-info/', staffInfoPage, {}],
  ['/trip/create?from=sms', createPage, {}],
  ['/login/free-company-register/13800000001', freeCompanyRegisterPage, { phone: '13800000001' }],
  ['/login/free-company-register', freeCompanyRegisterPage, {}],
  ['/link-switch/%2Ftrip%2Fcreate/c1', linkSwitchPage, { link: '%2Ftrip%2Fcreate', companyId: 'c1' }],
  ['/link-switch/100%/c1', linkSwitchPage, { link: '100%', companyId: 'c1' }],
  ['/Trip/create', undefined, {}],
  ['/trip/create/more', undefined, {}],
  ['/', undefined, {}],
  [undefined, undefined, {}],
])('resolves the link %s', (path, component, args) => {
  expect(resolveDeepLink(path)).toEqual({ component, args });
});

it.each(deepLinks.filter(({ segment }) => !segment.startsWith('login/')))(
  'the page of $segment needs a login',
  async ({ page }) => {
    // The prototype is an instance of `PageBase` only if the loaded class extends it, so the test
    // needn't create the page.
    expect((await page.load()).prototype).toBeInstanceOf(PageBase);
  },
);
