import { expect, test } from '../app';
import { closed, fillIn, openForm, picker, row, stay } from '../application/form';
import { answer, button, leaveBy, openTab } from '../screen';
import { applicant, approver } from './screen';

const lastApprover = '13800000001';

test('a request is rejected, sent again as it was, and passed by both approvers of its stream', async ({
  page,
  signIn,
  control,
}) => {
  const steps = page.getByRole('list', { name: '审批进度' }).getByRole('listitem');
  const submit = async () => {
    await row(page, '提交审批').click();
    await button(page, '查看申请单').click();
    await expect(steps).toHaveText([/周明轩\s*等待审批/, /林晓舟\s*出差人\s2人/]);
    await expect(page).toHaveURL(/approve-detail/);
    return page.url().split('/').at(-2)!;
  };
  const open = async (mobile: string, id: string) => {
    await signIn(mobile);
    await page.goto(`./#/trip-approval/approve-detail/${id}/${Number(mobile !== applicant)}`);
  };

  await signIn(applicant);
  await openForm(page);
  await fillIn(page, '工业质检升级');
  await row(page, '出差人').click();
  await openTab(page, '组织架构');
  await row(page, '产品研发中心').click();
  await page.getByRole('checkbox', { name: '叶知秋' }).click();
  await picker(page).getByRole('button', { name: '确定' }).click();
  await closed(page);
  await expect(row(page, '出差人')).toContainText('2人');
  const first = await submit();

  await open(approver, first);
  await button(page, '驳回').click();
  await button(page, '重新安排时间').click();
  await expect(page.getByText('驳回原因:重新安排时间')).toBeVisible();

  await open(applicant, first);
  await leaveBy(button(page, '修改申请单'));
  await expect(stay(page)).toContainText('客户拜访');
  const second = await submit();
  const applications = (await control.calls('travelBudget.getTravelPolicyBudgetNew'))
    .filter((call) => !call.arguments![1])
    .map((call) => ({ ...(call.arguments![0] as object), authToken: null, approveUser: null }));
  expect(applications).toEqual([applications[0], applications[0]]);

  for (const [mobile, newest] of [
    [approver, /沈知远\s*等待审批/],
    [lastApprover, /沈知远\s*审批通过/],
  ] as const) {
    await open(mobile, second);
    await button(page, '同意').click();
    await answer(page, '直接同意');
    await expect(page.locator('process-line li').first()).toHaveText(newest);
  }
  await open(applicant, second);
  await expect(steps).toHaveText([/沈知远\s*审批通过/, /周明轩\s*审批通过/, /林晓舟/]);
});
