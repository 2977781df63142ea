/*
 * Tests the recommendation routes through HTTP requests and app calls to one test server. The
 * small helpers at the top wrap the requests for a single sample trip: fetch solutions, page
 * through offers, confirm a choice, and read what was adopted. The cases check which offers appear
 * and in what order, which choices are accepted, and that offers fit the names used by travel
 * policies and suppliers.
 */
import { type TrafficOffer, type TrafficPolicy } from '@models/recommendation/traffic-offer';
import { type JourneyOffer, type StayOffer } from '@models/recommendation/travel-route';
import { date } from '@shared/dates';
import { chinaTime, sampleId } from '../core/samples';
import { yunling } from '../samples/people';
import { type TravelRoute } from '../tables/recommendations';
import { codeOf } from '../world/cities';
import { TestApp } from '../testing/test-app';
import { requestsOf, testServer } from '../testing/test-server';

type Route = TravelRoute & { id: string };

const server = await testServer();

describe('recommended solutions', () => {
  const traveller = '13800000002';
  /** A trip to two cities and back home. */
  const tripPlanId = sampleId('trip', '林晓舟', 15);

  const ask = (path: string, body?: object, mobile = traveller) =>
    requestsOf(server, mobile)(`api/v1/recommend/${path}`, body);
  const solutions = async (): Promise<{ routes: Route[] }[]> => (await ask(`autoRecommend/${tripPlanId}`)).data;
  // `offset` is a page number, not a number of offers: 1 asks for the offers 21 to 40. The route's
  // `budgetId` is sent as `id`, which the server compares with the budget of that step.
  const pageOf = async ({ budgetId: id, step, type }: Route, offset: number): Promise<Route[]> =>
    (await ask('changeRouteList', { id, step, type, tripPlanId, limit: 20, offset })).data;
  // Returns only the code of the reply: 0 for success, otherwise the code of the error.
  const confirm = async (routes: unknown, mobile?: string) =>
    (await ask('confirmSolution', { tripPlanId, routes }, mobile)).code;
  // One inner list of route ids for each adopted solution.
  const adopted = async () =>
    (await ask(`getAdoptedSolution/${tripPlanId}`)).data.map(({ routes }: { routes: Route[] }) =>
      routes.map(({ id }) => id),
    );

  it('offer three routes for every step, the cheapest first, and all other offers in pages', async () => {
    const all = await solutions();
    // Each pair is a step and its type. Journeys and hotel stays alternate: out, stay, onward,
    // stay, home.
    expect(all.map(({ routes }) => routes.map(({ step, type }) => `${step}:${type}`).join())).toEqual(
      Array(3).fill('1:1,2:2,3:1,4:2,5:1'),
    );
    const stays = all.map(({ routes }) => routes[1]);
    expect(stays[0].route.price).toBe(Math.min(...stays.map(({ route }) => route.price)));
    const pages = [await pageOf(stays[0], 0), await pageOf(stays[0], 1), await pageOf(stays[0], 99)];
    expect(pages.map(({ length }) => length)).toEqual([20, 20, 0]);
    // The first page begins with the best offers, so the three stays add no new ids to the 40 on
    // two pages. A larger number would mean that they are missing from the pages, a smaller one
    // that the pages overlap.
    expect(new Set([...stays, ...pages.flat()].map(({ id }) => id)).size).toBe(40);
  });

  it("don't include journeys that last more than four times as long as the fastest", async () => {
    const [{ routes }] = await solutions();
    const offers = [...(await pageOf(routes[0], 0)), ...(await pageOf(routes[0], 1)), ...(await pageOf(routes[0], 2))];
    const minutes = offers.map(({ route }) => (route as JourneyOffer).duration);
    // More than one page of offers is needed, so that the limit is tested beyond the first 20. If
    // the fastest takes 60 minutes, none may take more than 240.
    expect(minutes.length).toBeGreaterThan(20);
    expect(Math.max(...minutes)).toBeLessThanOrEqual(4 * Math.min(...minutes));
  });

  it('can be chosen by the traveller, with routes that are on offer, one for each step', async () => {
    const [first, second] = await solutions();
    // The first stay on the second page, so it is on offer without being one of the three best.
    // Its id is dropped because `store` gives each copy a new one.
    const { id: _id, ...other } = (await pageOf(first.routes[1], 1))[0];
    const app = await TestApp.connect(server, traveller);
    const store = async (route: object) => {
      const id = crypto.randomUUID();
      await app.call('recommendation.createTravelRoute', { ...other, route, id });
      return id;
    };
    const { checkInDate, checkOutDate } = other.route as StayOffer;
    // The dates are rewritten, one as text and one as a number, to show that an offer is
    // recognised whatever form its dates have. `forged` is the same stay with a price that was
    // never offered.
    const rewritten = { checkInDate: date(checkInDate).format(), checkOutDate: date(checkOutDate).valueOf() };
    const [real, forged] = [await store({ ...other.route, ...rewritten }), await store({ ...other.route, price: 1 })];

    // In turn: no routes, no list, an unknown id, a changed price, and two routes for the same
    // step.
    for (const routes of [[], 'x', ['x'], [forged], [first.routes[0].id, second.routes[0].id]]) {
      expect(await confirm(routes)).toBe(-150);
    }
    expect(await confirm([real], '13800000003')).toBe(403);
    // This has to run before the first successful choice. It proves that the refused attempts
    // adopted nothing.
    expect(await adopted()).toEqual([]);
    expect(await confirm([first.routes[0].id])).toBe(0);
    expect(await confirm([real, first.routes[4].id])).toBe(0);
    // The second choice replaces the first, and it may leave out steps: only 2 and 5 are chosen.
    expect(await adopted()).toEqual([[real, first.routes[4].id]]);
  });

  it("don't exist for a trip that is over", async () => {
    // The message comes from `bookablePlan`, which refuses a trip that is neither waiting for
    // bookings nor booked.
    expect((await ask(`autoRecommend/${sampleId('trip', '林晓舟', 50)}`)).msg).toBe('该行程当前不能预订');
  });

  it('use the class names of travel policies, and suppliers with logos', async () => {
    const app = await TestApp.connect(server, traveller);
    const [originPlaceId, destinationId] = ['杭州', '北京'].map(codeOf);
    const journey = { leaveDate: chinaTime(3, 10).toJSON(), originPlaceId, destinationId };
    const offers = await app.call<TrafficOffer[]>('travelBudget.getTrafficsData', journey);
    const policyId = sampleId('travelPolicy', yunling, '标准');
    const { cabin, trainSeat } = await app.call<TrafficPolicy>(
      'travelBudget.getTripTravelPolicy',
      policyId,
      destinationId,
    );
    const agents = offers.flatMap((offer) => offer.agents!);
    const sold = agents.flatMap(({ cabins }) => cabins!.map(({ name }) => name));
    expect([cabin, trainSeat]).toEqual([['经济舱'], ['二等座', '硬卧']]);
    // Offers may contain further classes. "头等舱" isn't in the policy, which shows that offers
    // aren't limited to what the policy allows.
    expect(sold).toEqual(expect.arrayContaining(['经济舱', '二等座', '硬卧', '头等舱']));
    for (const value of new Set(agents.map(({ name }) => name))) {
      // Searching the JSON text finds a logo at any depth. The quote after the colon requires a
      // string, so a logo of null would fail.
      expect(JSON.stringify(await app.call('company.getCommonSupplier', { value }))).toContain('"logo":"');
    }
  });
});
