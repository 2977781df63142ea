/*
 * Tests methods of records through the same `model.call` that the app uses, with sample people
 * logged in by mobile number. The tests cover who may act for an agency's clients, who receives a
 * notice, and how a cost centre's budget is added up. They share one server, so what one call
 * changes is still there for the next.
 */
import { sampleId } from '../core/samples';
import { hemu, yunling } from '../samples/people';
import { TestApp } from '../testing/test-app';
import { testServer } from '../testing/test-server';

const server = await testServer();

describe('the methods of records', () => {
  /** Returns a function that calls a record's methods as a sample person. */
  const as = async (mobile: string, entity: string, id: string) => {
    // Each call of `as` connects anew, so one test can act as several people at the same time.
    const app = await TestApp.connect(server, mobile);
    return <T>(method: string, ...args: unknown[]) => app.call<T>('model.call', entity, method, id, args);
  };

  it("let an agency user act only for the agency's companies, and only under the user's own login", async () => {
    const id = sampleId('account', '宋嘉言');
    const company = sampleId('company', yunling);
    // The record is the same as below, but the login is a colleague's. The refusal therefore comes
    // from the login check and not from the choice of company.
    const colleague = await as('13600000002', 'agencyUser', id);
    await expect(colleague('addCompanyCoin', company, 100, '')).rejects.toMatchObject({ code: 403 });

    const user = await as('13600000001', 'agencyUser', id);
    expect(await user('findCompanies')).toMatchObject({ ids: [company, sampleId('company', hemu)] });
    expect(await user('getTripPlans', { where: { companyId: company } })).toMatchObject({ model: 'tripPlan' });
    // A company that isn't among the two clients found above.
    const strange = sampleId('company', '苏州安澜精密制造有限公司');
    await expect(user('addCompanyCoin', strange, 100, '')).rejects.toMatchObject({ code: 403 });
    // The company is a client here, so the call gets past that check and fails because of the
    // amount.
    await expect(user('addCompanyCoin', company, -100, '')).rejects.toMatchObject({ code: -150 });

    await user('addCompanyCoin', company, 100, '年度充值');
    const agency = await as('13600000001', 'agency', sampleId('agency', '杭州行远商旅服务有限公司'));
    // The newest entry comes first, so `ids[0]` is the top-up just made. The refused calls before
    // it have left no entries.
    const { ids } = await agency<{ ids: string[] }>('getOperateLogs');
    const colleagueApp = await TestApp.connect(server, '13600000002');
    const log = await colleagueApp.call('agency.getAgencyOperateLog', { id: ids[0] });
    expect(log).toMatchObject({ agency_userId: id, companyId: company, type: 1, remark: '年度充值' });
  });

  it('send a notice only to its readers, and only once', async () => {
    const [me, colleague] = ['林晓舟', '周明轩'].map((name) => sampleId('staff', yunling, name));
    const app = await TestApp.connect(server, '13800000001');
    const { id } = await app.call<{ id: string }>('notice.createNotice', {
      title: '例会',
      type: 1,
      toUsers: [colleague],
    });
    const notice = await as('13800000001', 'notice', id);
    // Sent twice on purpose: the colleague must still have the notice only once.
    await notice('sendNotice');
    await notice('sendNotice');
    const readers = (accountId: string) => app.call('notice.getNoticeAccounts', { where: { noticeId: id, accountId } });
    expect(await readers(colleague)).toMatchObject({ count: 1 });
    // `toUsers` names only the colleague, so this person gets nothing.
    expect(await readers(me)).toMatchObject({ count: 0 });
  });

  it("calculate a cost centre's total budget, and refuse negative parts", async () => {
    const project = sampleId('project', yunling, 0);
    const deploy = await as(
      '13800000001',
      'costCenterDeploy',
      sampleId('costCenterDeploy', sampleId('costCenter', project)),
    );
    const giver = sampleId('costCenter', sampleId('department', yunling, '华东销售部'));
    // This call and the next set both parts of the budget, so the expected total doesn't depend on
    // the sample data: 1000 + (500 - 200) = 1300.
    await deploy('resetSelfBudget', { budget: 1000 });
    await deploy('setBudgetCollectionInfo', [{ costCenterId: giver, budget: 500 }]);
    expect(await deploy('reduceCollectedBudget', { costCenterId: giver, budget: 200 })).toMatchObject({
      totalBudget: 1300,
    });
    // Taking 1001 from 1000 would leave -1, which is refused. The total stays 1300 for the check
    // below.
    await expect(deploy('reduceSelfBudget', { budget: 1001 })).rejects.toMatchObject({ code: -122 });
    const itself = await as('13800000001', 'project', project);
    await expect(itself('updateCostCenterBudget', { budget: -1 })).rejects.toMatchObject({ code: -122 });
    // Spending 1300 more reaches the whole total, so a warning is due at any percentage up to 100.
    expect(await deploy('checkoutBudgetNotice', { budget: 1300 })).toBe(true);
    const names = (await deploy<{ name: string }[]>('getWarningPerson')).map(({ name }) => name);
    // `toEqual` also compares the order, which is that of the kinds in `warningPerson`.
    expect(names).toEqual(['梁启航', '罗文静']);
  });
});
