/*
 * Checks that a reply which arrives after the login has changed never reaches the caller, and that
 * no further request leaves for the former user. Each change is combined with each client, which
 * gives 4 × 10 = 40 tests. Requests leave through Angular's `HttpClient`, `fetch` or the remote
 * channel. The last two leave their answering functions in `arrived`, and `requests` joins these
 * with what the HTTP testing controller has caught.
 */
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { HostApi } from '@api/http/host-api';
import { provideHttpChain } from '@api/http/http-chain';
import { APIClient } from '@api/rpc/api-client';
import { wrapRemoteModule } from '@api/rpc/remote-call';
import { TokenConfigService } from '@api/token/token-config.service';
import { ChengfanTokenService } from '@api/token/token.service';
import { CoinService } from '@app/services/coin.service';
import { Staff } from '@models/staff/staff';
import { CurrentLogin } from '@shared/current-login';
import { urlPath } from '@shared/url-path';
import { LoginEnded, Work } from '@shared/work';
import { ConfigService as BookingConfig } from '../../booking/core/config.service';
import { CFHttpService as BookingClient } from '../../booking/core/http/cf-http.service';
import { ConfigService as CarConfig } from '../../car/core/config.service';
import { CFHttpService as CarClient } from '../../car/core/http/cf-http.service';
import { CFHttpService as PayClient } from '../../pay/cf-http.service';
import { CfHttpService as PaymentClient } from '../../pay/client/cf-http.service';
import { ConfigService as PaymentConfig } from '../../pay/client/config.service';
import { CarHttpClient } from './car-callbacks/car-http-client';
import { ReserveApiService } from './reserve-api.service';

/** For each request that has arrived at the servers, a function that answers the request. */
let arrived: (() => void)[];

/**
 * `find` holds back its reply: it stores a function that sends 'late' when the test calls it.
 * `arrived` is read only during the call, so this one object works with the new array of each
 * test.
 */
const remote = wrapRemoteModule(
  { find: async (reply: (error: null, result: string) => void) => void arrived.push(() => reply(null, 'late')) },
  'staff',
  new APIClient()['I'].listener,
  'WsCall',
) as unknown as Record<string, () => Promise<unknown>>;

const path = urlPath`/x`;
/**
 * Each client is wrapped in a function, so that `TestBed.inject` runs inside the test, after
 * `beforeEach` has set up the module.
 */
const clients: [string, () => Promise<unknown>][] = [
  ['host', () => TestBed.inject(HostApi).get(path)],
  ['coins', () => TestBed.inject(CoinService).getCoinAccount('a')],
  ['token service', () => TestBed.inject(ChengfanTokenService).refreshToken('t', 's')],
  ['booking', () => TestBed.inject(BookingClient).$httpGet(path)],
  ['pay screens', () => TestBed.inject(PayClient).$httpGet(path)],
  ['payment', () => TestBed.inject(PaymentClient).$httpGet(path)],
  ['car', () => TestBed.inject(CarClient).$httpGet(path)],
  ['car callbacks', () => TestBed.inject(CarHttpClient).get('/x')],
  ['suppliers', () => TestBed.inject(ReserveApiService).reserveSend({ url: path })],
  ['remote channel', () => remote['find']()],
];

const login = () => TestBed.inject(CurrentLogin);
const signIn = (accountId: string) => login().begin({ accountId, tokenId: `of ${accountId}`, token: 'secret' });
/**
 * The last two start a different identity without ending the first login: another account, or the
 * same account `a` with staff `s2` instead of `s1`.
 */
const changes: [string, () => void][] = [
  ['a logout', () => login().end()],
  ['a lost login', () => login().lose()],
  ['a change of person', () => signIn('b')],
  ['a change of company', () => login().actAs({ id: 's2' })],
];

beforeEach(() => {
  arrived = [];
  TestBed.configureTestingModule({ providers: [provideHttpChain(), provideHttpClientTesting()] });
  const answers = { getBaseData: async () => ({ api: '/api' }), getImgSourceUrl: async () => '' };
  const token = async () => ({ token: 't' });
  TestBed.inject(BookingConfig).configure({ ...answers, getNewToken: token });
  TestBed.inject(CarConfig).configure({ ...answers, getToken: token });
  TestBed.inject(PaymentConfig).configure({ ...answers, getToken: token });
  void TestBed.inject(TokenConfigService).configure(answers);
  vi.spyOn(Staff, 'getCurrent').mockResolvedValue(new Staff({ id: 's1' }));
  // The promise stays pending until the test calls the stored function, which leaves time to
  // change the login in between.
  vi.stubGlobal('fetch', () => new Promise((answer) => arrived.push(() => answer(new Response('{}')))));
  // Every test starts as account `a` with staff `s1`, so that `b` and `s2` in `changes` are real
  // changes.
  signIn('a');
  login().actAs({ id: 's1' });
});
// Both calls are needed: `restoreAllMocks` undoes the spy on `Staff`, but not the stubbed `fetch`.
afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

/** Functions that answer the requests which have arrived since the last call. */
function requests(): (() => void)[] {
  // `match` takes the requests off the controller's list, as `splice(0)` empties `arrived`, so no
  // request is reported twice.
  const sent = TestBed.inject(HttpTestingController).match(() => true);
  return [...arrived.splice(0), ...sent.map((request) => () => request.flush({ code: 0, token: 'late' }))];
}

describe.each(changes)('after %s', (_, change) => {
  it.each(clients)('the %s client drops the answer, and sends no more for the former user', async (_, ask) => {
    const failures: unknown[] = [];
    const note = (error: unknown) => void failures.push(error);
    // Not awaited, because the first `ask` waits for the answer given further down. Catching its
    // failure lets the second `ask` run within the same `Work`, after the login has changed.
    void new Work(undefined).run(async () => {
      await ask().catch(note);
      await ask().catch(note);
    });
    const answer = await vi.waitUntil(() => requests()[0], 20_000);
    // The change must come between the request and its answer; otherwise the test would cover an
    // ordinary reply.
    change();
    answer();
    // False keeps the wait going: with one failure noted and no new request, the second `ask` is
    // still undecided. Only two failures without a request count as 'nothing'.
    const next = () => (requests().length ? 'a request' : failures.length === 2 && 'nothing');
    expect(await vi.waitUntil(next, 20_000)).toBe('nothing');
    expect(failures).toEqual([expect.any(LoginEnded), expect.any(LoginEnded)]);
  });
});
