/*
 * Tests what happens when a recommended solution for a trip is confirmed: which orders are placed,
 * how they are paid and what the traveller is told. `tripOf` creates an approved trip and returns
 * its recommended routes with functions that act on it or read its present state. Confirming goes
 * through the HTTP route, while preparation and checks use the rules and tables directly. Time
 * passes only where a test advances the clock of the database.
 */
import { EModifyStatus } from '@api/model/enums';
import { EPlanStatus } from '@models/trip/trip.enums';
import { sumMoney } from '@shared/money';
import { chinaTime, sampleId } from './core/samples';
import { placeBooking } from './rules/orders/booking';
import { requestRefund } from './rules/orders/refunds';
import { createRequest } from './rules/trips/application';
import { passRequest, submitRequest } from './rules/trips/steps';
import { sampleFlight } from './samples/orders/offers';
import { yunling } from './samples/people';
import { noticeAccounts, notices } from './tables/notices';
import { orders, State } from './tables/orders';
import { moneyAccounts, trades } from './tables/pay';
import { type TravelRoute } from './tables/recommendations';
import { tripDetails, tripPlans } from './tables/trips/plans';
import { codeOf } from './world/cities';
import { testRoutes } from './testing/test-routes';

const { db, contextOf, callRoute } = await testRoutes();

const staffId = (name: string) => sampleId('staff', yunling, name);
const credit = sampleId('moneyAccount', '云岭智能差旅授信');
/**
 * The table keeps hundredths of the unit that prices use, so the division makes a difference of
 * balances comparable with route prices.
 */
const balance = () => db.table(moneyAccounts).need(credit).balance / 100;

/** A trip of these people to two cities and back, with the cheapest solution. */
function tripOf(...names: string[]) {
  // The query of a sample trip is reused with other travellers, so the cities and dates are the
  // same in each test.
  const { query } = db.table(tripPlans).need(sampleId('trip', '林晓舟', 15));
  const { id: tripPlanId } = createRequest(db, contextOf().staff, { ...query, staffList: names.map(staffId) });
  // The request has to be submitted before it can be passed, and the routes are fetched only after
  // both steps.
  submitRequest(db, tripPlanId);
  passRequest(db, tripPlanId);
  // Asks the server anew at each call, so a test can see which routes are still open after some
  // were ordered.
  const recommend = (): { routes: (TravelRoute & { id: string })[] }[] =>
    callRoute('GET /api/v1/recommend/autoRecommend/:tripId', { params: { tripId: tripPlanId } });
  const [{ routes }] = recommend();
  return {
    id: tripPlanId,
    routes,
    recommend,
    // Only the ids of the chosen routes are sent. Without arguments, the whole solution is
    // confirmed by the default user.
    adopt: (chosen = routes, who?: string) =>
      callRoute('POST /api/v1/recommend/confirmSolution', {
        body: { tripPlanId, routes: chosen.map(({ id }) => id) },
        who,
      }),
    // Finds the trip item that belongs to a route through their common budget id. It throws if the
    // trip has no such item.
    itemOf: ({ budgetId }: TravelRoute) =>
      db
        .table(tripDetails)
        .find({ where: { tripPlanId } })
        .find(({ budgetInfo }) => budgetInfo.id === budgetId)!.id,
    orders: () => db.table(orders).find({ where: { tripId: tripPlanId } }),
    status: () => db.table(tripPlans).need(tripPlanId).status,
  };
}

/**
 * Reads the notices of one fixed person, whoever confirmed the solution, and keeps only those
 * about an incomplete booking.
 */
const news = () =>
  db
    .table(noticeAccounts)
    .find({ where: { accountId: staffId('林晓舟') } })
    .map(({ noticeId }) => db.table(notices).need(noticeId))
    .filter(({ title }) => title.endsWith('未能全部预订'))
    .map(({ description }) => description);

it('orders the chosen solution once for all travellers, from the credit of the company', () => {
  const trip = tripOf('林晓舟', '张伟', '周明轩');
  const before = balance();
  trip.adopt();
  // Two people confirm the same solution directly after each other, and a third confirmation
  // follows later. None of the repetitions may add an order or a charge.
  trip.adopt(trip.routes, '张伟');
  expect(new Set(trip.orders().map(({ payStatus }) => payStatus))).toEqual(new Set([State.PAID]));
  db.clock.advance(5);
  trip.adopt();
  // Five routes for three travellers make 15 orders.
  expect(trip.orders()).toHaveLength(5 * 3);
  expect(trip.status()).toBe(EPlanStatus.RESERVED);
  expect(trip.recommend()).toEqual([]);
  // The cheapest class of a flight has only two seats.
  expect(trip.orders().map(({ flight }) => flight?.cabinCode)).not.toContain('V');
  // A route's price already covers all travellers, so the sum isn't multiplied by three. A second
  // charge for a repeated confirmation would show here.
  expect(before - balance()).toBe(sumMoney(trip.routes.map(({ route }) => route.price)));
  expect(trip.orders().find(({ traveller }) => traveller.name === '林晓舟')?.traveller).toEqual({
    ...{ id: staffId('林晓舟'), name: '林晓舟', phone: '13800000002' },
    ...{ certType: 'ID', certNumber: '330106199203150027' },
  });
  expect(news()).toEqual([]);
});

it('orders again what was refunded, but nothing else', () => {
  const trip = tripOf('林晓舟', '张伟');
  const [journey, stay] = trip.routes;
  trip.adopt([journey, stay]);
  db.clock.advance(5);
  // The two ordered routes keep their positions as empty entries, and the three others are still
  // offered.
  expect(trip.recommend()[0].routes.map(Boolean)).toEqual([false, false, true, true, true]);
  requestRefund(db, trip.orders()[0]);
  db.clock.advance(5);
  trip.adopt([journey, stay]);
  // Leaves out the refunded order and the record of its return, so that only orders still in force
  // remain: two travellers with two routes each.
  const held = trip.orders().filter(({ kind, refundNo }) => kind !== 'return' && !refundNo);
  // False stands for the journey and true for the stay. The first traveller's journey is at the
  // end because it was ordered again after the refund, while the other three orders are the old
  // ones.
  expect(held.map(({ traveller, hotel }) => `${traveller.name} ${!!hotel}`)).toEqual([
    '张伟 false',
    '林晓舟 true',
    '张伟 true',
    '林晓舟 false',
  ]);
});

it('replaces an order that was never paid', () => {
  const trip = tripOf('林晓舟');
  const [journey] = trip.routes;
  const traveller = { id: staffId('林晓舟'), name: '林晓舟', phone: '13800000002' };
  const offer = sampleFlight({ from: codeOf('杭州'), to: codeOf('天津'), time: chinaTime(5, 9) }, 1, 1080);
  const tripDetailId = trip.itemOf(journey);
  // Places an order for the same trip item by hand and doesn't pay it, so the confirmation below
  // meets an open order.
  const { tradeId } = placeBooking(contextOf(), {
    ...offer,
    tripDetailId,
    travellers: [traveller],
    contact: traveller,
  });
  trip.adopt([journey]);
  // The old order stays in the table as unpaid, but its trade is closed, so it can't be paid in
  // addition to the new one.
  expect(trip.orders().map(({ payStatus }) => payStatus)).toEqual([State.WAIT_PAY, State.PAID]);
  expect(db.table(trades).need(tradeId).status).toBe('TRADE_CLOSED');
});

describe('a notification says what to book on the trip page', () => {
  it('if a traveller has no document for a journey', () => {
    const trip = tripOf('林晓舟', '李娜娜');
    trip.adopt(trip.routes.slice(0, 2));
    // The stay is ordered for both travellers and the journey for one, so a missing document holds
    // back only that person's ticket.
    expect(trip.orders().map(({ traveller }) => traveller.name)).toEqual(['林晓舟', '林晓舟', '李娜娜']);
    expect(news()).toEqual(['<p>请到行程页面预订：杭州—天津的交通（李娜娜）。</p>']);
  });

  it('if a modification of the trip waits for its approval', () => {
    const trip = tripOf('林晓舟');
    db.table(tripPlans).update(trip.id, { modifyStatus: EModifyStatus.MODIFYING });
    // Takes the second route alone, which is the stay. While the modification waits, nothing is
    // ordered and the notice names this route.
    trip.adopt(trip.routes.slice(1, 2));
    expect(trip.orders()).toEqual([]);
    expect(news()).toEqual(['<p>请到行程页面预订：天津的住宿（林晓舟）。</p>']);
  });

  it('if the credit is too small for everything, and no unpaid order stays behind', () => {
    const trip = tripOf('林晓舟');
    const [{ route }] = trip.routes;
    // The credit now covers exactly the first route, converted to hundredths, and nothing is left
    // for the others.
    db.table(moneyAccounts).update(credit, { balance: route.price * 100 });
    // The routes are sent in reverse, yet the first journey is the one that gets paid, so the
    // order of the ids doesn't decide. The array is copied because `reverse` changes it in place.
    trip.adopt([...trip.routes].reverse());
    expect(trip.orders().map(({ payStatus }) => payStatus)).toEqual([State.PAID]);
    expect(news()).toEqual([
      '<p>请到行程页面预订：天津的住宿（林晓舟），天津—深圳的交通（林晓舟），深圳的住宿（林晓舟），深圳—杭州的交通（林晓舟）。</p>',
    ]);
  });
});
