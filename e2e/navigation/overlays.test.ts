import { expect, test } from '../app';
import { Keys } from '../keys';
import { button, doubleTap, expectToast } from '../screen';

test.use({ contextOptions: { reducedMotion: 'no-preference' } });

test.beforeEach(({ page }) => page.goto('./#/workshop/trial/首页'));

test('a double tap opens one modal, and its result counts once', async ({ page }) => {
  await doubleTap(button(page, '全屏弹窗'));
  await expect(page.getByText('全屏弹窗：已显示').last()).toBeVisible();
  await expect(page.locator('ion-modal')).toHaveCount(1);
  await button(page, '带结果关闭').last().click();
  await expect(page.getByText('全屏弹窗的结果：全屏弹窗选的')).toHaveCount(1);
});

test('of two modals that are tapped one after the other, the last one opens', async ({ page }) => {
  const tapBoth = (names: string[]) => {
    const find = (name: string) => [...document.querySelectorAll('button')].find((each) => each.innerText === name);
    for (const name of names) find(name)!.click();
  };
  await button(page, '全屏弹窗').click({ trial: true });
  await page.evaluate(tapBoth, ['全屏弹窗', '离开前询问的弹窗']);
  await expect(page.getByText('离开前询问的弹窗：已显示').last()).toBeVisible();
  await expect(page.locator('ion-modal')).toHaveCount(1);
});

test('a new root closes all modals without asking them, and readers get the pages back', async ({ page }) => {
  for (const name of ['全屏弹窗', '离开前询问的弹窗', '离开时换掉全部的弹窗']) {
    await button(page, name).last().click();
    await expect(page.getByText(`${name}：已显示`).last()).toBeAttached();
  }
  await button(page, '返回').last().click();
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await expect(page.getByRole('banner')).toHaveText(['新的首页']);
});

test('messages that come together can all be read, the same one once, and a question sends them away', async ({
  page,
}) => {
  await button(page, '几条提示').click();
  const messages = page.locator('ion-toast');
  const areTwoApart = (messages: Element[]) => {
    const [upper, lower, ...more] = messages
      .map((message) => message.getBoundingClientRect())
      .sort((one, other) => one.top - other.top);
    return !more.length && upper?.bottom < lower?.top;
  };
  // The repeated message covers the first one until that has disappeared.
  await expect.poll(() => messages.locator('[part=wrapper]').evaluateAll(areTwoApart)).toBe(true);
  await expect(messages.getByText(/^第[12]个目的地/)).toHaveCount(2);

  await button(page, '提醒和提示').click();
  await expect(page.getByText('提醒', { exact: true })).toBeVisible();
  await expect(messages).toHaveCount(0);
});

test('a message waits for the dialog above it, in which others can be read', async ({ page }) => {
  const message = page.locator('ion-toast').getByText('提示', { exact: true });
  await button(page, '透明弹窗和提示').click();
  await expect(page.getByText('透明弹窗：已显示').last()).toBeVisible();
  await button(page, '全屏弹窗').last().click();
  await expect(page.getByText('全屏弹窗：已显示').last()).toBeVisible();
  await button(page, '几条提示').last().click();
  await expectToast(page, /^第1个目的地/);
  await button(page, '带结果关闭').last().click();
  await expect(page.locator('ion-modal')).toHaveCount(1);
  await expect(message).toHaveCount(0);
  await button(page, '带结果关闭').last().click();
  await expect(message).toBeVisible();
});

test('the focus goes into each page and dialog that opens, and back to what has opened it', async ({ page }) => {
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

test('whoever opens a dialog while the page below still arrives comes back to what has opened it', async ({ page }) => {
  const keys = new Keys(page);
  // Open the modal once before, because its code is still loading the first time.
  await button(page, '全屏弹窗').click();
  await keys.press(button(page, '带结果关闭').last());
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await keys.press(button(page, '普通页').first());
  await keys.expectOn('普通页');
  await expect(page.getByText('普通页：已显示').last()).toBeAttached();
  await keys.goTo(button(page, '返回'));
  await page.evaluate(async () => {
    const nextFrame = () => new Promise(requestAnimationFrame);
    const movesOfPages = () => document.getAnimations().filter((each) => each.constructor === Animation);
    const back = document.querySelector('ion-back-button:focus')!;
    back.shadowRoot!.querySelector('button')!.click();
    while (!movesOfPages().length) await nextFrame();
    // Stop the animation just before its end. A busy machine would miss this moment.
    const moves = movesOfPages();
    for (const move of moves) move.pause();
    for (let frame = 0; frame < 3; frame++) await nextFrame();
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

test('whoever goes back while a question above the page still fades out is where they left the page below', async ({
  page,
}) => {
  const keys = new Keys(page);
  const opener = button(page, '普通页').first();
  await keys.press(opener);
  await keys.expectOn('普通页');
  await keys.press(button(page, '提醒和提示'));
  const question = page.getByRole('alertdialog');
  await keys.goTo(button(question, '知道了'));
  await page.evaluate(() =>
    document.addEventListener('ionAlertWillDismiss', () => setTimeout(() => history.back()), { once: true }),
  );
  await page.keyboard.press('Enter');
  await expect(question).toHaveCount(0);
  await expect(opener).toBeFocused();
});

test('of a dialog in a dialog and of a question above them, each gives the focus back to what lies below', async ({
  page,
}) => {
  const keys = new Keys(page);
  const outer = button(page, '全屏弹窗').first();
  await keys.press(outer);
  await keys.expectOn('全屏弹窗');
  const inner = button(page.locator('ion-modal'), '离开前询问的弹窗').first();
  await keys.press(inner);
  await keys.expectOn('离开前询问的弹窗');
  await expect(page.getByRole('dialog')).toHaveCount(1);
  const leaving = button(page.locator('ion-modal').last(), '返回');
  await keys.press(leaving);
  await keys.press(button(page, '留下'));
  await expect(leaving).toBeFocused();
  await page.keyboard.press('Enter');
  await keys.press(button(page, '离开'));
  await expect(inner).toBeFocused();
  await expect(page.getByRole('dialog')).toHaveCount(1);
  await keys.press(button(page, '返回'));
  await expect(outer).toBeFocused();
});

test('whoever uses a finger sees nothing of the focus that readers follow', async ({ page }) => {
  const opener = button(page, '普通页').first();
  await opener.tap();
  const title = page.getByRole('heading', { name: '普通页' });
  await expect(title).toBeFocused();
  await expect(title).toHaveCSS('outline-style', 'none');
  await button(page, '返回').tap();
  await expect(opener).toBeFocused();
  await expect(opener).toHaveCSS('outline-style', 'none');
});
