import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { type AlertOptions, Overlays, PAGE_PARAMS, PagePlace } from '@app/navigation';
import { Refusal } from '@shared/refusal';
import { Work } from '@shared/work';
import { ChengfanPayService } from '../../pay/client/chengfan-pay.service';
import { type CancelRule, type CarOrder } from '../core/car-order';
import { EBusinessCarType, ECarOrderStatus as Status, EOrderType } from '../core/car.enums';
import { FreePeriod } from '../cancel/free-period';
import { CarService } from '../core/car.service';
import { ConfigService } from '../core/config.service';
import { DefaultDataService } from '../core/default-data.service';
import { rideOf } from '../core/ride-requests';
import { cancelSuccessPage } from '../pages';
import { CallCancelling } from './call-cancelling';
import { RideCall, type RideMap } from './ride-call';
import { type RidePanel, panelFor } from './ride-panel';
import { choseTaxi } from './ticks';

const samples = new DefaultDataService();
const cars = {
  getBusinessCarList: vi.fn(),
  callCar: vi.fn(),
  getOrderDetail: vi.fn(),
  cancelOrder: vi.fn(),
  getCancelRule: vi.fn(),
};
const pay = { getTradeRecord: vi.fn(), cfPay: vi.fn() };
const car = { setCarPosition: vi.fn(), drawRide: vi.fn(), removePickupTrail: vi.fn(), removeMarker: vi.fn() };
const [giveWayTo, locateQuietly, getRule] = [vi.fn(), vi.fn(), vi.fn()];
let call: RideCall;
let cancelling: CallCancelling;
/** The texts of alerts and toasts. */
let told: string[];
/** The role of the button that the user taps in an alert. */
let choice: Promise<string | undefined> | string | undefined;

const seconds = (count: number) => vi.advanceTimersByTimeAsync(count * 1000);
const ago = (count: number) => new Date(Date.now() - count * 1000).toISOString();
const orderIn = (orderStatus: Status, more: Partial<CarOrder> = {}) => ({
  ...samples.creatOrder(),
  orderStatus,
  ...more,
});
const serverSays = (...order: Parameters<typeof orderIn>) => cars.getOrderDetail.mockResolvedValue(orderIn(...order));
const taxiList = () => call.estimates.value!.businessCarList;
const tick = (group: number, offer: number) =>
  choseTaxi(taxiList()[group].children[offer], taxiList(), call.ride.creatOrderParam);

async function open(order?: CarOrder) {
  const alert = ({ message }: AlertOptions) => {
    told.push(message!);
    return { closed: Promise.resolve(choice).then((role) => ({ role })) };
  };
  const fresh = { ...samples.creatOrder(), agents: [] };
  TestBed.configureTestingModule({
    providers: [
      RideCall,
      CallCancelling,
      { provide: PAGE_PARAMS, useValue: order ? { order } : rideOf(fresh) },
      { provide: CarService, useValue: cars },
      { provide: ChengfanPayService, useValue: pay },
      { provide: ConfigService, useValue: { getRule } },
      { provide: PagePlace, useValue: { giveWayTo } },
      { provide: Overlays, useValue: { alert, toast: alert, loading: () => ({ close() {} }) } },
    ],
  });
  [call, cancelling] = [TestBed.inject(RideCall), TestBed.inject(CallCancelling)];
  const withCar = (work: (track: object) => void) => work(car);
  call.map = { addressIcon() {}, setCenter() {}, setView() {}, withCar, locateQuietly } as RideMap;
  if (order) serverSays(order.orderStatus, order);
  void call.initTaxiList();
  call.enter();
  await seconds(0);
}

const waitingFor = (count: number) => open(orderIn(Status.WAIT_TAKE, { createTime: ago(count) }));

beforeEach(() => {
  vi.useFakeTimers();
  vi.resetAllMocks();
  vi.spyOn(console, 'error').mockReturnValue();
  [told, choice] = [[], 'confirm'];
  cars.getBusinessCarList.mockImplementation(async () => samples.getBusinessCarList());
  cars.callCar.mockImplementation(async () => samples.creatOrder());
  cars.cancelOrder.mockResolvedValue({ code: 200, payPrice: 0 });
  getRule.mockResolvedValue({ ruleId: 'in town', limitedPrice: 80, status: 0 });
  pay.getTradeRecord.mockResolvedValue({ accounts: [{ id: 'credit', type: 'CREDIT_ACCOUNT' }] });
  pay.cfPay.mockResolvedValue({ tradeStatus: 'WAIT_PAYEE_DELIVER' });
  serverSays(Status.WAIT_TAKE);
});
afterEach(() => vi.useRealTimers());

it.each<[Status, number, number, boolean, RidePanel]>([
  [Status.WAIT_TAKE, 179.9, 1, false, 'offers'],
  [Status.WAIT_TAKE, 180, 1, false, 'call more'],
  [Status.WAIT_TAKE, 299, 2, false, 'none'],
  [Status.WAIT_TAKE, 300, 2, false, 'give up'],
  [Status.WAIT_TAKE, 900, 1, true, 'offers'],
  [Status.CANCEL, 200, 1, false, 'none'],
  [Status.CONFIRM, 0, 1, false, 'none'],
  [Status.TIMEOUT, 0, 1, true, 'none'],
  [Status.DRIVER_ARRIVE, 0, 1, false, 'driver'],
  [Status.WAIT_PAY, 0, 1, false, 'fare'],
  [Status.FINISH, 0, 1, false, 'none'],
])(
  'in state %i after %d s with %i providers, and if the user keeps waiting: %s, the panel is %s',
  (status, seconds, providers, isWating, panel) => {
    expect(panelFor(status, { seconds, providers, isWating })).toBe(panel);
  },
);

describe('calling a car', () => {
  const callTicked = () => call.call(EBusinessCarType.ORDINARY_EXPRESS);

  it("sends one request with the ticked offers in the sequence of the list, their highest price and the company's rule", async () => {
    await open();
    await callTicked();
    tick(0, 1);
    tick(0, 0);
    await Promise.all([callTicked(), callTicked()]);
    const sent = { agents: ['DIDI', 'CAOCAO'], estimatePrice: 31.5, ruleId: 'in town', limitedPrice: 80 };
    expect(cars.callCar.mock.calls).toMatchObject([[{ ...sent, appTime: new Date() }]]);
    expect([call.status, call.panel]).toEqual([Status.WAIT_TAKE, 'offers']);
    await seconds(3);
    expect([call.status, call.panel, call.counter.times]).toEqual([Status.WAIT_TAKE, 'offers', '00:03']);
  });

  it.each([
    ["the company's rule couldn't be loaded", () => getRule.mockRejectedValue(new Error()), '叫车失败，请重新操作', 0],
    ['the service refuses the order', () => cars.callCar.mockRejectedValue(new Refusal(-1, '不可用车')), '不可用车', 1],
  ])('creates no order if %s', async (_, fail, text, count) => {
    fail();
    await open();
    tick(0, 0);
    await callTicked();
    expect([told, cars.callCar.mock.calls.length, call.panel]).toEqual([[text], count, 'offers']);
  });

  it.each<[Status, RidePanel, string[]]>([
    [Status.WAIT_TAKE, 'offers', []],
    [Status.WAIT_DRIVER, 'driver', []],
    [Status.TIMEOUT, 'none', ['附近无司机接单']],
  ])('follows an order that starts in state %i without a payment', async (status, panel, texts) => {
    cars.callCar.mockResolvedValue(orderIn(status, { id: 'new', driver: { driverName: '王师傅' } }));
    await open();
    tick(0, 0);
    await callTicked();
    await seconds(1);
    expect([call.panel, call.driver.driverName, told]).toEqual([panel, '王师傅', texts]);
    expect(pay.cfPay).not.toHaveBeenCalled();

    call.leave();
    call.enter();
    serverSays(Status.DRIVERING, { id: 'new' });
    await seconds(3);
    expect([cars.getOrderDetail.mock.calls, call.status]).toEqual([[[{ id: 'new' }]], Status.DRIVERING]);
  });

  const funds = ['a', 'b'].map((id) => ({ id, type: 'CORP_FINANCE' }));
  const paid = { tradeStatus: 'WAIT_PAYEE_DELIVER' };
  it.each([
    [[...funds, { id: 'c', type: 'CREDIT_ACCOUNT' }], paid, 'c', undefined],
    [funds, paid, 'a', undefined],
    [[{ id: 'd', type: 'CORP_CFCOIN' }], paid, undefined, '企业暂未开通授信支付！'],
    [undefined, paid, undefined, '获取企业授信账户失败！'],
    [funds, new Error(), 'a', '订单支付失败！'],
    [funds, new Refusal(-1, '授信额度不足'), 'a', '授信额度不足'],
    [funds, { tradeStatus: 'TRADE_SUCCESS', tradeMsg: '未完成' }, 'a', '未完成'],
    [funds, { tradeStatus: 'PAY_REFUSED', tradeMsg: 'Insufficient credit' }, 'a', '订单支付失败！'],
  ])(
    'with the accounts %j and the result %j, pays with the account %s and shows %s',
    async (accounts, result, buyerId, text) => {
      pay.getTradeRecord.mockResolvedValue({ accounts });
      pay.cfPay.mockImplementation(async () => (result instanceof Error ? Promise.reject(result) : result));
      await open();
      tick(0, 0);
      await callTicked();
      await seconds(3);
      expect([pay.cfPay.mock.calls[0]?.[0].buyerId, told[0]]).toEqual([buyerId, text]);
      expect([call.status, call.panel]).toEqual([text ? Status.READY_CALL : Status.WAIT_TAKE, 'offers']);
    },
  );

  it("doesn't follow the order if the page was closed during the request", async () => {
    await open();
    tick(0, 0);
    const page = { isGone: false };
    const calling = new Work(page).run(callTicked);
    page.isGone = true;
    await calling;
    await seconds(9);
    expect(pay.cfPay).toHaveBeenCalled();
    expect([cars.getOrderDetail.mock.calls, call.counter.times]).toEqual([[], '']);
  });
});

describe('following an order', () => {
  it.each([
    [Status.CONFIRM, '01:40'],
    [Status.WAIT_TAKE, '01:40'],
    [Status.WAIT_DRIVER, '00:20'],
  ])('at once shows the right waiting time for an order that is opened in state %i', async (status, times) => {
    await open(orderIn(status, { createTime: ago(100), striveTime: ago(20) }));
    expect(call.counter.times).toBe(times);
  });

  it("if the phone's clock is slow, the waiting time starts at 0, and cancelling is free for three minutes at most", async () => {
    const striveTime = ago(-43);
    await open(orderIn(Status.WAIT_DRIVER, { striveTime }));
    const period = new FreePeriod();
    period.countDownTimer(striveTime);
    await seconds(1);
    expect([call.counter.times, period.freeTimeMS]).toEqual(['00:00', '03:00']);
    await seconds(44);
    expect([call.counter.times, period.freeTimeMS]).toEqual(['00:02', '02:58']);
    period.stop();
  });

  it('shows no waiting time before the time of a booked ride', async () => {
    const departAt = new Date(Date.now() + 600_000).toISOString();
    await open(orderIn(Status.WAIT_TAKE, { orderType: EOrderType.MAKE_TIME, createTime: ago(900), departAt }));
    await seconds(590);
    expect([call.comesAt, call.panel]).toEqual([departAt, 'offers']);
    await seconds(11);
    expect([call.comesAt, call.counter.times]).toEqual([undefined, '00:01']);
    await seconds(180);
    expect(call.panel).toBe('call more');
  });

  it('restarts the waiting time for the driver, draws the ride from the second reply on, and locates the passenger once', async () => {
    const driverLocations = [{ latitude: 1, longitude: 1 }];
    locateQuietly.mockResolvedValue({ status: 'complete', result: { position: { lat: 3, lng: 4 } } });
    await waitingFor(100);
    serverSays(Status.WAIT_DRIVER, { driverLocations, driver: { driverName: '王师傅' }, striveTime: ago(40) });
    await seconds(5);
    expect([call.counter.times, call.driver.driverName, call.driver.agent]).toEqual(['00:45', '王师傅', 'DIDI']);
    expect(car.setCarPosition).toHaveBeenCalledWith(driverLocations);

    serverSays(Status.DRIVERING, { driverLocations });
    await seconds(1);
    expect([car.drawRide, car.removePickupTrail].map(({ mock }) => mock.calls.length)).toEqual([0, 1]);
    await seconds(6);
    expect([car.drawRide, locateQuietly].map(({ mock }) => mock.calls.length)).toEqual([2, 1]);
    expect(cars.getOrderDetail).toHaveBeenLastCalledWith({ id: 'sample', passengerLatitude: 3, passengerLongitude: 4 });

    call.leave();
    await seconds(9);
    expect(car.drawRide).toHaveBeenCalledTimes(2);
    call.enter();
    await seconds(3);
    expect(car.drawRide).toHaveBeenCalledTimes(3);
  });
});

describe('after a long wait', () => {
  const chosen = () => [call.status, call.ride.creatOrderParam.agents, call.ride.creatOrderParam.estimatePrice];
  const allOffered = [Status.READY_CALL, ['DIDI', 'CAOCAO'], 31.5];

  it('suggests nothing until a reply says that the order with which the page was opened still has no driver', async () => {
    await waitingFor(400);
    await seconds(2);
    expect(call.panel).toBe('offers');
    await seconds(1);
    expect(call.panel).toBe('give up');
  });

  it('shows the offers again, with only the offers of the first type ticked', async () => {
    await waitingFor(200);
    tick(1, 0);
    await Promise.all([cancelling.callMore(), cancelling.callMore()]);
    serverSays(Status.PASSENGER_CANCEL);
    await seconds(3);
    expect(told).toEqual(['同时呼叫,将取消当前订单']);
    expect(chosen()).toEqual(allOffered);
    expect([call.panel, call.counter.times, taxiList()[1].children[0].isFlag]).toEqual(['offers', '', false]);
  });

  it('shows a button to load the offers again if they are missing', async () => {
    cars.getBusinessCarList.mockResolvedValueOnce({ businessCarList: [] });
    await waitingFor(200);
    expect(call.needsEstimates).toBe(false);
    await cancelling.callMore();
    expect([call.needsEstimates, call.estimates.state]).toEqual([true, 'failed']);
    await call.initTaxiList();
    expect(chosen()).toEqual(allOffered);
  });

  it.each([
    ['the user closes the question', undefined, []],
    ['the service refuses the cancellation', 'confirm', ['操作失败，请重新操作']],
  ])('nothing changes if %s, and the page still follows the order', async (_, role, toasts) => {
    cars.cancelOrder.mockResolvedValue({ status: 'SUCCESS' });
    choice = role;
    await waitingFor(200);
    await cancelling.callMore();
    await seconds(3);
    expect(call.panel).toBe('call more');
    serverSays(Status.TIMEOUT);
    await seconds(3);
    expect(told.slice(1)).toEqual([...toasts, '附近无司机接单']);
  });

  it('if the order ends during the question, shows the offers again, and the next call replaces the order', async () => {
    choice = new Promise(() => {});
    await waitingFor(200);
    void cancelling.callMore();
    serverSays(Status.TIMEOUT);
    await seconds(3);
    expect([told.length, ...chosen()]).toEqual([1, ...allOffered]);

    cars.callCar.mockResolvedValue(orderIn(Status.CONFIRM, { id: 'next' }));
    await call.call(EBusinessCarType.ORDINARY_EXPRESS);
    cars.getOrderDetail.mockClear();
    await seconds(3);
    expect(cars.getOrderDetail.mock.calls).toEqual([[{ id: 'next' }]]);
  });

  it.each([
    [
      0,
      { code: 200, payPrice: 0 },
      ['从国贸中心-北京南站,\n您是否确认取消订单？'],
      [[cancelSuccessPage, { payPrice: 0 }]],
    ],
    [0, {}, [expect.any(String), '订单取消失败'], []],
    [0, { status: 'FAIL', message: '司机已接单' }, [expect.any(String), '司机已接单'], []],
    [0, { code: 200, status: 'FAIL', message: 'Driver is near' }, [expect.any(String), '订单取消失败'], []],
    [5, { code: 200 }, ['现在取消会产生费用，无法免费取消'], []],
  ])('the user can cancel with a fee of %i and the reply %j', async (amount, reply, texts, opened) => {
    cars.getCancelRule.mockResolvedValue({ amount });
    cars.cancelOrder.mockResolvedValue(reply);
    await waitingFor(10);
    await cancelling.toCancelCall();
    expect([told, giveWayTo.mock.calls]).toEqual([texts, opened]);
  });

  it.each(['toCancelCall', 'callMore', 'cancelOrderHint'] as const)(
    "%s doesn't cancel an order that a driver has accepted since the latest reply, and shows the driver",
    async (way) => {
      cars.getCancelRule.mockResolvedValue({ amount: 0 });
      await waitingFor(200);
      serverSays(Status.WAIT_DRIVER);
      await cancelling[way]();
      expect([told.at(-1), call.panel]).toEqual(['司机已接单，订单未取消', 'driver']);
      expect([cars.cancelOrder.mock.calls, giveWayTo.mock.calls]).toEqual([[], []]);
    },
  );

  it.each([
    ['is refused', () => Promise.reject(new Refusal(503, ''))],
    ['gets no answer', () => new Promise<never>(() => {})],
  ])('if the request for the status %s, cancels only without a fee', async (_, answer) => {
    await waitingFor(200);
    cars.getOrderDetail.mockImplementation(answer);
    const cancelWith = async (rule: CancelRule) => {
      cars.getCancelRule.mockResolvedValue(rule);
      const done = cancelling.cancelOrderHint();
      await seconds(10);
      await done;
    };
    for (const rule of [{ amount: 5 }, {}]) {
      await cancelWith(rule);
      expect([told.at(-1), cars.cancelOrder.mock.calls]).toEqual(['取消可能产生费用，订单未取消', []]);
    }
    await cancelWith({ amount: 0 });
    expect(giveWayTo.mock.calls).toEqual([[cancelSuccessPage]]);
  });

  it("doesn't cancel if the page already shows the driver, but the status can't be loaded any more", async () => {
    cars.getCancelRule.mockResolvedValue({ amount: 0 });
    let agree!: (role: string) => void;
    choice = new Promise((resolve) => (agree = resolve));
    await waitingFor(200);
    const done = cancelling.callMore();
    serverSays(Status.WAIT_DRIVER);
    await seconds(3);
    expect(call.panel).toBe('driver');
    cars.getOrderDetail.mockRejectedValue(new Refusal(503, ''));
    agree('confirm');
    await done;
    expect([told.at(-1), cars.cancelOrder.mock.calls]).toEqual(['司机已接单，订单未取消', []]);
  });

  it("doesn't cancel after an alert has said that the request for the status was refused", async () => {
    cars.getCancelRule.mockResolvedValue({ amount: 0 });
    await waitingFor(200);
    cars.getOrderDetail.mockRejectedValue(new HttpErrorResponse({ status: 400, error: { code: 400 } }));
    await cancelling.cancelOrderHint();
    expect(cars.cancelOrder).not.toHaveBeenCalled();
  });

  it.each([
    ['Order is locked', '系统错误,请稍后重试'],
    ['订单处理中', '订单处理中'],
  ])(`doesn't cancel if the request for the fee is refused with "%s"`, async (reason, text) => {
    cars.getCancelRule.mockRejectedValue(new Refusal(-1, reason));
    await waitingFor(10);
    await cancelling.toCancelCall();
    expect([told, cars.cancelOrder.mock.calls]).toEqual([[text], []]);
  });
});
