/*
 * Opens pages, modals, toasts and alerts from the app's trial page and checks how they stack,
 * close and hand on the focus. Each test starts again at that page, where one button opens each
 * overlay, by tap or through `Keys`. Before the next step, tests wait for a text such as
 * `全屏弹窗：已显示`, because acting earlier would hit an overlay that is still opening. Opened pages and
 * dialogs can repeat the buttons of the trial page, so `first()` picks the lowest copy and
 * `last()` the topmost.
 */
import { expect, test } from '../app';
import { Keys } from '../keys';
import { button, doubleTap, expectToast } from '../screen';

// The test that catches a page animation loops until one exists, so without transitions it would
// hang.
test.use({ contextOptions: { reducedMotion: 'no-preference' } });

test.beforeEach(({ page }) => page.goto('./#/workshop/trial/首页'));

test('a double tap opens one modal, and its result counts once', async ({ page }) => {
  await doubleTap(button(page, '全屏弹窗'));
  await expect(page.getByText('全屏弹窗：已显示').last()).toBeVisible();
  await expect(page.locator('ion-modal')).toHaveCount(1);
  await button(page, '带结果关闭').last().click();
  // The count is exact, so a result that is shown twice fails here.
  await expect(page.getByText('全屏弹窗的结果：全屏弹窗选的')).toHaveCount(1);
});

test('of two modals that are tapped one after the other, the last one opens', async ({ page }) => {
  // Runs inside the browser, so it can use nothing from the test except its argument; that is why
  // `find` is nested. Both clicks happen in one task. Two clicks by Playwright would be apart, and
  // the second would wait until no modal covered its button.
  const tapBoth = (names: string[]) => {
    const find = (name: string) => [...document.querySelectorAll('button')].find((each) => each.innerText === name);
    for (const name of names) find(name)!.click();
  };
  // A trial click waits until the button can be clicked but doesn't click it. `find` in `tapBoth`
  // doesn't wait, so the buttons must exist by then.
  await button(page, '全屏弹窗').click({ trial: true });
  await page.evaluate(tapBoth, ['全屏弹窗', '离开前询问的弹窗']);
  await expect(page.getByText('离开前询问的弹窗：已显示').last()).toBeVisible();
  await expect(page.locator('ion-modal')).toHaveCount(1);
});

test('a new root page closes all modals without their questions, and screen readers can reach the pages again', async ({
  page,
}) => {
  for (const name of ['全屏弹窗', '离开前询问的弹窗', '离开时换掉全部的弹窗']) {
    await button(page, name).last().click();
    await expect(page.getByText(`${name}：已显示`).last()).toBeAttached();
  }
  await button(page, '返回').last().click();
  await expect(page.locator('ion-modal')).toHaveCount(0);
  // An array demands exactly one banner. A search by role skips what is hidden from screen
  // readers, so a page that stayed hidden after the modals closed would fail here.
  await expect(page.getByRole('banner')).toHaveText(['新的首页']);
});

test('toasts with different texts do not cover each other, and an alert closes them', async ({ page }) => {
  await button(page, '几条提示').click();
  const messages = page.locator('ion-toast');
  // True for exactly two toasts with a gap between them, such as one that ends at 100 and one that
  // starts at 110. With fewer than two, the comparison with `undefined` is false, so the poll goes
  // on.
  const areTwoApart = (messages: Element[]) => {
    const [upper, lower, ...more] = messages
      .map((message) => message.getBoundingClientRect())
      .sort((one, other) => one.top - other.top);
    return !more.length && upper?.bottom < lower?.top;
  };
  // A repeated toast first covers the earlier one with the same text. Wait until the earlier toast is gone.
  await expect.poll(() => messages.locator('[part=wrapper]').evaluateAll(areTwoApart)).toBe(true);
  await expect(messages.getByText(/^第[12]个目的地/)).toHaveCount(2);

  await button(page, '提醒和提示').click();
  await expect(page.getByText('提醒', { exact: true })).toBeVisible();
  await expect(messages).toHaveCount(0);
});

test('a toast of a page waits until the dialog above the page has closed, and toasts of the dialog do not', async ({
  page,
}) => {
  const message = page.locator('ion-toast').getByText('提示', { exact: true });
  await button(page, '透明弹窗和提示').click();
  await expect(page.getByText('透明弹窗：已显示').last()).toBeVisible();
  await button(page, '全屏弹窗').last().click();
  await expect(page.getByText('全屏弹窗：已显示').last()).toBeVisible();
  await button(page, '几条提示').last().click();
  await expectToast(page, /^第1个目的地/);
  await button(page, '带结果关闭').last().click();
  // The transparent modal still covers the page, so the page's own toast has to keep waiting.
  await expect(page.locator('ion-modal')).toHaveCount(1);
  await expect(message).toHaveCount(0);
  await button(page, '带结果关闭').last().click();
  await expect(message).toBeVisible();
});

test('the focus moves into each page or dialog that opens, and later back to the button that opened it', async ({
  page,
}) => {
  const keys = new Keys(page);
  for (const name of ['普通页', '全屏弹窗', '透明弹窗']) {
    const opener = button(page, name).first();
    await keys.press(opener);
    await keys.expectOn(name);
    await keys.press(button(page, '返回'));
    await expect(opener).toBeFocused();
    await expect(page).toHaveTitle('首页 - 澄帆商旅');
  }
});

test('the focus returns to the right button if a dialog was opened during a page transition', async ({ page }) => {
  const keys = new Keys(page);
  // Open the modal once first, because its code still has to load.
  await button(page, '全屏弹窗').click();
  await keys.press(button(page, '带结果关闭').last());
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await keys.press(button(page, '普通页').first());
  await keys.expectOn('普通页');
  await expect(page.getByText('普通页：已显示').last()).toBeAttached();
  await keys.goTo(button(page, '返回'));
  await page.evaluate(async () => {
    const nextFrame = () => new Promise(requestAnimationFrame);
    // Transitions and animations from CSS are subclasses of `Animation`. Comparing the constructor
    // leaves just those that a script started.
    const movesOfPages = () => document.getAnimations().filter((each) => each.constructor === Animation);
    const back = document.querySelector('ion-back-button:focus')!;
    back.shadowRoot!.querySelector('button')!.click();
    while (!movesOfPages().length) await nextFrame();
    // Stop the animation just before its end, because a busy machine would miss this moment.
    const moves = movesOfPages();
    // While paused, the moves can't finish between the steps below.
    for (const move of moves) move.pause();
    for (let frame = 0; frame < 3; frame++) await nextFrame();
    // A move of 500 ms would stand at 475 ms, so the old page is still leaving when the modal is
    // opened.
    for (const move of moves) move.currentTime = 0.95 * Number(move.effect!.getTiming().duration);
    const opener = [...document.querySelectorAll('button')].find(({ innerText }) => innerText === '全屏弹窗')!;
    opener.focus();
    opener.click();
    for (const move of moves) move.play();
  });
  await keys.expectOn('全屏弹窗');
  await keys.press(button(page, '返回'));
  await expect(button(page, '全屏弹窗').first()).toBeFocused();
});

test('the focus returns to the right button if the user goes back while an alert is still closing', async ({
  page,
}) => {
  const keys = new Keys(page);
  const opener = button(page, '普通页').first();
  await keys.press(opener);
  await keys.expectOn('普通页');
  await keys.press(button(page, '提醒和提示'));
  const question = page.getByRole('alertdialog');
  await keys.goTo(button(question, '知道了'));
  // The listener must exist before Enter closes the alert. The timeout lets the other listeners of
  // the event run first, and then goes back while the alert is still closing.
  await page.evaluate(() =>
    document.addEventListener('ionAlertWillDismiss', () => setTimeout(() => history.back()), { once: true }),
  );
  await page.keyboard.press('Enter');
  await expect(question).toHaveCount(0);
  await expect(opener).toBeFocused();
});

test('when dialogs above each other close, each returns the focus to the one below', async ({ page }) => {
  const keys = new Keys(page);
  const outer = button(page, '全屏弹窗').first();
  await keys.press(outer);
  await keys.expectOn('全屏弹窗');
  const inner = button(page.locator('ion-modal'), '离开前询问的弹窗').first();
  await keys.press(inner);
  await keys.expectOn('离开前询问的弹窗');
  // Two modals are open, but the lower one is hidden from screen readers, so the role finds one.
  await expect(page.getByRole('dialog')).toHaveCount(1);
  const leaving = button(page.locator('ion-modal').last(), '返回');
  await keys.press(leaving);
  await keys.press(button(page, '留下'));
  // Staying returns the focus to the back button, which lets the next Enter ask the same question
  // again.
  await expect(leaving).toBeFocused();
  await page.keyboard.press('Enter');
  await keys.press(button(page, '离开'));
  await expect(inner).toBeFocused();
  await expect(page.getByRole('dialog')).toHaveCount(1);
  await keys.press(button(page, '返回'));
  await expect(outer).toBeFocused();
});

test('users who tap do not see the focus that screen readers need', async ({ page }) => {
  const opener = button(page, '普通页').first();
  await opener.tap();
  const title = page.getByRole('heading', { name: '普通页' });
  await expect(title).toBeFocused();
  // The title has the focus, as checked above, so what is missing is just its outline.
  await expect(title).toHaveCSS('outline-style', 'none');
  await button(page, '返回').tap();
  await expect(opener).toBeFocused();
  await expect(opener).toHaveCSS('outline-style', 'none');
});
