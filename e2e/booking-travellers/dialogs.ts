/*
 * The `test` defined here opens the workshop page for the dialogs and gives tests the `result`
 * element, where that page shows what a dialog returned. The helpers find people, fields and
 * options, and carry out whole steps such as choosing travellers, so they also serve tests that
 * start on other pages.
 */
import { type Locator, type Page } from '@playwright/test';
import { test as base } from '../app';
import { answer, button, leaveBy, modal } from '../screen';
import { openLine } from '../workshop/line';

/** Starts each test on the workshop page that opens the booking dialogs. */
export const test = base.extend<{ result: Locator }>({
  result: [
    async ({ page, signIn }, use) => {
      // The fixture is automatic, so the page also opens for tests that don't ask for `result`.
      await openLine(page, signIn, '预订弹窗');
      await use(page.getByRole('status', { name: '结果' }));
    },
    { auto: true },
  ],
});

export const person = (page: Page, name: string) => modal(page).getByRole('checkbox', { name });
export const field = (page: Page, name: string) => modal(page).getByRole('textbox', { name });
/**
 * Without `exact`, a name would also match every option that contains it.
 */
export const radio = (page: Page, name: string) => page.getByRole('radio', { name, exact: true });

/** Saves the form for a document or a guest, and confirms the data. */
export async function save(page: Page): Promise<void> {
  await button(page, '完成').click();
  await answer(page, '确认正确');
}

/**
 * Expects the page with the travellers. `fill` replaces the previous search text, and people
 * ticked earlier stay selected during the next search.
 */
export async function pickStaff(page: Page, ...names: string[]): Promise<void> {
  await button(page, '添加出差人').click();
  await button(page, '搜索').click();
  for (const name of names) {
    await page.getByRole('searchbox').fill(name);
    await page.keyboard.press('Enter');
    await person(page, name).click();
  }
  await leaveBy(button(page, '确认'));
}

export async function pickPayerAndReason(page: Page): Promise<void> {
  await button(page, /^项目\/部门/).click();
  await leaveBy(radio(page, '云岭智能科技'));
  await button(page, /^事由/).click();
  await radio(page, '客户拜访').click();
  // This text has exactly 10 characters, the shortest that the dialog accepts.
  await page.getByPlaceholder('请输入事由10～20字内').fill('去上海拜访两家老客户');
  await leaveBy(button(page, '确认'));
}
