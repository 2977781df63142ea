/*
 * Checks that the app recovers when its WebSocket stays open but silent, can't be opened, or hangs
 * while connecting. In most tests `watchLine` sits between app and server, the test sets `isDead`
 * on the current connection, and `expectSoon` moves the page's clock until another connection has
 * replaced it and the wanted element is visible. `watchLine` must be called before the app is
 * loaded, because a route only catches sockets that are opened later. The page's clock drives the
 * app's timers and is separate from the server's clock.
 */
import { type Locator, type Page } from '@playwright/test';
import { yunling } from '../../local-server/samples/people';
import { expect, sentTo, test } from '../app';
import { fillIn, openForm } from '../application/form';
import { applicant, approver, openRequest, requests } from '../approval/screen';
import { answer, button, heading, leaveBy, row } from '../screen';

interface Line {
  isDead: boolean;
}

/**
 * Returns a function that returns the app's current connection. With `isDead`, this connection stays open but transmits
 * nothing.
 */
async function watchLine(page: Page): Promise<() => Line> {
  // Only a placeholder until the first connection. Setting `isDead` on it would silence nothing,
  // so a test must wait until the app is connected before it cuts the line.
  let line: Line = { isDead: false };
  await page.routeWebSocket(/\/API\//, (socket) => {
    // Each connection has its own object, which its two handlers keep. A dead connection therefore
    // stays dead while its successor transmits, and `line` refers to the successor as soon as that
    // is opened.
    const own = (line = { isDead: false });
    const server = socket.connectToServer();
    socket.onMessage((text) => own.isDead || server.send(text));
    server.onMessage((text) => own.isDead || socket.send(text));
  });
  return () => line;
}

/**
 * Moves the page's clock until the app has a new connection, by 30 s at most. Further steps could end timeouts before a
 * busy machine has answered.
 */
async function expectSoon(page: Page, shown: Locator, line: () => Line): Promise<void> {
  let seconds = 0;
  const isConnected = async () => {
    // Each poll moves the clock by 2 s as long as the line is dead. After 15 polls `seconds` is 30
    // and the clock is no longer pushed, but polling goes on, so a slow machine still has time to
    // connect.
    if (line().isDead && seconds < 30) await page.clock.runFor(2000);
    seconds += 2;
    return !line().isDead;
  };
  await expect.poll(isConnected, { message: 'a new connection', timeout: 60_000 }).toBe(true);
  await expect(shown, 'the app works again').toBeVisible({ timeout: 30_000 });
}

test.beforeEach(async ({ page }) => {
  // Must come before the app is loaded, so that its timers are created on the clock that the tests
  // move.
  await page.clock.install();
});

test('a list that is opened on a dead connection loads over the next connection', async ({ page, signIn }) => {
  const line = await watchLine(page);
  await signIn(approver);
  await page.goto('./');
  await expect(heading(page, yunling)).toBeVisible();
  line().isDead = true;
  await button(page, /待我审批/).click();
  await expectSoon(page, page.locator('trip-approve').first(), line);
});

for (const [state, wakeUp] of [
  ['the user returns to the app', (page: Page) => page.evaluate(() => document.dispatchEvent(new Event('resume')))],
  ['no heartbeat has arrived for a minute', (page: Page) => page.clock.fastForward(60_000)],
] as const) {
  test(`a decision on a dead connection is sent over the next connection when ${state}`, async ({
    page,
    signIn,
    control,
  }) => {
    const line = await watchLine(page);
    await openRequest(page, signIn, approver, requests.waiting);
    await expect(page.getByText('已获取最新实时预算')).toBeVisible({ timeout: 30_000 });
    line().isDead = true;
    // Nothing waits for the new connection between this and the tap, so the decision may still
    // meet the dead one.
    await wakeUp(page);
    await button(page, '同意').click();
    await answer(page, '直接同意');
    await expectSoon(page, page.getByRole('alertdialog', { name: '审批通过' }), line);
    // The array must have exactly one entry, so a decision that arrives twice fails as well.
    expect(await sentTo(control, 'tripApprove.oaApproveTripPlan')).toMatchObject([{ approveResult: 1 }]);
  });
}

test('an event of the server appears on the screen without a touch after a dead connection was replaced', async ({
  page,
  signIn,
  control,
  server,
}) => {
  // Holds back the server's budget result, so that the page can be seen waiting for it.
  server.clock.stop();
  const line = await watchLine(page);
  await signIn(approver);
  await page.goto('./');
  await expect(heading(page, yunling)).toBeVisible();
  line().isDead = true;
  await page.evaluate(() => document.dispatchEvent(new Event('resume')));
  await expectSoon(page, button(page, /待我审批/), line);
  await leaveBy(button(page, /待我审批/));
  await leaveBy(page.locator('trip-approve').first());
  await expect(page.getByText('正在获取实时预算')).toBeVisible();
  // The request must have reached the server before the page's timers stop.
  await expect.poll(() => control.calls('travelBudget.getTravelPolicyBudgetNew')).toHaveLength(1);
  // Stop all timers of the page, because they also update the screen.
  await page.clock.pauseAt((await page.evaluate(() => Date.now())) + 2000);
  // From here on, only the server's message can change the screen.
  server.clock.advance(2);
  await expect(page.getByText('已获取最新实时预算')).toBeVisible();
});

test('an application on a dead connection is sent once, over the next connection', async ({
  page,
  signIn,
  control,
}) => {
  const line = await watchLine(page);
  await signIn(applicant);
  await openForm(page);
  await fillIn(page);
  line().isDead = true;
  await row(page, '提交审批').click();
  await expectSoon(page, page.getByRole('heading', { name: '提交成功' }), line);
  // `watchLine` drops what the app sends on the dead line, so the server only sees what comes over
  // the next one. A request that is repeated too often would give a length of 2.
  for (const call of ['travelBudget.getTravelPolicyBudgetNew', 'approve.submitApproveNew']) {
    expect(await control.calls(call)).toHaveLength(1);
  }
});

test('an app that was opened without servers loads its data when the servers are back', async ({ page, signIn }) => {
  await signIn(applicant);
  let isDown = true;
  // Replaces `watchLine`, which connects each socket to the server and so can't imitate servers
  // that are down.
  const line = { isDead: true };
  await page.route('**/API/info', (route) => (isDown ? route.abort() : route.continue()));
  await page.routeWebSocket(/\/API\//, (socket) => {
    // A refused attempt leaves the line dead. The first attempt after `isDown` has changed marks
    // it as alive, which ends the polling in `expectSoon`.
    line.isDead = isDown;
    void (isDown ? socket.close() : socket.connectToServer());
  });
  await page.goto('./');
  await expect(button(page, '我要出差')).toBeVisible();
  // The app repeats the requests of its first pages, which all fail without a connection.
  for (let time = 0; time < 3; time++) await page.clock.fastForward(20_000);
  isDown = false;
  await expectSoon(page, heading(page, yunling), () => line);
});

test('if a connection attempt hangs, the app starts another one', async ({ page, signIn, control }) => {
  await signIn(approver);
  await page.goto('./');
  await expect(heading(page, yunling)).toBeVisible();
  await control.rules([{ match: 'connect', drop: true }]);
  // Starts to listen before the disconnection, because an attempt that comes earlier than the
  // listener would be missed.
  const attempt = page.waitForEvent('websocket');
  await control.disconnect();
  await page.clock.runFor(2000);
  await attempt;
  // Lifted only after the attempt has begun, so that this one hangs and the next one can succeed.
  await control.rules([]);
  await page.clock.runFor(6000);
  await button(page, /待我审批/).click();
  await expect(page.locator('trip-approve').first()).toBeVisible();
});
