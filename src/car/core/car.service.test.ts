/*
 * Tests the car service's client through the real HTTP chain, with Angular's testing backend in
 * place of the network. A typical test configures the host, starts a call, waits until its request
 * arrives, answers it and then checks what the caller gets. The answer must come after the
 * arrival, because the request is sent asynchronously. The table at the end tests the sorting of
 * estimates without any request.
 */
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideHttpChain } from '@api/http/http-chain';
import { Overlays } from '@app/navigation';
import { errorText, isUnanswered } from '@shared/error-text';
import { Refusal } from '@shared/refusal';
import { type CarOrder } from './car-order';
import { CarService } from './car.service';
import { ConfigService } from './config.service';
import { type EstimateReply, estimatesOf } from './estimates';
import { NoopInterceptorService } from './http/car.interceptor';
import { PlaceService } from './place.service';
import { type OrderRequest } from './ride-requests';

describe('requests to the car service', () => {
  const alert = vi.fn();
  const getToken = vi.fn();
  let cars: CarService;

  const configure = (api: string) =>
    TestBed.inject(ConfigService).configure({
      getBaseData: async () => ({ api }),
      getToken,
      // `configure` asks for this folder at once, and would log an error if the callback were
      // missing.
      getImgSourceUrl: async () => '',
    });
  // The client first awaits the host's base data, so the request isn't there yet when a test gets
  // here. `expectOne` throws until it is, and `waitFor` tries again. The path includes the address
  // "/base", so tests must configure exactly that.
  const arrival = (path: string) =>
    vi.waitFor(() => TestBed.inject(HttpTestingController).expectOne(`/base/chengfan-tmc/car${path}`));

  beforeEach(() => {
    // Removes the rejecting token of an earlier test as well as the recorded alerts.
    vi.resetAllMocks();
    TestBed.configureTestingModule({
      providers: [
        provideHttpChain({ car: async () => NoopInterceptorService }),
        provideHttpClientTesting(),
        { provide: Overlays, useValue: { alert } },
      ],
    });
    // Must follow the configuration above, because the first injection fixes the module's
    // providers.
    cars = TestBed.inject(CarService);
  });

  // The sequence matters: the first call has to fail before `configure` sets the callbacks, which
  // then stay set for the rest of the test.
  it('fail until the host has configured an address', async () => {
    await expect(cars.getBookOrder()).rejects.toThrow('not implements function getBaseData');
    configure('');
    await expect(cars.getBookOrder()).rejects.toThrow('not config server config at getBaseData()');
  });

  // A missing code, 0 and 200 count as success, and `pay_price` becomes `payPrice`. The codes -1
  // and "E1" become a `Refusal`, whose message is empty if the reply has none.
  it.each([
    [{ pay_price: 3 }, { payPrice: 3 }],
    [
      { code: 0, pay_price: 3 },
      { code: 0, payPrice: 3 },
    ],
    [
      { code: 200, status: 'SUCCESS' },
      { code: 200, status: 'SUCCESS' },
    ],
    [{ code: -1, message: '订单不存在' }, new Refusal(-1, '订单不存在')],
    [{ code: 'E1' }, new Refusal('E1', '')],
  ])("turn the reply %j into %s, even if the token can't be renewed afterwards", async (body, outcome) => {
    configure('/base');
    // The catch turns a rejection into a value, so one comparison serves both outcomes. It is
    // attached at once, so that the rejection is never unhandled.
    const reply = cars.getOrderDetail({ id: '7', passengerLatitude: 30 }).catch((error) => error);
    const request = await arrival('/order/detail');
    // The names are converted on the way out too, and `getOrderDetail` adds `mark`.
    expect(request.request.body).toEqual({ id: '7', passenger_latitude: 30, mark: 'app' });
    // Set only now, so that the token was still available for the request and fails just after the
    // reply.
    getToken.mockRejectedValue(new Error('offline'));
    request.flush(body);
    expect(await reply).toEqual(outcome);
  });

  // The caller gets the reason in each row, but the alert depends on the pair of HTTP status and
  // code: 500 with 501 alerts, while 400 with 501 doesn't.
  it.each([
    [500, 501, true],
    [400, 400, true],
    [500, 500, false],
    [400, 501, false],
    [404, undefined, false],
  ])('give the reason for status %i with code %s; shown in an alert: %s', async (status, code, isAlerted) => {
    configure('/base');
    const reply = cars.costConfirmation('1').catch(errorText);
    (await arrival('/order/pay')).flush({ code, message: '不可用' }, { status, statusText: 'No' });
    expect(await reply).toBe('不可用');
    expect(alert.mock.calls).toEqual(isAlerted ? [[{ subTitle: '不可用', buttons: ['确定'] }]] : []);
  });

  // These calls change an order. An empty reply leaves open whether the change happened, so it
  // must count as unanswered.
  it.each<[string, () => Promise<unknown>]>([
    ['/order/create', () => cars.callCar({} as OrderRequest)],
    ['/order/cancel', () => cars.cancelOrder({} as CarOrder)],
    ['/order/pay', () => cars.costConfirmation('1')],
  ])("don't treat an empty reply to %s as a refusal", async (path, send) => {
    configure('/base');
    // If the call resolved instead, `sent` would be the reply and not true, so the test would fail
    // then too.
    const sent = send().catch(isUnanswered);
    (await arrival(path)).flush(null);
    expect(await sent).toBe(true);
  });

  // Without a code, the methods must find the refusal themselves: `callCar` by the missing id,
  // `getCancelRule` by a status other than SUCCESS without an amount.
  it.each<[string, () => Promise<unknown>]>([
    ['/order/create', () => cars.callCar({} as OrderRequest)],
    ['/order/7/cancel/confirm', () => cars.getCancelRule('7')],
  ])('recognise a refusal without a code at %s', async (path, ask) => {
    configure('/base');
    const asked = ask().catch((error) => error);
    (await arrival(path)).flush({ status: 'FAIL', message: '订单处理中' });
    expect(await asked).toEqual(new Refusal('', '订单处理中'));
  });

  // The counterpart to the refusals above. With an amount, even 0 or "0.00", the status describes
  // the fee, so "FREE" must not be taken for a failure.
  it.each([
    { amount: 0, status: 'FREE' },
    { amount: '0.00', status: 1 },
    { amount: 3.5, proportion: 10, status: 'CHARGED' },
  ])('accept %j as the fee for a cancellation', async (terms) => {
    configure('/base');
    const asked = cars.getCancelRule('7');
    (await arrival('/order/7/cancel/confirm')).flush(terms);
    expect(await asked).toEqual(terms);
  });

  it('fail with a message about the network if there is no connection', async () => {
    configure('/base');
    const reply = cars.costConfirmation('1').catch(errorText);
    // Unlike `flush`, this ends the request without any HTTP response, as a lost connection does.
    (await arrival('/order/pay')).error(new ProgressEvent('error'));
    expect(await reply).toBe('网络连接失败,请稍后重试');
    expect(alert).not.toHaveBeenCalled();
  });

  it('encode a keyword as one segment of the path, and reject if no city is found', async () => {
    configure('/base');
    const places = TestBed.inject(PlaceService);
    // Unencoded, the slash would start another segment and the question mark a query.
    const found = places.getAddressByKeyword('1', 'a/b?');
    (await arrival('/cities/search/1/a%2Fb%3F')).flush([
      { display_name: '西湖', address: '龙井路', latitude: 1, longitude: 2 },
    ]);
    // The service's name fills both `displayName` and `address`, and its address moves to
    // `detailAddress`.
    expect(await found).toEqual([
      { displayName: '西湖', address: '西湖', detailAddress: '龙井路', latitude: 1, longitude: 2 },
    ]);

    const city = places.getCityByLocation(1, 2);
    (await arrival('/cities/location/1/2')).flush({ code: -1, message: '无此城市' });
    await expect(city).rejects.toThrow('无此城市');
  });
});

// Each number is the distance of one offer. In the first row, 300 beats 900 and the 0 is passed
// over, while COMFORT is dropped for having no offers. In the second, the unknown type BUS comes
// first, and of two equal distances the earlier offer wins.
it.each([
  [{ BUSINESS: [900, 300], ORDINARY_EXPRESS: [0], COMFORT: [] }, ['ORDINARY_EXPRESS', 'BUSINESS'], [300, 1]],
  [{ DELUXE: [0, 500, 500], BUS: [undefined] }, ['BUS', 'DELUXE'], [500, 1]],
  [{ COMFORT: [0, 0] }, ['COMFORT'], [0, 1]],
])('sorts the offers %j, and finds the nearest driver', (distances, types, [distance, waitTime]) => {
  // The index serves as the duration, so the expected waiting time shows which offer was chosen.
  const reply = Object.entries<(number | undefined)[]>(distances).map(([type, offers]) => ({
    type,
    agentList: offers.map((minDistance, minDuration) => ({ minDistance, minDuration })),
  }));
  const { businessCarList, fastDriver } = estimatesOf(reply as EstimateReply);
  expect(businessCarList.map(({ type }) => type)).toEqual(types);
  expect(fastDriver).toEqual({ distance, waitTime });
});
