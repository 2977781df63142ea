/*
 * Breaks the app's connections and lets the servers answer with errors for a while, as after a
 * restart. `control.rules` sets the errors and `control.disconnect` forces the app to connect
 * again, while `runUntil` moves the page's fake clock. A short disturbance must leave an open form
 * and its inputs untouched, but a lasting one must lead to the login page.
 */
import { type Page } from '@playwright/test';
import { yunling } from '../../local-server/samples/people';
import { expect, test } from '../app';
import { choose, fillInRoute, openForm, stay } from '../application/form';
import { applicant } from '../approval/screen';
import { button, expectToast, heading, newToasts, row } from '../screen';

/** The servers' answer after a restart, until their database is available. */
const trouble = { error: { code: -500, msg: '' } };

/** The clock only moves a second at a time, so the servers can answer. */
async function runUntil(page: Page, holds: () => Promise<boolean>): Promise<void> {
  // Each step fires the timers of one page second and then returns the result of the check. The 50
  // milliseconds between steps are real time, in which answers can arrive.
  const step = async () => (await page.clock.runFor(1000), holds());
  await expect.poll(step, { intervals: [50], timeout: 60_000 }).toBe(true);
}

test.beforeEach(async ({ page, signIn }) => {
  await page.clock.install();
  await signIn(applicant);
});

for (const [what, ...questions] of [
  ['not check logins', 'authenticate'],
  ['not load modules', 'require staff', 'require company', 'require model'],
]) {
  test(`a page doesn't change while restarted servers can ${what}`, async ({ page, control }) => {
    await openForm(page);
    await fillInRoute(page);
    // The rules must be in place before the connection breaks, so that the first new attempt
    // already meets the errors.
    await control.rules(questions.map((match) => ({ match, ...trouble })));
    const end = (await page.evaluate(() => Date.now())) + 20_000;
    await control.disconnect();
    await runUntil(page, () => page.evaluate((end) => Date.now() > end, end));
    await control.rules([]);
    await choose(page, '部门 / 项目', '智慧园区平台');
    await expect(row(page, '结算中心')).toContainText('智慧园区平台');
    await expect(stay(page)).toContainText('拜访客户并洽谈明年的合同');
    expect(await newToasts(page)).toEqual([]);
  });
}

test("the login page opens if the servers still can't check the login after a minute", async ({ page, control }) => {
  await page.goto('./');
  await expect(heading(page, yunling)).toBeVisible();
  await control.rules([{ match: 'authenticate', ...trouble }]);
  await control.disconnect();
  await runUntil(page, () => button(page, '登录').isVisible());
  await expectToast(page, '登录已失效，请重新登录');
});
