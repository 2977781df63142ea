/*
 * Follows trip applications through the remote interface: the budget request creates an approval
 * request, its submission settles who decides, and the approver agrees or loses the right to.
 * `apply` does the first step and returns `submit` for the second, so a test can check or change
 * things in between. All tests share one server and one signed-in connection, and nothing is reset
 * between them, so agreed prices and waiting requests stay for the tests that follow.
 */
import { EApproveStatus } from '@models/approval/approval.enums';
import { EFeeCollectedType, EPlanStatus, ETripType } from '@models/trip/trip.enums';
import { sampleId } from './core/samples';
import { hemu, yunling } from './samples/people';
import { projectIdOf } from './samples/projects';
import { sampleTrips } from './samples/trips/trips';
import { type BudgetItem } from './tables/trips/budgets';
import { cityOf } from './world/cities';
import { searchPlaces } from './world/places';
import { TestApp } from './testing/test-app';
import { testServer } from './testing/test-server';

/**
 * The server's clock stands still, so what waits for it happens only after `clock.advance`.
 */
const server = await testServer();
const app = await TestApp.connect(server, '13800000002');

const staff = (name: string, company = yunling) => sampleId('staff', company, name);
const project = (name: string) => ({ feeCollectedType: EFeeCollectedType.PROJECT, feeCollected: projectIdOf(name) });
const place = (name: string) => searchPlaces(name)[0].id;
/**
 * By default a stay lasts from 18:00 on Monday to 09:00 on Tuesday: one night, but two days of
 * allowance.
 */
const to = (name: string, earliestGoBackDateTime = '2035-05-08T09:00:00+08:00') => ({
  destinationPlacesInfo: [
    { destinationPlace: place(name), latestArrivalDateTime: '2035-05-07T18:00:00+08:00', earliestGoBackDateTime },
  ],
});

/** Applies for one night in Beijing, starting in Hangzhou. `differences` replace parts of this application. */
async function apply(differences: object = {}, as = app) {
  // `differences` come last and replace whole fields, so another `destinationPlacesInfo` drops the
  // default stay completely.
  const query = { originPlace: place('杭州'), staffList: [staff('林晓舟')], ...to('北京'), ...differences };
  const { approveId } = await as.call<{ approveId: string }>('travelBudget.getTravelPolicyBudgetNew', query, false);
  // `data` arrives as JSON text and must be parsed. The prices keep the order of the budget items:
  // for one destination the journey there, the stay and the allowance.
  const { data, status } = await as.call<{ data: string; status: number }>('approve.getApprove', { id: approveId });
  const prices = (JSON.parse(data).budgets as BudgetItem[]).map(({ price }) => price);
  const submit = (approver = staff('张伟')) =>
    as.call('approve.submitApproveNew', { approveId, approveUser: { id: approver } });
  return { approveId, data, status, prices, submit };
}

describe('the budget of an application', () => {
  it("follows the highest travel policy of all travellers, and doesn't store the token", async () => {
    const alone = await apply({ authToken: { token: 'secret' } });
    // The allowance is 2 days at 150 yuan.
    const [flight, night, allowance] = alone.prices;
    expect([night, allowance]).toEqual([650, 300]);
    expect(alone.data).not.toContain('secret');

    // The colleague doesn't change the limits, so each price just doubles: 2 × 650 = 1300 and 2 ×
    // 300 = 600.
    const withColleague = await apply({ staffList: [staff('林晓舟'), staff('张伟')] });
    expect(withColleague.prices).toEqual([flight * 2, 1300, 600]);
    // Here the higher policy counts for both travellers. A night costs 2 × 1300 = 2600, and the
    // allowance is 2 people × 2 days × 320 = 1280. The journey costs more than four single fares,
    // so each traveller's fare has more than doubled.
    const withOwner = await apply({ staffList: [staff('林晓舟'), staff('沈知远')] });
    expect(withOwner.prices.slice(1)).toEqual([2600, 1280]);
    expect(withOwner.prices[0]).toBeGreaterThan(flight * 4);
  });

  it('contains a weekday allowance only for weekdays', async () => {
    const times = {
      latestArrivalDateTime: '2035-05-11T18:00:00+08:00',
      earliestGoBackDateTime: '2035-05-14T09:00:00+08:00',
    };
    const { prices } = await apply({ destinationPlacesInfo: [{ destinationPlace: place('北京'), ...times }] });
    // From Friday to Monday: meals for four days at 100 yuan, and local transport for two weekdays at 50 yuan.
    expect(prices[2]).toBe(500);
  });

  it('contains the day between two cities only once', async () => {
    // The days go into the ISO text without padding, so they need two digits.
    const stay = (city: string, from: number, to: number) => ({
      destinationPlace: place(city),
      latestArrivalDateTime: `2035-05-${from}T10:00:00+08:00`,
      earliestGoBackDateTime: `2035-05-${to}T18:00:00+08:00`,
    });
    const allowances = async (...stays: object[]) => {
      const { data } = await apply({ destinationPlacesInfo: stays });
      const { budgets } = JSON.parse(data) as { budgets: { type: ETripType; price: number; duringDays: number }[] };
      // `flatMap` removes one level of arrays, so the double brackets keep each pair of days and
      // price together.
      return budgets.flatMap(({ type, price, duringDays }) =>
        type === ETripType.SUBSIDY ? [[duringDays, price]] : [],
      );
    };
    // Each trip is from Tuesday to Thursday, at 150 yuan a day.
    const whole = await allowances(stay('北京', 15, 17));
    expect(whole).toEqual([[3, 450]]);
    // The 16th belongs to the first city, which leaves only the 17th for the second. Both together
    // are 450 yuan again, as for the undivided trip.
    expect(await allowances(stay('北京', 15, 16), stay('天津', 16, 17))).toEqual([
      [2, 300],
      [1, 150],
    ]);
    // A stop of some hours in 天津 gets no allowance.
    expect(await allowances(stay('北京', 15, 16), stay('天津', 16, 16), stay('上海', 16, 17))).toEqual([
      [2, 300],
      [1, 150],
    ]);
  });

  it('covers the price that the company has agreed with hotels', async () => {
    const manager = await TestApp.connect(server, '13800000001');
    const night = async () => (await apply(to('昆明'))).prices[1];
    const agreed = { cityName: '昆明', cityCode: place('昆明'), companyId: sampleId('company', yunling) };
    // Measured before the agreed price exists, because the last step compares with it.
    const usual = await night();
    const { id } = await manager.call<{ id: string }>('accordHotel.createAccordHotel', { ...agreed, accordPrice: 900 });
    // The first value proves that 900 is really a rise. Without it, the test could pass although
    // the agreement had no effect.
    expect([usual < 900, await night()]).toEqual([true, 900]);
    // The approver also sees a budget with the company's agreed hotel price.
    const { approveId, submit } = await apply(to('昆明'));
    await submit(staff('沈知远'));
    // The subscription goes through the same socket as the next call and before it, so the server
    // knows the listener in time.
    const event = manager.event(`tripApproveBudgetUpdate:${approveId}`);
    // With `true` and the id, the budget of the existing request is calculated again. The price of
    // 900 applied at both times, hence `UNCHANGED`.
    await manager.call('travelBudget.getTravelPolicyBudgetNew', {}, true, approveId);
    // The result is sent only when the stopped clock moves on.
    server.clock.advance(2);
    expect(await event).toEqual(['FIN', 'UNCHANGED']);
    // An agreed price below the usual one has no effect: it raises a budget but never lowers it.
    await manager.call('accordHotel.updateAccordHotel', { id, accordPrice: 100 });
    expect(await night()).toBe(usual);
  });

  it("is negative for a route without flights and trains, and can't be submitted then", async () => {
    // A price of -1 marks the journey without a budget. The request is still created, with a
    // status of its own, and only its submission fails.
    const { prices, status, submit } = await apply(to('石河子'));
    expect([prices[0], status]).toEqual([-1, EApproveStatus.NO_BUDGET]);
    await expect(submit()).rejects.toMatchObject({ code: -130 });
  });

  it('exists for a modification of each sample trip abroad', async () => {
    // Some sample trips have only a request and no plan; `plan?.` leaves them out.
    const abroad = sampleTrips().filter(({ plan }) => plan?.arrivalCityCodes.some((code) => cityOf(code).isAbroad));
    // With an empty list the loop would check nothing and the test would pass.
    expect(abroad).not.toEqual([]);
    for (const { approve } of abroad) {
      const { query } = approve.data;
      const traveller = await TestApp.connect(server, approve.submitterSnapshot.mobile!);
      // The trip's own query replaces the default places, dates and travellers, and `modifiedId`
      // makes it a modification.
      expect((await apply({ ...query, modifiedId: approve.id }, traveller)).status).not.toBe(EApproveStatus.NO_BUDGET);
    }
  });

  // The budget request itself is refused, so `submit` is never reached. In the second case the
  // default arrival at 18:00 on 7 May stays, and the departure is at 09:00 that day. One traveller
  // who has left is enough to refuse the whole group.
  it.each([
    ['no destination', { destinationPlacesInfo: [] }, -150],
    ['a departure before the arrival', to('北京', '2035-05-07T09:00:00+08:00'), -150],
    ['a trip abroad that the policy does not allow', to('东京'), -56],
    ['a traveller of another company', { staffList: [staff('温书墨', hemu)] }, -150],
    ['a traveller who has left the company', { staffList: [staff('林晓舟'), staff('陶然')] }, -103],
    ['a payer of another company', { feeCollected: sampleId('department', hemu, '空间设计部') }, -150],
  ])('is refused for %s', (_, differences, code) => expect(apply(differences)).rejects.toMatchObject({ code }));
});

describe('a submitted application', () => {
  it.each([
    ['the chosen approver', '智慧园区平台', '张伟'],
    ['the fixed approver instead of the chosen one', '医疗影像云', '沈知远'],
    ['the first of several approvers', '工业质检升级', '周明轩'],
  ])('goes to %s', async (_, payer, approver) => {
    const { approveId, submit } = await apply(project(payer));
    // Chooses 张伟 in each case, so the other two names can only come from the project that pays.
    await submit();
    expect(await app.call('approve.getApprove', { id: approveId })).toMatchObject({ approveUser: staff(approver) });
  });

  it("can't go to an approver of another company", async () => {
    // `apply` is awaited outside the expectation: the application must succeed, and only the
    // submission may fail.
    await expect((await apply()).submit(staff('温书墨', hemu))).rejects.toMatchObject({ code: -150 });
  });

  it('is decided by its own applicant only if the company has nobody else', async () => {
    const owner = await TestApp.connect(server, '13800000001');
    const fixedToOwner = await apply({ staffList: [], ...project('医疗影像云') }, owner);
    // The project's fixed approver is the applicant here. Choosing oneself is refused, but another
    // choice is accepted in place of the fixed approver.
    await expect(fixedToOwner.submit(staff('沈知远'))).rejects.toMatchObject({ code: 403 });
    await fixedToOwner.submit(staff('张伟'));

    // Registers a new company, in which the founder is the only staff member at first.
    const mobile = '13700000001';
    const { ticket } = await app.call<{ ticket: string }>('checkcode.getMsgCheckCode', { mobile });
    const registration = { pwd: 'found123', name: '宁波远帆贸易有限公司', userName: '江远' };
    await app.call('auth.registerCompany', { ...registration, mobile, msgCode: '123456', msgTicket: ticket });
    const founder = await TestApp.connect(server, mobile);
    const [{ id, companyId }] = await founder.call<{ id: string; companyId: string }[]>('staff.getStaffsByAccountId');
    // Both requests are submitted while the founder is alone. The first is approved at once, and
    // the second waits until there is a colleague.
    const [first, second] = [await apply({ staffList: [] }, founder), await apply({ staffList: [] }, founder)];
    for (const { submit } of [first, second]) await submit(id);
    const agree = ({ approveId }: { approveId: string }) =>
      founder.call('tripApprove.oaApproveTripPlan', { id: approveId, approveResult: 1 });
    expect(await agree(first)).toBe(true);

    // The colleague's account belongs to a sample person who already works elsewhere, and gets a
    // further staff record in the new company.
    const { accountId } = server.signIn('13800000003').auth;
    const colleague = { name: '周明轩', mobile: '13800000003', accountId, companyId };
    const { id: colleagueId } = await founder.call<{ id: string }>('staff.createStaff', colleague);
    expect(colleagueId).toBeTruthy();
    await app.call('auth.login', { account: '13800000003', pwd: 'abc123' });
    await expect(agree(second)).rejects.toMatchObject({ code: 403 });
    // The refused approval isn't lost: the request passes to the colleague and goes on waiting.
    const handedOn = { approveUser: colleagueId, status: EApproveStatus.WAIT_APPROVE };
    expect(await founder.call('approve.getApprove', { id: second.approveId })).toMatchObject(handedOn);
    owner.close();
    founder.close();
  });

  it("can't modify a trip that already has a waiting modification", async () => {
    const where = { belongTo: staff('林晓舟'), status: EPlanStatus.RESERVED };
    const { ids } = await app.call<{ ids: string[] }>('tripPlan.listTripPlans', { where });
    // Two modifications of one trip can have budgets side by side. Only the submission of the
    // second is refused, once the first waits for approval.
    const [first, second] = [await apply({ modifiedId: ids[0] }), await apply({ modifiedId: ids[0] })];
    await first.submit();
    await expect(second.submit()).rejects.toMatchObject({ code: -154, msg: expect.stringContaining('正在审批') });
  });
});

it('the limits of a travel policy are shown by region, and only to its own company', async () => {
  const limits = async (travelPolicyId: string, name: string) => {
    // The limits are requested by region id, so the name is looked up first.
    const regions = await app.call<{ data: { id: string }[] }>('travelPolicy.getCompanyRegions', { name });
    const query = { travelPolicyId, companyRegionId: regions.data[0].id };
    return (await app.call<{ data: object[] }>('travelPolicy.getTravelPolicyRegions', query)).data;
  };
  const policy = (name: string, company = yunling) => sampleId('travelPolicy', company, name);
  expect(await limits(policy('标准'), '国内')).toMatchObject([{ hotelLevels: [2, 3] }]);
  // A policy that allows no trips abroad gives an empty list, not an error.
  expect(await limits(policy('标准'), '国际')).toEqual([]);
  expect(await limits(policy('经理'), '国际')).toMatchObject([{ planeLevels: [2, 5] }]);
  // A policy of another company looks like one that doesn't exist.
  expect(await app.call('travelPolicy.getTravelPolicy', { id: policy('标准', hemu) })).toEqual({ data: null });
  // The request counts pages from 1 and the reply from 0, so page 2 comes back as `curPage: 1`.
  expect(await app.call('travelPolicy.getTravelPolicies', { p: 2 })).toMatchObject({ curPage: 1, totalPages: 2 });
});
