/*
 * Tests how trip requests are approved, rejected, withdrawn, modified and handed to other
 * approvers, and what this does to plans, budgets and notices. Before each test the server is
 * reset and three people's apps connect to it anew. Most tests pick a suitable sample request, let
 * one of these apps act on it, and read the result back from the server. A request and the plan
 * that grows out of it share one id, so the same id is used to look up both. The last tests build
 * notification texts directly or check access across companies.
 */
import { EModifyStatus } from '@api/model/enums';
import { EApproveStatus } from '@models/approval/approval.enums';
import { ENoticeType } from '@models/notice/notice.enums';
import { sampleId } from './core/samples';
import { linkTo, requestNotice } from './rules/notices';
import { people } from './samples/people';
import { sampleTrips } from './samples/trips/trips';
import { type TripPlan } from './tables/trips/plans';
import { type TripApprove } from './tables/trips/requests';
import { searchPlaces } from './world/places';
import { TestApp } from './testing/test-app';
import { reset, testServer } from './testing/test-server';

const server = await testServer();
let owner: TestApp;
let traveller: TestApp;
let head: TestApp;

beforeEach(async () => {
  // The reset has to finish first, so that the apps sign in to the fresh data.
  await reset(server);
  // `Promise.all` keeps the order of the numbers: 1 is the owner, 2 the traveller and 3 the head.
  [owner, traveller, head] = await Promise.all([1, 2, 3].map((last) => TestApp.connect(server, `1380000000${last}`)));
});

const waiting = sampleId('trip', '林晓舟', 0);
/**
 * Returns the first sample request that passes `test`. If none does, the access to `tripApprove`
 * throws, so a test can't run on without its request.
 */
const sample = (test: (request: TripApprove) => unknown) =>
  sampleTrips().find(({ tripApprove }) => tripApprove && test(tripApprove))!.tripApprove!;
const read = (id: string) => head.call<TripApprove>('tripApprove.getTripApprove', { id });
const report = (app: TestApp, methodName: string, data: object) =>
  app.call('eventListener.sendRequestToApprove', { modelName: 'tripApprove', methodName, data });
/**
 * An `approveResult` of 1 approves the request and -1 rejects it.
 */
const decide = (app: TestApp, id: string, approveResult: number) =>
  app.call('tripApprove.oaApproveTripPlan', { id, approveResult });

/**
 * The list call returns only ids, so each entry is read separately; `Promise.all` keeps their
 * order, which is newest first. It works for requests without a plan too, since the request's id
 * is used.
 */
async function history(tripPlanId: string): Promise<string[]> {
  const { ids } = await head.call<{ ids: string[] }>('tripPlan.getTripPlanLogs', { where: { tripPlanId } });
  const lines = await Promise.all(ids.map((id) => head.call<{ remark: string }>('tripPlan.getTripPlanLog', { id })));
  return lines.map(({ remark }) => remark);
}

it('each approver decides once, and the last one turns the request into a trip plan', async () => {
  // Picks a request that has a chain of approvers and no approval yet, so it needs the head's
  // decision and then the owner's.
  const { id } = sample(({ approvalStream, approvedUsers }) => approvalStream && !approvedUsers);
  const plan = () => head.call('tripPlan.getTripPlan', { id });
  // The owner is in the chain, but it isn't the owner's turn yet.
  await expect(decide(owner, id, 1)).rejects.toMatchObject({ code: 403 });

  await decide(head, id, 1);
  expect(await report(head, 'approvePass', { id })).toBe(true);
  const ownerId = server.signIn('13800000001').staffId;
  // After the first approval the request still waits, now for the owner, and no plan exists.
  expect(await read(id)).toMatchObject({ status: EApproveStatus.WAIT_APPROVE, approveUserId: ownerId });
  expect(await plan()).toBeNull();
  // The head has had a turn and may not change the decision. This is a 403 because the request
  // still waits for somebody else; after the last decision, the owner gets -130 instead.
  await expect(decide(head, id, -1)).rejects.toMatchObject({ code: 403 });

  await decide(owner, id, 1);
  expect(await report(owner, 'approvePass', { id })).toBe(true);
  expect(await plan()).toMatchObject({ approveId: id });
  expect(await history(id)).toEqual(['审批通过', '审批通过', '提交审批']);
  await expect(decide(owner, id, -1)).rejects.toMatchObject({ code: -130 });
});

it("a rejected request shows the reason and can't be withdrawn", async () => {
  // The reason travels with this report, since `decide` sends only the result. It must therefore
  // come before the rejection to appear in the history.
  expect(await report(head, 'approveReject', { id: waiting, approveRemark: '计划临时取消' })).toBe(true);
  await decide(head, waiting, -1);
  expect(await read(waiting)).toMatchObject({ status: EApproveStatus.REJECT, approveRemark: '计划临时取消' });
  expect(await history(waiting)).toEqual(['计划临时取消', '提交审批']);
  await expect(report(traveller, 'cancelTripApprove', { id: waiting })).rejects.toMatchObject({ code: -130 });
});

it('only the applicant can withdraw a request', async () => {
  const data = { id: waiting, cancelRemark: '改期' };
  // The head is the approver of this request, but that doesn't allow withdrawing it.
  await expect(report(head, 'cancelTripApprove', data)).rejects.toMatchObject({ code: 403 });
  expect(await report(traveller, 'cancelTripApprove', data)).toBe(true);
  // The second call finds the request already withdrawn and still returns true; the history below
  // must show only one withdrawal.
  expect(await traveller.call('tripApprove.oaCancelTripApprove', data)).toBe(true);
  expect(await read(waiting)).toMatchObject({ status: EApproveStatus.CANCEL, cancelRemark: '改期' });
  expect(await history(waiting)).toEqual(['撤销申请', '提交审批']);
});

it('a withdrawn modification makes the original request valid again', async () => {
  // `oldId` marks a request that modifies an earlier trip, and the status makes sure that it is
  // still undecided.
  const { id, oldId } = sample(({ oldId, status }) => oldId && status === EApproveStatus.WAIT_APPROVE);
  expect(await traveller.call('tripApprove.getOldApproves', id)).toMatchObject([{ id: oldId }]);
  await report(traveller, 'rollBackTripModification', { id });
  const restored = { id: oldId, modifyStatus: EModifyStatus.NORMAL };
  expect(await traveller.call('tripApprove.oaRrollBackTripModification', { id })).toMatchObject(restored);
  expect(await traveller.call('tripPlan.getTripPlan', { id: oldId })).toMatchObject(restored);
  // Rolling back removes the modification itself, while the original is restored.
  expect(await read(id)).toBeNull();

  // The arguments of `model.call` are the entity, the method, the record's id and the list of the
  // method's own arguments.
  const asked = ['staff', 'statisticNoticeByType', server.signIn('13800000003').staffId, []];
  const { [ENoticeType.TRIP_APPLY_NOTICE]: news } = await head.call<Record<number, object>>('model.call', ...asked);
  // The link leads to the original request, because the modification can no longer be opened.
  expect(news).toMatchObject({
    latestInfo: { title: '林晓舟撤回了行程修改', content: linkTo(`trip-approval/approve-detail/${oldId}/1`) },
  });
});

it('a modified trip counts only once', async () => {
  const { id, oldId } = sample(({ oldId, status }) => oldId && status === EApproveStatus.WAIT_APPROVE);
  const count = async () => (await traveller.call<{ planTripNum: number }>('tripPlan.statisticTripBudget')).planTripNum;
  const plan = (of: unknown) => traveller.call<TripPlan>('tripPlan.getTripPlan', { id: of });
  const { newCostCenterId = '', budget } = await plan(oldId);
  const deployId = sampleId('costCenterDeploy', newCostCenterId);
  const charged = () => head.call<number>('model.call', 'costCenterDeploy', 'getPlanBudget', deployId, []);
  // Takes the old trip's budget out of the cost centre's sum, which leaves the share of all other
  // trips. With 10000 charged and an old budget of 3000, that is 7000. It must be read before the
  // approval changes the sum.
  const before = [await count(), (await charged()) - budget];
  await decide(head, id, 1);
  expect(await plan(oldId)).toMatchObject({ modifyStatus: EModifyStatus.MODIFIED });
  // The new budget has to replace the old one, not add to it. With a new budget of 4000, the sum
  // must be 11000, so that 7000 remains again, and the number of trips must stay the same.
  expect([await count(), (await charged()) - (await plan(id)).budget]).toEqual(before);
});

it("requests for trips that are over don't count as waiting for their approver", async () => {
  const { staffId } = server.signIn('13800000003');
  const ask = (method: string, ...args: unknown[]) => head.call<number>('model.call', 'staff', method, staffId, args);
  const where = { status: EApproveStatus.WAIT_APPROVE, approveUserId: staffId };
  // The date is sent as a tagged object with its milliseconds. A trip is over if its return lies
  // at or before the present moment.
  const isOver = { backAt: { $lte: { __class: 'Date', value: Date.now() } } };
  const over = await ask('getTripApproveNumber', { where: { ...where, ...isOver } });
  // Without such a trip, the next check would hold even if finished trips were counted.
  expect(over).toBeGreaterThan(0);
  // With 5 waiting requests of which 2 are for finished trips, the number must be 3.
  expect(await ask('getWaitApproveTripNumber')).toBe((await ask('getTripApproveNumber', { where })) - over);
});

it('a request goes to somebody else when its approver leaves the company', async () => {
  // The approver is read before the deletion, to know whom to delete.
  const { approveUserId } = await read(waiting);
  await owner.call('staff.deleteStaff', { id: approveUserId });
  const { ids } = await owner.call<{ ids: string[] }>('staff.getStaffs', { where: { name: '钟国栋' } });
  const above = await TestApp.connect(server, people.find(({ name }) => name === '钟国栋')!.mobile);
  expect(await above.call('tripApprove.getTripApprove', { id: waiting })).toMatchObject({ approveUserId: ids[0] });
  // The new approver must be able to decide, not just be named in the request.
  await decide(above, waiting, 1);
  expect(await above.call('tripPlan.getTripPlan', { id: waiting })).toMatchObject({ id: waiting });
  above.close();
});

it("a request doesn't go back to somebody who has approved it when its last approver leaves the company", async () => {
  // Picks a request that somebody has approved already and that now waits for its last approver.
  const { id } = sample(({ approvalStream, approvedUsers, status }) => {
    return approvalStream && approvedUsers && status === EApproveStatus.WAIT_APPROVE;
  });
  const [mobile, heir] = ['沈知远', '顾清扬'].map((name) => people.find((person) => person.name === name)!.mobile);
  const { ticket } = await owner.call<{ ticket: string }>('checkcode.getMsgCheckCode', { mobile });
  const proof = { pwd: 'abc123', msgCode: '123456', msgTicket: ticket };
  // The ownership moves to the heir first; then the heir, as the new owner, deletes the former
  // one.
  await owner.call('staff.transferOwner', { accountId: server.signIn(heir).staffId, ...proof });
  const newOwner = await TestApp.connect(server, heir);
  await newOwner.call('staff.deleteStaff', { id: server.signIn(mobile).staffId });
  newOwner.close();
  // With nobody left to ask, the request passes at once. The head, who had approved it before,
  // stays recorded as its approver and isn't asked again.
  expect(await read(id)).toMatchObject({
    status: EApproveStatus.PASS,
    approveUserId: server.signIn('13800000003').staffId,
  });
  expect(await traveller.call('tripPlan.getTripPlan', { id })).toMatchObject({ id });
});

it('cancelling a trip withdraws its request and its waiting modification', async () => {
  const { id, oldId } = sample(({ oldId, status }) => oldId && status === EApproveStatus.WAIT_APPROVE);
  // Only the original trip is named here, yet its waiting modification must be withdrawn with the
  // same remark.
  await traveller.call('tripPlan.cancelTripPlan', { id: oldId, remark: '会议取消' });
  const withdrawn = { status: EApproveStatus.CANCEL, cancelRemark: '会议取消' };
  expect([await read(oldId!), await read(id)]).toMatchObject([withdrawn, withdrawn]);
  await expect(decide(head, id, 1)).rejects.toMatchObject({ code: -130 });
});

it('other travellers are notified of a new trip and of its cancellation', async () => {
  // The trip needs more than one traveller, so that there is somebody else to notify.
  const { id } = sample(({ status, staffList }) => status === EApproveStatus.WAIT_APPROVE && staffList.length > 1);
  const { mobile } = people.find(({ name }) => name === '李娜娜')!;
  const mate = await TestApp.connect(server, mobile);
  // Asks the server anew at each call, so the second result can differ from the first.
  const news = async () => {
    const asked = ['staff', 'statisticNoticeByType', server.signIn(mobile).staffId, []];
    const byType = await mate.call<Record<number, object>>('model.call', ...asked);
    return byType[ENoticeType.CC_NOTICE];
  };
  await decide(owner, id, 1);
  expect(await news()).toMatchObject({ latestInfo: { title: '林晓舟安排您一同出差' } });
  await traveller.call('tripPlan.cancelTripPlan', { id, remark: '会议取消' });
  expect(await news()).toMatchObject({ latestInfo: { title: '林晓舟取消了与您同行的出差' } });
});

it.each([
  { lockBudget: false, mark: 'UPDATED' },
  { lockBudget: true, mark: 'UNCHANGED' },
])('the live budget is announced as $mark if lockBudget is $lockBudget', async ({ lockBudget, mark }) => {
  const before = await read(waiting);
  // Tries to set a budget of 1 and to approve the request by a plain update. The last check shows
  // that neither value is kept: the request still waits, and a locked budget is the same as
  // before.
  await head.call('tripApprove.updateTripApprove', { ...before, budget: 1, status: EApproveStatus.PASS, lockBudget });
  // Listening starts before the calculation, so that its event can't be missed; the promise is
  // awaited after the clock has moved.
  const event = head.event(`tripApproveBudgetUpdate:${waiting}`);
  await head.call('travelBudget.getTravelPolicyBudgetNew', before.query, true, waiting);
  // Moves the server's clock by two seconds, so the planned steps run without a real wait.
  server.clock.advance(2);
  expect(await event).toEqual(['FIN', mark]);
  const { budget, status } = await read(waiting);
  // Unlocked, the new budget is higher, so the sign is 1, as is `Number(!false)`. Locked, the
  // difference and the expected number are both 0.
  expect([Math.sign(budget - before.budget), status]).toEqual([Number(!lockBudget), EApproveStatus.WAIT_APPROVE]);
});

it("a notification shows a trip's dates in the time zones of its places", () => {
  const request = sample(() => true);
  const [stay] = request.query.destinationPlacesInfo;
  const [newYork] = searchPlaces('纽约');
  const query = { ...request.query, destinationPlacesInfo: [{ ...stay, destinationPlace: newYork.id }] };
  // The offsets are New York's. In China the same moments are 07:00 on 6 March and 09:00 on 7
  // March, so a text made in that zone would show both dates a day late.
  const [startAt, backAt] = ['2031-03-05T18:00:00-05:00', '2031-03-06T20:00:00-05:00'].map((time) => new Date(time));
  expect(requestNotice({ ...request, query, startAt, backAt }).description).toContain('2031-03-05 至 2031-03-06');
});

it('a notification escapes HTML in the reason for a trip', () => {
  const request = sample(() => true);
  const [stay] = request.query.destinationPlacesInfo;
  // Only the reason is replaced, with one that holds a `<`; it must appear as `&lt;` in the
  // description.
  const query = { ...request.query, destinationPlacesInfo: [{ ...stay, reason: '产能<5万台的工厂' }] };
  expect(requestNotice({ ...request, query }).description).toContain('产能&lt;5万台的工厂');
});

it("nobody can read another company's request", async () => {
  const { id } = sample(({ companyId }) => companyId !== sampleId('company', '杭州云岭智能科技有限公司'));
  await expect(read(id)).rejects.toMatchObject({ code: 403 });
});
