import { type Page } from '@playwright/test';
import { sampleId } from '../../local-server/core/samples';
import { anlan, hemu, yunling } from '../../local-server/samples/people';
import { expect, test } from '../app';
import { back, expectToast, tab } from '../screen';

/** A link to the trip application form, for members of a company. */
const linkTo = (company: string) =>
  `./#/link-switch/${encodeURIComponent('https://app.example.com/#/trip/create')}/${sampleId('company', company)}`;

const actsAs = (page: Page) => expect.poll(() => page.evaluate(() => localStorage.getItem('CF_CURRENT_STAFF_ID')));
const memberOf = (company: string) => sampleId('staff', company, '沈知远');

test.beforeEach(async ({ signIn, page }) => {
  await signIn('13800000001');
  await page.evaluate(() => localStorage.setItem('trip', '{"projectName":"未完成的申请"}'));
});

test('a link for another company switches the user to that company, and opens above the tabs', async ({ page }) => {
  await page.goto(linkTo(hemu));
  await expect(page).toHaveURL(/#\/trip\/create$/);
  await actsAs(page).toBe(memberOf(hemu));
  expect(await page.evaluate(() => `${localStorage.getItem('trip')}`)).not.toContain('未完成的申请');
  await expect(tab(page, '首页')).toBeHidden();
  await back(page);
  await expect(tab(page, '首页')).toBeVisible();
});

test('without access to the company of the link, the user sees a message and stays in their own company', async ({
  page,
}) => {
  await page.goto(linkTo(anlan));
  await expectToast(page, '切换失败，请重试');
  await expect(page).toHaveURL(/#\/trip\/create$/);
  await actsAs(page).toBe(memberOf(yunling));
});

test('after a failed switch, the app opens its first page', async ({ page, control }) => {
  await control.rules([{ match: 'auth.setCurrentStaffId', error: { code: -1, msg: '系统维护中' } }]);
  await page.goto(linkTo(hemu));
  await expectToast(page, '切换失败，请重试');
  await expect(tab(page, '首页')).toBeVisible();
  await actsAs(page).toBe(memberOf(yunling));
});

test('with an invalid percent sign in the link, the app opens its first page', async ({ page }) => {
  await page.goto(`./#/link-switch/100%/${sampleId('company', hemu)}`);
  await expect(tab(page, '首页')).toBeVisible();
});
