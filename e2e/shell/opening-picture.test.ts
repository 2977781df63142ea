import { readFileSync } from 'node:fs';
import { type Page } from '@playwright/test';
import { expect, test } from '../app';
import { loseFile } from '../lost-file';
import { button, heading } from '../screen';

const again = (page: Page) => button(page, '重新加载');
const login = (page: Page) => button(page, '登录');
const refuse = (file: string) => (page: Page) => page.route(file, (route) => route.abort());

/** Holds the answers to requests for this file until the returned function is called. */
async function hold(page: Page, file: string, answer?: { contentType: string; body: string }): Promise<() => void> {
  let release = () => {};
  const released = new Promise<void>((resolve) => (release = resolve));
  await page.route(file, (route) => released.then(() => (answer ? route.fulfill(answer) : route.continue())));
  return release;
}

for (const [file, lose] of [
  ['its first script', refuse('**/main-*.js')],
  ['its stylesheet', refuse('**/styles-*.css')],
  ['what its scripts import', refuse('**/chunk-*.js')],
  ['what it imports on the way', (page: Page) => loseFile(page, 'getCoinTradeRecords', 'fails')],
] as const) {
  test(`an app that can't have ${file} offers to load the same page anew`, async ({ page, signIn, faults }) => {
    await signIn('13800000002');
    await lose(page);
    await page.goto('./#/trip/create');
    await expect(page.getByRole('alert')).toContainText('请检查网络');
    // Ignore the error that the browser reports for the failed import.
    faults.splice(0);
    await page.unrouteAll({ behavior: 'wait' });
    await again(page).click();
    await expect(heading(page, '我要出差')).toBeVisible();
  });
}

for (const how of ['fails', 'hangs'] as const) {
  test(`an app whose first page ${how} brings the offer back`, async ({ page, faults }) => {
    await page.clock.install();
    await loseFile(page, '请输入6~20位密码', how);
    await page.goto('./');
    await expect(page.locator('ion-app')).toBeAttached();
    if (how === 'hangs') await page.clock.fastForward(30_000);
    await expect(again(page)).toBeVisible();
    faults.splice(0);
    await page.unrouteAll({ behavior: 'ignoreErrors' });
    // If the file was only slow, the app starts without a tap.
    if (how === 'fails') await again(page).click();
    await expect(login(page)).toBeVisible();
    await expect(again(page)).toBeHidden();
  });
}

test("who can't have the first tab may try again there", async ({ page, signIn, faults }) => {
  await signIn('13800000002');
  await loseFile(page, '用帆币兑换好礼', 'fails');
  await page.goto('./');
  await expect(page.getByRole('alert').getByText('加载失败', { exact: true })).toBeVisible();
  faults.splice(0);
  await page.unrouteAll({ behavior: 'ignoreErrors' });
  await again(page).click();
  await expect(button(page, '我要出差')).toBeVisible();
  await expect(again(page)).toHaveCount(0);
});

test('a picture that has come back leaves again for the login page', async ({ page, signIn, control, faults }) => {
  await signIn('13800000002');
  await control.reset();
  await loseFile(page, 'icon-personal', 'fails');
  await page.goto('./');
  await login(page).click({ trial: true });
  await expect(again(page)).toBeHidden();
  faults.splice(0);
});

test('who taps without a connection stays on the opening picture, and may try again', async ({ page, context }) => {
  await page.clock.install();
  await refuse('**/main-*.js')(page);
  await page.goto('./');
  await expect(again(page)).toBeVisible();
  await page.unrouteAll();
  await context.setOffline(true);
  await again(page).click();
  await expect(again(page)).toBeHidden();
  await page.clock.fastForward(5000);
  await expect(again(page)).toBeVisible();
  await context.setOffline(false);
  await again(page).click();
  await expect(login(page)).toBeVisible();
});

test('who taps again gets through where nothing gets through any more', async ({ page, control }) => {
  await page.clock.install();
  // These requests get no answer, and occupy all six connections that a browser opens to a server.
  const lost = [...readFileSync('dist/index.html', 'utf8').matchAll(/modulepreload" href="([^"]+)/g)].slice(0, 6);
  await control.rules(lost.map(([, file]) => ({ match: `GET /${file}`, drop: true, times: 1 })));
  await page.goto('./', { waitUntil: 'commit' });
  await expect(page.getByText('澄帆商旅')).toBeVisible();
  await page.clock.fastForward(30_000);
  await again(page).click();
  await expect(again(page)).toBeHidden();
  await page.clock.fastForward(5000);
  await again(page).click();
  await expect(login(page)).toBeVisible();
});

test('who taps again and again gets in also where the web server takes longer than the offer', async ({ page }) => {
  await page.clock.install();
  await refuse('**/main-*.js')(page);
  await page.goto('./');
  const answer = await hold(page, '**/');
  await again(page).click();
  await page.clock.fastForward(5000);
  await again(page).click();
  await page.clock.fastForward(9000);
  await expect(again(page)).toBeHidden();
  await page.unroute('**/main-*.js');
  answer();
  await expect(login(page)).toBeVisible();
});

test('a start on which scripts of others fail offers nothing, until the app itself does', async ({ page, faults }) => {
  const sendApp = await hold(page, '**/main-*.js', { contentType: 'text/javascript', body: 'start();' });
  await page.goto('./', { waitUntil: 'commit' });
  await page.waitForFunction(() => 'Zone' in window);
  // The app's script throws errors in timers again, so they seem to come from the app.
  for (const content of ['one()', 'setTimeout(() => two())']) await page.addScriptTag({ content });
  await expect.poll(() => faults).toHaveLength(2);
  await expect(again(page)).toBeHidden();
  sendApp();
  await expect(again(page)).toBeVisible();
  faults.splice(0);
});

test('a phone on its side shows the whole offer', async ({ page }) => {
  await page.setViewportSize({ width: 568, height: 320 });
  await refuse('**/main-*.js')(page);
  await page.goto('./');
  await expect(page.getByRole('alert')).toBeInViewport({ ratio: 1 });
});

test('an app that comes late takes the place of the offer, and is not loaded anew any more', async ({ page }) => {
  await page.clock.install();
  const sendApp = await hold(page, '**/main-*.js');
  await page.goto('./', { waitUntil: 'commit' });
  await expect(page.getByText('澄帆商旅')).toBeVisible();
  await page.clock.fastForward(25_000);
  await expect(again(page)).toBeHidden();
  await page.clock.fastForward(5000);

  const sendPage = await hold(page, './');
  const asked = page.waitForRequest('./');
  await again(page).click();
  const answer = (await asked).response();
  sendApp();
  await expect(login(page)).toBeVisible();
  const body = await page.evaluateHandle(() => document.body);
  sendPage();
  await (await answer)!.finished();
  await page.clock.fastForward(60_000);
  await expect(login(page)).toBeVisible();
  await expect(again(page)).toHaveCount(0);
  expect(await body.evaluate(({ isConnected }) => isConnected)).toBe(true);
});
