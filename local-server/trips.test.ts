import { EApproveChannel, EApproveStatus } from '@models/approval/approval.enums';
import { ENoticeType } from '@models/notice/notice.enums';
import { type TripQuery } from '@models/trip/trip-query';
import { ETripType } from '@models/trip/trip.enums';
import { sampleId } from './core/samples';
import { yunling } from './samples/people';
import { codeOf } from './world/cities';
import { TestApp } from './testing/test-app';
import { reset, testServer } from './testing/test-server';

const server = await testServer();
let traveller: TestApp;
let approver: TestApp;

const connect = (mobile: string) => TestApp.connect(server, mobile);
const idOf = (mobile: string) => server.signIn(mobile).staffId;

beforeEach(async () => {
  await reset(server);
  traveller = await connect('13800000002');
  approver = await connect('13800000003');
});

const staffCall = <T>(app: TestApp, mobile: string, method: string, ...args: unknown[]) =>
  app.call<T>('model.call', 'staff', method, idOf(mobile), args);

/** Applies for a trip from Hangzhou to Beijing and back, with two nights. */
async function apply(): Promise<string> {
  const moment = (day: string) => ({ __class: 'Date', value: Date.parse(day) });
  const query: Record<
    keyof Pick<TripQuery, 'originPlace' | 'isRoundTrip' | 'destinationPlacesInfo' | 'staffList'>,
    unknown
  > = {
    originPlace: codeOf('杭州'),
    isRoundTrip: true,
    staffList: [idOf('13800000002')],
    destinationPlacesInfo: [
      {
        destinationPlace: codeOf('北京'),
        latestArrivalDateTime: moment('2035-05-07T10:00:00+08:00'),
        earliestGoBackDateTime: moment('2035-05-09T18:00:00+08:00'),
        reason: '拜访客户并洽谈明年的框架合同',
      },
    ],
  };
  const { approveId } = await traveller.call<{ approveId: string }>(
    'travelBudget.getTravelPolicyBudgetNew',
    query,
    false,
  );
  return approveId;
}

const submit = (approveId: string) =>
  traveller.call('approve.submitApproveNew', {
    approveId,
    approveUser: { id: idOf('13800000003') },
    project: '',
    version: 2,
  });

describe('a trip', () => {
  it('goes from its application to the approver, who gets a notification', async () => {
    const waiting = () => staffCall<number>(approver, '13800000003', 'getWaitApproveTripNumber');
    const before = await waiting();
    const id = await apply();
    const { data } = await traveller.call<{ data: string }>('approve.getApprove', { id });
    const { OUT_TRIP, BACK_TRIP, HOTEL, SUBSIDY } = ETripType;
    expect(JSON.parse(data).budgets.map(({ type }: { type: number }) => type)).toEqual([
      OUT_TRIP,
      HOTEL,
      SUBSIDY,
      BACK_TRIP,
    ]);
    expect(await waiting()).toBe(before);

    await submit(id);
    expect(await waiting()).toBe(before + 1);
    const [newest] = await staffCall<{ id: string }[]>(approver, '13800000003', 'getTripApprovesByApproverUser', {
      where: { status: EApproveStatus.WAIT_APPROVE },
      order: [['createdAt', 'desc']],
      p: 1,
      pz: 10,
    });
    expect(newest.id).toBe(id);
    const news = await staffCall<Record<number, { latestInfo: { content: string } }>>(
      approver,
      '13800000003',
      'statisticNoticeByType',
    );
    expect(decodeURIComponent(news[ENoticeType.TRIP_APPLY_NOTICE].latestInfo.content)).toContain(id);

    await expect(approver.call('approve.cancelApprove', { approveId: id, cancelRemark: '' })).rejects.toMatchObject({
      code: 403,
    });
    await traveller.call('approve.cancelApprove', { approveId: id, cancelRemark: '改期' });
    expect(await waiting()).toBe(before);
    await expect(submit(id)).rejects.toMatchObject({ code: -130 });
  });

  it('becomes a plan at once if approval is automatic, and can be cancelled', async () => {
    const owner = await connect('13800000001');
    const company = sampleId('company', '杭州云岭智能科技有限公司');
    const changeOA = (app: TestApp) =>
      app.call('model.call', 'company', 'changeOA', company, [{ oa: EApproveChannel.AUTO }]);
    await expect(changeOA(traveller)).rejects.toMatchObject({ code: 403 });
    await changeOA(owner);

    const id = await apply();
    await submit(id);
    const where = { tripPlanId: id };
    const { ids } = await traveller.call<{ ids: string[] }>('tripPlan.getTripDetails', { where });
    expect(ids).toHaveLength(5);
    const hotels = await staffCall<{ id: string; city: string; tripPlanId: string }[]>(
      traveller,
      '13800000002',
      'getValidTripDetails',
      { budgetInfoType: 2 },
    );
    expect(hotels.find(({ tripPlanId }) => tripPlanId === id)).toMatchObject({ city: codeOf('北京') });

    await expect(approver.call('tripPlan.cancelTripPlan', { id })).rejects.toMatchObject({ code: 403 });
    await traveller.call('tripPlan.cancelTripPlan', { id, remark: '客户改期' });
    expect(await traveller.call('tripPlan.getTripPlan', { id })).toMatchObject({
      status: -4,
      cancelRemark: '客户改期',
    });
  });

  it('imports each order from a supplier only once', async () => {
    const supplierId = sampleId('supplier', '携程商旅');
    const orders = () =>
      staffCall<{ id: string; isBind: boolean }[]>(traveller, '13800000002', 'getOrders', { supplierId });
    await expect(orders()).rejects.toMatchObject({ code: -309 });
    await traveller.call('staff.createStaffSupplierInfo', {
      staffId: idOf('13800000002'),
      supplierId,
      loginInfo: '{}',
    });
    const [first, second] = await orders();
    expect(first.isBind).toBe(false);

    const { ids } = await traveller.call<{ ids: string[] }>('tripPlan.listTripPlans', {
      where: { belongTo: idOf('13800000002') },
    });
    const details = await traveller.call<{ ids: string[] }>('tripPlan.getTripDetails', {
      where: { tripPlanId: ids[0] },
    });
    const relate = (orderIds: string[]) =>
      traveller.call('tripPlan.relateOrders', { detailId: details.ids[0], orderIds, supplierId });
    expect(await relate([first.id])).toEqual({ success: [first.id], failed: [] });
    expect(await relate([first.id, second.id, 'unknown'])).toEqual({
      success: [second.id],
      failed: [first.id, 'unknown'],
    });
    expect((await orders())[0].isBind).toBe(true);
  });
});

describe('the people of a company', () => {
  it('exchange points for coins that the company pays', async () => {
    const exchange = (points: number) => staffCall(traveller, '13800000002', 'score2Coin', { points });
    const staff = await traveller.call<{ balancePoints: number; accountId: string }>('staff.getStaff', {
      id: idOf('13800000002'),
    });
    await expect(exchange(staff.balancePoints + 1)).rejects.toMatchObject({ code: -311 });
    const coins = async () => {
      const { accountId } = staff;
      return (await traveller.call<{ balance: number }>('coin.getCoinAccountByAccountId', { accountId })).balance;
    };
    const before = await coins();
    await exchange(7 / 50);
    expect(await coins()).toBe(before + 7);
    expect(
      (await staffCall<{ list: unknown[] }>(traveller, '13800000002', 'getCoinAccountChanges')).list[0],
    ).toMatchObject({ amount: 7 });
  });

  it("can't be moved twice from the same department, or lead a department without being in it", async () => {
    const department = (name: string) => sampleId('department', yunling, name);
    const staff = (name: string) => sampleId('staff', yunling, name);
    const finance = department('财务部');
    const owner = await connect('13800000001');
    const move = (name: string, to: string) => {
      const batch = { staffIds: [staff(name)], fromDepartmentId: finance, departmentIds: [department(to)] };
      return staffCall(owner, '13800000001', 'moveStaffsDepartment', batch);
    };
    const lead = (name: string) => owner.call('department.updateDepartment', { id: finance, managerId: staff(name) });

    await lead('常青');
    await expect(move('常青', '法务部')).rejects.toMatchObject({ msg: '常青是财务部的主管，不能移出该部门' });
    await lead('罗文静');
    await move('常青', '法务部');
    await expect(move('常青', '行政部')).rejects.toMatchObject({ msg: '常青已不在财务部，请重新选择' });
    await expect(lead('常青')).rejects.toMatchObject({ msg: '常青已不在财务部，请重新选择主管' });
    const names = await owner.call('model.call', 'staff', 'getDepartmentsStr', staff('常青'), []);
    expect(names).toBe('法务部');
  });

  it("move up when their department is deleted, and a department can't be below itself", async () => {
    const department = (name: string) => sampleId('department', '杭州云岭智能科技有限公司', name);
    const [centre, team] = [department('软件研发部'), department('前端组')];
    const owner = await connect('13800000001');
    const move = (id: string, parentId: string) => owner.call('department.updateDepartment', { id, parentId });
    await expect(move(centre, team)).rejects.toMatchObject({ code: -150 });
    await expect(move(centre, centre)).rejects.toMatchObject({ code: -150 });

    const number = (id: string) => traveller.call<number>('model.call', 'department', 'getStaffNum', id, []);
    const [above, below] = [await number(centre), await number(team)];
    await owner.call('department.deleteDepartment', { id: team });
    expect(await number(centre)).toBe(above + below);
  });
});
