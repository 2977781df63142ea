/*
 * Tests how a company's invoice titles are created, changed and deleted on the management pages.
 * The tests hold back or refuse the server's answer to a save, act as the user in the meantime,
 * and then compare the screen and the sent requests with what the user last wanted. `saveRefused`
 * leaves the form open with its text, so a test can save again or go back.
 */
import { type Page } from '@playwright/test';
import { type Control, expect, sentTo, test } from '../app';
import { manage } from '../company/management';
import { lookOver } from '../look-over';
import { answer, back, button, doubleTap, expectToast, heading, leaveBy, row } from '../screen';
import { refusal } from './invoice-page';

/** The server refuses the invoice title. Until then, the button must be busy. */
async function saveRefused(page: Page, control: Control, match: string): Promise<void> {
  // The hold keeps the refusal back until `release`, so the busy state lasts long enough to be
  // seen.
  await control.rules([{ match, times: 1, hold: true, error: refusal }]);
  await button(page, '保存').click();
  await expect(button(page, '保存')).toHaveAttribute('aria-busy', 'true');
  await control.release();
  await expect(button(page, '保存')).not.toHaveAttribute('aria-busy', 'true');
}

test('an invoice title is checked, created once and deleted, and then the management page opens', async ({
  page,
  signIn,
  control,
}) => {
  await manage(page, signIn, ['发票抬头']);
  await expect(heading(page, '企业发票抬头')).toBeVisible();
  await lookOver(page);
  await leaveBy(button(page, '新增发票抬头'));
  // Four characters are too few, and the message appears as soon as the focus moves to another
  // field.
  await page.getByLabel('税号').fill('9133');
  await page.getByLabel('电话号码').focus();
  await expectToast(page, '税号长度为15位、18位、20位');
  await button(page, '保存').click();
  await expectToast(page, '名称和税号不能为空');
  await lookOver(page);

  // The number has 18 characters, one of the accepted lengths.
  const typed = { name: '云岭（西溪）研究院', dutyNumber: '91330106MA2C9000XK' };
  await page.getByLabel('名称').fill(typed.name);
  await page.getByLabel('税号').fill(typed.dutyNumber);
  const create = 'company.createInvoiceTitle';
  await saveRefused(page, control, create);
  await control.rules([{ match: create, times: 1, hold: true }]);
  await doubleTap(button(page, '保存'));
  // The user can't leave before the server has answered. Otherwise, the list could lack the new title, and the user
  // would create it again.
  await page.goBack();
  await expect(heading(page, '新增发票抬头')).toBeVisible();
  await control.release();
  await leaveBy(row(page, '发票抬头'));
  // Two requests are the refused save and the accepted one. If the double tap had saved twice,
  // there would be three, and the earlier attempt without a name sent none.
  expect(await sentTo(control, create)).toEqual(Array(2).fill({ ...typed, companyId: expect.any(String) }));

  await leaveBy(row(page, typed.name));
  // The four fields that were left empty show "--".
  await expect(page.getByText('--')).toHaveCount(4);
  await lookOver(page);
  for (const choice of ['取消', '确定']) {
    await button(page, '删除').click();
    await answer(page, choice);
  }
  await leaveBy(row(page, '发票抬头'));
  // The heading is checked first, because a page that hasn't opened yet would have no such row
  // either.
  await expect(heading(page, '企业发票抬头')).toBeVisible();
  await expect(row(page, typed.name)).toHaveCount(0);
});

test('discarded changes to an invoice title are neither shown nor sent later', async ({ page, signIn, control }) => {
  const update = 'company.updateInvoiceTitle';
  await manage(page, signIn, ['发票抬头']);
  await leaveBy(page.getByRole('button', { name: '税号' }).first());
  await leaveBy(button(page, '修改'));
  await page.getByLabel('单位地址').fill('写错的地址');
  await lookOver(page);
  await saveRefused(page, control, update);
  await back(page);
  await expect(page.getByText('杭州市高新区创新路 18 号')).toBeVisible();

  await leaveBy(button(page, '修改'));
  await page.getByLabel('电话号码').fill('');
  await button(page, '保存').click();
  await expect(row(page, '发票抬头')).toBeVisible();
  // Entry 0 is the refused save, so entry 1 is this one. It holds only the changed field: the
  // discarded address is absent, and the cleared phone number is sent as an empty string.
  expect((await sentTo(control, update))[1]).toEqual({ id: expect.any(String), tel: '' });
});

test('if the user leaves a title while it is being saved, the text in the next title stays', async ({
  page,
  signIn,
  control,
}) => {
  await manage(page, signIn, ['发票抬头']);
  const title = (nth: number) => page.getByRole('button', { name: '税号' }).nth(nth);
  // Stops before saving, so the first title can be saved under a hold while the second stays an
  // unsaved draft.
  const change = async (nth: number, address: string) => {
    await leaveBy(title(nth));
    await leaveBy(button(page, '修改'));
    await page.getByLabel('单位地址').fill(address);
  };
  await change(0, '南京市中山路 1 号');
  await control.rules([{ match: 'company.updateInvoiceTitle', hold: true }]);
  await button(page, '保存').click();
  // The list fails to load when the user returns, so it still shows the old titles.
  const list = 'company.getInvoiceTitles';
  await control.rules([
    { match: 'company.updateInvoiceTitle', hold: true },
    { match: list, error: refusal },
  ]);
  await back(page);
  await back(page);
  await change(1, '苏州市人民路 2 号');
  // Counted before the release, so that a higher number means the app has handled the late answer
  // and asked for the list again. Without this wait, the last two checks could pass before the
  // answer had any chance to close the form or replace its text.
  const asked = (await control.calls(list)).length;
  await control.release();
  await expect.poll(async () => (await control.calls(list)).length).toBeGreaterThan(asked);
  await expect(heading(page, '修改发票抬头')).toBeVisible();
  await expect(page.getByLabel('单位地址')).toHaveValue('苏州市人民路 2 号');
});
