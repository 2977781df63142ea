/*
 * Runs the token service against a fake server and a fake clock. A test first writes a record to
 * localStorage, then injects the service, whose constructor reads that record, and answers its
 * requests by hand. Results show up in the returned promise, in the token held for the interceptor
 * and in the stored record. After a change of login or company, neither the old token nor a late
 * answer may turn up in the last two.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { HttpTestingController, type TestRequest, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { CurrentLogin } from '@shared/current-login';
import { provideHttpChain } from '../http/http-chain';
import { TokenConfigService } from './token-config.service';
import { TokenStaticService } from './token-static.service';
import { ChengfanTokenService, isRefusal } from './token.service';

/**
 * The half second shows the rounding: refreshSign turns 1546300800.5 into 5C2AAD81, while cutting
 * it off would give 5C2AAD80.
 */
const now = new Date('2019-01-01T00:00:00.500Z');
const minutes = (count: number) => new Date(now.getTime() + count * 60_000).toISOString();
const credentials = { username: 'wang', password: 'signed', extra: 's1', type: 'staff' } as const;

const user = () => TestBed.inject(CurrentLogin);
const signIn = (accountId: string) => user().begin({ accountId, tokenId: 't1', token: 'secret' });

/**
 * Each change must reach the service as identityChanged, so that forget() drops the stored token,
 * the held one and the shared requests.
 */
const changes = [
  ['a logout', () => user().end()],
  ['the login of somebody else', () => signIn('a2')],
  ['a new login of the same person', () => signIn('a1')],
  ['a change of company', () => user().actAs({ id: 's2' })],
] as const;

describe('ChengfanTokenService', () => {
  let server: HttpTestingController;

  beforeEach(() => {
    vi.useFakeTimers({ now });
    vi.spyOn(console, 'error').mockImplementation(() => {});
    vi.spyOn(console, 'warn').mockImplementation(() => {});
    localStorage.clear();
    TestBed.configureTestingModule({ providers: [provideHttpChain(), provideHttpClientTesting()] });
    signIn('a1');
    void TestBed.inject(TokenConfigService).configure({ getBaseData: async () => ({ api: '.' }) });
    server = TestBed.inject(HttpTestingController);
  });
  afterEach(() => {
    // Fails if a request is still open that the test didn't expect. The tests that expect no
    // request at all rely on this.
    server.verify();
    vi.useRealTimers();
    vi.restoreAllMocks();
  });

  const store = (record: object) => localStorage.setItem('token_data', JSON.stringify(record));
  const held = () => TestBed.inject(TokenStaticService).token;
  /** The request that the token service has sent to `path`. */
  const requested = async (path: string) => {
    // The address comes from the promise of getBaseData, so the request leaves only after pending
    // promises have run. Advancing by 0 lets them run without moving the clock.
    await vi.advanceTimersByTimeAsync(0);
    return server.expectOne(`.${path}`);
  };

  it.each(changes)('uses the stored token from the start, but not after %s', async (_, change) => {
    store({ token: 'old', tokenExpiredAt: minutes(60) });
    const service = TestBed.inject(ChengfanTokenService);
    expect(held()).toBe('old');
    change();
    // The held token is read again after getToken, which would put the old one back if it were
    // still stored.
    expect([held(), await service.getToken(), held()]).toEqual(['', null, '']);
  });

  it('a request without an answer fails, and the next call sends a new one', async () => {
    const service = TestBed.inject(ChengfanTokenService);
    const unanswered = service.ask(credentials).catch((error) => error);
    await requested('/cloud-auth/login');
    // By the end of these 20 seconds the request has been repeated and withTimeout has rejected,
    // since nothing moves the clock further before the failure is awaited.
    await vi.advanceTimersByTimeAsync(20_000);
    await requested('/cloud-auth/login');
    const failure = await unanswered;
    expect([failure.message, isRefusal(failure)]).toEqual(['连接超时，请重试', false]);
    // Sends a new request because once() removes its entry when the promise settles, also after a
    // failure.
    const next = service.ask(credentials);
    (await requested('/cloud-auth/login')).flush({ token: 'new' });
    expect(await next).toEqual({ token: 'new' });
  });

  describe.each([
    ['token', 200],
    ['refusal', 401],
  ])('a late %s', (_, status) => {
    it.each(changes)('is ignored after %s', async (_, change) => {
      const login = TestBed.inject(ChengfanTokenService)
        .getTokenByUserInfo(credentials)
        .catch((error) => error);
      const request = await requested('/cloud-auth/login');
      change();
      request.flush({ token: 'late' }, { status, statusText: 'x' });
      // Without the change, keep() would store the token of the 200, and the 401 would reject with
      // its plain body. An Error shows that neither path was taken.
      expect(await login).toBeInstanceOf(Error);
      expect([held(), localStorage.getItem('token_data')]).toEqual(['', null]);
    });
  });

  it('sends one request for simultaneous calls', async () => {
    const service = TestBed.inject(ChengfanTokenService);
    // Both calls have the key "login s1" in once(). A second request would make expectOne fail.
    const both = Promise.all([service.getTokenByUserInfo(credentials), service.getTokenByUserInfo(credentials)]);
    (await requested('/cloud-auth/login')).flush({ token: 'new' });
    expect(await both).toEqual([{ token: 'new' }, { token: 'new' }]);
  });

  it.each(['{"name":"li","token":"old"}', 'null', '5', 'no JSON'])('starts without a token if %s is stored', (text) => {
    localStorage.setItem('token_data', text);
    TestBed.inject(ChengfanTokenService);
    expect(held()).toBe('');
  });

  // The margin is 300,000 ms and must be exceeded. Six minutes (360,000 ms) pass, but exactly five
  // don't, so the third token is neither used nor refreshed.
  it.each([
    ['valid for six minutes', { tokenExpiredAt: minutes(6) }, { token: 'old' }],
    ['valid for six minutes, in milliseconds', { tokenExpiredAt: now.getTime() + 360_000 }, { token: 'old' }],
    ['too old to be refreshed', { tokenExpiredAt: minutes(5), refreshExpiredAt: minutes(5) }, null],
    ['without dates', {}, null],
  ])('sends no request for a token %s', async (_, record, answer) => {
    store({ token: 'old', ...record });
    expect(await TestBed.inject(ChengfanTokenService).getToken()).toEqual(answer);
  });

  it('refreshes a token that is about to expire, and signs the request', async () => {
    store({ token: 'tok', refreshKey: 'key', tokenExpiredAt: minutes(4), refreshExpiredAt: minutes(1440) });
    const token = TestBed.inject(ChengfanTokenService).getToken();
    const refresh = await requested('/cloud-auth/token/refresh');
    // The signature contains the time `now`, rounded up to a second. Its expected value was not computed with the
    // tested code.
    const refresh_sign = '94283D6812027FC850A36918DB618C765C2AAD81';
    // Names change on the way: refreshSign leaves as refresh_sign, and token_expired_at is stored
    // as tokenExpiredAt.
    expect(refresh.request.body).toEqual({ token: 'tok', refresh_sign });
    expect(refresh.request.headers.has('X-auth-token')).toBe(false);
    refresh.flush({ token: 'new', token_expired_at: minutes(60), name: 'wang' });
    expect(await token).toEqual({ token: 'new' });
    expect(held()).toBe('new');
    // The answer replaces the old record instead of being merged into it, so the old refreshKey
    // and refreshExpiredAt are gone.
    expect(JSON.parse(localStorage.getItem('token_data')!)).toEqual({
      token: 'new',
      tokenExpiredAt: minutes(60),
      name: 'wang',
    });
  });

  it('returns null, and keeps the stored token, if the refresh fails', async () => {
    store({ token: 'tok', tokenExpiredAt: minutes(1), refreshExpiredAt: minutes(60) });
    const before = localStorage.getItem('token_data');
    const token = TestBed.inject(ChengfanTokenService).getToken();
    (await requested('/cloud-auth/token/refresh')).flush({}, { status: 401, statusText: 'No' });
    expect(await token).toBeNull();
    expect(localStorage.getItem('token_data')).toBe(before);
  });

  // The last column is what isRefusal must say. Only a 401 here, or a 200 whose code isn't in the
  // 500s, rejects with the plain body. The code -500 matches the pattern for faults of the service
  // and becomes an Error with the message as its text.
  it.each([
    ['the body of a refusal', 401, { error_code: 3 }, { error_code: 3 }, true],
    ['a reply without a token', 200, { code: 3 }, { code: 3 }, true],
    ['an error of the service', 500, { message: 'Internal Server Error' }, expect.any(HttpErrorResponse), false],
    ['an error of the service with HTTP 200', 200, { code: -500, message: '系统错误' }, new Error('系统错误'), false],
    ['too many requests', 429, {}, expect.any(HttpErrorResponse), false],
    ['the failure of the connection', 0, null, expect.any(HttpErrorResponse), false],
    ['the failure of a gateway', 502, '<html>', expect.any(HttpErrorResponse), false],
  ])('rejects a login with %s', async (_, status, body, reason, refusal) => {
    const login = TestBed.inject(ChengfanTokenService)
      .getTokenByUserInfo(credentials)
      .catch((error) => ({ error }));
    const request = await requested('/cloud-auth/login');
    expect(request.request.body).toEqual(credentials);
    // Status 0 stands for a lost connection, which has no response to flush.
    const answer = (to: TestRequest) =>
      status ? to.flush(body, { status, statusText: 'x' }) : to.error(new ProgressEvent('error'));
    answer(request);
    // After a failure that isn't a refusal, the request is sent a second time.
    await vi.advanceTimersByTimeAsync(0);
    // Unlike expectOne, match also accepts that there is no second request, as after a refusal.
    server.match('./cloud-auth/login').forEach(answer);
    const { error } = (await login) as { error: unknown };
    expect(error).toEqual(reason);
    expect(isRefusal(error)).toBe(refusal);
    expect(localStorage.getItem('token_data')).toBeNull();
  });

  it("fails if the address of the token service isn't configured", async () => {
    // Undoes the setup's configure(): a new TokenConfigService has the default getBaseData, which
    // rejects before a request can be sent.
    TestBed.inject(TokenConfigService)._config = new TokenConfigService()._config;
    const error = await TestBed.inject(ChengfanTokenService)
      .getTokenByUserInfo(credentials)
      .catch((e) => e);
    expect([error.message, isRefusal(error)]).toEqual(['not implements function getBaseData', false]);
  });
});
