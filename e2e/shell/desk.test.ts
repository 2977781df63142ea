/*
 * Checks the app in a wide window with a mouse, where its pages fill a column of 430 px in the
 * middle. `expectInColumn` compares an element's position with the edges of this column, for tabs,
 * sheets, toasts and popovers alike. The other tests cover a registration page that isn't bound to
 * the column, the mouse's back button, and the contrast between the colours of the design.
 */
import { type Locator } from '@playwright/test';
import { expect, test } from '../app';
import { openList } from '../flight-orders/orders';
import { answer, button, heading, leaveBy, openTab } from '../screen';

// The width determines the numbers in the tests: the column starts at (1440 - 430) / 2 = 505 and
// ends at 505 + 430 = 935.
test.use({ viewport: { width: 1440, height: 900 }, isMobile: false, hasTouch: false, deviceScaleFactor: 1 });

async function expectInColumn(part: Locator): Promise<void> {
  // Not sufficient alone, because the viewport is the whole window and not just the column.
  await expect(part).toBeInViewport({ ratio: 0.99 });
  const overhang = async () => {
    const { left, right } = await part.evaluate((element) => element.getBoundingClientRect());
    // The larger overhang of the two sides. An element from 500 to 930 gives max(5, -5) = 5 and
    // fails, one from 510 to 930 gives -5 and passes. It is polled, since an animation may still
    // move the element.
    return Math.max(505 - left, right - 935);
  };
  await expect.poll(overhang).toBeLessThanOrEqual(0);
}

test('pages and action sheets are displayed in one column', async ({ page, signIn }) => {
  await signIn('13800000001');
  await page.goto('./');
  await expectInColumn(page.getByRole('tablist'));
  await page.getByRole('button', { name: '杭州云岭' }).click();
  await expectInColumn(button(page, '取消'));
  await answer(page, '取消');
  await button(page, '飞机').click();
  await expectInColumn(page.getByRole('button', { name: /^出发地/ }));
});

test('a modal fills the column, and toasts and popovers stay inside it', async ({ page }) => {
  await page.goto('./#/workshop/trial/首页');
  await button(page, '气泡').click();
  await expectInColumn(button(page, '从晚到早'));
  await button(page, '从晚到早').click();
  // The popover must be gone first, so that it can't catch the next tap.
  await expect(page.locator('ion-popover')).toHaveCount(0);
  await button(page, '全屏弹窗').click();
  const modal = page.getByRole('dialog', { name: '全屏弹窗' });
  await expect.poll(() => modal.boundingBox()).toEqual({ x: 505, y: 0, width: 430, height: 900 });
  // These toasts have no duration, so they don't disappear by themselves.
  await button(page, '几条提示').click();
  await expectInColumn(page.getByText(/^第2个目的地/));
});

test('a popover at the edge of the column stays inside it', async ({ page, signIn }) => {
  await openList(page, signIn);
  await button(page, '排序').click();
  await expectInColumn(page.getByRole('radiogroup', { name: '排序' }));
});

test('the registration page for the website uses the whole window', async ({ page }) => {
  await page.goto('./#/login/free-company-register');
  // A centred section of 810 px starts at 315. As long as it has no box, the poll gets `undefined`
  // and tries again.
  await expect.poll(async () => (await page.locator('web-panel > section').boundingBox())?.x).toBe((1440 - 810) / 2);
  await expect(button(page, '提交')).toBeInViewport();
});

test("each press on the mouse's back button goes back one page", async ({ page, signIn }) => {
  await signIn('13800000002');
  await page.goto('./');
  await openTab(page, '我的');
  await leaveBy(button(page, '个人信息'));
  await leaveBy(button(page, '修改密码'));
  await expect(heading(page, '修改密码')).toBeVisible();

  // Like the mouse's back button, and unlike `goBack`, this event skips history entries that were added without a user
  // action. A `mousePressed` event or a locator would count as a user action.
  const mouse = await page.context().newCDPSession(page);
  const back = () =>
    mouse.send('Input.dispatchMouseEvent', { type: 'mouseReleased', button: 'back', x: 10, y: 10, clickCount: 1 });
  const shown = async () => {
    // Pages can be nested, so the selector also finds a title in a hidden page within a visible
    // one. The filter drops titles with any hidden ancestor, and `at(-1)` takes the last of the
    // others.
    const expression = `[...document.querySelectorAll('.ion-page:not([aria-hidden], .ion-page-hidden) ion-title')]
      .filter((title) => !title.closest('[aria-hidden], .ion-page-hidden')).at(-1)?.textContent.trim()`;
    // Without `userGesture`, this call doesn't count as a user action either.
    return (await mouse.send('Runtime.evaluate', { expression })).result.value;
  };
  for (const title of ['个人资料', '我的']) {
    await back();
    await expect.poll(shown).toBe(title);
  }
});

test('texts have enough contrast to their backgrounds', async ({ page }) => {
  await page.goto('./#/workshop');
  await expect(page.getByRole('banner')).toBeVisible();
  const light = ['card', 'page', 'fill'];
  // Text colour first, then its background: 3 × 3 + 4 + 3 = 16 pairs.
  const pairs = [
    ...['text-soft', 'text-quiet', 'action-text'].flatMap((text) => light.map((ground) => [text, ground])),
    ...['action', 'mark', 'done', 'warn'].map((name) => [`${name}-text`, `${name}-wash`]),
    ['amount', 'page'],
    ['card', 'action'],
    ['card', 'warn'],
  ];
  const luminanceOf = async (name: string) => {
    const colour = await page.evaluate((name) => {
      document.body.style.color = `var(--cf-${name})`;
      return getComputedStyle(document.body).color;
    }, name);
    // Turns the sRGB parts from 0 to 255 into linear light, as the formula for contrast requires.
    const [red, green, blue] = colour.match(/\d+/g)!.map((part) => ((Number(part) / 255 + 0.055) / 1.055) ** 2.4);
    // The 0.05 that the formula adds to both luminances is already included, so the ratio is a
    // plain division. White gives 1.05.
    return 0.2126 * red + 0.7152 * green + 0.0722 * blue + 0.05;
  };
  for (const [text, ground] of pairs) {
    const ratio = (await luminanceOf(text)) / (await luminanceOf(ground));
    // Either colour may be the lighter one, so a ratio of 0.2 counts as 5. `soft` lets the loop go
    // on, and one run reports all pairs that fail.
    expect.soft(Math.max(ratio, 1 / ratio), `${text} on ${ground}`).toBeGreaterThanOrEqual(4.5);
  }
});
