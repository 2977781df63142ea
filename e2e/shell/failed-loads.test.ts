import { type Page } from '@playwright/test';
import { sampleId } from '../../local-server/core/samples';
import { type Control, expect, test } from '../app';
import { closed, openForm, picker, row } from '../application/form';
import { back, button, leaveBy, openTab, shownText } from '../screen';

/** What only an answer can say. */
const claims = /没有更多|暂无|已显示全部|还没有|^[￥¥]?0(\.00)?个?$/;

/** Pages by the buttons that lead there, with the call that fills them. */
type Way = [path: (string | RegExp)[], call: string];

const tmc = 'POST /chengfan-tmc';
const mine: Way[] = [
  [[/^通知/], 'model.call staff.statisticNoticeByType'],
  [['我的卡包'], 'POST /api/v1/mall/ticket/list'],
  [['我的卡包', '使用记录'], 'POST /api/v1/mall/ticket/list'],
  [[/^帆币/], 'model.call staff.getCoinAccountChanges'],
  [['机票'], `${tmc}/flight/order/list`],
  [['火车票'], `${tmc}/train/order/list`],
  [['酒店'], `${tmc}/hotel/order/list`],
  [['用车订单'], `${tmc}/car/order/self`],
  [['我的申请'], 'model.call staff.getApproves'],
  [['我的行程'], 'model.call staff.getTripPlans'],
  [[/^出差请示/], 'model.call staff.getTripApprovesByApproverUser'],
];
const company: Way[] = [
  [['企业管理', '差旅标准'], 'travelPolicy.getTravelPolicies'],
  [['企业管理', '员工管理'], 'model.call company.getRootDepartment'],
  [['企业管理', '协议酒店'], 'accordHotel.getAccordHotels'],
  [['企业管理', '发票抬头'], 'company.getInvoiceTitles'],
];
const mall: Way[] = [[[/福利商城/], 'POST /api/v1/mall/goods/listTopMallByOrder']];
const retry = (page: Page) => button(page, /重新加载|重试/);

/** The page is asked to load four times: it is refused, finds the service away, is cut off and is left waiting. */
async function expectHonesty(page: Page, control: Control, call: string, open: () => Promise<void>): Promise<void> {
  const noClaims = () => expect(shownText(page, claims)).toHaveCount(0);
  let load = open;
  for (const error of [
    { code: -500, msg: '系统繁忙' },
    { code: 503, msg: '服务暂不可用' },
  ]) {
    await control.rules([{ match: call, error, status: error.code === 503 ? 503 : undefined }]);
    await load();
    await expect(retry(page)).toBeVisible();
    await noClaims();
    load = () => retry(page).click();
  }
  const [, path] = call.split(' /');
  if (path) {
    await page.route(`**/${path}*`, (route) => route.abort(), { times: 1 });
    await load();
    await expect(retry(page)).toBeVisible();
    await noClaims();
  }
  await control.rules([{ match: call, hold: true }]);
  await load();
  await expect(page.getByRole('status', { name: '加载中' }).first()).toBeVisible();
  await noClaims();
  await control.release();
  await expect(page.getByRole('status', { name: '加载中' })).toHaveCount(0);
  await expect(retry(page)).toHaveCount(0);
  await control.rules([]);
}

const visits: Record<string, { mobile: string; tab?: string; ways: Way[] }> = {
  'what is the user’s own': { mobile: '13800000002', tab: '我的', ways: mine },
  'the company': { mobile: '13800000001', tab: '我的', ways: company },
  'the mall': { mobile: '13800000002', ways: mall },
};

for (const [name, { mobile, tab, ways }] of Object.entries(visits)) {
  test(`${name}: a page that can't load says so, and nothing that it doesn't know`, async ({
    page,
    signIn,
    control,
    faults,
  }) => {
    await signIn(mobile);
    await page.goto('./');
    if (tab) await openTab(page, tab);
    for (const [path, call] of ways) {
      await test.step(`${path.join(' › ')}`, async () => {
        for (const step of path.slice(0, -1)) await leaveBy(button(page, step));
        await expectHonesty(page, control, call, () => leaveBy(button(page, path.at(-1)!)));
        for (const _ of path) await back(page);
      });
    }
    expect(faults).toEqual([]);
  });
}

test('the pickers of an application: what can not load says so', async ({ page, signIn, control }) => {
  const payer = sampleId('department', '杭州云岭智能科技有限公司', '华东销售部');
  await signIn('13800000002');
  await openForm(page);
  await expectHonesty(page, control, 'model.call staff.getInUseProjects', () => row(page, '部门 / 项目').click());
  await picker(page).getByRole('button', { name: '华东销售部', exact: true }).click();
  await closed(page);
  const costCentres = `GET /api/v1/costCenter/getStaffRelatedNewCostCenter/${payer}`;
  await expectHonesty(page, control, costCentres, () => row(page, '结算中心').click());
  await button(picker(page), '取消').click();
  await closed(page);
  await expectHonesty(page, control, 'model.call staff.getUsuallyApprove', () => row(page, '审批人').click());
});

test('a record that can not be had leaves the others in their list, and is offered again', async ({
  page,
  signIn,
  control,
}) => {
  await signIn('13800000001');
  await page.goto('./');
  await openTab(page, '我的');
  await leaveBy(button(page, '企业管理'));
  for (const [name, call, record] of [
    ['协议酒店', 'accordHotel.getAccordHotel', /￥/],
    ['发票抬头', 'company.getInvoiceTitle', /税号/],
  ] as const) {
    await control.rules([{ match: call, times: 1, error: { code: -500, msg: '系统繁忙' } }]);
    await leaveBy(button(page, name));
    const gap = button(page, '1条记录加载失败，点击重试');
    const records = page.getByRole('button', { name: record });
    await expect(gap).toBeVisible();
    const count = await records.count();
    expect(count).toBeGreaterThan(0);
    await gap.click();
    await expect(records).toHaveCount(count + 1);
    await expect(gap).toHaveCount(0);
    await back(page);
  }
});
