/*
 * Makes files of the app fail, hang or arrive late, and checks when the start screen offers 重新加载
 * and what a tap on it does. Files are lost or held back through routes in the browser, through
 * `loseFile`, or through rules at the server. Tests that depend on waiting times install a fake
 * clock before the first navigation and move it by hand. Errors of the page collect in `faults`,
 * and tests that provoke them on purpose empty this list.
 */
import { readFileSync } from 'node:fs';
import { type Page } from '@playwright/test';
import { expect, test } from '../app';
import { loseFile } from '../lost-file';
import { button, heading } from '../screen';

const again = (page: Page) => button(page, '重新加载');
const login = (page: Page) => button(page, '登录');
/**
 * Returns a function, so that the table below can name the file now and supply the page later. The
 * browser treats an aborted request like a network failure.
 */
const refuse = (file: string) => (page: Page) => page.route(file, (route) => route.abort());

/** Holds back this file until the returned function is called. */
async function hold(page: Page, file: string, answer?: { contentType: string; body: string }): Promise<() => void> {
  // A promise runs its executor at once, so `release` already is the resolver when this function
  // returns. The empty function just gives the variable a value until then.
  let release = () => {};
  const released = new Promise<void>((resolve) => (release = resolve));
  // Matching requests wait for the same promise: one release frees all that are waiting, and later
  // ones pass without delay. With `answer`, the given body replaces the real file.
  await page.route(file, (route) => released.then(() => (answer ? route.fulfill(answer) : route.continue())));
  return release;
}

for (const [file, lose] of [
  ['the first script', refuse('**/main-*.js')],
  ['the stylesheet', refuse('**/styles-*.css')],
  ['an import of the first script', refuse('**/chunk-*.js')],
  ['an import during the start', (page: Page) => loseFile(page, 'getCoinTradeRecords', 'fails')],
] as const) {
  test(`if ${file} fails to load, the start screen offers to reload the same page`, async ({
    page,
    signIn,
    faults,
  }) => {
    await signIn('13800000002');
    await lose(page);
    // This is deliberately not the home page. The heading 我要出差 after the reload shows that the
    // address has survived.
    await page.goto('./#/trip/create');
    await expect(page.getByRole('alert')).toContainText('请检查网络');
    // Ignore the error that the browser reports for the failed import.
    faults.splice(0);
    // The real files must be reachable again before the tap. 'wait' also lets running route
    // handlers finish, so none of them interferes with the reload.
    await page.unrouteAll({ behavior: 'wait' });
    await again(page).click();
    await expect(heading(page, '我要出差')).toBeVisible();
  });
}

for (const how of ['fails', 'hangs'] as const) {
  test(`the start screen appears again with its reload button if the file of the first page ${how}`, async ({
    page,
    faults,
  }) => {
    await page.clock.install();
    await loseFile(page, '请输入6~20位密码', how);
    await page.goto('./');
    await expect(page.locator('ion-app')).toBeAttached();
    // A hanging request reports no error, so the button can only come back through a time limit.
    // The failing file needs no such step.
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

test('if the first tab fails to load, the user can retry there', async ({ page, signIn, faults }) => {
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

test('the start screen disappears when the login page opens', async ({ page, signIn, control, faults }) => {
  await signIn('13800000002');
  // After the reset, the stored login is no longer valid, so the app ends at the login page
  // although the user has signed in.
  await control.reset();
  await loseFile(page, 'icon-personal', 'fails');
  await page.goto('./');
  // A trial click makes the checks of a click without clicking. It fails while another element
  // covers the button, so it shows that the start screen no longer lies on top.
  await login(page).click({ trial: true });
  await expect(again(page)).toBeHidden();
  faults.splice(0);
});

test('without a connection, a tap on 重新加载 keeps the start screen, and the user can try again', async ({
  page,
  context,
}) => {
  await page.clock.install();
  await refuse('**/main-*.js')(page);
  await page.goto('./');
  await expect(again(page)).toBeVisible();
  // With the routes gone, the missing connection is the sole obstacle for the next tap.
  await page.unrouteAll();
  await context.setOffline(true);
  await again(page).click();
  await expect(again(page)).toBeHidden();
  // The button hides after the tap and must return within 5 seconds of page time. The start screen
  // itself has to survive the failed attempt, or there would be nothing left to tap.
  await page.clock.fastForward(5000);
  await expect(again(page)).toBeVisible();
  await context.setOffline(false);
  await again(page).click();
  await expect(login(page)).toBeVisible();
});

test('a second tap on 重新加载 works while lost requests occupy all connections', async ({ page, control }) => {
  await page.clock.install();
  // These unanswered requests occupy all six connections that a browser opens to a server.
  const lost = [...readFileSync('dist/index.html', 'utf8').matchAll(/modulepreload" href="([^"]+)/g)].slice(0, 6);
  // `times: 1` limits each rule to one request, so the same files can load after the reload.
  await control.rules(lost.map(([, file]) => ({ match: `GET /${file}`, drop: true, times: 1 })));
  // The load event would wait for the dropped files, so the navigation must already count as done
  // when the response begins.
  await page.goto('./', { waitUntil: 'commit' });
  await expect(page.getByText('澄帆商旅')).toBeVisible();
  await page.clock.fastForward(30_000);
  await again(page).click();
  await expect(again(page)).toBeHidden();
  await page.clock.fastForward(5000);
  await again(page).click();
  await expect(login(page)).toBeVisible();
});

test('repeated taps on 重新加载 work even if the web server answers slowly', async ({ page }) => {
  await page.clock.install();
  await refuse('**/main-*.js')(page);
  await page.goto('./');
  // The pattern matches addresses that end with a slash, which holds back the page itself but not
  // its scripts.
  const answer = await hold(page, '**/');
  await again(page).click();
  await page.clock.fastForward(5000);
  await again(page).click();
  // After the first tap the button is back after 5 seconds. After the second it must still be
  // hidden after 9, so a slow server gets more time.
  await page.clock.fastForward(9000);
  await expect(again(page)).toBeHidden();
  // This must happen before the page is released, otherwise the reloaded page would lose its first
  // script again. The pattern has to be the same string that `refuse` received.
  await page.unroute('**/main-*.js');
  answer();
  await expect(login(page)).toBeVisible();
});

test("errors of foreign scripts don't show the reload button, but errors of the app do", async ({ page, faults }) => {
  // The app's first script is replaced by a call of an undefined function, so releasing it causes
  // an error in the app's own file.
  const sendApp = await hold(page, '**/main-*.js', { contentType: 'text/javascript', body: 'start();' });
  await page.goto('./', { waitUntil: 'commit' });
  // zone.js only wraps timers that are set after it has loaded, so the foreign scripts must wait
  // for it.
  await page.waitForFunction(() => 'Zone' in window);
  // If a timer of a foreign script fails, zone.js throws the error again, so the error seems to come from the app's own
  // script.
  for (const content of ['one()', 'setTimeout(() => two())']) await page.addScriptTag({ content });
  // Both errors must have happened before the next check, because a hidden button would otherwise
  // prove nothing.
  await expect.poll(() => faults).toHaveLength(2);
  await expect(again(page)).toBeHidden();
  sendApp();
  await expect(again(page)).toBeVisible();
  faults.splice(0);
});

test('the whole message is visible in landscape orientation', async ({ page }) => {
  await page.setViewportSize({ width: 568, height: 320 });
  await refuse('**/main-*.js')(page);
  await page.goto('./');
  // Without `ratio: 1`, a partly visible message would pass.
  await expect(page.getByRole('alert')).toBeInViewport({ ratio: 1 });
});

test('an app that loads late replaces the start screen, and cancels the reload', async ({ page }) => {
  await page.clock.install();
  const sendApp = await hold(page, '**/main-*.js');
  await page.goto('./', { waitUntil: 'commit' });
  await expect(page.getByText('澄帆商旅')).toBeVisible();
  // The button is still hidden after 25 seconds, and the next 5 complete the 30 seconds after
  // which it appears.
  await page.clock.fastForward(25_000);
  await expect(again(page)).toBeHidden();
  await page.clock.fastForward(5000);

  const sendPage = await hold(page, './');
  // The wait starts before the tap, so the request can't be missed. Its response can't be awaited
  // yet, because `hold` keeps it back until `sendPage` runs.
  const asked = page.waitForRequest('./');
  await again(page).click();
  const answer = (await asked).response();
  sendApp();
  await expect(login(page)).toBeVisible();
  // A reload would replace the document, so this body being connected at the end shows that the
  // late page didn't take over.
  const body = await page.evaluateHandle(() => document.body);
  sendPage();
  // The late page must have arrived completely. Otherwise the checks could pass merely because it
  // is still on its way.
  await (await answer)!.finished();
  await page.clock.fastForward(60_000);
  await expect(login(page)).toBeVisible();
  await expect(again(page)).toHaveCount(0);
  expect(await body.evaluate(({ isConnected }) => isConnected)).toBe(true);
});
