/*
 * Sends requests through the interceptors that `provideHttpChain` sets up, and checks what reaches
 * the server and what the caller gets back. The login comes from `localStorage` and the token from
 * `TokenStaticService`, so both are filled before each test. Two small interceptors note in `seen`
 * that a request passed them, and a replaced `AliyunLogger` collects its records in `logged`.
 * Requests that pass `Booking` or `Car` reach the server later than others, because these classes
 * are loaded asynchronously.
 */
import {
  HttpClient,
  HttpErrorResponse,
  type HttpHandler,
  type HttpInterceptor,
  type HttpRequest,
} from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { Injectable } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { AliyunLogger, type LogRecord } from '@shared/remote-log';
import { firstValueFrom } from 'rxjs';
import { ApiInitService } from '../api-init.service';
import { getAuthDataStr } from '../signature';
import { TokenStaticService } from '../token/token-static.service';
import { provideHttpChain } from './http-chain';

const seen: string[] = [];

@Injectable()
class Booking implements HttpInterceptor {
  intercept(request: HttpRequest<unknown>, next: HttpHandler) {
    // Shows the position in the chain: "booking true false" means that the login has been added by
    // now, but the token hasn't.
    seen.push(`booking ${request.headers.has('staffid')} ${request.headers.has('X-auth-token')}`);
    return next.handle(request);
  }
}

@Injectable()
class Car implements HttpInterceptor {
  intercept(request: HttpRequest<unknown>, next: HttpHandler) {
    seen.push('car');
    // Without this call, the request would end here and never reach the server.
    return next.handle(request);
  }
}

describe('the HTTP chain', () => {
  let http: HttpClient;
  let server: HttpTestingController;
  const logged: LogRecord[] = [];

  beforeEach(() => {
    // A signature depends on the second in which it is made.
    vi.setSystemTime('2024-05-06T10:00:00+08:00');
    // Removes what an earlier test stored, such as the address of a developer's pay service.
    localStorage.clear();
    localStorage.setItem('CF_CURRENT_STAFF_ID', '0a1b-2c3d');
    localStorage.setItem('auth_data', '{"accountId":"a1","tokenId":"0a1b","token":"secret"}');
    // Stored as JSON, with quotes, but logged as plain wang. The staff ID and `uid` are stored
    // without quotes.
    localStorage.setItem('last_login_user', '"wang"');
    localStorage.setItem('uid', 'chengfan1Id');
    // Emptied in place, because the interceptors and the logger keep adding to these same arrays.
    seen.length = logged.length = 0;
    TestBed.configureTestingModule({
      providers: [
        provideHttpChain({ booking: async () => Booking, car: async () => Car }),
        provideHttpClientTesting(),
        Booking,
        Car,
        { provide: AliyunLogger, useValue: { error: (record: LogRecord) => logged.push(record) } },
      ],
    });
    // `TestBed.inject` creates the injector, so this has to follow `configureTestingModule`.
    TestBed.inject(ApiInitService).APIHostNew = 'https://api.live.test';
    TestBed.inject(TokenStaticService).token = 'bearer';
    http = TestBed.inject(HttpClient);
    server = TestBed.inject(HttpTestingController);
  });
  afterEach(() => {
    // Restores `Date`. Only the date was replaced, not the timers, so `vi.waitFor` can still poll.
    vi.useRealTimers();
    // Fails if a test has left a request that it didn't expect, such as a repeated one.
    server.verify();
  });

  // Expects the request immediately after the call, so it suits only addresses without a lazily
  // loaded interceptor. `reply` is an object because its fields are filled later, when the test
  // flushes an answer.
  const send = (address: string, body: unknown = { tradeId: 1 }) => {
    const reply = { value: undefined as unknown, error: undefined as unknown };
    http.post(address, body).subscribe({ next: (value) => (reply.value = value), error: (e) => (reply.error = e) });
    const test = server.expectOne(address);
    return { request: test.request, test, reply };
  };
  const headers = ({ headers }: HttpRequest<unknown>) =>
    ['authstr', 'staffid', 'accountid', 'X-auth-token'].map((name) => headers.get(name));

  // Each row has the address, the key as sent, the key of the reply as the caller sees it, and the
  // expected `seen`. The main API keeps both keys unchanged. "cloud-auth" in a query must not
  // affect the choice of service, and the car path goes to `Car` although it starts like the cards
  // path.
  it.each([
    ['./api/v1/order', 'tradeId', 'trade_no', []],
    ['https://api.live.test/order', 'trade_id', 'tradeNo', []],
    ['./chengfan-pay/pay', 'trade_id', 'tradeNo', []],
    ['./chengfan-meringue/hotels?from=cloud-auth', 'trade_id', 'tradeNo', ['booking true false']],
    ['./chengfan-tmc/cards', 'trade_id', 'tradeNo', ['booking true false']],
    ['./chengfan-tmc/car/orders', 'trade_id', 'tradeNo', ['car']],
  ])(
    'sends %s with login and token, and with keys in the case of its service',
    async (address, sentKey, repliedKey, packages) => {
      // `firstValueFrom` subscribes at once, and only subscribing sends the request.
      const reply = firstValueFrom(http.post(address, { tradeId: 1 }));
      // Equals the header only because the clock stands still: both signatures are made in the
      // same second.
      const authstr = getAuthDataStr();
      const test = await vi.waitFor(() => server.expectOne(address));
      const { request } = test;
      expect(headers(request)).toEqual([authstr, '0a1b-2c3d', 'a1', 'bearer']);
      expect(request.body).toEqual({ [sentKey]: 1 });
      test.flush({ code: 0, trade_no: 2 });
      expect(await reply).toEqual({ code: 0, [repliedKey]: 2 });
      expect(seen).toEqual(packages);
    },
  );

  it("sends neither login nor token to foreign servers, and doesn't convert the body", () => {
    // The path looks like that of the pay service, but the host is foreign, and the host decides.
    const { request, test, reply } = send('https://api.maps.test/chengfan-pay');
    expect(headers(request)).toEqual([null, null, null, null]);
    test.flush({ trade_no: 2 });
    expect([request.body, reply.value]).toEqual([{ tradeId: 1 }, { trade_no: 2 }]);
  });

  it("sends the login to a developer's pay service in the private network, once its address is stored", () => {
    const address = 'http://192.168.0.9:81/chengfan-pay/trade/pay';
    expect(send(address).request.headers.has('authstr')).toBe(false);
    // The second request gets the login without a new injector, so the stored address must be read
    // for each request, not just at startup.
    localStorage.setItem('CHENGFAN_PAY_API', 'http://192.168.0.9:81');
    expect(send(address).request.headers.has('authstr')).toBe(true);
  });

  it('leaves out missing headers, and sends an empty object with a GET to a service with snake_case keys', async () => {
    // Without this entry there is neither a signature nor an account ID, but the staff ID is
    // stored separately and is still sent.
    localStorage.removeItem('auth_data');
    TestBed.inject(TokenStaticService).token = '';
    http.get('./chengfan-tmc/order/trip/1').subscribe();
    const { request } = await vi.waitFor(() => server.expectOne('./chengfan-tmc/order/trip/1'));
    expect(headers(request)).toEqual([null, '0a1b-2c3d', null, null]);
    // A GET has a null body, which the key conversion turns into an empty object.
    expect(request.body).toEqual({});
  });

  it('removes "companyId" and "token" unless the code of a reply is 0', () => {
    // The empty object shows that a missing code counts as a refusal, too.
    for (const [body, kept] of [
      [{ code: 0 }, '1'],
      [{ code: -1 }, null],
      [{}, null],
    ] as const) {
      // Set again in each round, because a refusal in an earlier round has removed them.
      for (const key of ['companyId', 'token']) localStorage.setItem(key, '1');
      send('./api/v1/x').test.flush(body);
      expect([localStorage.getItem('companyId'), localStorage.getItem('token')]).toEqual([kept, kept]);
    }
  });

  it("logs each failure once, with its fields in the right order, and doesn't change the error", () => {
    const refused = send('./api/v1/x');
    refused.test.flush({ code: 7, message: '余额不足', detail_message: 'fund 3' }, { status: 400, statusText: 'Bad' });
    const { error } = refused.reply as { error: HttpErrorResponse };
    expect(error).toBeInstanceOf(HttpErrorResponse);
    expect(error.error).toEqual({ code: 7, message: '余额不足', detail_message: 'fund 3' });
    // Comparing entries instead of objects also checks the order of the fields, which `toEqual`
    // ignores in objects. The single element shows that the failure was logged once.
    expect(logged.map((record) => Object.entries(record))).toEqual([
      [
        ['c', error.message],
        ['l', 'error'],
        ['t', expect.any(Date)],
        ['user', 'wang'],
        ['uid', 'chengfan1Id'],
        ['type', 'client httpRequest'],
        ['errorDetailMessage', 'fund 3'],
        ['errorCode', 7],
        ['errorMessage', '余额不足'],
      ],
    ]);

    // Without a body, the three fields taken from it are left out of the record instead of being
    // undefined.
    send('./api/v1/x').test.flush(null, { status: 500, statusText: 'Down' });
    expect(Object.keys(logged[1])).toEqual(['c', 'l', 't', 'user', 'uid', 'type']);
  });
});
