/*
 * Checks the exchange between the app and the phone in both directions, then how the app looks and
 * behaves on a phone's screen. `FakeShell` sends events and records the calls of the app, and it
 * is installed before the page opens. The workshop page adds a note for each event or answer, so a
 * test can compare a whole sequence at once. The later tests measure positions, selected text and
 * pixels in the browser itself, partly with larger text or a turned screen.
 */
import { type Locator, type Page } from '@playwright/test';
import { expect, test } from '../app';
import { FakeShell } from '../fake-shell';
import { flights, openOrder } from '../flight-orders/orders';
import { openList, rooms, rows } from '../hotel/hotels';
import { back, button, cards, expectToast, leaveBy, modal, openTab, shown, shownText, tab } from '../screen';
import { cardsOf, hotelOn, openSolutions } from '../recommendation/screen';
import { openTrip, trips } from '../trip-detail/screen';

/** The workshop page lists the phone's events. */
async function openNotes(page: Page) {
  await page.goto('./#/workshop/PhonePage');
  const notes = page.getByRole('list', { name: '记录' }).getByRole('listitem');
  // The first note shows that the page is ready. Events sent before it might find nobody
  // listening.
  await expect(notes).toHaveText(['就绪']);
  return notes;
}

test('the app receives the events of the phone', async ({ page }) => {
  const phone = await FakeShell.install(page);
  const notes = await openNotes(page);

  // The keyboard is open for the first press of the back key but not for the second, so the two
  // presses must give different notes.
  await phone.openKeyboard();
  await phone.pressBack();
  await phone.pressBack();
  await phone.resume();
  await phone.tapNotice('https://example.com/#/trip/create');
  await phone.sendMessage('您好');
  // The note for a link contains just the part after the `#`, here /trip/trip-list/1, while the
  // note for a notice keeps the whole address.
  await phone.openLink('https://example.com/#/trip/trip-list/1');
  await phone.pickQuickAction('trip');
  await phone.loseNetwork();
  await phone.regainNetwork();
  await expect(notes).toHaveText([
    '就绪',
    '返回键，键盘打开',
    '返回键',
    '回到前台',
    '通知 https://example.com/#/trip/create',
    '消息 您好',
    '链接 /trip/trip-list/1',
    '快捷操作 trip',
    '断网 none',
    '联网 wifi',
  ]);
});

test('the app can call the functions of the phone', async ({ page }) => {
  const phone = await FakeShell.install(page, 'iOS');
  // The date is given in UTC and noted in UTC, so the result doesn't depend on the time zone of
  // the computer.
  phone.pickedDate = new Date('2024-03-01T00:00:00Z');
  // Starting from the disabled state makes the later `setEnabled` call with `true` meaningful.
  phone.appCenterEnabled = false;
  phone.shareFailure = '用户取消';
  const notes = await openNotes(page);

  // Waiting for each note before the next tap keeps the notes in the order of the buttons, even if
  // some answers take longer.
  for (const name of ['设备', '推送编号', '统计', '选择日期', '支付宝', '微信']) {
    await button(page, name).click();
    await expect(notes.last()).toContainText(name);
  }
  await expect(notes).toHaveText([
    '就绪',
    '设备 [true,"iOS","wifi"]',
    '推送编号 "device-1"',
    '统计 ""',
    '选择日期 "2024-03-01T00:00:00.000Z"',
    // The payment fails, because the workshop page has no valid order.
    '支付宝 "4000"',
    '微信 [true,null]',
  ]);
  // The reason from `shareFailure` must reach the user behind the app's own prefix.
  await expectToast(page, '分享失败:用户取消');
  expect(phone.callsOf('setEnabled')).toEqual([[true]]);
  // 微信 must share with `scene: 0`, and 微信公开分享 further down with `scene: 1`.
  expect(phone.callsOf('share')).toEqual([
    [
      expect.objectContaining({
        scene: 0,
        message: expect.objectContaining({ title: '邀请', description: '加入企业' }),
      }),
    ],
  ]);

  const alerts: string[] = [];
  // A dialog blocks the page until it is answered, so the listener must exist before the tap that
  // causes it.
  page.on('dialog', (dialog) => (alerts.push(dialog.message()), dialog.accept()));
  await page.getByRole('button', { name: '微信公开分享' }).click();
  await expect(notes.last()).toContainText('微信公开分享');
  expect(alerts).toEqual(['分享失败用户取消']);
  // Index 1 is the second share, because the 微信 button has already made the first.
  expect(phone.callsOf('share')[1]).toEqual([expect.objectContaining({ scene: 1 })]);

  await page.getByRole('button', { name: '浏览器' }).click();
  await expect.poll(() => phone.callsOf('openBrowser')).toHaveLength(1);
  // The script must run again for each page that finishes loading: two loads, two calls. The
  // browser has to be open first, hence the poll above.
  await phone.finishLoading();
  await phone.finishLoading();
  await expect.poll(() => phone.callsOf('executeScript')).toHaveLength(2);
});

test('an update is downloaded and installed, and the app restarts', async ({ page }) => {
  const phone = await FakeShell.install(page);
  const notes = await openNotes(page);
  const update = page.getByRole('button', { name: '更新' });
  await update.click();
  await expect(notes.last()).toHaveText('更新 false');

  phone.updateOffered = true;
  await update.click();
  // The restart loads the page anew, so the note 更新 false from the first attempt is gone and the
  // list begins again.
  await expect(notes).toHaveText(['就绪']);
  expect(phone.callsOf('installUpdate')).toHaveLength(1);
});

test("without a phone's functions, the app works in a browser", async ({ page }) => {
  // No `FakeShell` is installed here, so each button must still give an answer, such as null,
  // false or an empty text, instead of failing.
  const notes = await openNotes(page);
  for (const name of ['设备', '键盘', '退出', '更新', '推送编号', '统计', '支付宝', '微信', '微信接口', '钉钉接口']) {
    await button(page, name).click();
    await expect(notes.last()).toContainText(name);
  }
  await expect(notes).toHaveText([
    '就绪',
    /设备 \[false,null/,
    '键盘 [null,false,null]',
    '退出 ""',
    '更新 false',
    '推送编号 ""',
    '统计 ""',
    '支付宝 ""',
    '微信 [false,""]',
    '微信接口 false',
    '钉钉接口 false',
  ]);

  // In a browser, the button leads this same page to the outside address. The route answers it
  // locally, and the step comes last because it leaves the workshop page.
  await page.route('https://example.com/', (route) => route.fulfill({ body: 'outside' }));
  await page.getByRole('button', { name: '浏览器' }).click();
  await expect(page.getByText('outside')).toBeVisible();
});

test("the tabs are above the phone's home indicator, and can be tapped in their full height", async ({
  page,
  signIn,
}) => {
  await signIn('13800000002');
  await page.goto('./');
  // The test browser has no home indicator, so the inset is set by hand. `!important` lets it win
  // over the app's own value.
  await page.addStyleTag({ content: ':root { --ion-safe-area-bottom: 34px !important }' });
  // Trial clicks near the upper and lower end fail if something covers the tab at either point.
  for (const y of [4, 46]) await tab(page, '首页').click({ trial: true, position: { x: 60, y } });
  const { y, height } = (await tab(page, '首页').boundingBox())!;
  // The screen is 844 pixels high and the inset takes 34, so the tab must end at 810 or above.
  expect(y + height).toBeLessThanOrEqual(844 - 34);
});

/**
 * Returns the text that a select-all catches. Text whose style forbids selection is missing from
 * it, which the tests below use to tell the two kinds apart.
 */
async function selectAll(page: Page): Promise<string> {
  await page.keyboard.press('ControlOrMeta+A');
  return page.evaluate(() => getSelection()!.toString());
}

test('ticket numbers and addresses can be selected, but not the texts of buttons', async ({ page, signIn }) => {
  await openOrder(page, signIn, flights.issued);
  // The number is read from the page, so the test doesn't depend on its digits. Finding it in the
  // selection also shows that the selection worked before the next line checks for a missing text.
  const ticket = await shownText(page, /票号 999-\d+/).innerText();
  const order = await selectAll(page);
  expect(order).toContain(ticket);
  expect(order).not.toContain('退改签规则');

  await openSolutions(page, signIn);
  await hotelOn(cardsOf(page).nth(1)).click();
  const address = await modal(page).getByText(/\d号$/).innerText();
  // The modal has its text before it becomes visible.
  await expect.poll(() => selectAll(page)).toContain(address);
  expect(await selectAll(page)).not.toContain('联系商家');
});

test('the text of a card that is tapped as a whole cannot be selected', async ({ page, signIn }) => {
  await openSolutions(page, signIn);
  expect(await selectAll(page)).not.toContain('入住');
  await page.goto('./');
  for (const [entry, text] of [
    ['机票', '起飞'],
    ['用车订单', '杭州东站'],
  ]) {
    await openTab(page, '我的');
    await leaveBy(button(page, entry));
    // The text must be on the page before the selection is checked, because its absence would
    // otherwise prove nothing.
    await expect(cards(page).first()).toContainText(text);
    expect(await selectAll(page)).not.toContain(text);
    await back(page);
  }
});

/** The distance between an element and the right edge of its row. */
const marginOf = (part: Locator) =>
  part.evaluate((element) => {
    const row = element.closest('.cf-row')!;
    // For example, a row that ends at 390 and an element that ends at 374 give 16, which is below
    // the limit of 24 used below.
    return row.getBoundingClientRect().right - element.getBoundingClientRect().right;
  });

test('budgets and arrows stay on the right if the text is large, and the photo of a hotel leaves space for its rates', async ({
  page,
  signIn,
}) => {
  // Changes the root element, so sizes in rem grow with it. The style belongs to the current
  // document and is lost with it, so the test sets it again for the hotel.
  const setTextSize = (size: string) => page.evaluate((size) => (document.documentElement.style.fontSize = size), size);
  await openTrip(page, signIn, trips.booked);
  await setTextSize('160%');
  await expect.poll(() => marginOf(shown(page, 'tp-detail-item .budget').first())).toBeLessThan(24);

  await openList(page, signIn);
  await leaveBy(rows(page).first());
  await expect(rooms(page).first()).toBeVisible();
  await setTextSize('160%');
  await expect.poll(() => marginOf(rooms(page).first().locator('.icon-drop-down'))).toBeLessThan(24);

  await setTextSize('');
  // In landscape 390 pixels of height remain, and the scrolling part with the rates must get more
  // than 240 of them.
  await page.setViewportSize({ width: 844, height: 390 });
  await expect.poll(async () => (await shown(page, 'ion-content').boundingBox())!.height).toBeGreaterThan(240);
});

test("the icon for an iPhone's home screen has no transparent pixels, which would become black", async ({ page }) => {
  await page.goto('./');
  const icon = await page.evaluate(async () => {
    const image = new Image();
    image.src = document.querySelector<HTMLLinkElement>('link[rel=apple-touch-icon]')!.href;
    // The size and the pixels are only dependable once the image has been decoded.
    await image.decode();
    const { width, height } = image;
    const pen = new OffscreenCanvas(width, height).getContext('2d')!;
    pen.drawImage(image, 0, 0);
    const { data } = pen.getImageData(0, 0, width, height);
    // The data has four bytes per pixel and the fourth is the opacity. Index 7, for example,
    // belongs to the second pixel and must be 255, while indexes 4 to 6 are colours and may have
    // any value.
    return { width, height, isOpaque: data.every((value, index) => index % 4 < 3 || value === 255) };
  });
  expect(icon).toEqual({ width: 180, height: 180, isOpaque: true });
});
