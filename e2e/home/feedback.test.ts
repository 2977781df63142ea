import { expect, test } from '../app';
import { takePhoto } from '../photo';

test('a report goes out with its photos once it is complete, and is not lost when that fails', async ({
  page,
  signIn,
  control,
}) => {
  await signIn('13800000002');
  await page.goto('./');
  await page.getByRole('tab', { name: '我的' }).click();
  const button = (name: string) => page.getByRole('button', { name, exact: true });
  await button('我要反馈').click();
  const content = page.getByRole('textbox', { name: '反馈内容' });
  const photos = page.getByRole('img', { name: /^图片/ });
  const addPhoto = async () => {
    const before = await photos.count();
    await page.getByLabel('添加图片').setInputFiles(await takePhoto(page, 200, 200));
    await button('确定').click();
    await expect(photos).toHaveCount(before + 1);
  };

  await content.focus();
  await content.blur();
  await expect(page.getByText('反馈内容不能为空')).toBeVisible();
  await content.fill('问'.repeat(50));
  await expect(button('提交')).toBeDisabled();
  for (let count = 0; count < 3; count++) await addPhoto();
  await expect(button('提交')).toBeEnabled();
  await content.fill('问'.repeat(51));
  await expect(button('提交')).toBeDisabled();
  await content.fill('列表一直在转圈');

  await button('添加图片').click();
  await expect(page.getByText('最多上传3张照片')).toBeVisible();
  const third = await photos.last().getAttribute('src');
  await button('删除图片2').click();
  await expect(photos).toHaveCount(2);
  await expect(photos.last()).toHaveAttribute('src', third!);

  await control.rules([{ match: 'staff.createFeedback', times: 1, error: { code: -500, msg: '系统错误' } }]);
  for (const [answer, outcome] of [
    ['取消', ''],
    ['确认', '提交失败，请重试'],
    ['确认', '提交成功，感谢您的意见反馈，我们将尽快核实并处理'],
  ]) {
    await button('提交').click();
    await button(answer).click();
    if (outcome) await expect(page.getByText(outcome)).toBeVisible();
  }
  await expect(button('个人信息')).toBeVisible();

  const sent = await control.calls('staff.createFeedback');
  expect(sent).toHaveLength(2);
  const [report] = sent[1].arguments as { pictures: string[] }[];
  expect(report).toMatchObject({ content: '列表一直在转圈', occurredTime: expect.anything() });
  expect(report.pictures).toHaveLength(2);
  expect(third).toContain(report.pictures[1]);
});

test('the reminder of the empty field takes no tap, and spares who goes back', async ({ page, signIn }) => {
  await signIn('13800000002');
  await page.goto('./');
  await page.getByRole('tab', { name: '我的' }).click();
  const open = page.getByRole('button', { name: '我要反馈' });
  const content = page.getByRole('textbox', { name: '反馈内容' });
  for (const goBack of [() => page.getByRole('button', { name: '返回' }).click(), () => page.goBack()]) {
    await open.click();
    await content.click();
    await goBack();
    await expect(content).toBeHidden();
  }
  await open.click();
  await content.click();
  await content.blur();
  const reminder = page.getByText('反馈内容不能为空');
  await expect(reminder).toBeVisible();
  expect(await page.locator('ion-toast').count()).toBe(1);
  const { x, y } = (await reminder.boundingBox())!;
  expect(await page.evaluate(([x, y]) => document.elementFromPoint(x, y)?.localName, [x + 9, y + 9])).not.toBe(
    'ion-toast',
  );
});
