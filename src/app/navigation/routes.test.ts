/*
 * Checks the translation between addresses and pages in both directions against one route list.
 * Pages are compared by identity and their loaders are never called.
 */
import { page } from './page';
import { type Route, matchRoute, pathTo } from './routes';

/**
 * `page()` only stores the loader, so `never` can be declared below.
 */
const [list, info, register, link] = ['List', 'Info', 'Register', 'Link'].map((name) => page(name, () => never));
const never = new Promise<never>(() => {});

/**
 * The route with `:phone` must precede the shorter one: `pathTo` takes the first route whose
 * arguments are all given, so the reverse order would drop the phone number.
 */
const routes: Route[] = [
  { name: 'List', segment: 'trip/trip-list/:kind', page: list },
  { name: 'Info', segment: 'home/staff-info/', page: info },
  { name: 'Register', segment: 'login/register/:phone', page: register },
  { name: 'Register', segment: 'login/register', page: register },
  { name: 'Link', segment: 'link-switch/:link/:companyId', page: link, undecoded: ['link'] },
];

// `100%` isn't valid percent-encoding, so decoding throws and the part is kept as it is.
test.each([
  ['/trip/trip-list/1', list, { kind: '1' }],
  ['home/staff-info', info, {}],
  ['//home//staff-info/', info, {}],
  ['/login/register/13800000001', register, { phone: '13800000001' }],
  ['/login/register?from=message', register, {}],
  ['/trip/trip-list/%E5%B7%B2%E6%89%B9', list, { kind: '已批' }],
  ['/trip/trip-list/100%', list, { kind: '100%' }],
  ['/link-switch/a%2Fb%3Fc%23d/7', link, { link: 'a%2Fb%3Fc%23d', companyId: '7' }],
  ['/trip/trip-list/1/2', undefined, undefined],
  ['/Trip/trip-list/1', undefined, undefined],
  ['/', undefined, undefined],
  [undefined, undefined, undefined],
])('the path %s leads to its page', (path, target, args) => {
  const found = matchRoute(routes, path);
  expect(found?.route.page).toBe(target);
  expect(found?.args).toEqual(args);
});

// A slash within a value becomes `%2F`, so it doesn't split the part in two when the path is
// matched again.
test.each([
  [list, { kind: 1 }, '/trip/trip-list/1'],
  [list, { kind: '已批/待批' }, '/trip/trip-list/%E5%B7%B2%E6%89%B9%2F%E5%BE%85%E6%89%B9'],
  [list, {}, undefined],
  [register, { phone: undefined }, '/login/register'],
  [link, { link: 'a%2Fb', companyId: 'c' }, '/link-switch/a%2Fb/c'],
  [page('Other', () => never), {}, undefined],
])('finds the path that opens a page with its parameters', (target, params, path) => {
  expect(pathTo(routes, target, params)).toBe(path);
});
