/*
 * Drives the car service through its HTTP routes and follows rides from the order to payment,
 * cancellation or expiry. `create` places an order, `called` also pays it from the company's
 * credit, and `after` advances the clock and then reads the order again. The state of a ride
 * therefore depends on the sum of the seconds passed so far. Money is checked by comparing the
 * credit with its balance at the start.
 */
import { deepConvertObj } from '@shared/key-case';
import { sampleId } from './core/samples';
import { balanceOf } from './rules/pay/accounts';
import { spotOf } from './rules/rides/spots';
import { codeOf } from './world/cities';
import { metresBetween } from './maps/ways';
import { type Reply, testRoutes } from './testing/test-routes';

const { db, callRoute } = await testRoutes();

const credit = sampleId('moneyAccount', '云岭智能差旅授信');
/**
 * The first number is the credit's balance before any ride, in hundredths, so the result is 0 when
 * nothing was spent or all of it was refunded.
 */
const charged = () => (50_000_000 - balanceOf(db, credit)) / 100;
const from = { displayName: '天安门', latitude: 39.9087, longitude: 116.3975 };
const to = { displayName: '北京南站', latitude: 39.8652, longitude: 116.3786 };

/** Calls a route, by default of the car service. `sent` is used as the body, the path's parameters and the query. */
function ask(name: string, sent: object = {}, who?: string): Reply {
  // The keys are converted to camelCase before they are sent. The same object serves as body,
  // parameters and query, so a test needn't know where a route reads its values.
  const body = deepConvertObj.deepConvertObjectKeysToCamelCase(sent) as never;
  // Only a space without a slash behind it is replaced: "POST order/create" becomes "POST
  // /chengfan-tmc/car/order/create", while "POST /chengfan-pay/trade/pay" stays as it is.
  const route = name.replace(/ (?!\/)/, ' /chengfan-tmc/car/');
  return callRoute(route, { body, params: body, query: new URLSearchParams(body), who });
}

/**
 * `wish` is spread last, so a test can override each of the default values.
 */
const create = (wish: object = {}, who?: string) =>
  ask(
    'POST order/create',
    {
      from,
      to,
      carType: 'COMFORT',
      agents: ['YIDAO', 'DIDI'],
      passengers: [{ name: '林', phone: '13800000002' }],
      ...wish,
    },
    who,
  );
/**
 * Returns the reply to the creation, from before the payment. Its `orderStatus` is therefore still
 * that of an unpaid order.
 */
function called(wish?: object): Reply {
  const order = create(wish);
  ask('POST /chengfan-pay/trade/pay', { tradeId: order.tradeId, payMode: 'CREDIT_ACCOUNT', buyerId: credit });
  return order;
}
/**
 * The clock moves before the order is read. With 0 seconds this only reads the present state.
 */
const after = (seconds: number, { id }: Reply) => (db.clock.advance(seconds), ask('POST order/detail', { id }));
/**
 * Lists which of the two kinds of ride, under way or booked, the server reports for the user.
 */
const offered = () => ['running', 'book'].filter((which) => ask(`GET order/self/${which}`).hasRunningOrder);

it('a paid ride ends within a minute, and its fare is charged', () => {
  // The sent estimate is tiny, but more than 30 is charged below, so the server doesn't take the
  // price from the client.
  const order = called({ estimatePrice: 0.01 });
  const away = (place: typeof from, { driverLocations }: Reply) =>
    metresBetween(spotOf(place), spotOf(driverLocations.at(-1)));
  expect(order).toMatchObject({ orderStatus: -6, driver: {} });
  expect(charged()).toBeGreaterThan(30);
  expect([after(0, order).orderStatus, offered()]).toEqual([0, ['running']]);

  // The seconds add up over the test: the order is read at 0, 8, 14, 23, 44 and 56 seconds after
  // the payment.
  const taken = after(8, order);
  expect(taken).toMatchObject({
    orderStatus: 1,
    agents: ['DIDI', 'YIDAO'],
    driver: { driverName: expect.any(String) },
  });
  // The driver's last position must be closer to the start at 14 seconds than it was at 8.
  expect(away(from, after(6, order))).toBeLessThan(away(from, taken));
  expect(after(9, order).orderStatus).toBe(3);
  expect(() => ask('POST order/cancel', order)).toThrow(
    expect.objectContaining({ code: 501, msg: '司机已到达，不能取消订单' }),
  );
  // The final payment is possible only once the ride has ended, so it fails while the driver is
  // waiting.
  expect(ask('POST order/pay', order).status).toBe('FAIL');
  const underWay = after(21, order);
  // Being more than a kilometre from both ends shows that the car really moves along the way and
  // doesn't jump to the destination.
  expect([underWay.orderStatus, away(from, underWay) > 1000, away(to, underWay) > 1000]).toEqual([4, true, true]);

  const { orderStatus, price } = after(12, order);
  // The ride is over but still reported as running, because its fare hasn't been confirmed yet.
  expect([orderStatus, offered()]).toEqual([5, ['running']]);
  // The elements are evaluated from left to right, so the first payment succeeds and the repeated
  // one fails.
  expect([ask('POST order/pay', order).status, ask('POST order/pay', order).status]).toEqual(['SUCCESS', 'FAIL']);
  // The charge now equals the final price, which has taken the place of the amount paid in
  // advance.
  expect([charged(), offered()]).toEqual([price, []]);
  const appraise = () => ask('POST order/comment', { id: order.id, score: 4, comment: '好' }).status;
  expect([appraise(), appraise(), after(0, order).commont]).toEqual(['SUCCESS', 'FAIL', { score: 4, comment: '好' }]);
});

it.each([
  [2, 0],
  [3, 10],
  [10, 20],
])('cancelling %i minutes after a driver has accepted costs %i percent', (minutes, proportion) => {
  const order = called();
  // Sets the accepted state and moves the time of acceptance into the past, so the fee can be
  // tested without waiting for it.
  ask('POST /_control/ride', { status: 1, striveTime: Date.now() - minutes * 60_000 });
  // The state set by hand stays, although an ordinary ride would have ended after 100 seconds.
  expect(after(100, order).orderStatus).toBe(1);
  const terms = ask('GET order/:id/cancel/confirm', order);
  // The fee is a share of the estimate: with an estimate of 40 and 10 percent it is 4. Rounding
  // may make it differ slightly.
  expect(terms).toEqual({ proportion, amount: expect.closeTo((order.estimatePrice * proportion) / 100) });
  expect(ask('POST order/cancel', order)).toEqual({ code: 200, status: 'SUCCESS', payPrice: terms.amount });
  // All but the fee has been returned, and the cancelled ride doesn't start moving again later.
  expect([charged(), after(100, order).orderStatus]).toEqual([terms.amount, -2]);
});

it('a booked ride waits for its time, an unpaid one expires, and one without a driver is refunded', () => {
  const unpaid = create();
  // An unpaid order lives for 300 seconds: it is still open after 299 and expired one second
  // later. It isn't offered as a running ride in the meantime.
  expect([offered(), after(299, unpaid).orderStatus, after(1, unpaid).orderStatus]).toEqual([[], -6, -4]);
  const vain = called({ agents: ['YIDAO'] });
  // The search for a driver ends after 360 seconds, and the next check shows that the whole amount
  // was returned.
  expect([after(359, vain), after(1, vain)].map(({ orderStatus }) => orderStatus)).toEqual([0, -1]);
  expect(charged()).toBe(0);

  const booked = called({ orderType: 1, departAt: new Date(Date.now() + 3_600_000).toISOString() });
  // 3500 seconds are 100 short of the departure, so the ride is still listed as booked.
  expect([after(3500, booked).orderStatus, offered()]).toEqual([0, ['book']]);
  // One second after the departure time the driver is already waiting.
  expect([after(101, booked).orderStatus, offered()]).toEqual([3, ['running']]);
});

it("a new order cancels the passenger's unpaid ride, so that only one car comes, but a refused order cancels nothing", () => {
  const pay = ({ tradeId }: Reply) =>
    ask('POST /chengfan-pay/trade/pay', { tradeId, payMode: 'CREDIT_ACCOUNT', buyerId: credit }).tradeStatus;
  // The order of creation matters: the ride for a guest exists before both others and still isn't
  // cancelled by them.
  const [forGuest, first] = [create({ isInsteadCall: true }), create()];
  const second = create();
  const airport = { displayName: '首都国际机场', latitude: 40.0799, longitude: 116.6031 };
  // This order exceeds the limit. It is attempted while `second` is unpaid, which must stay
  // payable afterwards.
  expect(() => create({ to: airport, carType: 'DELUXE', agents: ['SHENZHOU'] })).toThrow('用车限额200元');
  // The first ride was cancelled by the second, so it is refused both times. The second is
  // accepted once and refused when paid again.
  expect([first, second, first, second, forGuest].map(pay)).toEqual([
    'PAY_REFUSED',
    'WAIT_PAYEE_DELIVER',
    'PAY_REFUSED',
    'PAY_REFUSED',
    'WAIT_PAYEE_DELIVER',
  ]);
  expect([first, second].map((order) => after(0, order).orderStatus)).toEqual([-2, 0]);
  expect(charged()).toBeCloseTo(second.estimatePrice + forGuest.estimatePrice);
});

// Each attempt is a function, so its requests run inside the test and not while the table is
// built. In the case of the second ride, `called()` returns an object, so `create()` always
// follows it.
it.each([
  ['an order without a valid policy', () => create({}, '周明轩'), '用车制度'],
  ['a provider without this type of car', () => create({ agents: ['DIDI', 'CAOCAO'], carType: 'BUSINESS' }), 'agents'],
  ['a place without a position', () => create({ to: {} }), 'location'],
  ['another city', () => create({ to: { ...to, latitude: 31 } }), '相距过远'],
  ['a time in the past', () => create({ orderType: 1, departAt: '2020-01-01T10:00:00+08:00' }), '预约时间'],
  ['a second ride', () => called() && create(), '未完成'],
  ["somebody else's ride", () => ask('POST order/detail', create(), '沈知远'), '禁止访问'],
])('%s is refused', (_, attempt, reason) => {
  expect(attempt).toThrow(reason);
});

it('the list contains rides that the user has ordered or taken part in, page by page', () => {
  // Pages count from 1 and hold ten rides, so the 23 rides fill two pages and leave three for the
  // third.
  const list = (filter: number, index = 1) => ask('POST order/self', { index, size: 10, desc: true, filter });
  expect([0, 1, 2].map((filter) => list(filter).amount)).toEqual([23, 21, 21]);
  const times = [1, 2, 3].flatMap((index) => list(0, index).carOrderVmlist).map(({ createTime }) => +createTime);
  // Removing duplicates and sorting from the newest must change nothing. This shows that no ride
  // appears on two pages and that the order continues across them.
  expect([...new Set(times)].sort((a, b) => b - a)).toEqual(times);
  expect(times).toHaveLength(23);
  expect(offered()).toEqual([]);
});

it('the city of a position is found, and searches find places only in the given city', () => {
  expect(ask('GET cities/location/:lat/:lng', { lat: 30.25, lng: 120.15 }).name).toBe('杭州');
  // A position far from the known cities gives an error and not the nearest city.
  expect(() => ask('GET cities/location/:lat/:lng', { lat: 48, lng: 11 })).toThrow();
  const found = ask('GET cities/search/:cityId/:keyword', { cityId: codeOf('上海'), keyword: '机场' });
  expect(found.map(({ displayName }: Reply) => displayName)).toEqual(['浦东国际机场']);
});

it("the car service's login needs the app's password", () => {
  const login = (pwd: string) => ask('POST /api/v1/auth/login', { account: '13800000002', pwd });
  expect(login('abc123')).toMatchObject({ token: { tokenId: expect.any(String) }, staff: { name: '林晓舟' } });
  expect(() => login('wrong')).toThrow();
});
