/*
 * Follows a trip from the filled-in form through the server calls of a submission to the success
 * page, the list of requests or an error. The page's clock is installed before the user signs in,
 * so the tests can skip long waits with fastForward. Rules in control make an answer fail, wait or
 * get lost, and release lets the held ones go. The recorded calls then show what was sent and how
 * often: a submission refreshes the token, asks for the budget and, if that succeeds, makes the
 * call named by handOver.
 */
import { type Locator, type Page } from '@playwright/test';
import { sampleId } from '../../local-server/core/samples';
import { people } from '../../local-server/samples/people';
import { projectIdOf } from '../../local-server/samples/projects';
import { TestApp } from '../../local-server/testing/test-app';
import { type Control, expect, sentTo, test } from '../app';
import { requests } from '../approval/screen';
import { FakeShell } from '../fake-shell';
import { lookOver } from '../look-over';
import { loseFile } from '../lost-file';
import { back, button, expectToast, heading, leaveBy, modal, row } from '../screen';
import { pressBrowserBack } from '../navigation/browser-back';
import { openLine } from '../workshop/line';
import { choose, closed, fillIn, fillInRoute, giveReason, openForm, search, stay } from './form';

const budget = 'travelBudget.getTravelPolicyBudgetNew';
const handOver = 'approve.submitApproveNew';
const lost = { code: -500, msg: '系统繁忙' };

test.beforeEach(async ({ page, signIn }) => {
  // The clock has to be replaced before the app loads, or timers that it has already started would
  // run on real time and ignore fastForward.
  await page.clock.install();
  await signIn('13800000002');
});

/** Records whether the empty form was ever visible without a modal above it. */
const noteBareForm = (page: Page) =>
  page.evaluateHandle(() => {
    // The caller gets a handle to this very array in the page, so entries that are added later are
    // included when the test reads jsonValue.
    const seen: string[] = [];
    // An observer runs after every batch of changes to the document. It also catches a state that
    // lasts for a moment, which repeated looks from the test could miss.
    new MutationObserver(() => {
      const bare = document.querySelector('create-page, [data-page=CreatePage]')?.textContent?.includes('添加出发地');
      if (bare && !document.querySelector('ion-modal')) seen.push('添加出发地');
    }).observe(document, { subtree: true, childList: true, characterData: true });
    return seen;
  });

test('a traveller applies for a trip with two stays, and finds it among the recent trips', async ({
  page,
  control,
}) => {
  await openForm(page);
  const submit = row(page, '提交审批');
  // An empty form has no submit button; other tests rely on this to tell that the form has been
  // emptied.
  await expect(submit).toHaveCount(0);
  await fillIn(page);
  await expect(row(page, '审批人')).toContainText('周明轩');

  // The field's button covers the label, so the click needs `force`.
  const words = (text: string, number = 1) => stay(page, number).getByText(text, { exact: true });
  await words('地标').click({ force: true });
  await page.getByRole('searchbox').fill('北京南');
  await modal(page).getByRole('listitem').filter({ hasText: '北京南' }).first().click();
  await modal(page).getByRole('button', { name: '确定' }).click();
  await closed(page);

  await choose(page, '添加目的地', '成都');
  const leaving = stay(page, 2).getByRole('group', { name: '最早离开' });
  const before = await leaving.innerText();
  const days = modal(page).getByRole('button', { name: /月\d+日$/, disabled: false });
  const arriveOn = async (day: Locator) => {
    await words('最晚到达', 2).click({ force: true });
    // Reads the selected day before the tap, because the tap moves aria-pressed to the new day.
    // The caller keeps the result of its first call, which is the arrival day that the app had
    // proposed.
    const usual = await days.and(page.locator('[aria-pressed=true]')).getAttribute('data-day');
    await day.click();
    await modal(page).getByRole('button', { name: '确定' }).click();
    await closed(page);
    return usual;
  };
  // The arrival changes three times: to the tenth day that can be tapped, to the thirteenth, and
  // back to the proposed day. The first change has to move the departure, and the last has to
  // restore it exactly, whatever happened in between.
  const usual = await arriveOn(days.nth(9));
  // The text in before was read as inner text, so the comparison has to read it the same way. The
  // plain text content can differ in white space.
  await expect(leaving).not.toHaveText(before, { useInnerText: true });
  await arriveOn(days.nth(12));
  // The proposed day is found by its date, because its index among the enabled days isn't known
  // here.
  await arriveOn(page.locator(`[data-day="${usual}"]`));
  await expect(leaving, 'a corrected arrival brings the departure back').toHaveText(before, { useInnerText: true });

  await submit.click();
  await expectToast(page, /^第\d个目的地：事由不可为空$/);
  await giveReason(page, 2);
  await lookOver(page);
  // The observer is started ahead of the tap, so that it covers the whole submission. Its handle
  // is awaited after the success page has appeared, when the list of sightings is complete.
  const emptied = noteBareForm(page);
  await submit.click();
  await expect(page.getByRole('heading', { name: '提交成功' })).toBeVisible();
  expect(await (await emptied).jsonValue(), 'the form is emptied only behind the news').toEqual([]);
  await lookOver(page);

  const [{ headers }] = await control.calls('GET /token/refresh');
  const [{ arguments: sent }] = await control.calls(budget);
  const first = {
    destinationPlace: '2038349',
    hotelName: expect.stringContaining('北京南'),
    reasonTemplateId: expect.any(String),
  };
  // The trip returns to its starting point, so originPlace and goBackPlace hold the same id. The
  // token inside the trip must equal the x-auth-token header of the refresh call, and the two
  // stays must keep their order.
  expect(sent).toMatchObject([
    {
      originPlace: '1808925',
      goBackPlace: '1808925',
      feeCollectedType: 1,
      approveUser: { name: '周明轩' },
      authToken: { token: (headers as Record<string, string>)['x-auth-token'] },
      destinationPlacesInfo: [first, { destinationPlace: '1815285' }],
    },
    false,
  ]);
  // The expected array has one element and must match in length, so this also proves that the trip
  // was handed over a single time.
  expect(await control.calls(handOver)).toMatchObject([{ arguments: [{ project: '', version: 2 }] }]);

  await page.getByRole('button', { name: '返回首页' }).click();
  await leaveBy(button(page, '我要出差'));
  await expect(row(page, '部门 / 项目')).toContainText('智慧园区平台');
  // A recent trip is labelled with its whole route, including the return. Choosing it also
  // restores the reasons, so the form can be submitted without further input.
  await row(page, '杭州-北京-成都-杭州').click();
  await expect(stay(page, 2)).toContainText('拜访客户并洽谈明年的合同');
  await submit.click();
  await page.getByRole('button', { name: '查看申请单' }).click();
  await expect(page).toHaveURL(/approve-detail\/[\w-]{36}\/0$/);
});

test('after a submission, the list of requests opens if the success page fails to load', async ({ page, faults }) => {
  await loseFile(page, '审批后会给您', 'fails');
  await openForm(page);
  await fillIn(page);
  await row(page, '提交审批').click();
  await expectToast(page, '提交成功');
  await expect(page.locator('trip-approve').first()).toContainText('北京');
  await expect(page.locator('[data-page=CreatePage]')).toHaveCount(0);
  // splice(0) returns the recorded faults and empties the list in one step, so this expected
  // import error doesn't stay in it.
  expect(faults.splice(0)).toEqual([expect.stringContaining('Failed to fetch dynamically imported module')]);
});

test('a slow submission is sent once, and the form stays unchanged after a refusal', async ({ page, control }) => {
  await openForm(page);
  await fillIn(page);
  const submit = row(page, '提交审批');
  // The first token refresh is answered with 502 and the next ones are held. The submission
  // therefore stays pending during the second tap and the attempt to leave.
  await control.rules([
    { match: 'GET /token/refresh', status: 502, times: 1 },
    { match: 'GET /token/refresh', hold: true },
    { match: handOver, error: lost },
  ]);
  await submit.click();
  await page.clock.fastForward(6000);
  // dispatchEvent sends the click without Playwright's checks for a visible, uncovered button, so
  // it gets to the button even if something lies above it. A normal click would wait instead.
  await submit.dispatchEvent('click');
  await button(page, '返回').click();
  await control.release();
  await expectToast(page, '系统繁忙');
  // The held refresh is followed by a single budget call, so neither the failed refresh nor the
  // second tap has started another submission.
  expect(await control.calls(budget)).toHaveLength(1);

  await control.rules([{ match: 'approve.getApprove', error: { code: -500, msg: '服务暂停' } }]);
  await submit.click();
  await expectToast(page, '服务暂停');
  await back(page);
  await leaveBy(button(page, '我要出差'));
  // The trip must survive both refusals and also leaving the form and opening it again.
  await expect(stay(page)).toContainText('北京');
  await closed(page);
});

test('if an application gets no answer, the user is led to the list of requests, where it appears later', async ({
  page,
  control,
}) => {
  await openForm(page);
  await fillIn(page);
  await control.rules([{ match: handOver, hold: true }]);
  await row(page, '提交审批').click();
  // The clock may jump only once this call has reached the server. Otherwise the time limit could
  // strike at an earlier step of the submission.
  await expect.poll(async () => (await control.calls(handOver)).length).toBe(1);
  // Neither the button on the page nor the browser's back may end the wait while the application
  // is under way.
  await button(page, '返回').click();
  await page.goBack();
  await expect(page.getByText('提交中')).toBeVisible();
  await page.clock.fastForward(20_000);
  await expect(page.getByRole('alertdialog', { name: '还没有收到结果' })).toContainText('过一会儿仍未成功，再重新操作');
  await button(page, '查看我的申请').click();
  await expect(heading(page, '全部')).toBeVisible();
  const requests = page.locator('trip-approve');
  // Waiting for the loaded list makes the next check meaningful, since it then looks at a real
  // first entry. After the release, the new request has to appear at the top of this same open
  // list.
  await expect(requests).toHaveCount(10);
  await expect(requests.first()).not.toContainText('等待审批');
  await control.release();
  await expect(requests.first()).toContainText(/等待审批.*杭州 - 北京/);

  await back(page);
  await leaveBy(button(page, '我要出差'));
  await expect(row(page, '添加出发地')).toBeVisible();
  await expect(page.getByRole('heading', { name: '提交成功' })).toHaveCount(0);
});

/**
 * Submits the form and lets one server call run into the time limit. The call is held once, so a
 * later tap on 提交审批 gets a normal answer. The poll comes before the clock jumps by 20 seconds,
 * because the call must already be waiting by then.
 */
async function submitUntilTimeout(page: Page, control: Control, unanswered: string): Promise<void> {
  await control.rules([{ match: unanswered, times: 1, hold: true }]);
  await row(page, '提交审批').click();
  await expect.poll(() => control.calls(unanswered)).toHaveLength(1);
  await page.clock.fastForward(20_000);
}

test('after a timeout, the form keeps the trip until the late answer comes', async ({ page, control }) => {
  await openForm(page);
  await fillIn(page);
  await submitUntilTimeout(page, control, handOver);
  await button(page, '查看我的申请').click();
  await expect(heading(page, '全部')).toBeVisible();
  await back(page);
  await leaveBy(button(page, '我要出差'));
  await expect(stay(page)).toContainText('拜访客户并洽谈明年的合同');
  // Until this point the outcome is unknown, so the form has kept the trip. The late success has
  // to empty the form while it is open, or the same trip would stay there for a second submission.
  await control.release();
  await expectToast(page, '提交成功');
  await expect(row(page, '添加出发地')).toBeVisible();
  await expect(row(page, '提交审批')).toHaveCount(0);
});

test('a trip whose budget times out stays in the form, and the next tap submits it once', async ({ page, control }) => {
  await openForm(page);
  await fillIn(page);
  await submitUntilTimeout(page, control, budget);
  await expectToast(page, '连接超时，请重试');
  await row(page, '提交审批').click();
  await expect(page.getByRole('heading', { name: '提交成功' })).toBeVisible();

  const read = async () => (await control.calls('approve.getApprove')).length;
  const before = await read();
  await control.release();
  // A second hand-over could only follow once the late budget has been handled. The growing number
  // of getApprove calls shows that this has begun; without the wait, the count of one below would
  // prove little.
  await expect.poll(read, 'the late budget is looked at').toBeGreaterThan(before);
  await button(page, '查看申请单').click();
  await expect(heading(page, '申请详情')).toBeVisible();
  expect(await control.calls(handOver)).toHaveLength(1);
});

test('a submission right after a change of payer waits for the new approver, and stops if the change fails', async ({
  page,
  control,
}) => {
  const match = 'POST /api/v1/approveuser/get';
  await openForm(page);
  await fillIn(page);
  const submitAtOnce = async () => {
    await choose(page, '部门 / 项目', '医疗影像云');
    // The busy state shows that the approver of the new payer is still loading at the moment of
    // the tap. The release comes after the tap, so the submission has to wait for it.
    await expect(row(page, '部门 / 项目')).toHaveAttribute('aria-busy', 'true');
    await row(page, '提交审批').click();
    await control.release();
  };
  await control.rules([{ match, hold: true, status: 503 }]);
  await submitAtOnce();
  await expectToast(page, '系统错误,请稍后重试');
  // After the failed change, the form goes back to the earlier payer and no budget is requested,
  // so nothing is sent with a payer and an approver that don't belong together.
  await expect(row(page, '部门 / 项目')).toContainText('智慧园区平台');
  expect(await control.calls(budget)).toEqual([]);

  await control.rules([{ match, hold: true }]);
  await submitAtOnce();
  await expect(page.getByRole('heading', { name: '提交成功' })).toBeVisible();
  expect(await control.calls(budget)).toMatchObject([{ arguments: [{ approveUser: { name: '沈知远' } }, false] }]);
});

test('a head of department has to choose an approver, and choose again if that person has left the company', async ({
  page,
  signIn,
  server,
}) => {
  await signIn('13800000003');
  await openForm(page);
  await fillIn(page);
  await expect(row(page, '审批人')).toContainText('请选择审批人');
  const submitTo = async (name: string, leaves = false) => {
    await row(page, '审批人').click();
    await search(page, name);
    await modal(page).getByRole('button', { name }).click();
    await closed(page);
    // The person is deleted after being chosen but before the submission, so the form holds an
    // approver whom the server no longer accepts. The sign-in on the server serves to look up the
    // staff id.
    if (leaves) {
      const owner = await TestApp.connect(server, '13800000001');
      const { mobile } = people.find((person) => person.name === name)!;
      await owner.call('staff.deleteStaff', { id: server.signIn(mobile).staffId });
      owner.close();
    }
    await row(page, '提交审批').click();
  };
  await submitTo('周明轩');
  await expectToast(page, '不能审批自己的出差申请，请由其他同事审批');
  await submitTo('王建国', true);
  await expectToast(page, '审批人王建国已离开公司，请重新选择审批人');
  // The refused approver is taken out of the form, so the next tap can't send the same person
  // again.
  await expect(row(page, '审批人')).toContainText('请选择审批人');
  await submitTo('张伟');
  await expect(page.getByRole('heading', { name: '提交成功' })).toBeVisible();
});

test('a recent trip is reused without a traveller who has left the company, and a message names them', async ({
  page,
  server,
}) => {
  await openForm(page);
  await fillIn(page);
  await row(page, '出差人').click();
  await search(page, '李娜娜');
  await page.getByRole('checkbox', { name: '李娜娜' }).click();
  // The browser's back leaves the search, and 确定 in the modal then saves the choice. The form
  // counts two, the signed-in user and the added colleague.
  await pressBrowserBack(page);
  await button(modal(page), '确定').click();
  await closed(page);
  await expect(row(page, '出差人')).toContainText('2人');
  await row(page, '提交审批').click();
  await page.getByRole('button', { name: '返回首页' }).click();

  const owner = await TestApp.connect(server, '13800000001');
  const { mobile } = people.find(({ name }) => name === '李娜娜')!;
  await owner.call('staff.deleteStaff', { id: server.signIn(mobile).staffId });
  owner.close();
  // The colleague is deleted before the form opens again, so the recent trip still names someone
  // who is gone. The count has to drop from 2 to 1 and the trip must still be accepted.
  await leaveBy(button(page, '我要出差'));
  await row(page, '杭州-北京-杭州').click();
  await expect(page.getByText('出差人李娜娜已离开公司，已从名单中移除')).toBeVisible();
  await expect(row(page, '出差人')).toContainText('1人');
  await lookOver(page);
  await row(page, '提交审批').click();
  await expect(page.getByRole('heading', { name: '提交成功' })).toBeVisible();
});

test('a trip without a budget shows the likely causes, and other refusals show their own text', async ({
  page,
  control,
}) => {
  await openForm(page);
  await fillIn(page);
  const submit = () => row(page, '提交审批').click();
  // Replaces a city by tapping the button that shows its present name, so from has to be the city
  // that the form holds at that moment.
  const goTo = async (from: string, city: string) => {
    await stay(page).getByRole('button', { name: from }).click();
    await search(page, city);
    await modal(page).getByRole('button', { name: city }).click();
    await closed(page);
  };

  const noBudget = { code: -152, msg: '出差预算不存在' };
  // Both rules match the same call and apply once, in this order. The first tap meets a general
  // error with a toast, and the second gets the missing budget and its own page.
  await control.rules([
    { match: budget, error: lost, times: 1 },
    { match: budget, error: noBudget, times: 1 },
  ]);
  await submit();
  await expectToast(page, '系统繁忙');
  await submit();
  await expect(page.getByRole('heading', { name: '提交失败' })).toBeVisible();
  await lookOver(page);
  expect(await control.calls('GET /token/refresh')).toHaveLength(2);
  await page.getByRole('button', { name: '返回修改' }).click();
  await closed(page);

  await goTo('北京', '东京');
  await submit();
  await expectToast(page, '您的差旅标准没有国际设置，请联系管理员');

  await goTo('东京', '石河子');
  await submit();
  await expect(page.getByText('您的行程无法生成预算原因如下：')).toBeVisible();
  // Four taps lead to three budget calls, so at least one refusal comes without asking for a
  // budget. None of the four gets as far as handing the trip over.
  expect([(await control.calls(budget)).length, await control.calls(handOver)]).toEqual([3, []]);
});

test('the approver depends on the payer, however the payer came into the form', async ({ page, control }) => {
  const approver = row(page, '审批人');
  const openAgain = () => leaveBy(button(page, '我要出差'));
  const submit = async () => {
    await row(page, '提交审批').click();
    await button(page, '返回首页').click();
  };
  await openForm(page);
  await choose(page, '部门 / 项目', '工业质检升级');
  await expect(row(page, '结算中心')).toContainText('工业质检升级');
  await back(page);
  // The payer comes into the form in three ways in this test: from the kept form here, by a new
  // choice later, and from a recent trip at the end. The approver row has to follow in each case.
  await openAgain();
  await expect(row(page, '部门 / 项目')).toContainText('工业质检升级');
  await expect(approver).toHaveCount(0);
  await fillInRoute(page);
  await submit();

  await openAgain();
  await choose(page, '部门 / 项目', '医疗影像云');
  await expect(approver).toHaveText(/\(不可修改\)\s*沈知远/);
  // While the new payer's approver loads, the form shows no approver.
  await control.rules([{ match: 'POST /api/v1/approvalProcess/getStream', hold: true }]);
  await choose(page, '部门 / 项目', '智慧园区平台');
  await expect(approver).toHaveText('审批人');
  await control.release();
  await expect(approver).toHaveText(/^审批人\s*周明轩$/);
  // The recent trip replaces the payer just chosen, and the approver of that payer has to
  // disappear with it.
  await row(page, '杭州-北京-杭州').click();
  await expect(row(page, '部门 / 项目')).toContainText('工业质检升级');
  await expect(approver).toHaveCount(0);
  await submit();
  const sent = [...(await sentTo(control, budget)), ...(await sentTo(control, handOver))] as {
    approveUser?: unknown;
  }[];
  // Two submissions with two calls each give four payloads. The ?? turns a missing approver into
  // null, so it makes no difference whether the field is absent or null.
  expect(sent.map(({ approveUser }) => approveUser ?? null)).toEqual([null, null, null, null]);
});

test('payers and recent trips can be used even if the requests for their cost centres get no answer', async ({
  page,
  control,
}) => {
  const payer = projectIdOf('智慧园区平台');
  // The cost centres are requested by two paths: one for a payer chosen in the form, the other for
  // the cost centre stored with a recent trip.
  const [ofPayer, ofTrip] = [`getStaffRelatedNewCostCenter/${payer}`, sampleId('costCenter', payer)].map(
    (path) => `GET /api/v1/costCenter/${path}`,
  );
  // The request has to be on its way before the clock jumps by 10 seconds, because time skipped
  // earlier wouldn't count towards its time limit.
  const waitInVain = async (match: string) => {
    await expect.poll(async () => (await control.calls(match)).length).toBeGreaterThan(0);
    await page.clock.fastForward(10_000);
  };
  await openForm(page);
  await control.rules([
    { match: ofPayer, drop: true },
    { match: ofTrip, drop: true },
  ]);
  await choose(page, '部门 / 项目', '智慧园区平台');
  await waitInVain(ofPayer);
  await expect(row(page, '审批人')).toContainText('周明轩');
  // This list leaves out the path of the payer, so its cost centres can load for the next step,
  // while the path of the recent trip still gets no answer.
  await control.rules([{ match: ofTrip, drop: true }]);
  await choose(page, '结算中心', '智慧园区平台', 'radio');
  await fillInRoute(page);
  await row(page, '提交审批').click();
  await button(page, '返回首页').click();

  await leaveBy(button(page, '我要出差'));
  await waitInVain(ofTrip);
  await row(page, '杭州-北京-杭州').click();
  await waitInVain(ofTrip);
  await expect(stay(page)).toContainText('拜访客户并洽谈明年的合同');
  // Without an answer the stored cost centre can't be shown, so the form asks for a new one but
  // keeps the rest of the trip.
  await expect(row(page, '结算中心')).toContainText('请选择结算中心');
});

test('a trip with an approval process needs no approver, and the back key leads from the success page to an empty form', async ({
  page,
  control,
}) => {
  const phone = await FakeShell.install(page);
  await openForm(page);
  await fillIn(page, '工业质检升级');
  await expect(row(page, '审批人')).toHaveCount(0);
  // The notice opens another page on top of a form that is filled in but not submitted. The back
  // key must return to the form with its contents.
  await phone.tapNotice(`https://example.com/#/trip-approval/approve-detail/${requests.waiting}/0`);
  await expect(heading(page, '申请详情')).toBeVisible();
  await phone.pressBack();
  await expect(stay(page)).toContainText('拜访客户并洽谈明年的合同');
  // The budget is refused once because the login has expired. The submission has to recover by
  // itself, since the test goes straight from one tap to the success page.
  await control.rules([{ match: budget, error: { code: -22, msg: '登录凭证已过期' }, times: 1 }]);
  await row(page, '提交审批').click();
  await expect(page.getByText('审批后会给您发送消息提醒')).toBeVisible();
  await phone.pressBack();
  await expect(row(page, '添加出发地')).toBeVisible();
  await expect(row(page, '提交审批')).toHaveCount(0);
});

test('the user modifies a trip that has begun, and its past parts are locked', async ({ page, signIn, control }) => {
  await openLine(page, signIn, '修改进行中的行程');
  for (const name of ['部门 / 项目', '审批人', '出差人', '出发地']) await expect(row(page, name)).toBeDisabled();
  // A click sent directly to the disabled row must open nothing. An open picker would get in the
  // way of the steps that follow.
  await row(page, '部门 / 项目').dispatchEvent('click');
  // Counts the parts of a stay that can still be changed. In the first stay that is the landmark
  // alone, in the second all five buttons are expected to work.
  const open = (number: number) => stay(page, number).getByRole('button', { disabled: false });
  await expect(open(1)).toHaveText([/请选择地标/]);
  await expect(open(2)).toHaveCount(5);
  await expect(row(page, '结算中心')).toBeEnabled();

  await row(page, '编辑目的地').click();
  await expect(row(page, '删除')).toHaveCount(1);
  await row(page, '完成').click();
  await closed(page);

  await row(page, '提交审批').click();
  await expect(page.getByText('您的行程已修改成功，等待审批人审批后可进行预订')).toBeVisible();
  const ids = { modifiedId: expect.any(String), tripPlanId: expect.any(String) };
  expect(await control.calls(budget)).toMatchObject([
    { arguments: [{ ...ids, modfiyReason: '客户调整了会议时间' }, false] },
  ]);
  // The stored trip may vanish a moment after the message appears, so its removal is polled.
  await expect.poll(() => page.evaluate(() => localStorage.getItem('trip'))).toBeNull();
});

test('on a trip that has begun, the user can replace a merged department and an approver who has left', async ({
  page,
  signIn,
  server,
}) => {
  // The department and the approver are removed before the page opens, so the trip is loaded with
  // references to both that no longer hold.
  const owner = await TestApp.connect(server, '13800000001');
  const where = { name: '华东销售部' };
  const [id] = (await owner.call<{ ids: string[] }>('department.getDepartments', { where })).ids;
  await owner.call('department.deleteDepartment', { id });
  await owner.call('staff.deleteStaff', { id: server.signIn('13800000003').staffId });
  owner.close();

  await openLine(page, signIn, '修改进行中的行程');
  await expect(row(page, '部门 / 项目')).toContainText('请选择部门 / 项目');
  // Two payers are chosen in a row. The first brings its own fixed approver, and the second must
  // clear it again and ask for one, as the former approver is gone.
  for (const payer of ['医疗影像云', '智慧园区平台']) await choose(page, '部门 / 项目', payer);
  await expect(row(page, '审批人')).toContainText('请选择审批人');
  await row(page, '审批人').click();
  await expect(row(modal(page), '沈知远')).toBeVisible();
  // The wait for another person comes first, so this check runs on a loaded list and not on an
  // empty one.
  await expect(row(modal(page), '周明轩')).toHaveCount(0);
  await row(modal(page), '沈知远').click();
  await closed(page);
  await row(page, '提交审批').click();
  await expect(page.getByText('您的行程已修改成功，等待审批人审批后可进行预订')).toBeVisible();
});

test('a modification that could not be sent stays in the form and can be sent again', async ({
  page,
  signIn,
  control,
}) => {
  const token = 'GET /token/refresh';
  await openLine(page, signIn, '修改进行中的行程');
  const submit = row(page, '提交审批');
  // The request is aborted inside the browser and never gets to the server, which shows up as a
  // network error. The drop rule below is different: the server receives the request and stays
  // silent, so the app runs into its time limit.
  await page.route('**/token/refresh*', (route) => route.abort());
  await submit.click();
  await expectToast(page, /网络连接失败/);
  await page.unroute('**/token/refresh*');

  await control.rules([{ match: token, drop: true }]);
  await submit.click();
  await expect.poll(async () => (await control.calls(token)).length).toBeGreaterThan(0);
  await page.clock.fastForward(20_000);
  await expectToast(page, '连接超时，请重试');
  // Both attempts so far failed at the token, so no budget may have been requested yet.
  expect(await control.calls(budget)).toEqual([]);

  await submitUntilTimeout(page, control, budget);
  await expectToast(page, '连接超时，请重试');
  await submit.click();
  await expect(page.getByText('您的行程已修改成功，等待审批人审批后可进行预订')).toBeVisible();
  const sent = { arguments: [{ modfiyReason: '客户调整了会议时间' }, false] };
  // The attempt that timed out and the one that succeeded each sent a budget request, and both
  // carry the reason for the change.
  expect(await control.calls(budget)).toMatchObject([sent, sent]);
});
