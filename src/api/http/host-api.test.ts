/*
 * Checks how `HostApi` and its `raw` client build addresses, read replies, and repeat or give up
 * requests. `HttpTestingController` takes the place of the network: a test makes calls, collects
 * the requests with `match` or `expectOne`, and answers them with `flush`. Collecting removes
 * requests from the controller, so a later `match` returns only newer ones. The tests about
 * missing answers also use a fake clock, which they move on by `retryAfter` and `answerTimeout`.
 * The app's interceptors aren't installed here.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { isUnanswered } from '@shared/error-text';
import { answerTimeout, retryAfter } from '@shared/timeouts';
import { urlPath } from '@shared/url-path';
import { GivenUp, Work, runToEnd } from '@shared/work';
import { ApiInitService } from '../api-init.service';
import { HostApi } from './host-api';
import { CheckLinkService, HideService, OrderService } from './rest.services';

describe('HostApi', () => {
  let host: HostApi;
  let http: HttpTestingController;

  beforeEach(() => {
    TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
    host = TestBed.inject(HostApi);
    http = TestBed.inject(HttpTestingController);
    // Set after the client was created, because the app may switch to other servers at startup.
    Object.assign(TestBed.inject(ApiInitService), { APIhost: 'https://a.test', APIHostNew: 'https://api.test' });
  });

  it('uses the current server addresses, also in the small REST services', () => {
    // Only null and undefined are left out, so 0 must still appear in the address. The "&" in a
    // value must be encoded, or it would start another parameter.
    void host.get(urlPath`/find`, { params: { name: 'a&b', page: 0, gone: undefined, none: null } });
    // `urlPath` encodes the inserted value, so its slash doesn't add a path segment.
    void host.put(urlPath`/staff/${'a/b'}`, { name: '王' });
    void host.delete(urlPath`/staff/1`);
    void TestBed.inject(OrderService).getOrderList(urlPath`/list`, { page: 1 });
    // The only call here that goes to `APIHostNew`; the others use `APIhost`.
    void TestBed.inject(OrderService).getOrder(urlPath`/order/1`);
    void TestBed.inject(HideService).checkDisplay(urlPath`/shown`);
    void TestBed.inject(CheckLinkService).checkLink(urlPath`/link`, { linkId: 'l' });
    // No promise is awaited before this, so the requests must be sent synchronously, and they are
    // listed in the order of the calls.
    expect(http.match(() => true).map(({ request }) => [request.method, request.urlWithParams, request.body])).toEqual([
      ['GET', 'https://a.test/find?name=a%26b&page=0', null],
      ['PUT', 'https://a.test/staff/a%2Fb', { name: '王' }],
      ['DELETE', 'https://a.test/staff/1', null],
      ['POST', 'https://a.test/list', { page: 1 }],
      ['GET', 'https://api.test/order/1', null],
      ['GET', 'https://a.test/shown', null],
      ['POST', 'https://a.test/link', { linkId: 'l' }],
    ]);
  });

  it('reads null as an empty list where a list is expected, and a status text as a number', async () => {
    const reply = host.get(urlPath`/orders`);
    // `orderNo` looks like a number, but must stay text, and `contact` must stay null because it
    // isn't a list.
    const order = { orderStatus: '10', orderNo: '10', customers: null, contact: null };
    http.expectOne(() => true).flush({ code: 0, data: { list: [order], trainOrders: null } });
    expect(await reply).toEqual({ list: [{ ...order, orderStatus: 10, customers: [] }], trainOrders: [] });
  });

  it('after a tap has timed out, only sends read requests and those that must be completed', async () => {
    const tap = new Work(undefined);
    // The `catch` turns a rejection into a value, so that the test can examine the error.
    const ask = (how: 'get' | 'post') => tap.run(() => host.raw[how](urlPath`/${how}`, {}).catch((error) => error));
    tap.giveUp();
    const refused = await ask('post');
    expect([refused instanceof GivenUp, isUnanswered(refused)]).toEqual([true, true]);
    void ask('get');
    // `runToEnd` exempts this POST, although it belongs to the work that was given up.
    void tap.run(() => runToEnd(() => host.raw.post(urlPath`/post`, {})));
    // Made outside `tap`, so giving up that work doesn't affect it.
    void host.raw.post(urlPath`/other`, {});
    expect(http.match(() => true).map(({ request }) => request.url)).toEqual([
      'https://a.test/get',
      'https://a.test/post',
      'https://a.test/other',
    ]);
  });

  describe('without an answer', () => {
    // As the clock starts at 0, the `_` parameter of a repeated GET equals the time that has
    // passed.
    beforeEach(() => void vi.useFakeTimers({ now: 0 }));
    afterEach(() => void vi.useRealTimers());
    const sent = () => http.match(() => true).map(({ request }) => request.urlWithParams);

    it('sends a read request a second time, with another address, and aborts the request that is still open', async () => {
      const looks = [host.raw.get(urlPath`/a`, { params: { b: 1 } }), host.raw.query(urlPath`/c`, {})];
      // For comparison: a POST that may change something must be neither repeated nor aborted.
      void host.raw.post(urlPath`/order`, {});
      const first = http.match(() => true);
      await vi.advanceTimersByTimeAsync(retryAfter);
      const second = http.match(() => true);
      const addresses = second.map(({ request }) => request.urlWithParams);
      // Three requests at first, then two repeats. Only the GET gets the extra parameter; the
      // reading POST keeps its address.
      expect([first.length, addresses]).toEqual([3, ['https://a.test/a?b=1&_=5000', 'https://a.test/c']]);
      // The GET is answered by its first request and the query by its second, because either
      // answer may win.
      first[0].flush('first');
      second[1].flush('second');
      expect(await Promise.all(looks)).toEqual(['first', 'second']);
      await vi.advanceTimersByTimeAsync(answerTimeout);
      // The loser of each pair is aborted, the order's POST stays open, and no third attempt
      // follows.
      expect([first[1].cancelled, second[0].cancelled, first[2].cancelled, sent()]).toEqual([true, true, false, []]);
    });

    it.each([
      ['a server error with HTTP 200', { code: -500 }, { status: 200, statusText: 'OK' }],
      ['HTTP 503', null, { status: 503, statusText: 'Away' }],
    ])('repeats a read request at once after %s, and returns the second answer', async (_, body, status) => {
      // The GET and the POST get the same failure, so the single repeat below can only be the one
      // for reading.
      const outcomes = [host.raw.get(urlPath`/a`), host.raw.post(urlPath`/a`, {})].map((each) =>
        each.catch(() => 'no'),
      );
      for (const request of http.match(() => true)) request.flush(body, status);
      // Lets pending promise callbacks run without moving the clock, which shows that the repeat
      // doesn't wait for `retryAfter`.
      await vi.advanceTimersByTimeAsync(0);
      http.expectOne(() => true).flush(body, status);
      // `raw` doesn't check the code, so -500 with HTTP 200 resolves with the body, while 503
      // rejects and becomes "no".
      const outcome = status.status === 200 ? body : 'no';
      expect(await Promise.all(outcomes)).toEqual([outcome, outcome]);
    });

    it('returns only the token of the last request', async () => {
      const token = host.raw.renew(urlPath`/token`, {});
      const first = http.expectOne(() => true);
      await vi.advanceTimersByTimeAsync(retryAfter);
      // Unlike a read request, whose first attempt stays open beside the second, this one is
      // dropped, so a late answer can't deliver the older token.
      expect(first.cancelled).toBe(true);
      http.expectOne(() => true).flush('newer');
      expect(await token).toBe('newer');
    });

    it('aborts a request that has timed out when it is made again, but not one that is still awaited', async () => {
      const ask = () => host.raw.get(urlPath`/a`).catch(({ message }) => message);
      // Two equal calls at the same time are sent separately; neither replaces the other.
      const answers = [ask(), ask()];
      await vi.advanceTimersByTimeAsync(answerTimeout);
      answers.push(ask(), ask());
      const requests = http.match(() => true);
      const still = requests.filter(({ cancelled }) => !cancelled);
      // The first two calls made two attempts each, and the later two calls one each: 2 × 2 + 2 =
      // 6. Only the last two are still open.
      expect([requests.length, still.length]).toEqual([6, 2]);
      for (const request of still) request.flush('there');
      expect(await Promise.all(answers)).toEqual(['连接超时，请重试', '连接超时，请重试', 'there', 'there']);
    });
  });

  // A `data` of 0 is returned as it is. A refusal keeps the server's code and text but loses its
  // `data`, and a reply without a code counts as 500.
  it.each([
    [{ code: 0, data: [1] }, { data: [1] }],
    [{ code: '200', data: 0 }, { data: 0 }],
    [
      { code: -1, msg: '手机号已存在', data: {} },
      { code: -1, msg: '手机号已存在' },
    ],
    [{ data: [1] }, { code: 500, msg: '系统错误,请稍后重试' }],
    [null, { code: 500, msg: '系统错误,请稍后重试' }],
  ])('converts the reply %j to %j, and `raw` returns it unchanged', async (reply, outcome) => {
    // Both outcomes become plain objects, so one comparison covers success and failure.
    const unwrapped = host.get(urlPath`/a`).then(
      (data) => ({ data }),
      ({ code, msg }) => ({ code, msg }),
    );
    const raw = host.raw.get(urlPath`/a`);
    for (const request of http.match(() => true)) request.flush(reply);
    expect(await unwrapped).toEqual(outcome);
    expect(await raw).toEqual(reply);
  });
});
