/*
 * Tests the services behind the car package through the real HTTP chain, with a testing backend
 * that holds each request until a test answers it. Most tests therefore start a call, answer its
 * request through `arrival`, and only then await the result. The stored configuration, login and
 * tokens live in the browser's storage, which connects the steps within a test.
 */
import { HttpHeaders } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { carApiAddress } from '@api/car-address';
import { provideHttpChain } from '@api/http/http-chain';
import { TokenStaticService } from '@api/token/token-static.service';
import { Navigation } from '@app/navigation';
import { CommonDataService } from '@app/services/common-data.service';
import { Staff } from '@models/staff/staff';
import { fakeServers } from '@models/testing/fake-servers';
import { settings } from '@settings';
import { CurrentLogin } from '@shared/current-login';
import { BusinessCarService } from '../../../car/core/business-car.service';
import { AuthService } from './auth.service';
import { CarCallbacks } from './car-callbacks';
import { CarHttpClient } from './car-http-client';
import { CarUserService } from './car-user.service';
import { PlaceService } from './place.service';
import { StaffService } from './staff.service';
import { TokenStorage } from './token-storage';

/**
 * Fails unless exactly one open request has this address. A match is taken off the list, so the
 * same address can be expected again later.
 */
const arrival = (address: string) => TestBed.inject(HttpTestingController).expectOne(address);
/**
 * Turns an error into the plain object that its `toJSON` describes, so it can be compared field by
 * field.
 */
const asJson = (error: unknown) => JSON.parse(JSON.stringify(error));

beforeEach(() => {
  // Must come first, because configuration and tokens left by an earlier test would change
  // addresses and headers.
  localStorage.clear();
  TestBed.configureTestingModule({ providers: [provideHttpChain(), provideHttpClientTesting()] });
});
afterEach(() => {
  vi.unstubAllGlobals();
  vi.useRealTimers();
});

describe('the address of the car service', () => {
  it.each([
    ['{"api":"http://travel.test:81/x"}', 'https://api.travel.test:81/x'],
    ['{"api":"https://localhost.test"}', 'https://api.localhost.test'],
    ['{"api":"http://127.0.0.1:8100"}', 'http://127.0.0.1:8100'],
    ['{"api":"travel.test"}', 'travel.test'],
    ['{"api":""}', ''],
    ['{"api":7}', settings.carService.defaultApi],
    ['{', settings.carService.defaultApi],
  ])('with the stored configuration %s is "%s"', (stored, address) => {
    localStorage.setItem('config.json', stored);
    expect(carApiAddress()).toBe(address);
  });

  it('is the address of the app only if the settings say so', () => {
    // A dot stands for the origin of the page. With `atOwnOrigin` switched off, that origin is
    // treated like any other host and gets the prefix.
    localStorage.setItem('config.json', '{"api":"."}');
    vi.stubGlobal('location', { origin: 'http://m.test' });
    expect(carApiAddress()).toBe('http://m.test');
    const setting = vi.spyOn(settings.carService, 'atOwnOrigin', 'get').mockReturnValue(false);
    expect(carApiAddress()).toBe('https://api.m.test');
    // `settings` is shared by all tests, so the spy has to be taken off again.
    setting.mockRestore();
  });

  it("counts as one of the app's own servers, which get the token", () => {
    localStorage.setItem('config.json', '{"api":"https://travel.test"}');
    TestBed.inject(TokenStaticService).token = 'bearer';
    // Nobody answers this request. Its headers are all that matters here.
    void TestBed.inject(CarHttpClient).get('https://api.travel.test/chengfan-tmc/car/x');
    expect(arrival('https://api.travel.test/chengfan-tmc/car/x').request.headers.get('X-auth-token')).toBe('bearer');
  });
});

it("gives the driver the user's current mobile number, and forgets it when the login ends", async () => {
  const user = TestBed.inject(CarUserService);
  const reading = vi.spyOn(Staff, 'getCurrent').mockResolvedValue({ name: '林晓舟', accountId: 'a' } as Staff);
  const account = { id: 'a', mobile: '' };
  // The staff record above has no mobile number, so it has to come from the account. The loop
  // changes that account between two readings, which shows that the number is read anew each time.
  fakeServers({ account: [account] });
  for (const mobile of ['13800000002', '19912345678']) {
    account.mobile = mobile;
    expect(await user.getCurrentUserInfo()).toMatchObject({ name: '林晓舟', mobile });
  }
  reading.mockRejectedValue(new Error('offline'));
  // When the staff record can't be read, the last known details are used, including the second
  // number.
  expect(await user.getCurrentUserInfo()).toMatchObject({ mobile: '19912345678' });
  TestBed.inject(CurrentLogin).end();
  expect(sessionStorage.getItem('CURRENT_USER_INFO')).toBeNull();
});

// The status is 1 only if the policy was received. The other cases still let the order go on with
// the rule's id and price limit, but with status 0.
it.each([
  ['succeeds', { code: 0, data: { status: 1 } }, 200, 1],
  ['is refused', { code: -1, msg: '系统繁忙' }, 200, 0],
  ['fails', null, 403, 0],
  ['gets no answer', undefined, 0, 0],
])(
  'an order gets the policy and limit of the staff record if the request for the policy %s',
  async (_, reply, httpStatus, status) => {
    // The fake clock has to be in place before `getRule` starts its waiting time.
    vi.useFakeTimers();
    const reading = vi.spyOn(Staff, 'getCurrent').mockResolvedValue({ ridePolicyId: 'p', carLimit: '80.00' } as Staff);
    const config = vi.fn();
    const others = [Navigation, CommonDataService].map((provide) => ({ provide, useValue: {} }));
    // This adds to the setup from `beforeEach`, which is possible only while nothing has been
    // injected yet.
    TestBed.configureTestingModule({ providers: [others, { provide: BusinessCarService, useValue: { config } }] });
    void TestBed.inject(CarCallbacks).handOver();
    // The callbacks are taken from the first argument that `config` received, so `handOver` must
    // have called it before its first pause.
    const { getRule } = config.mock.calls[0][0];
    const rule = getRule();
    const isAsked = () => TestBed.inject(HttpTestingController).expectOne(({ url }) => url.endsWith('/ridePolicy/p'));
    const question = await vi.waitFor(isAsked);
    // An `undefined` reply leaves the request open, so that only the time limit can end the wait.
    if (reply !== undefined) question.flush(reply, { status: httpStatus, statusText: '-' });
    // An order times out after 20 seconds. The app waits for the policy only half of this time, to leave the rest for
    // the request for the order.
    await vi.advanceTimersByTimeAsync(10_000);
    // The limit arrives as the text `80.00` and has to leave as the number 80.
    expect(await rule).toEqual({ ruleId: 'p', limitedPrice: 80, status });

    reading.mockResolvedValue(undefined);
    // Without a staff record there is no rule to fall back on, so the order must not go on.
    await expect(getRule()).rejects.toThrow();
  },
);

it('requests the given page from the place server, and throws an error if the server refuses', async () => {
  const places = TestBed.inject(PlaceService);
  // Both requests are sent before either is answered. The `catch` is attached at once, so that the
  // refusal becomes a value to compare and not an unhandled rejection. Page 0 must be sent as 0
  // and not be taken for a missing page.
  const [page, hits] = [places.getCitiesByLetter('B', 0), places.search('a&b#').catch(asJson)];
  arrival('./proj/svr-place/city/getCitiesByLetter?letter=B&page=0&limit=20').flush({ code: 200, data: ['北京'] });
  arrival('./proj/svr-place/city/search?keyword=a%26b%23').flush({ code: 404, msg: 'x' });
  expect([await page, await hits]).toEqual([['北京'], { code: 404, msg: 'x', detailMsg: '请求服务器发生错误' }]);

  const nobody = TestBed.inject(StaffService).getStaff(['1']).catch(asJson);
  // An empty list is a successful reply, so the 404 expected below comes from the service itself.
  arrival('/api/v1/staff/byIds').flush({ code: 0, data: [] });
  expect(await nobody).toMatchObject({ code: 404, msg: '员工信息不存在' });
});

it('signs requests while there is a car login, and keeps the token after the logout', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  const [auth, tokens] = [TestBed.inject(AuthService), TestBed.inject(TokenStorage)];
  // Sends a request and returns the names of its headers in sorted order, so that the comparison
  // doesn't depend on the order in which they were added.
  const headersSent = (headers: HttpHeaders | Record<string, string>) => {
    void TestBed.inject(CarHttpClient).get('/x', { headers });
    return arrival('/x').request.headers.keys().sort();
  };
  localStorage.setItem('chengfan_car_token', '{');
  // The stored token can't be parsed and no staff member is signed in, so there is nothing with
  // which to ask for a new one.
  await expect(auth.getCarServiceToken()).rejects.toThrow();

  const login = auth.login('138', 'secret');
  // This reply has no `code`, which counts as success.
  arrival('/api/v1/auth/login').flush({
    data: { token: { accountId: 'a', tokenId: '0a', token: 't' }, staff: { id: 's' } },
  });
  await login;
  // The mobile number isn't in the reply. It is the account name used for the login.
  expect(tokens.getLoggedStaff()).toEqual({ id: 's', mobile: '138' });
  // Headers may be given as a plain object or as `HttpHeaders`. In both forms the caller's own
  // header has to survive beside the two added ones.
  for (const own of [{ own: '1' }, new HttpHeaders({ own: '1' })])
    expect(headersSent(own)).toEqual(['authstr', 'own', 'staffid']);

  const token = auth.getCarServiceToken();
  arrival('/api/v1/auth/getToken').flush({ code: 0, data: 'car' });
  await token;
  auth.logout();
  // No request is answered here, so `car` has to come from storage. The logout removes the login
  // but not this token, and later requests carry no login headers.
  expect([await auth.getCarServiceToken(), headersSent({})]).toEqual(['car', []]);
});
