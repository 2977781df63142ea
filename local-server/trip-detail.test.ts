import { ERR } from '@api/errors';
import { sampleId } from './core/samples';
import { hemu } from './samples/people';
import { TestApp } from './testing/test-app';
import { requestsOf, testServer } from './testing/test-server';

const [traveller, head] = ['13800000002', '13800000003'];
const trip = (at: number) => sampleId('trip', '林晓舟', at);
const [unbooked, ahead, withInvoices, reimbursed, justOver] = [15, 25, 34, 49, 64].map(trip);

const server = await testServer();
const [mine, others] = await Promise.all([traveller, head].map((mobile) => TestApp.connect(server, mobile)));
const send = (mobile: string, path: string, body?: object) => requestsOf(server, mobile)(`api/v1/${path}`, body);

const refusal = (call: Promise<unknown>) =>
  call.then(
    () => 'done',
    ({ code }) => code,
  );

it('the traveller can complete a trip once, after its end, and gets the reward in coins', async () => {
  const { accountId } = server.signIn(traveller).auth;
  const coins = async () => (await send(traveller, `coin/account/${accountId}`)).data.balance;
  const complete = (id: string, app = mine) => refusal(app.call('tripPlan.completeTrip', { id }));
  const before = await coins();
  for (const id of [unbooked, ahead, withInvoices]) expect(await complete(id)).toBe(ERR.TRIP_PLAN_STATUS_ERR.code);
  expect(await complete(justOver, others)).toBe(403);
  for (const forged of [{ budget: 99999 }, { status: 5 }, { auditStatus: 2 }]) {
    expect(await refusal(mine.call('tripPlan.updateTripPlan', { id: justOver, ...forged }))).toBe(403);
  }
  // The traveller gets the trip's reward when the invoices are accepted, so they can't be submitted before the trip is
  // over.
  expect(await refusal(mine.call('tripPlan.commitTripPlan', { id: ahead }))).toBe(ERR.TRIP_PLAN_STATUS_ERR.code);

  const saved = await mine.call<number>('tripPlan.getOddBudget', { id: justOver });
  expect(saved).toBeGreaterThan(0);
  expect(await complete(justOver)).toBe('done');
  expect(await complete(justOver)).toBe(ERR.TRIP_PLAN_STATUS_ERR.code);
  expect(await coins()).toBe(before + saved * 10);
  // The company has paid for all bookings, so the traveller has nothing to claim.
  expect(await refusal(mine.call('tripPlan.commitTripPlan', { id: justOver }))).toBe(ERR.TRIP_PLAN_STATUS_ERR.code);
});

it('the report of an audited trip is mailed, but only to an activated address', async () => {
  const report = (tripPlanId: string, app = mine) => refusal(app.call('tripPlan.makeSpendReport', { tripPlanId }));
  expect(await report(withInvoices)).toBe(ERR.TRIP_PLAN_STATUS_ERR.code);
  expect(await report(reimbursed, others)).toBe(403);
  expect(await report(reimbursed)).toBe('done');
  await mine.call('staff.modifyEmail', {
    id: server.signIn(traveller).staffId,
    email: 'lin@example.com',
    pwd: 'abc123',
  });
  expect(await report(reimbursed)).toBe(-26);
});

it("only budgets of the user's company are explained, and feedback must fit its budget", async () => {
  const budgetId = sampleId('budget', unbooked, 0);
  const analyse = (id: string, routeType: number) => send(head, `BudgetAnalysis?budgetId=${id}&routeType=${routeType}`);
  const [{ lowestPrice, price, highestPrice }] = (await analyse(budgetId, 1)).data.segments;
  expect(lowestPrice < price && price < highestPrice).toBe(true);
  expect((await analyse(budgetId, 2)).code).not.toBe(0);
  const elsewhere = sampleId('trip', sampleId('staff', hemu, '沈知远'), 0);
  expect((await analyse(sampleId('budget', elsewhere, 0), 1)).code).toBe(ERR.DATA_NOT_EXIST.code);

  const feedback = { budgetId, outId: unbooked, outIdType: 1, satisfaction: 0, submitter: server.signIn(head).staffId };
  const give = async (changes: object) => (await send(head, 'BudgetFeedback', { ...feedback, ...changes })).code;
  expect(await give({})).toBe(0);
  for (const wrong of [{ outId: ahead }, { outIdType: 6 }, { satisfaction: 50 }, { submitter: 'else' }]) {
    expect(await give(wrong)).not.toBe(0);
  }
});
