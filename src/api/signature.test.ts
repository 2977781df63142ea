/*
 * Compares signing and packing with fixed results, first for values that are passed in directly.
 * The last test takes the same login from localStorage, with the clock set to the same time, so
 * getAuthDataStr must return the very text that genAuthString returned. A change to the login or
 * the time therefore affects all these results together.
 */
import { genAuthString, getAuthDataStr, signToken } from './signature';

// The expected hashes and texts were not computed with the tested code.
const login = { accountId: '5f0c4c9e-7d1b-4b6e-9a55-0f3a1de0c001', tokenId: '0a1b2c3d-4e5f-6071-8293-a4b5c6d7e8f9' };
/**
 * Signed as 5c2aad80, because the 900 ms are cut off, not rounded up.
 */
const newYear = new Date('2019-01-01T00:00:00.900Z');

describe('signToken', () => {
  it.each([
    ['numbers in hexadecimal', [255, 'a'], 'ede1cf9fe34c2abb77c3e70b1f62067f'],
    ['dates, booleans and undefined', [-255, undefined, true, newYear], '080cc2329ba2bb9968ea8484981b4af8'],
    ['texts', [login.accountId, login.tokenId, '秘密-Token', newYear], 'bab3a4a00bca484126113b2031167d08'],
  ])('signs %s', (_, values, sign) => {
    // The second row hashes "-ff||true|5c2aad80", where undefined keeps its place as an empty
    // text.
    expect(signToken(...values)).toBe(sign);
  });

  it.each([[null], [{}], [[]]])('refuses %o', (value) => {
    expect(() => signToken('a', value)).toThrow(new TypeError('signToken not accept argument of type:object'));
  });
});

describe('the authentication string', () => {
  const packed = 'ChssPU5fYHGCk6S1xtfo-bqzpKALykhBJhE7IDEWfQhcKq2A';

  it('packs token id, signature and time into a header-safe text', () => {
    const sign = 'bab3a4a00bca484126113b2031167d08';
    expect(genAuthString({ tokenId: login.tokenId, sign, timestamp: newYear })).toBe(packed);
    // This signature gives 16 + 20 + 4 = 40 bytes, one more than a multiple of three, so Base64
    // pads with "==", written as "~~".
    const longer = '90b023cd8450f487beaeba641a6b6a5858bbddc4';
    expect(genAuthString({ tokenId: login.tokenId, sign: longer, timestamp: newYear })).toMatch(/gA~~$/);
  });

  it('is new at each call, and empty if the stored login is incomplete', () => {
    vi.useFakeTimers({ now: newYear });
    localStorage.setItem('auth_data', JSON.stringify({ ...login, token: '秘密-Token' }));
    expect(getAuthDataStr()).toBe(packed);
    vi.advanceTimersByTime(1000);
    expect(getAuthDataStr()).not.toBe(packed);
    vi.useRealTimers();

    for (const stored of [JSON.stringify(login), 'null', '5', 'no JSON']) {
      localStorage.setItem('auth_data', stored);
      expect(getAuthDataStr()).toBe('');
    }
    localStorage.clear();
    expect(getAuthDataStr()).toBe('');
  });
});
