/*
 * Checks orders, trips and trades by booking sample offers, paying for them and moving the
 * simulated clock `db.clock` on, then reading the outcome through routes or straight from the
 * tables. The helpers build on each other: `book` gives an unpaid order with its trade, `pay`
 * settles a trade, and `bought` does both and waits for the supplier. Trip tests add `approved`,
 * which takes a request through to a passed plan. Work that is due later happens when the clock is
 * advanced, so the place of an `advance` call decides which state a test sees. The last block
 * reads the sample orders through a test server instead.
 */
import { EModifyStatus } from '@api/model/enums';
import { EAuditStatus } from '@models/trip/invoice.enums';
import { type TripDestination, type TripQuery } from '@models/trip/trip-query';
import { EBudgetInfoType, EOrderStatus, EPlanStatus, ETripDetailStatus, ETripType } from '@models/trip/trip.enums';
import { date } from '@shared/dates';
import { deepConvertObj } from '@shared/key-case';
import { chinaTime, sampleId } from './core/samples';
import staffMethods from './methods/staff/trips';
import { coinAccountOf, coinRecords } from './rules/coins';
import { changeOrder } from './rules/orders/book';
import { placeBooking, placeChange } from './rules/orders/booking';
import { balanceOf } from './rules/pay/accounts';
import { paidByAlipay } from './rules/pay/trades';
import { createRequest } from './rules/trips/application';
import { completePlan } from './rules/trips/completion';
import { submitInvoices } from './rules/trips/expenses';
import { cancelPlan, passRequest, submitRequest } from './rules/trips/steps';
import { sampleFlight, sampleStay, sampleTrain } from './samples/orders/offers';
import { hemu, yunling } from './samples/people';
import { coinChanges } from './tables/coins';
import { noticeAccounts, notices } from './tables/notices';
import { type Booking, type Offer, orders } from './tables/orders';
import { staffs } from './tables/staffs';
import { travelPolicies } from './tables/travel-policies';
import { type TripDetail, tripDetails, tripPlans } from './tables/trips/plans';
import { codeOf } from './world/cities';
import { searchPlaces } from './world/places';
import { type Reply, testRoutes } from './testing/test-routes';
import { requestsOf, testServer } from './testing/test-server';

const { db, contextOf, callRoute } = await testRoutes();

const staffId = (name: string) => sampleId('staff', yunling, name);
/**
 * `pay` uses this account unless told otherwise, and `charged` measures how far its balance has
 * dropped.
 */
const credit = sampleId('moneyAccount', '云岭智能差旅授信');
const route = { from: codeOf('杭州'), to: codeOf('北京'), time: chinaTime(5, 9) };
const flight = sampleFlight(route, 1, 1080);
const train = sampleTrain(route, 1, 540.5);
const stay = sampleStay(route.to, route.time, 2, 1, 900);

/** Calls a route of a service: `ask('GET tmc/flight/order/detail/:no', number)`. */
const ask = (name: string, sent?: string | object, who?: string) =>
  callRoute(name.replace(' ', ' /chengfan-'), { params: { no: sent as string }, body: sent, who });

/**
 * Books directly through the rules, not through a route, and with the same booker each time;
 * `names` only changes who travels. `more` is spread last, so it can add a `tripDetailId` or
 * replace any of the defaults.
 */
const book = (offer: Offer, more: Partial<Booking> = {}, names = ['林晓舟']) =>
  placeBooking(contextOf('林晓舟'), {
    ...offer,
    travellers: names.map((name) => ({ id: staffId(name), name, phone: '13800000002' })),
    contact: { name: '林晓舟', phone: '13800000002' },
    ...more,
  });
/**
 * A refused payment doesn't throw: the reply carries the reason in `tradeMsg`, so tests have to
 * look at the reply.
 */
const pay = (tradeId: string, payMode = 'CREDIT_ACCOUNT', buyerId = credit) =>
  ask('POST pay/trade/pay', { tradeId, payMode, buyerId });
/**
 * The clock counts in seconds. Five of them are enough for the supplier to answer a paid order, so
 * the order that comes back normally has its ticket or room already.
 */
function bought(...args: Parameters<typeof book>): string {
  const { orderNo, tradeId } = book(...args);
  pay(tradeId);
  db.clock.advance(5);
  return orderNo;
}
const detail = (no: string) => ask('GET tmc/flight/order/detail/:no', no);
/**
 * The newest step comes first: `[8, 3]` means that an order in state 3 has been followed by a step
 * in state 8.
 */
const history = (kind: string, no: string) =>
  ask(`GET tmc/${kind}/order/history/:no`, no).map(({ orderStatus }: Reply) => orderStatus);
/**
 * Balances are kept in hundredths: a payment of 2160 takes the account from 50_000_000 to
 * 49_784_000, which gives 2160 here. The expected totals hold only if a test starts with the full
 * balance.
 */
const charged = () => (50_000_000 - balanceOf(db, credit)) / 100;
/**
 * Hotels take the order number in the path, flights and trains take it in the body. `who` sends
 * the request as another person.
 */
const refund = (kind: string, orderNo: string, who?: string) =>
  kind === 'hotel'
    ? ask('POST tmc/hotel/order/cancel/:no', orderNo, who)
    : ask(`POST tmc/${kind}/order/return`, { orderNo }, who);

/** The app shows the message of errors with the code 501 to the user. */
const told = (reason: string) => expect.objectContaining({ code: 501, msg: expect.stringContaining(reason) });

describe('an order', () => {
  it('waits for payment, charges for all travellers, and gets a ticket for each', () => {
    const { orderNo, tradeId } = book(flight, {}, ['林晓舟', '张伟']);
    // A function, because the card has to be read again after each step.
    const card = () => ask('POST tmc/flight/order/list', { sort: 'desc', selectTerms: 'reserve' }).list[0];
    expect(card().flightOrderDetailVm).toMatchObject({
      ...{ orderId: orderNo, orderStatus: 10, orderPayStatus: 15, passengerName: '林晓舟,张伟', payPrice: 2160 },
      tradeEndTime: expect.any(Date),
    });
    expect(ask('POST pay/trade/getTradeRecord', { tradeId }).amount).toBe(108_000);

    expect(pay(tradeId)).toEqual({ tradeStatus: 'WAIT_PAYEE_DELIVER' });
    expect(card().flightOrderDetailVm).toMatchObject({ orderStatus: 2, orderPayStatus: 16, tradeEndTime: null });
    // Paying twice is answered with a refusal, and the total below stays at 2 × 1080 = 2160.
    expect(pay(tradeId)).toEqual({ tradeStatus: 'PAY_REFUSED', tradeMsg: '该订单已支付，请勿重复支付' });
    expect(charged()).toBe(2160);

    // Hides the imported `notices` table inside this test. The count is taken after the payment,
    // so the two that are added come from the ticketing of the two travellers.
    const notices = () => db.table(noticeAccounts).count({ accountId: staffId('林晓舟') });
    const before = notices();
    db.clock.advance(400);
    const tickets = card().orderDetailVms;
    expect(tickets.map(({ orderStatus }: Reply) => orderStatus)).toEqual([3, 3]);
    expect(tickets[0].ticketNo).not.toBe(tickets[1].ticketNo);
    expect(notices()).toBe(before + 2);
  });

  it("is cancelled if it isn't paid within five minutes", () => {
    const { orderNo, tradeId } = book(flight);
    // Tests both sides of the limit: after 299 seconds the order still waits, and the 300th second
    // closes it together with its trade.
    db.clock.advance(299);
    expect(detail(orderNo).orderStatus).toBe(10);
    db.clock.advance(1);
    expect(detail(orderNo)).toMatchObject({ orderStatus: 4, tradeStatus: 'TRADE_CLOSED' });
    expect(pay(tradeId).tradeMsg).toBe('订单已关闭，请重新下单');
    expect(charged()).toBe(0);
  });

  // The columns are the kind, the offer, the history while the refund runs, the history once it is
  // done, and the fee that stays charged. For the train 27 of 540.5 is kept, for the hotel
  // nothing.
  it.each([
    ['flight', flight, [8, 3], [25, 3], 100],
    ['train', train, [8, 3], [25, 3], 27],
    ['hotel', stay, [13, 12], [27, 12], 0],
  ])('for a %s is refunded once, minus the fee', (kind, offer, running, done, fee) => {
    const orderNo = bought(offer);
    // This person neither booked nor travels, so the refusal must come before anything changes;
    // the next call still works.
    expect(() => refund(kind, orderNo, '张伟')).toThrow('禁止访问');
    refund(kind, orderNo);
    expect(history(kind, orderNo)).toEqual(running);
    // A second attempt is refused both while the first refund runs and after it has succeeded,
    // each time with its own reason. Otherwise the money could come back twice.
    expect(() => refund(kind, orderNo)).toThrow(told('中，不能退订'));
    db.clock.advance(5);
    expect(history(kind, orderNo)).toEqual(done);
    expect(() => refund(kind, orderNo)).toThrow(told('成功，不能退订'));
    expect(charged()).toBe(fee);
  });

  // With two travellers, the order number stands for the ticket of the first one. Refunding it
  // leaves the other ticket in state 3, which the two cards at the end confirm.
  it('shows its refund under the old number, announces it until it is read, and stays in the history', () => {
    const orderNo = bought(flight, {}, ['林晓舟', '张伟']);
    refund('flight', orderNo);
    db.clock.advance(5);
    const refunded = detail(orderNo);
    // 1080 minus the fee of 100 gives the 980 that is paid back. `call` asks the app to announce
    // the result.
    expect(refunded).toMatchObject({ orderType: 'return', payPrice: 980, call: true, result: 'success' });
    ask('GET tmc/flight/order/isRead/:no', refunded.orderId);
    expect(detail(orderNo).call).toBe(false);
    // The old number now leads to the refund, so the original ticket can only be reached by the id
    // that its history entry carries.
    expect(detail(ask('GET tmc/flight/order/history/:no', orderNo)[1].orderId).orderStatus).toBe(3);

    const cards = ask('POST tmc/flight/order/list', { sort: 'bookTime', pageSize: 2 }).list;
    expect(cards.map(({ flightOrderDetailVm: each }: Reply) => `${each.passengerName} ${each.orderStatus}`)).toEqual([
      '林晓舟 25',
      '张伟 3',
    ]);
  });

  // The request itself is accepted here and fails later: the failure becomes a new step on top of
  // the history, the original state stays below it, and the full 1080 remains charged.
  it.each([
    ['flight', sampleFlight({ ...route, time: chinaTime(-1) }, 1, 1080), [23, 3]],
    ['hotel', sampleStay(route.to, chinaTime(-2), 1, 1, 1080), [26, 12]],
  ])("for a %s that has begun can't be refunded and stays unchanged", (kind, offer, states) => {
    const orderNo = bought(offer);
    refund(kind, orderNo);
    db.clock.advance(5);
    expect([history(kind, orderNo), charged()]).toEqual([states, 1080]);
  });

  it('can be changed for a fee and the price difference, and a later refund returns the difference', () => {
    const old = bought(flight);
    // Kept as a function so that the same change can be tried again at each stage. The original
    // order is read anew each time, because the refusal depends on its current state.
    const change = () => placeChange(db, db.table(orders).need(old), sampleFlight(route, 2, 1280));
    const { orderNo, tradeId } = change();
    // While a change waits for its payment, the old ticket can neither be changed again nor
    // refunded.
    for (const step of [change, () => refund('flight', old)]) expect(step).toThrow(told('改签待支付'));
    pay(tradeId);
    expect(change).toThrow(told('改签中'));
    // The change costs the fee of 100 plus the difference 1280 − 1080 = 200, so 1080 + 300 = 1380
    // is charged in all. The money is taken before the supplier has confirmed.
    expect([history('flight', old), charged()]).toEqual([[6, 3], 1380]);
    db.clock.advance(5);
    expect(history('flight', old)).toEqual([24, 7]);
    expect(change).toThrow(told('已改签，不能改签'));

    const newest = () => {
      const { list } = ask('POST tmc/flight/order/list', { sort: 'bookTime', pageSize: 1 });
      return list[0].flightOrderDetailVm;
    };
    const steps = () => ask('GET tmc/flight/order/history/:no', old).map(({ payPrice }: Reply) => payPrice);
    // The list and the details show the total of ticket and change, 1380, whereas the history
    // shows what each step cost: 300 for the change and 1080 for the ticket.
    expect([newest().payPrice, detail(orderNo).payPrice, steps()]).toEqual([1380, 1380, [300, 1080]]);

    refund('flight', orderNo);
    db.clock.advance(5);
    // The change fee of 100 is not returned, and the refund keeps another 120. Of the 1380 paid,
    // 1160 comes back, and both parts together appear as the `poundage` of 220.
    expect(charged()).toBe(100 + 120);
    expect([newest(), steps()]).toMatchObject([{ payPrice: 1160, poundage: 220 }, [1160, 300, 1080]]);
  });

  it("can't be changed after departure", () => {
    const missed = bought(sampleFlight({ ...route, time: chinaTime(-1) }, 1, 1080));
    // Unlike a late refund, a late change is refused at once with an exception, so no order or
    // trade is created for it.
    expect(() => placeChange(db, db.table(orders).need(missed), flight)).toThrow(told('已过出发时间'));
  });

  it('costs nothing if the supplier refuses the order or its change', () => {
    const { orderNo: failed, tradeId } = book(flight);
    // The refusal has to be arranged before the payment, because the supplier answers soon after
    // it.
    changeOrder(db, failed, { willBeRefused: true });
    pay(tradeId);
    // Here the flag is set only after `bought` has delivered the ticket, so it affects the change
    // and not the purchase.
    const ticket = changeOrder(db, bought(flight), { willBeRefused: true });
    pay(placeChange(db, ticket, sampleFlight(route, 2, 900)).tradeId);
    db.clock.advance(5);
    // Only the 1080 for the second order's ticket stays charged. The refused order and the refused
    // change are both paid back, and the ticket keeps its state 3 below the failed change.
    expect([history('flight', failed), history('flight', ticket.id), charged()]).toEqual([[21], [22, 3], 1080]);
    expect(detail(ticket.id)).toMatchObject({ call: true, result: 'fail', changeOrReturnTrip: { flightNo: 'CZ1702' } });
  });

  // The fare rises from 1000 to 1050 after the payment, so confirming costs 1080 + 50 = 1130 for
  // each of two travellers. Cancelling brings everything back.
  it.each([
    ['confirm', 3, 2 * 1130],
    ['cancel', 4, 0],
  ])('with a changed fare accepts the answer "%s" once', (answer, status, cost) => {
    const orderNo = bought({ ...flight, newFare: 1050 }, {}, ['林晓舟', '张伟']);
    expect(detail(orderNo)).toMatchObject({ orderStatus: 0, oldTicketPrice: 1000, ticketPrice: 1050 });
    const send = () => ask(`POST tmc/flight/order/${answer}`, { orderNo });
    expect(send()).toEqual({ status: 'SUCCESS' });
    // The first answer settles the question for both tickets. A second one must fail, or the extra
    // fare could be charged again.
    expect(send).toThrow();
    db.clock.advance(5);
    expect([detail(orderNo).orderStatus, charged()]).toEqual([status, cost]);
  });

  // The traveller didn't book the order but may see it. An outsider gets an error for the order
  // and for its trade, while asking for the booker's list gives an empty list instead of an error.
  it("is hidden from people who aren't involved, and so is its payment", () => {
    const { orderNo, tradeId } = book(flight, {}, ['张伟']);
    expect(ask('GET tmc/flight/order/detail/:no', orderNo, '张伟').orderId).toBe(orderNo);
    expect(() => ask('GET tmc/flight/order/detail/:no', orderNo, '杨帆')).toThrow('禁止访问');
    expect(() => ask('POST pay/trade/getTradeRecord', { tradeId }, '杨帆')).toThrow('禁止访问');
    expect(ask('POST tmc/flight/order/list', { staffId: staffId('林晓舟') }, '杨帆').list).toEqual([]);
  });
});

/** The titles of a person's notifications, the oldest first. */
const newsFor = (name: string) =>
  db
    .table(noticeAccounts)
    .find({ where: { accountId: staffId(name) } })
    .map(({ noticeId }) => db.table(notices).need(noticeId).title);

describe('a trip', () => {
  // One test below sets the system time. Restoring it in a hook also works when that test fails
  // halfway, so later tests don't run in 2031.
  afterEach(() => vi.useRealTimers());

  // Picks a sample plan on which nothing is booked yet: no modification is under way, and no item
  // has a `reserveStatus` other than -3. The samples must contain such a plan, since the `!` hides
  // a missing one until `plan.id` is read. `item` and `plan` are functions so that tests see the
  // state after each step.
  function openTrip() {
    const plan = db
      .table(tripPlans)
      .find({
        where: { belongTo: staffId('林晓舟'), status: EPlanStatus.WAIT_RESERVE, modifyStatus: EModifyStatus.NORMAL },
      })
      .find(({ id }) => !db.table(tripDetails).count({ tripPlanId: id, reserveStatus: { $ne: -3 } }))!;
    const items = db.table(tripDetails).find({ where: { tripPlanId: plan.id, type: { $ne: 3 } } });
    return {
      ids: items.map(({ id }) => id),
      item: () => db.table(tripDetails).need(items[0].id),
      plan: () => db.table(tripPlans).need(plan.id),
    };
  }

  it("shows the state and cost of its items' orders", () => {
    const { ids, item, plan } = openTrip();
    book(flight, { tripDetailId: ids[0] });
    expect(item()).toMatchObject({ reserveStatus: EOrderStatus.WAIT_PAYMENT, expenditure: 0 });
    db.clock.advance(300);
    // The unpaid order has run out after 300 seconds, so the item is free again and the plan no
    // longer lists the order.
    expect([item().reserveStatus, plan().orderNoes]).toEqual([EOrderStatus.WAIT_SUBMIT, []]);

    // The same flight is booked for each item, whatever its type. The plan becomes `RESERVED` only
    // because none of the items is left without a booking.
    const numbers = ids.map((tripDetailId) => bought(flight, { tripDetailId }));
    expect(item()).toMatchObject({ orderNo: numbers[0], reserveStatus: EOrderStatus.SUCCESS, expenditure: 1080 });
    expect(plan()).toMatchObject({ status: EPlanStatus.RESERVED, orderNoes: numbers, expenditure: 1080 * ids.length });

    refund('flight', numbers[0]);
    expect(item().reserveStatus).toBe(EOrderStatus.WAIT_REFUND);
    db.clock.advance(5);
    // The refund fee of 100 remains as the item's cost, although the item has to be booked again.
    // One such item is enough to take the whole plan back to `WAIT_RESERVE`.
    expect(item()).toMatchObject({ status: ETripDetailStatus.WAIT_RESERVE, expenditure: 100 });
    expect(plan().status).toBe(EPlanStatus.WAIT_RESERVE);
  });

  it('lists a flight after its payment', () => {
    const { ids, plan } = openTrip();
    const listed = () => callRoute('GET /chengfan-tmc/order/trip/:id', { params: { id: plan().id } }).flightOrders;
    const { tradeId } = book(flight, { tripDetailId: ids[0] });
    // The clock isn't advanced in this test, so the payment alone puts the flight on the list,
    // before any ticket is issued.
    expect(listed()).toEqual([]);
    pay(tradeId);
    expect(listed()).toMatchObject([{ flightNo: flight.flight!.flightNo }]);
  });

  it('that is cancelled cancels its orders and accepts no new ones', () => {
    const { ids, item, plan } = openTrip();
    const issued = bought(flight, { tripDetailId: ids[0] });
    // One order has its ticket and one is unpaid, because cancelling the plan treats them
    // differently: the first is refunded, the second only has its trade closed.
    const unpaid = book(flight, { tripDetailId: ids[0] });
    cancelPlan(db, plan().id);
    db.clock.advance(5);
    expect([detail(issued).orderStatus, detail(unpaid.orderNo).tradeStatus]).toEqual([25, 'TRADE_CLOSED']);
    expect([item().reserveStatus, plan().status]).toEqual([EOrderStatus.CANCEL, EPlanStatus.CANCEL]);
    expect(() => book(flight, { tripDetailId: ids[0] })).toThrow(told('该行程已撤销'));
  });

  it('that is cancelled tells bookers and travellers which orders are refunded and which stay valid', () => {
    const { ids, plan } = openTrip();
    const past = sampleStay(route.to, chinaTime(-3), 2, 1, 900);
    const before = ['林晓舟', '张伟'].map((name) => newsFor(name).length);
    // Three kinds of order: a flight that can be refunded, a future stay that allows no return,
    // and a stay in the past that allows none either.
    for (const offer of [flight, { ...stay, allowsReturn: false }, { ...past, allowsReturn: false }]) {
      bought(offer, { tripDetailId: ids[0] }, ['张伟']);
    }
    cancelPlan(db, plan().id);
    db.clock.advance(5);
    // Three successful bookings, then the results of the cancellation. The two stays without
    // return lead to a single notice that an order stays valid, and the flight to one about its
    // refund. Booker and traveller must get the same titles in the same order.
    const news = ['出票成功', '预订成功', '预订成功', '订单不能退订，仍然有效', '退票成功'];
    expect(['林晓舟', '张伟'].map((name, at) => newsFor(name).slice(before[at]))).toEqual([news, news]);
  });

  const { SUCCESS, WAIT_SUBMIT, ENDORSEMENT_SUCCESS } = EOrderStatus;
  const later = (time: unknown) =>
    date(time as string)
      .add(3, 'day')
      .toDate();

  // Takes a request through all steps to a passed plan. With a `modifiedId` in the query, passing
  // it also replaces the older plan and moves its orders and costs over.
  function approved(query: TripQuery) {
    const { id } = createRequest(db, contextOf().staff, query);
    submitRequest(db, id);
    passRequest(db, id);
    return {
      id,
      read: () => db.table(tripPlans).need(id),
      wayOut: () => db.table(tripDetails).first({ tripPlanId: id, type: ETripType.OUT_TRIP })!,
    };
  }

  // Reuses the query of a sample trip but keeps one destination, and sets both ends to those of
  // `route`. That way the sample flights fit the outward journey, and a test can make them unfit
  // by altering `stay`.
  function toBeijing() {
    const { query } = openTrip().plan();
    const stay = { ...query.destinationPlacesInfo[0], destinationPlace: route.to };
    return {
      stay,
      application: { ...query, originPlace: route.from, isRoundTrip: true, destinationPlacesInfo: [stay] },
    };
  }

  // The third column is the item's state right after the modification, the fourth its state once
  // the ticket has been changed to another flight on the old route. That change settles a trip
  // with moved days, but a ticket to the old city can't serve a trip to a new one.
  it.each<[string, (stay: TripDestination) => object, EOrderStatus, EOrderStatus]>([
    ['only in its reason', () => ({ reason: '客户改期' }), SUCCESS, ENDORSEMENT_SUCCESS],
    [
      'to other days',
      ({ latestArrivalDateTime: from, earliestGoBackDateTime: to }) => ({
        latestArrivalDateTime: later(from),
        earliestGoBackDateTime: later(to),
      }),
      WAIT_SUBMIT,
      ENDORSEMENT_SUCCESS,
    ],
    ['to another city', () => ({ destinationPlace: codeOf('昆明') }), WAIT_SUBMIT, WAIT_SUBMIT],
  ])('that is modified %s keeps its orders and costs', (_, changesOf, reserveStatus, onceChanged) => {
    const { application, stay } = toBeijing();
    const old = approved(application);
    const orderNo = bought(flight, { tripDetailId: old.wayOut().id });
    const changed = { ...stay, ...changesOf(stay) };
    const { id, read } = approved({ ...application, destinationPlacesInfo: [changed], modifiedId: old.id });

    const costs = { expenditure: 1080, orderNoes: [orderNo] };
    // Order and cost must move, not be copied: the old plan ends up with 0 and no orders.
    expect([old.read(), read()]).toMatchObject([{ expenditure: 0, orderNoes: [] }, costs]);
    // Searches by cost and checks the type afterwards, which proves that the money went to the
    // outward journey and not to another item.
    const item = () => db.table(tripDetails).first({ tripPlanId: id, expenditure: { $gt: 0 } });
    expect(item()).toMatchObject({ type: ETripType.OUT_TRIP, reserveStatus, expenditure: 1080 });
    expect(callRoute('GET /chengfan-tmc/order/trip/:id', { params: { id } }).flightOrders).toHaveLength(1);

    const { tradeId } = placeChange(db, db.table(orders).need(orderNo), sampleFlight(route, 2, 1080));
    pay(tradeId);
    db.clock.advance(5);
    // The new flight has the same price, so only the change fee is added: 1080 + 100 = 1180.
    expect(item()).toMatchObject({ reserveStatus: onceChanged, expenditure: 1180 });
  });

  // The room is booked from day 5 for three nights, so it covers the nights of days 5, 6 and 7. A
  // trip from day 5 to 7 or from 6 to 8 lies within them, but one from 6 to 9 also needs the night
  // of day 8. The cost of 2700 moves along in each case.
  it.each([
    ['fewer nights than its room', '北京', 5, 7, SUCCESS],
    ['fewer nights than its room, in New York', '纽约', 6, 8, SUCCESS],
    ['a night without its room', '北京', 6, 9, WAIT_SUBMIT],
  ])('that is modified to %s shows whether a room is still needed', (_, city, from, to, reserveStatus) => {
    // Without this, the travel policy might not permit the New York case.
    db.table(travelPolicies).update(contextOf().staff.travelPolicyId!, { isOpenAbroad: true });
    const [{ id: destinationPlace }] = searchPlaces(city);
    const { application, stay } = toBeijing();
    const between = (first: number, last: number) => {
      // 22:00 in China is still the morning of the same date in New York, so both cities count the
      // same days.
      const times = { latestArrivalDateTime: chinaTime(first, 22), earliestGoBackDateTime: chinaTime(last, 22) };
      return { ...application, destinationPlacesInfo: [{ ...stay, destinationPlace, ...times }] };
    };
    const stayOf = (tripPlanId: string) => db.table(tripDetails).first({ tripPlanId, type: ETripType.HOTEL })!;
    const old = approved(between(5, 8));
    bought(sampleStay(destinationPlace, chinaTime(5), 3, 1, 2700), { tripDetailId: stayOf(old.id).id });
    const { id } = approved({ ...between(from, to), modifiedId: old.id });
    expect(stayOf(id)).toMatchObject({ reserveStatus, expenditure: 2700 });
  });

  it("with a waiting modification accepts no orders and isn't offered for booking", () => {
    const { application } = toBeijing();
    const trip = approved(application);
    const hotels = { budgetInfoType: EBudgetInfoType.HOTEL } as never;
    const offered = () => staffMethods['getValidTripDetails'](contextOf(), contextOf().staff, hotels) as TripDetail[];
    const isOffered = () => offered().some(({ tripPlanId }) => tripPlanId === trip.id);
    expect(isOffered()).toBe(true);
    // The modification is submitted but not passed. That alone must block the old trip, or orders
    // could be added to a plan that is about to be replaced.
    submitRequest(db, createRequest(db, contextOf().staff, { ...application, modifiedId: trip.id }).id);
    expect(isOffered()).toBe(false);
    expect(() => book(flight, { tripDetailId: trip.wayOut().id })).toThrow(told('正在审批'));
  });

  // Priced far below the usual 1080, so that a completed trip saves money and earns the reward
  // that `rewards` counts.
  const cheap = sampleFlight(route, 1, 100);
  const rewards = () => db.table(coinChanges).count({ remark: '差旅节省奖励' });
  const finish = (trip: string) => completePlan(db, db.table(tripPlans).update(trip, { backAt: new Date() }));

  // The trip spends days 3 to 5 in the first city and 5 to 7 in the last. Running it with two
  // offsets shows that days end by the clock of the place visited and not by that of the server.
  it.each([
    ['北京', '+08:00'],
    ['纽约', '-05:00'],
  ])('is offered for booking until the end of its last day in %s, and what is over comes last', (city, offset) => {
    const { staff } = contextOf();
    db.table(travelPolicies).update(staff.travelPolicyId!, { isOpenAbroad: true });
    const [{ id: last }] = searchPlaces(city);
    // The offset is fixed, which is right for New York here because the dates used end on 8 March,
    // before daylight saving time starts there.
    const at = (time: string) => new Date(`2031-03-${time}:00${offset}`);
    const { application, stay } = toBeijing();
    const between = (destinationPlace: string, from: number, to: number) => {
      const times = { latestArrivalDateTime: at(`0${from}T18:00`), earliestGoBackDateTime: at(`0${to}T09:00`) };
      return { ...stay, destinationPlace, ...times };
    };
    const first = codeOf('上海');
    approved({ ...application, destinationPlacesInfo: [between(first, 3, 5), between(last, 5, 7)] });
    // Joins the offers of several kinds in the order given, since the method is asked for one kind
    // at a time.
    const offered = (...kinds: EBudgetInfoType[]) =>
      kinds.flatMap(
        (budgetInfoType) =>
          staffMethods['getValidTripDetails'](contextOf(), staff, { budgetInfoType } as never) as TripDetail[],
      );
    const stays = () => offered(EBudgetInfoType.HOTEL).map(({ budgetInfo }) => budgetInfo.rawCity);
    const journeys = () => offered(EBudgetInfoType.FLIGHT, EBudgetInfoType.TRAIN).map(({ type }) => type);

    vi.setSystemTime(at('03T18:00'));
    expect(stays()).toEqual([first, last]);
    // Late on day 5 the first stay is over but still offered, so it moves behind the stay that is
    // current.
    vi.setSystemTime(at('05T23:00'));
    expect(stays()).toEqual([last, first]);
    // In New York this is 23:00 on day 7, but already noon on day 8 in China. The journey home
    // must still be offered, and first.
    vi.setSystemTime(at('07T23:00'));
    expect(journeys()[0]).toBe(ETripType.BACK_TRIP);
    // Just over an hour later the last day has ended at the destination, and nothing is left to
    // offer.
    vi.setSystemTime(at('08T00:01'));
    expect(journeys()).toEqual([]);
  });

  // Completing the old trip and passing its modification exclude each other. Both orders are
  // tried: whichever comes first wins, and the other must throw its own reason.
  it.each([
    ['finished', '该申请已撤销：行程已完成'],
    ['modified', '该行程已修改，请到新行程操作'],
  ])('that is first %s is rewarded only once', (first, why) => {
    const { application } = toBeijing();
    const old = approved(application);
    const items = db.table(tripDetails).find({ where: { tripPlanId: old.id, type: { $ne: ETripType.SUBSIDY } } });
    for (const { id: tripDetailId } of items) bought(cheap, { tripDetailId });
    const { id } = createRequest(db, contextOf().staff, { ...application, modifiedId: old.id });
    // Submitted after the bookings and left waiting, so that both steps are still possible for the
    // trip at this point.
    submitRequest(db, id);

    const before = rewards();
    const steps = [() => finish(old.id), () => passRequest(db, id)];
    const [one, other] = first === 'finished' ? steps : steps.reverse();
    one();
    expect(other).toThrow(why);
    // If the modification won, the old trip can't earn the reward any more. Finishing the new one
    // has to bring it, so both cases end with exactly one.
    if (first === 'modified') finish(id);
    expect(rewards()).toBe(before + 1);
  });

  it('with a ticket that the traveller has paid can be submitted after its completion, without a second reward', () => {
    const { id, read } = approved(toBeijing().application);
    const before = rewards();
    const items = db.table(tripDetails).find({ where: { tripPlanId: id, type: { $ne: ETripType.SUBSIDY } } });
    for (const { id: tripDetailId } of items) {
      const { tradeId } = book(cheap, { tripDetailId });
      // The payment by Alipay counts only once it is reported, so the text from the reply is
      // passed back as that report.
      paidByAlipay(db, pay(tradeId, 'ALIPAY', '').aliPayPassBackParam);
      db.clock.advance(5);
    }
    // Completion gives the reward, and the invoices follow afterwards. Their approval must leave
    // the plan `COMPLETE` and not reward it again.
    finish(id);
    submitInvoices(db, id);
    db.clock.advance(10);
    expect(read()).toMatchObject({ status: EPlanStatus.COMPLETE, auditStatus: EAuditStatus.INVOICE_PASS });
    expect(rewards()).toBe(before + 1);
  });

  it('that is modified several times still knows for which journey its tickets were bought', () => {
    const { application, stay } = toBeijing();
    const first = approved(application);
    const orderNo = bought(flight, { tripDetailId: first.wayOut().id });
    const goingTo = (modifiedId: string, destinationPlace: string) =>
      approved({ ...application, destinationPlacesInfo: [{ ...stay, destinationPlace }], modifiedId });
    // The ticket goes to the original city, so it fits neither of the next two plans. The second
    // of them keeps the destination, which shows that a ticket isn't taken as fitting just because
    // the plan before already held it.
    const elsewhere = goingTo(first.id, codeOf('昆明'));
    const stillThere = goingTo(elsewhere.id, codeOf('昆明'));
    expect(stillThere.wayOut()).toMatchObject({ reserveStatus: WAIT_SUBMIT, expenditure: 1080 });
    // Going back to the first destination makes the old ticket fit again, so nothing has to be
    // rebooked.
    const backAgain = goingTo(stillThere.id, route.to);
    expect(backAgain.wayOut()).toMatchObject({ reserveStatus: SUCCESS, expenditure: 1080, orderNo });
    expect(backAgain.read().orderNoes).toEqual([orderNo]);
  });

  it('counts as booked when all travellers who are still in the company have tickets and rooms', () => {
    const { application } = toBeijing();
    const { id, read } = approved({ ...application, staffList: ['林晓舟', '张伟', '杨帆'].map(staffId) });
    // Deleted after the approval, so the plan still names three travellers while only two can be
    // expected to book.
    db.table(staffs).delete(staffId('杨帆'));
    const items = db.table(tripDetails).find({ where: { tripPlanId: id, type: { $ne: ETripType.SUBSIDY } } });
    // The status is read after each person's bookings: with one of the two remaining travellers
    // booked the plan still waits, with both it is `RESERVED`.
    const states = ['林晓舟', '张伟'].map((name) => {
      for (const { id: tripDetailId } of items) bought(flight, { tripDetailId }, [name]);
      return read().status;
    });
    expect(states).toEqual([EPlanStatus.WAIT_RESERVE, EPlanStatus.RESERVED]);
  });

  it("doesn't count as booked by the ticket of a person who no longer takes part", () => {
    const { application } = toBeijing();
    const both = approved({ ...application, staffList: ['林晓舟', '张伟'].map(staffId) });
    const orderNo = bought(flight, { tripDetailId: both.wayOut().id }, ['张伟']);
    // The modification leaves out the only person with a ticket. The remaining traveller still
    // needs one, yet the cost and the order number stay with the trip because the money has been
    // spent.
    const alone = approved({ ...application, staffList: [staffId('林晓舟')], modifiedId: both.id });
    expect(alone.wayOut()).toMatchObject({ reserveStatus: WAIT_SUBMIT, expenditure: 1080 });
    expect(alone.read().orderNoes).toEqual([orderNo]);

    // Other notices, such as the one about the ticket, also arrive, so only titles about
    // travelling together are compared.
    expect(newsFor('张伟').filter((title) => /同行|一同/.test(title))).toEqual([
      '林晓舟安排您一同出差',
      '林晓舟修改了出差，您不再同行',
    ]);
  });
});

describe('a trade', () => {
  const coins = () => coinAccountOf(db, sampleId('account', '林晓舟'));

  it('can be paid with coins, and a refund returns them', () => {
    const { orderNo, tradeId } = book(sampleTrain(route, 1, 100));
    pay(tradeId, 'CORP_CFCOIN', coins().id);
    // The price of 100 takes 10_000 coins, a hundred for each unit of money. The refund gives back
    // 9500, since a fee of 500 is kept: 2680 + 9500 = 12_180.
    expect(coins().balance).toBe(2680);
    db.clock.advance(5);
    refund('train', orderNo);
    db.clock.advance(5);
    expect(coins().balance).toBe(12_180);
    expect(coinRecords(db, coins().id, 2).list.map(({ amount }) => amount)).toEqual(
      expect.arrayContaining([10_000, 9500]),
    );
  });

  // The flight would take 108_000 coins, far more than the booker has. The other accounts belong
  // to somebody else or are closed. In each case the order must stay unpaid, so another way of
  // paying remains open.
  it.each([
    ['too few coins', 'CORP_CFCOIN', sampleId('coinAccount', '林晓舟'), '余额不足'],
    ["somebody else's coins", 'CORP_CFCOIN', sampleId('coinAccount', '张伟'), '不可用'],
    [`the money of ${hemu}`, 'CORP_FINANCE', sampleId('moneyAccount', '禾木设计预存款'), '不可用'],
    ['a closed account', 'CORP_FINANCE', sampleId('moneyAccount', '云岭智能旧预存款'), '不可用'],
  ])("can't be paid with %s", (_, payMode, buyerId, message) => {
    const { orderNo, tradeId } = book(flight);
    expect(pay(tradeId, payMode, buyerId).tradeMsg).toContain(message);
    expect(detail(orderNo).orderPayStatus).toBe(15);
  });

  it("counts as paid by Alipay only after Alipay's report", () => {
    const { orderNo, tradeId } = book(flight);
    const { aliPayPassBackParam: text } = pay(tradeId, 'ALIPAY', '');
    // A report whose amount differs from the trade's is rejected and leaves the order unpaid.
    expect(paidByAlipay(db, text.replace('1080.00', '0.01'))).toBe(false);
    expect(detail(orderNo).orderPayStatus).toBe(15);
    // The same report can come more than once. Only the first one counts; the repetition returns
    // false and changes nothing.
    expect([paidByAlipay(db, text), paidByAlipay(db, text)]).toEqual([true, false]);
    expect(detail(orderNo).orderPayStatus).toBe(16);
  });
});

describe('the sample orders', async () => {
  const send = requestsOf(await testServer(), '13800000002');

  // The second column is the field of the reply that holds the cards, which differs for hotels.
  it.each([
    ['flight', 'list', [0, 2, 3, 4, 5, 6, 8, 10, 21, 24, 25]],
    ['train', 'list', [1, 2, 3, 4, 5, 6, 8, 10, 11, 21, 24, 25]],
    ['hotel', 'resultData', [4, 10, 11, 12, 13, 14, 21, 27]],
  ])('fill three pages of the %s list, in every state', async (kind, key, states) => {
    // The paging is sent at the top level and nested as well, so that one body does for the three
    // lists. The size of 500 is meant to fetch all cards in one reply.
    const paging = { now_page: 1, page_size: 500 };
    const reply = await send(`chengfan-tmc/${kind}/order/list`, { ...paging, pagination_option: paging });
    const cards: Reply[] = (deepConvertObj.deepConvertObjectKeysToCamelCase(reply) as Reply)[key];
    // The state sits at a different depth depending on the kind of card, so the nested objects are
    // tried before the card itself.
    const found = cards.map((card) => (card.flightOrderDetailVm ?? card.masterOrderDetail ?? card).orderStatus);
    expect(cards.length).toBeGreaterThan(20);
    // Compares sets, so a missing state fails the test just as an unexpected one does, while
    // repeated states don't matter.
    expect(new Set(found)).toEqual(new Set(states));
  });
});
