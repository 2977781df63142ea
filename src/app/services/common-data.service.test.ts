/*
 * Runs logout, token requests and changes of company against a fake main server and a fake token
 * service. Calls to the main server, toasts, page changes and reloads go into one list, `events`,
 * so the tests can check their order too. `answers` decides what the main server returns, while a
 * request to the token service stays open until the test flushes it. Before each test, the setup
 * signs in 'wang' with the staff record s1.
 */
import { HttpClient, HttpContext } from '@angular/common/http';
import { DestroyRef } from '@angular/core';
import { HttpTestingController, type TestRequest, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideHttpChain } from '@api/http/http-chain';
import { type APIClient } from '@api/rpc/api-client';
import { API, getSession } from '@api/rpc/client';
import { TokenConfigService } from '@api/token/token-config.service';
import { TokenStaticService } from '@api/token/token-static.service';
import { Navigation, Overlays, type ToastOptions } from '@app/navigation';
import { tabIndexPage } from '@pages/home/pages';
import { loginPage } from '@pages/login/pages';
import { CurrentLogin } from '@shared/current-login';
import { errorText } from '@shared/error-text';
import { EventBus } from '@shared/event-bus';
import { userChanged } from '@shared/login-topics';
import { mayBeSent } from '@shared/server-client';
import { GivenUp, Work, newGivenUpCheck } from '@shared/work';
import { firstValueFrom } from 'rxjs';
import { CommonDataService } from './common-data.service';
import { CommonOperatorsService } from './common-operators.service';

/** The calls to the server and the changes on screen, in order. */
let events: unknown[];
/** The fake server's answer to each operation. A function that throws an error refuses the call. */
let answers: Record<string, (argument: Record<string, unknown>) => unknown>;
let tokenServer: HttpTestingController;

/**
 * One hour ahead, so a token stored with this time doesn't expire during a test.
 */
const later = Date.now() + 3_600_000;
const tripKeys = ['trip', 'lastFeeCollectedType', 'lastFeeCollected', 'newCostCenter', 'lastApproveUser'];

beforeEach(() => {
  localStorage.clear();
  localStorage.setItem('last_login_user', '"wang"');
  localStorage.setItem('CF_CURRENT_STAFF_ID', 's1');
  localStorage.setItem('auth_data', '{"accountId":"a1","tokenId":"0a","token":"secret"}');
  events = [];
  answers = { destroyJpushId: () => true };
  // Accepts any operation name, so the same object can serve as every module. A call is recorded
  // before its answer is looked up, so a refused call is in `events` too. An operation without an
  // entry in `answers` rejects.
  const operations = new Proxy(
    {},
    {
      get: (_, name: string) => async (argument: Record<string, unknown>) => {
        events.push([name, argument]);
        return answers[name](argument);
      },
    },
  );
  vi.spyOn(API, 'module').mockReturnValue(operations as never);
  vi.spyOn(API, 'reload_all_modules').mockImplementation(async () => void events.push('reloaded'));
  vi.spyOn(console, 'error').mockImplementation(() => {});
  Object.assign(getSession(), { staffId: 's1', travellerIds: ['t1'] });

  const overlays = {
    closeAll: vi.fn(),
    toast: ({ message, position, cssClass }: ToastOptions) => events.push(`${message} ${position} ${cssClass}`),
    loading: (message: string) => (events.push(message), { close: async () => events.push('closed') }),
  };
  // There is no `top`, so `findCompany` never finds the login page already open and goes on to
  // look for a company.
  const rootStack = { push: async () => true, setRoot: async (page: unknown) => (events.push(page), true) };
  const untilFree = async () => {};
  TestBed.configureTestingModule({
    providers: [
      provideHttpChain(),
      provideHttpClientTesting(),
      { provide: Overlays, useValue: overlays },
      { provide: Navigation, useValue: { rootStack, untilFree } },
    ],
  });
  void TestBed.inject(TokenConfigService).configure({ getBaseData: async () => ({ api: '.' }) });
  TestBed.inject(EventBus).subscribe(userChanged, () => events.push('user:changed'), TestBed.inject(DestroyRef));
  tokenServer = TestBed.inject(HttpTestingController);
});
afterEach(() => {
  // Fails the test if it left a request unmatched, such as an unexpected second login to the token
  // service.
  tokenServer.verify();
  vi.restoreAllMocks();
});

const heldToken = () => TestBed.inject(TokenStaticService).token;
const storeToken = () =>
  localStorage.setItem('token_data', JSON.stringify({ name: 'wang', token: 'old', tokenExpiredAt: later }));
/**
 * Polls, because the login is sent only after some asynchronous steps. `expectOne` also takes the
 * request off the open ones, so a later call finds the next login.
 */
const tokenLogin = () => vi.waitFor(() => tokenServer.expectOne('./cloud-auth/login'));
const refusal = { status: 401, statusText: 'No' };
/** Lets the token service fail twice, because the app retries once after a temporary failure. */
const failTwice = async () => {
  for (let time = 0; time < 2; time++) (await tokenLogin()).flush({}, { status: 503, statusText: '' });
};

describe('CommonOperatorsService', () => {
  it('logs out: unregisters the push id, removes the login and the trip, and opens the login page', async () => {
    const gone = ['auth_data', 'CF_CURRENT_STAFF_NAME', 'token_data', 'auditUser', 'trip_history', ...tripKeys];
    const kept = ['jpushId', 'uid', 'config.json'];
    // Fills only the keys that are still missing, so `auth_data` keeps its value from the setup.
    // `jpushId` becomes '17', which the first event below contains.
    for (const key of [...gone, ...kept]) localStorage[key] ??= '17';
    sessionStorage.setItem('cur_staff', '{}');
    // Replaces the filler '17' under `token_data` with a usable record.
    storeToken();
    const operators = TestBed.inject(CommonOperatorsService);
    // Loads the token into memory, so that the last check can show that logging out clears this
    // copy as well.
    await TestBed.inject(CommonDataService).getToken();
    expect(heldToken()).toBe('old');

    // A double tap.
    await Promise.all([operators.logout(), operators.logout()]);
    await vi.waitFor(() => expect(events).toContain('closed'));
    // Each step occurs once, although `logout` was called twice.
    expect(events).toEqual([['destroyJpushId', { jpushId: '17' }], '加载中...', loginPage, 'reloaded', 'closed']);
    // `last_leaver` wasn't stored above: logging out adds it.
    expect(Object.keys(localStorage).sort()).toEqual(
      [...kept, 'last_login_user', 'last_leaver', 'CF_CURRENT_STAFF_ID'].sort(),
    );
    expect(sessionStorage.getItem('cur_staff')).toBeNull();
    expect([getSession().travellerIds, heldToken()]).toEqual([[], '']);
  });

  it('keeps the user signed in if the push id cannot be unregistered', async () => {
    localStorage.setItem('jpushId', '17');
    localStorage.setItem('auth_data', '{}');
    answers['destroyJpushId'] = () => {
      throw new Error('无网络');
    };
    await expect(TestBed.inject(CommonOperatorsService).logout()).rejects.toThrow('无网络');
    expect(localStorage.getItem('auth_data')).toBe('{}');
  });

  it('logs out at the second try if the first one got no answer', async () => {
    localStorage.setItem('jpushId', '17');
    vi.useFakeTimers();
    onTestFinished(() => void vi.useRealTimers());
    const operators = TestBed.inject(CommonOperatorsService);
    answers['destroyJpushId'] = () => new Promise(() => {});
    // This call fails after the timeout. Without the `catch`, its rejection would be unhandled and
    // fail the test run.
    operators.logout().catch(() => {});
    await vi.advanceTimersByTimeAsync(20_000);
    answers['destroyJpushId'] = () => true;
    void operators.logout();
    // Lets the pending promise steps of the second logout run without moving the fake clock.
    await vi.advanceTimersByTimeAsync(0);
    expect(localStorage.getItem('auth_data')).toBeNull();
  });
});

describe('CommonDataService', () => {
  describe('getToken', () => {
    it('returns the stored token without a request', async () => {
      storeToken();
      expect(await TestBed.inject(CommonDataService).getToken()).toEqual({ token: 'old' });
    });

    it('requests a new token for the current company', async () => {
      const token = TestBed.inject(CommonDataService).getToken();
      const login = await tokenLogin();
      expect(login.request.body).toMatchObject({ username: 'wang', extra: 's1' });
      login.flush({ token: 'new' });
      expect(await token).toMatchObject({ token: 'new' });
    });

    it('ends a login that the service refuses, but keeps the draft of the trip', async () => {
      localStorage.setItem('trip', '{}');
      const data = TestBed.inject(CommonDataService);
      const offline = data.getToken();
      // Two 503 answers are a temporary failure and not a refusal, so the result is undefined and
      // the login stays.
      await failTwice();
      expect(await offline).toBeUndefined();
      expect(localStorage.getItem('auth_data')).not.toBeNull();

      const isAccepted = vi.spyOn(API as APIClient, 'isLoginAccepted', 'get');
      const refused = async () => {
        const token = data.getToken();
        (await tokenLogin()).flush({}, refusal);
        return token;
      };
      // Puts `getToken` in the case where only the token service refuses the login, so it must end
      // the login itself.
      isAccepted.mockReturnValue(true);
      // `getToken` ends the login through `runDetached`, so the work around it still gets its null
      // instead of being given up.
      expect(await new Work(undefined).run(refused)).toBeNull();
      expect([localStorage.getItem('auth_data'), localStorage.getItem('trip')]).toEqual([null, '{}']);
      // The login page isn't opened here, but when the server refuses a call on the new connection.
      expect(events).toEqual(['reloaded', 'reloaded']);
    });
  });

  it('after refusals, requests one new token and sends all requests again', async () => {
    storeToken();
    const data = TestBed.inject(CommonDataService);
    const getToken = vi.fn(() => data.getToken());
    // Now the configuration includes `getToken`, so the HTTP chain can get a new token after a
    // refusal.
    void TestBed.inject(TokenConfigService).configure({ getBaseData: async () => ({ api: '.' }), getToken });
    await getToken();
    const http = TestBed.inject(HttpClient);
    const pay = () => {
      // Ties the request to the work in which `pay` is called, so it isn't sent again after that
      // work is given up.
      const context = new HttpContext().set(mayBeSent, newGivenUpCheck());
      return firstValueFrom(http.post('./chengfan-pay/pay', { tradeId: 1 }, { context })).catch((error) => error);
    };
    const givenUp = new Work(undefined);
    // Hides the outer `answers`: these are the results of three payments, of which only the third
    // belongs to `givenUp`.
    const answers = [pay(), pay(), givenUp.run(pay)];
    const sent = () => tokenServer.match('./chengfan-pay/pay');
    const seen = ({ request }: TestRequest) => [request.headers.get('X-auth-token'), request.body];

    const first = sent();
    // `tradeId` is sent as `trade_id`, and `trade_no` in the answer below comes back as `tradeNo`:
    // the chain converts field names both ways.
    expect(first.map(seen)).toEqual(Array(3).fill(['old', { trade_id: 1 }]));
    for (const request of first) request.flush({}, refusal);
    // Comes between the refusal and the new token, while the third payment is waiting. That one
    // must end with `GivenUp`, and only two requests are sent again.
    givenUp.giveUp();
    (await tokenLogin()).flush({ token: 'new', token_expired_at: later });
    expect(await answers[2]).toBeInstanceOf(GivenUp);

    const second = sent();
    expect(second.map(seen)).toEqual(Array(2).fill(['new', { trade_id: 1 }]));
    second[0].flush({ trade_no: 2 });
    // A refusal of the new token is final: the payment reports its 401, and no further login is
    // requested.
    second[1].flush({}, refusal);
    expect(await answers[0]).toEqual({ tradeNo: 2 });
    expect(await answers[1]).toMatchObject({ status: 401 });
  });

  it('reports neither a refusal nor a timeout if there is no new token at the moment', async () => {
    storeToken();
    const getToken = () => TestBed.inject(CommonDataService).getToken();
    void TestBed.inject(TokenConfigService).configure({ getBaseData: async () => ({ api: '.' }), getToken });
    await getToken();
    const payment = new Work(undefined);
    const clock = { restart: vi.fn() };
    // The refusal must restart the timers of the work, so that the wait for a new token isn't
    // reported as a timeout.
    payment.context.timers.push(clock);
    const pay = () => firstValueFrom(TestBed.inject(HttpClient).post('./chengfan-pay/pay', {}));
    const paid = payment.run(pay).catch(errorText);
    const request = tokenServer.expectOne('./chengfan-pay/pay');
    payment.run(() => request.flush({ code: 401, msg: '未授权' }, refusal));
    expect(clock.restart).toHaveBeenCalledOnce();
    await failTwice();
    // A general error text and not the server's '未授权', because a token service that fails for a
    // moment hasn't refused the login.
    expect(await paid).toBe('系统错误,请稍后重试');
  });

  it('if a company refuses the user, switches to another one, once the app is visible and no order is running', async () => {
    // `allowLogin` is 0 for c1, so `findCompany` passes over it and takes c2.
    const [closed, open] = [
      { id: 'c1', allowLogin: 0 },
      { id: 'c2', name: '禾木', allowLogin: 1 },
    ];
    answers['getSelfCompanies'] = () => [closed, open];
    answers['getCompanyStaff'] = () => ({ id: 's2' });
    answers['setCurrentStaffId'] = ({ staffId }) => ({ id: staffId });
    const data = TestBed.inject(CommonDataService);
    let end!: () => void;
    const isFree = new Promise<void>((resolve) => (end = resolve));
    // Only the first departure waits for `isFree`. The second one, at the end of the test, gets
    // the `untilFree` of the setup, which resolves at once.
    const untilFree = vi.spyOn(TestBed.inject(Navigation), 'untilFree').mockReturnValueOnce(isFree);
    const isHidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
    // The second call gets the promise that `leaving` already holds, so both refusals lead to one
    // switch.
    const left = Promise.all([data.leaveCompany(), data.leaveCompany()]);
    // Gives pending promise steps time to run. Otherwise the next check would pass even if the
    // service didn't wait for the app to be visible.
    await new Promise((resolve) => setTimeout(resolve));
    expect(untilFree).not.toHaveBeenCalled();
    isHidden.mockReturnValue(false);
    document.dispatchEvent(new Event('visibilitychange'));
    await new Promise((resolve) => setTimeout(resolve));
    // The app is visible now, but the running order still holds back the request for the
    // companies.
    expect(events).toEqual([]);
    end();
    // The former company no longer admits the user, so the app switches even if the token service fails.
    await failTwice();
    await left;
    // Keeps only the server calls, which are the arrays in `events`. There is no second
    // `setCurrentStaffId`, because a token failure that isn't a refusal doesn't undo a switch away
    // from a company that no longer admits the user.
    expect(events.filter((event) => Array.isArray(event)).map(([name]) => name)).toEqual([
      'getSelfCompanies',
      'getCompanyStaff',
      'setCurrentStaffId',
    ]);
    expect(events.slice(-2)).toEqual(['您已不能进入原来的企业，已切换到禾木 middle toastText', tabIndexPage]);

    // The second company refuses the user too.
    localStorage.setItem('trip', '{}');
    // c2 is in `triedCompanies` by now and c1 allows no login, so no company is left and the login
    // page opens. Unlike a logout by the user, this keeps the draft of the trip.
    await data.leaveCompany();
    expect([localStorage.getItem('trip'), TestBed.inject(CurrentLogin).hasSignedOut]).toEqual(['{}', true]);
    expect(events).toContain(loginPage);
    expect(events).toContainEqual(expect.stringMatching(/^您所在的企业不允许登录/));
    expect(localStorage.getItem('auth_data')).toBeNull();
  });

  describe('changeCompany', () => {
    const change = () => TestBed.inject(CommonDataService).changeCompany('c2');

    // Runs after the outer setup, which empties the storage. A successful switch must remove these
    // trip keys, and a failed one must keep them.
    beforeEach(() => {
      for (const key of tripKeys) localStorage.setItem(key, '1');
      answers['getCompanyStaff'] = () => ({ id: 's2' });
      answers['setCurrentStaffId'] = ({ staffId }) => ({ id: staffId, name: '王芳' });
    });

    it('switches to the other company', async () => {
      const changed = change();
      const login = await tokenLogin();
      // The login must name the new staff record s2, although the storage holds s1 until the token
      // has arrived.
      expect(login.request.body).toMatchObject({ username: 'wang', extra: 's2' });
      login.flush({ token: 'new' });
      expect(await changed).toBeUndefined();
      expect(events).toEqual([
        ['getCompanyStaff', { companyId: 'c2' }],
        ['setCurrentStaffId', { staffId: 's2' }],
        'user:changed',
        '切换成功 middle toastText',
      ]);
      expect(localStorage.getItem('CF_CURRENT_STAFF_ID')).toBe('s2');
      expect(localStorage.getItem('CF_CURRENT_STAFF_NAME')).toBe('王芳');
      expect(tripKeys.map((key) => localStorage.getItem(key))).toEqual(tripKeys.map(() => null));
      expect(getSession()).toMatchObject({ staffId: 's2', travellerIds: [] });
    });

    it('stays in the former company if the server does not switch', async () => {
      answers['setCurrentStaffId'] = () => null;
      expect(await change()).toBe(false);
      expect(events.at(-1)).toBe('切换失败，请重试 middle waring toastText');

      // An error of the server reaches the caller as a rejection, whereas the null above becomes
      // false and a toast.
      answers['setCurrentStaffId'] = () => {
        throw new Error('无权限');
      };
      await expect(change()).rejects.toThrow('无权限');
      expect(getSession()).toMatchObject({ staffId: 's1', travellerIds: ['t1'] });
      expect(localStorage.getItem('CF_CURRENT_STAFF_ID')).toBe('s1');
    });

    it.each([
      ['switches the new one too', { id: 's2' }, 's2', '切换成功'],
      ['fails if the new one cannot be switched', null, 's1', '切换失败'],
    ])('if the connection is replaced meanwhile, %s', async (_, answer, staffId, message) => {
      const changed = change();
      const login = await tokenLogin();
      // `actIn` remembers the connection before it asks for the token. Another object here makes
      // it find a new connection afterwards and repeat the switch.
      vi.spyOn(API, 'connection', 'get').mockReturnValue({});
      getSession().staffId = 's1';
      // Applies only to the repeated switch, since the first one was already answered with s2.
      answers['setCurrentStaffId'] = () => answer;
      // Drops the first switch from the list, so that `events[0]` is the repeated one.
      events = [];
      login.flush({ token: 'of s2' });
      await changed;
      expect([events[0], events.at(-1)]).toEqual([
        ['setCurrentStaffId', { staffId: 's2' }],
        expect.stringContaining(message),
      ]);
      expect([getSession().staffId, localStorage.getItem('CF_CURRENT_STAFF_ID')]).toEqual([staffId, staffId]);
      // The token belongs to s2, so it may be kept only if the repeated switch succeeds. If the
      // app stays with s1, no token is held.
      expect(heldToken()).toBe(answer ? 'of s2' : '');
    });

    it('switches the server back if there is no token for the other company', async () => {
      const changed = change();
      (await tokenLogin()).flush({}, refusal);
      expect(await changed).toBe(false);
      // The main server had already switched to s2 when the token was refused, so it must be set
      // back to s1. As this is the last event, `userChanged` isn't published.
      expect(events.slice(-2)).toEqual([
        '获取token异常，切换企业失败 middle waring toastText',
        ['setCurrentStaffId', { staffId: 's1' }],
      ]);
      expect([getSession().staffId, localStorage.getItem('trip')]).toEqual(['s1', '1']);
    });
  });
});
