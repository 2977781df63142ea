import { expect, test } from '../app';
import { button, doubleTap, expectToast, leaveBy } from '../screen';

test('a double tap saves the example form once, and a refused save keeps its values', async ({
  page,
  signIn,
  control,
}) => {
  const create = 'linkman.createLinkman';
  const save = page.getByRole('button', { name: '保存' });
  const fillIn = async () => {
    await leaveBy(button(page, '表单页（可照抄）'));
    await page.getByLabel('姓名').fill('沈知行');
    await expect(save).toBeDisabled();
    await page.getByLabel('手机号').fill('13612345678');
  };
  await signIn('13800000002');
  await page.goto('./#/workshop');
  await fillIn();

  await control.rules([{ match: create, error: { code: 403, msg: '没有权限' }, times: 1 }]);
  await save.click();
  await expectToast(page, '没有权限');
  await expect(page.getByLabel('姓名')).toHaveValue('沈知行');

  await doubleTap(save);
  await expectToast(page, '保存成功');
  await expect(save).toHaveCount(0);
  expect(await control.calls(create)).toHaveLength(2);

  await fillIn();
  await save.click();
  await expectToast(page, '该手机号已属于联系人沈知行');
});
