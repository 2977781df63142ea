/*
 * Runs `CFHttpService` through the real request chain, with the booking interceptor in it, against
 * Angular's fake backend. The host app is played by three functions, of which two are mocks that a
 * test can reprogram between requests. A test starts a call, waits until its request arrives,
 * answers it with `flush`, and only then awaits the promise of the call. Awaiting the promise
 * first would hang, because nothing else answers the request.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideHttpChain } from '@api/http/http-chain';
import { Overlays } from '@app/navigation';
import { CurrentLogin } from '@shared/current-login';
import { noteOutcome } from '@shared/outcomes';
import { urlPath } from '@shared/url-path';
import { bookingTap } from '../booking-tap';
import { ConfigService } from '../config.service';
import { NoopInterceptorService } from './booking.interceptor';
import { CFHttpService } from './cf-http.service';

let http: CFHttpService;
const overlays = { alert: vi.fn(), toast: vi.fn() };
const getNewToken = vi.fn<() => Promise<{ token: string } | undefined>>();
const getImgSourceUrl = vi.fn<() => Promise<string>>();

beforeEach(() => {
  // Also drops queued `Once` results and recorded calls, so it has to run before the default token
  // is set.
  vi.resetAllMocks();
  getNewToken.mockResolvedValue({ token: 'first' });
  TestBed.configureTestingModule({
    providers: [
      provideHttpChain({ booking: async () => NoopInterceptorService }),
      provideHttpClientTesting(),
      { provide: Overlays, useValue: overlays },
    ],
  });
  // The start of every expected address: a call for `/x` without a project goes to
  // `/base/chengfan-tmc/x`.
  const getBaseData = async () => ({ api: '/base' });
  TestBed.inject(ConfigService).configure({ getBaseData, getNewToken, getImgSourceUrl });
  http = TestBed.inject(CFHttpService);
});

/**
 * A request leaves only after the promises for the address and the token have settled, so
 * `expectOne` is retried until it stops throwing. A match also takes the request off the list of
 * open ones, so a later request to the same path is found alone, even if the earlier one got no
 * answer.
 */
const arrival = (path = '/chengfan-tmc/x') =>
  vi.waitFor(() => TestBed.inject(HttpTestingController).expectOne(`/base${path}`));

/**
 * Leaves the request unanswered, since only its headers matter. Null means that the header is
 * missing.
 */
async function tokenSent(): Promise<string | null> {
  void http.$httpGet(urlPath`/x`);
  return (await arrival()).request.headers.get('X-Auth-Token');
}

it('sends simultaneous requests to the right projects, with keys in snake_case', async () => {
  const brands = http.$httpGet(urlPath`/hotelBrands`, 'meringue');
  const order = http.$httpPost(urlPath`/order`, { orderNo: 1, passengers: [{ idNo: '3' }] });

  // The second call is answered first, while the other is still open, so an address shared between
  // them would show up here.
  const sent = await arrival('/chengfan-tmc/order');
  expect(sent.request.body).toEqual({ order_no: 1, passengers: [{ id_no: '3' }] });
  sent.flush({ code: 0, list: [{ trade_id: 't' }] });
  (await arrival('/chengfan-meringue/hotelBrands')).flush([{ brand_name: '云栖' }]);

  // The server's own `code: 0` stays inside `data`. The outer 200 is added around it, just as
  // around the plain array below.
  expect(await order).toEqual({ code: 200, msg: '', data: { code: 0, list: [{ tradeId: 't' }] } });
  expect(await brands).toEqual({ code: 200, msg: '', data: [{ brandName: '云栖' }] });
});

// A refusal with HTTP status 200 resolves the promise, unlike the failures with status 500 or 502
// below.
it('resolves a refusal with its code, and loads a new token', async () => {
  const reply = http.$httpPut(urlPath`/x`, {});
  (await arrival()).flush({ code: 1, message: '已售完' });
  expect(await reply).toEqual({ code: 1, msg: '已售完', data: { code: 1, message: '已售完' } });
  // The first call came from the request itself. The second isn't part of awaiting the reply, so
  // the test waits for it separately.
  await vi.waitFor(() => expect(getNewToken).toHaveBeenCalledTimes(2));
});

it('sends the last token if the host has none, but not for the next user', async () => {
  const user = TestBed.inject(CurrentLogin);
  expect(await tokenSent()).toBe('first');
  getNewToken.mockResolvedValue(undefined);
  expect(await tokenSent()).toBe('first');
  // Clears the stored header, so the fallback that worked one line earlier has nothing left to
  // send.
  user.end();
  expect(await tokenSent()).toBeNull();

  // The login ends while the token is being fetched. `renew` checks the login before it stores the
  // token, so the call fails and the next request doesn't carry a token of the previous user.
  getNewToken.mockImplementationOnce(async () => (user.end(), { token: 'of the one who left' }));
  await expect(http.$httpGet(urlPath`/x`)).rejects.toThrow('登录状态已改变');
  expect(await tokenSent()).toBeNull();
});

it("shows no alert for the late refusal of a page's request after the user has placed an order", async () => {
  // The handler is attached at once, so the rejection is already handled when `flush` causes it.
  const loaded = http.$httpPost(urlPath`/x`, {}).catch((error) => error.status);
  const sent = await arrival();
  // Has to come between sending and answering: the same answer without it is the first row of the
  // table below, which does show an alert.
  noteOutcome();
  sent.flush({ code: 501, message: '余票不足' }, { status: 500, statusText: '' });
  expect(await loaded).toBe(500);
  expect(overlays.alert).not.toHaveBeenCalled();
});

// Only status 500 with code 501 belongs to the interceptor's alert. The other two rows end in a
// toast, and the HTML body has no message to show, so a general text appears.
it.each([
  [500, { code: 501, message: '余票不足' }, ['余票不足'], []],
  [500, { code: 7, message: '出错' }, [], ['出错']],
  [502, '<html>Bad Gateway</html>', [], ['系统错误,请稍后重试']],
])('shows a failure only once, for status %i with %j', async (status, body, alerts, toasts) => {
  const reply = http.$httpPost(urlPath`/x`, {});
  // The tap waits for the same promise as the test. It must resolve although the promise rejects,
  // or `await tapped` would throw.
  const tapped = TestBed.runInInjectionContext(bookingTap).run(() => reply);
  (await arrival()).flush(body, { status, statusText: 'Failed' });
  await expect(reply).rejects.toBeInstanceOf(HttpErrorResponse);
  await tapped;
  // Whole lists are compared, so a second alert or an additional toast fails the test too.
  expect(overlays.alert.mock.calls.map(([{ subTitle }]) => subTitle)).toEqual(alerts);
  expect(overlays.toast.mock.calls.map(([{ message }]) => message)).toEqual(toasts);
});

it('caches the address of the picture folder once it is known', async () => {
  // An empty answer isn't kept, so the second call asks again and stores "images". The third call
  // returns the stored value and doesn't get as far as "other".
  getImgSourceUrl.mockResolvedValueOnce('').mockResolvedValueOnce('images').mockResolvedValue('other');
  const ask = () => http.getImgBaseUrl();
  expect([await ask(), await ask(), await ask()]).toEqual(['', 'images', 'images']);
});
