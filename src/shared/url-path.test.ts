/*
 * Checks that `urlPath` encodes plain values once, and rejects dot segments before the question
 * mark but not after it.
 */
import { urlPath } from './url-path';

// An inner path goes in as it is, so `100%` becomes `100%25`, not `100%2525`.
it.each([
  [urlPath`/staff/${'../admin?x=1#y'}/trips`, '/staff/..%2Fadmin%3Fx%3D1%23y/trips'],
  [urlPath`/find?name=${'王&page=2'}&page=${0}`, '/find?name=%E7%8E%8B%26page%3D2&page=0'],
  [urlPath`/api${urlPath`/coin/${'100%'}`}`, '/api/coin/100%25'],
  [urlPath`/find/${'...'}?from=/${'..'}`, '/find/...?from=/..'],
])('encodes each value once: %s', (path, text) => {
  expect(`${path}`).toBe(text);
});

it.each(['.', '..'])('refuses the segment "%s", which would lead to another path', (segment) => {
  expect(() => urlPath`/staff/${segment}/trips`).toThrow(URIError);
  expect(() => urlPath`/staff/${segment}?page=1`).toThrow(URIError);
});
