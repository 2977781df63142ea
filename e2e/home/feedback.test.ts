import { expect, test } from '../app';
import { takePhoto } from '../photo';
import { lookOver } from '../look-over';
import { pressBrowserBack } from '../navigation/browser-back';
import { answer, back, button, expectToast, leaveBy, openTab } from '../screen';

test('a report can only be sent when it is complete, and keeps its content if sending fails', async ({
  page,
  signIn,
  control,
}) => {
  await signIn('13800000002');
  await page.goto('./');
  await openTab(page, '我的');
  await leaveBy(button(page, '我要反馈'));
  const content = page.getByRole('textbox', { name: '反馈内容' });
  const photos = page.getByRole('img', { name: /^图片/ });
  const addPhoto = async () => {
    const before = await photos.count();
    await page.getByLabel('添加图片').setInputFiles(await takePhoto(page, 200, 200));
    await button(page, '确定').click();
    await expect(photos).toHaveCount(before + 1);
  };

  await content.fill('  ');
  await content.blur();
  await expectToast(page, '反馈内容不能为空');
  await content.fill('问'.repeat(50));
  await expect(button(page, '提交')).toBeDisabled();
  await addPhoto();
  // The report is only sent after all photos are uploaded.
  await control.rules([{ match: 'POST /upload/ajax-upload-file', hold: true }]);
  for (let count = 0; count < 2; count++) {
    await page.getByLabel('添加图片').setInputFiles(await takePhoto(page, 200, 200));
    await button(page, '确定').click();
    await expect(page.locator('ion-modal')).toHaveCount(0);
  }
  await button(page, '提交').click();
  await expect(page.getByRole('status', { name: '图片上传中' })).toBeVisible();
  await control.release();
  await answer(page, '取消');
  await expect(photos).toHaveCount(3);
  await expect(button(page, '提交')).toBeEnabled();
  await content.fill('问'.repeat(51));
  await expect(button(page, '提交')).toBeDisabled();
  await content.fill('列表一直在转圈');
  await lookOver(page);

  await button(page, '添加图片').click();
  await expectToast(page, '最多上传3张照片');
  const third = await photos.last().getAttribute('src');
  await button(page, '删除图片2').click();
  await expect(photos).toHaveCount(2);
  await expect(photos.last()).toHaveAttribute('src', third!);

  await control.rules([{ match: 'staff.createFeedback', times: 1, error: { code: -500, msg: '系统错误' } }]);
  for (const [choice, outcome] of [
    ['取消', ''],
    ['确认', '提交失败，请重试'],
    ['确认', '提交成功，感谢您的意见反馈，我们将尽快核实并处理'],
  ]) {
    await button(page, '提交').click();
    await answer(page, choice);
    if (outcome) await expectToast(page, outcome);
  }
  await expect(button(page, '个人信息')).toBeVisible();

  const sent = await control.calls('staff.createFeedback');
  expect(sent).toHaveLength(2);
  const [report] = sent[1].arguments as { pictures: string[] }[];
  expect(report).toMatchObject({ content: '列表一直在转圈', occurredTime: expect.anything() });
  expect(report.pictures).toHaveLength(2);
  expect(third).toContain(report.pictures[1]);
});

test('the message about an empty field ignores taps, and does not appear when the user goes back', async ({
  page,
  signIn,
}) => {
  await signIn('13800000002');
  await page.goto('./');
  await openTab(page, '我的');
  const open = page.getByRole('button', { name: '我要反馈' });
  const content = page.getByRole('textbox', { name: '反馈内容' });
  for (const goBack of [() => back(page), () => pressBrowserBack(page)]) {
    await leaveBy(open);
    await content.click();
    await goBack();
    await expect(content).toBeHidden();
  }
  await leaveBy(open);
  await content.click();
  // Checks the toast as soon as it appears, because it may be gone before a busy machine looks for it.
  const hit = page.evaluate(
    () =>
      new Promise((resolve) =>
        document.addEventListener('ionToastDidPresent', ({ target }) => {
          const toast = (target as HTMLElement).shadowRoot!.querySelector('[part=wrapper]')!;
          const { x, y, width, height } = toast.getBoundingClientRect();
          resolve(document.elementFromPoint(x + width / 2, y + height / 2)?.localName);
        }),
      ),
  );
  await content.blur();
  await expectToast(page, '反馈内容不能为空');
  expect(await hit).not.toBe('ion-toast');
  expect(await page.evaluate('window.toasts.length')).toBe(1);
});
