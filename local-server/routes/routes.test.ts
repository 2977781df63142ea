/*
 * Checks the REST services over requests to a running test server. One server serves the whole
 * file, so what a test stores is still there for the tests after it. Requests are made as a
 * person, chosen by mobile number, and several tests repeat a request as someone else to show that
 * the reply depends on who asks. Expected values for orders are worked out from the same sample
 * records, so they follow when the samples change.
 */
import { sumMoney } from '@shared/money';
import { sampleId } from '../core/samples';
import { spentOn } from '../rules/orders/order';
import { orderSamples } from '../samples/orders/orders';
import { yunling } from '../samples/people';
import { tripDetailSamples, tripPlanSamples } from '../samples/trips/records';
import { type TripDetail } from '../tables/trips/plans';
import { TestApp } from '../testing/test-app';
import { requestsOf, testServer } from '../testing/test-server';

const server = await testServer();

describe('the REST services', () => {
  const as = (mobile?: string) => requestsOf(server, mobile);

  it('remember hidden cards for the person who hid them', async () => {
    const [mine, other] = [as('13800000002'), as('13800000003')];
    // The staffid names nobody, which shows that the server goes by the login and not by this
    // field.
    const item = { staffid: 'ignored', hideItemId: 'a1', type: 3, displayPlace: 0 };
    expect(await mine('api/v1/app/hideItem', item)).toMatchObject({ code: 0 });
    // Hiding the same card again must neither fail nor show it again.
    await mine('api/v1/app/hideItem', item);
    // The key joins the item's id, type and place: "a1", 3 and 0 give "a130".
    expect(await mine('api/v1/app/isDisplayCheck')).toMatchObject({ code: 0, data: { a130: true } });
    expect(await other('api/v1/app/isDisplayCheck')).toMatchObject({ code: 0, data: {} });
  });

  it('return the cost centres that can pay for a department, its own first', async () => {
    const ask = async (path: string) => (await as('13800000002')(`api/v1/costCenter/${path}`)).data;
    const departmentId = sampleId('department', yunling, '华东销售部');
    const lists = await ask(`getStaffRelatedNewCostCenter/${departmentId}`);
    // The reply groups the cost centres in several lists. Flattened, the department's own centre
    // has to come first and the company's default second.
    const [own, shared] = Object.values<{ id: string; name: string; isDefault: boolean }[]>(lists).flat();
    expect([own.name, shared.isDefault]).toEqual(['华东销售部', true]);
    expect(await ask(own.id)).toMatchObject({ name: '华东销售部' });
    const all = await ask(`find?companyId=${sampleId('company', yunling)}`);
    // The company must have exactly one default centre, and it must be the one that was offered to
    // the department.
    expect(all.filter(({ isDefault }: { isDefault: boolean }) => isDefault)).toMatchObject([{ id: shared.id }]);
  });

  it('show people only their own coins', async () => {
    const { accountId } = server.signIn('13800000002').auth;
    // Both people ask for the first one's account, so the 403 below comes from the login, not from
    // a wrong id.
    const ask = (mobile: string) => as(mobile)(`api/v1/coin/account/${accountId}?accoutType=2&converted=false`);
    expect(await ask('13800000002')).toMatchObject({ code: 0, data: { balance: 12680 } });
    expect(await ask('13800000003')).toMatchObject({ code: 403, data: null });
  });

  it('show who invites to which company while the link is valid', async () => {
    const app = await TestApp.connect(server, '13800000001');
    const { auth, staffId } = server.signIn('13800000001');
    const args = ['https://app.test/'];
    const link = await app.call<{ id: string; goInvitedLink: string }>(
      'model.call',
      'staff',
      'createInvitedLinkV2',
      staffId,
      args,
    );
    // The link's last three path segments are its id, timestamp and signature, in this order.
    const [linkId, timestamp, sign] = link.goInvitedLink.split('/').slice(-3);
    const check = async (request: object) => (await as()('CheckLink/checkInvitedLink', request)).data;
    // The comparison is exact, so the reply may reveal nothing about the inviter and the company
    // beyond ids and names.
    expect(await check({ linkId, timestamp, sign })).toEqual({
      inviter: { id: auth.accountId, name: '沈知远' },
      company: { id: expect.any(String), name: '杭州云岭智能科技有限公司' },
    });
    // A wrong signature gives null as data.
    expect(await check({ linkId, timestamp, sign: 'guessed' })).toBeNull();
    // Switching the link off must come after the successful check: the same three values were
    // valid before, so only the new status can explain the null.
    await app.call('staff.updateInvitedLink', { id: linkId, status: 0 });
    expect(await check({ linkId, timestamp, sign })).toBeNull();
    app.close();
  });

  describe('return the orders', () => {
    const list = (query: object) =>
      as('13800000002')('api/v1/order/manage/trip/getOrderListByStaffid', { sortBy: 'asc', ...query });

    it('of a person by state, sorted and page by page', async () => {
      // The large page is meant to hold the whole list, which then serves as the reference for the
      // small page below.
      const { data: paid } = await list({ states: [2, 7], pageIndex: 1, pageSize: 500 });
      const flights = paid.filter(({ type }: { type: string }) => type === 'flight');
      const times = flights.map(({ departTime }: { departTime: string }) => departTime);
      expect(times.length).toBeGreaterThan(2);
      // Sorting a copy matters, since sort changes its array and would make the list equal to
      // itself.
      expect(times).toEqual([...times].sort());
      // Page 2 of size 3 has to be the fourth to sixth order of the full list.
      expect((await list({ states: [2, 7], pageIndex: 2, pageSize: 3 })).data).toEqual(paid.slice(3, 6));

      // Comparing sets also catches an empty reply, which a check of each single order would let
      // pass.
      const { data: unpaid } = await list({ states: [3] });
      expect(new Set(unpaid.map(({ orderStatus }: { orderStatus: string }) => orderStatus))).toEqual(
        new Set(['待支付']),
      );
    });

    it('with an unused ticket for a route', async () => {
      const isUnused = ({ reserveStatus, budgetInfo }: TripDetail) =>
        reserveStatus === 2 && budgetInfo.trafficType === 1;
      // The ticket must belong to the person who asks, so the search for an unused trip detail is
      // limited to that person's orders.
      const mine = orderSamples.records().filter(({ staffId }) => staffId === server.signIn('13800000002').staffId);
      const { budgetInfo } = tripDetailSamples
        .records()
        .find((detail) => isUnused(detail) && mine.some(({ tripDetailId }) => tripDetailId === detail.id))!;
      const unused = (depCode?: string, arrCode?: string) =>
        as('13800000002')('api/v1/order/tmc/changeRemind', { depCode, arrCode });
      const { data } = await unused(budgetInfo.rawDepartPlace, budgetInfo.rawArrPlace);
      expect(data[0]).toMatchObject({ orderType: 'order', depDate: expect.stringMatching(/^\d{4}-\d\d-\d\d$/) });
      // Starting from the arrival place and going elsewhere fits no ticket, and the reply is then
      // an empty list.
      expect((await unused(budgetInfo.rawArrPlace, 'elsewhere')).data).toEqual([]);
    });

    it("of the sample trips, one for each traveller, which add up to the trips' costs", () => {
      const plans = new Map(tripPlanSamples.records().map((plan) => [plan.id, plan]));
      const orders = orderSamples.records();
      const items = tripDetailSamples.records().flatMap(({ id, tripPlanId, expenditure }) => {
        const own = orders.filter(({ tripDetailId }) => tripDetailId === id);
        const travellers = plans.get(tripPlanId)!.staffList;
        // Trip details without orders are left out, because they have no spending to compare.
        return own.length ? [{ own, travellers, expenditure }] : [];
      });
      // Makes sure that the loop below meets a trip with several travellers, where one order each
      // is more than a formality.
      expect(items.some(({ travellers }) => travellers.length === 3)).toBe(true);
      for (const { own, travellers, expenditure } of items) {
        // The orders must also be in the same sequence as the plan's travellers.
        expect(own.map(({ traveller }) => traveller.id)).toEqual(travellers);
        expect(sumMoney(own.map(spentOn))).toBe(expenditure);
      }
    });

    it('of a trip by kind', async () => {
      const { tripId, flight } = orderSamples.records().find((order) => order.flight && order.ticketNo)!;
      const path = `chengfan-tmc/order/trip/${tripId}`;
      const trip = await as('13800000002')(path);
      // This reply is the trip itself, without the code and data around it that the other services
      // use.
      expect(trip.flight_orders).toContainEqual(expect.objectContaining({ flight_no: flight!.flightNo }));
      // The three lists are expected in this order, even if the trip has no orders of a kind.
      expect(Object.keys(trip)).toEqual(['flight_orders', 'train_orders', 'hotel_orders']);
    });
  });
});
