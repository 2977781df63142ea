import { type Locator, type Page, expect } from '@playwright/test';

// These functions find common elements of the screen. A string must be the element's whole name, a RegExp can match a
// part.

type Within = Page | Locator;
type Name = string | RegExp;

export const button = (within: Within, name: Name) => within.getByRole('button', { name, exact: true });
export const tab = (within: Within, name: Name) => within.getByRole('tab', { name, exact: true });
export const heading = (page: Page, name: Name) => page.getByRole('heading', { name, level: 1, exact: true });
export const cards = (within: Within) => within.getByRole('article');
/** A row that the user can tap, found by the start of its text. */
export const row = (within: Within, start: string) => within.getByRole('button', { name: new RegExp(`^${start}`) });
/** The topmost modal. */
export const modal = (page: Page) => page.locator('ion-modal').last();

/** `getByText` and `locator` also find elements of covered pages. These two functions only return visible elements. */
export const shownText = (within: Within, text: Name) => within.getByText(text).filter({ visible: true });
export const shown = (within: Within, selector: string) => within.locator(selector).filter({ visible: true });

export const toast = (page: Page, text: Name) => page.locator('ion-toast').getByText(text, { exact: true }).last();

type WithToasts = Window & { toasts?: { element: HTMLElement; text: string; isExpected?: boolean }[] };

/** Runs inside the page, in every test. Records all toasts. */
export function noteToasts(): void {
  document.addEventListener('ionToastDidPresent', ({ target }) => {
    const element = target as HTMLElement & { message?: string };
    ((window as WithToasts).toasts ??= []).push({ element, text: String(element.message ?? '').trim() });
  });
}

/** The texts of the toasts that the test hasn't checked yet. */
export const newToasts = (page: Page) =>
  page.evaluate(() => {
    const news = ((window as WithToasts).toasts ?? []).filter(({ isExpected }) => !isExpected);
    for (const each of news) each.isExpected = true;
    return news.map(({ text }) => text);
  });

/**
 * Also accepts a toast that has disappeared, because a busy machine may miss it. A toast that has disappeared only
 * counts once.
 */
export async function expectToast(page: Page, text: Name): Promise<void> {
  const fitsOrOthers = (wanted: Name) => {
    const open = ((window as WithToasts).toasts ?? []).filter((each) => !each.isExpected || each.element.isConnected);
    const fitting = open.filter((each) => (typeof wanted === 'string' ? each.text === wanted : wanted.test(each.text)));
    for (const each of fitting) each.isExpected = true;
    return fitting.length > 0 || open.map((each) => each.text);
  };
  await expect.poll(() => page.evaluate(fitsOrOthers, text), `the toast ${text}`).toBe(true);
}

/** Taps a control that opens another page, and waits until the current page has disappeared. */
export async function leaveBy(control: Locator): Promise<void> {
  const present = await control.evaluateHandle((element) => {
    // Ionic's buttons, such as those in a title bar, are in a shadow root.
    const tree = element.getRootNode();
    return (tree instanceof ShadowRoot ? tree.host : element).closest('[data-page]')!;
  });
  await control.click();
  // If the app reloads because of a new version, the page is gone, and `evaluate` fails.
  const isThere = () => present.evaluate((page) => page.checkVisibility()).catch(() => false);
  await expect.poll(isThere, 'the page has made room').toBe(false);
}

export const back = (page: Page) => leaveBy(button(page, '返回'));

/** Waits until the tab is selected. Until then, a tap on another tab would cancel the selection. */
export async function openTab(within: Within, name: Name): Promise<void> {
  await tab(within, name).click();
  await expect(tab(within, name)).toHaveAttribute('aria-selected', 'true');
}

/**
 * Taps a button of the top alert or action sheet, and waits until that is closed. Until then, the page ignores other
 * taps.
 */
export async function answer(page: Page, name: Name): Promise<void> {
  const choice = button(page.locator('ion-alert, ion-action-sheet'), name).last();
  const question = await choice.evaluateHandle((element) => element.closest('ion-alert, ion-action-sheet')!);
  await choice.click();
  await expect.poll(() => question.evaluate(({ isConnected }) => isConnected), 'the question has gone').toBe(false);
}

/** Both taps come at once, so the screen can't change in between, even on a slow machine. */
export async function doubleTap(control: Locator): Promise<void> {
  await control.click({ trial: true });
  await control.evaluate((element: HTMLElement) => [element.click(), element.click()]);
}

/** Taps the same position twice. The second tap comes after `done`, so it may hit another element. */
export async function tapTwice(control: Locator, done: () => Promise<void>): Promise<void> {
  await control.scrollIntoViewIfNeeded();
  const { x, y, width, height } = (await control.boundingBox())!;
  const tap = (time?: number) =>
    control.page().evaluate(
      ([clientX, clientY, time]) => {
        const finger = { clientX, clientY, detail: 1, pointerType: 'touch' };
        const event = new PointerEvent('click', { ...finger, bubbles: true, cancelable: true, composed: true });
        if (time) Object.defineProperty(event, 'timeStamp', { value: time });
        document.elementFromPoint(clientX!, clientY!)!.dispatchEvent(event);
        return event.timeStamp;
      },
      [x + width / 2, y + height / 2, time],
    );
  const first = await tap();
  await done();
  await tap(first + 200);
}

/** Scrolls until the end of the list shows this text. The default text appears when all pages are loaded. */
export async function scrollToEnd(page: Page, text = '没有更多'): Promise<void> {
  const end = shown(page, 'list-end');
  await expect(async () => {
    await end.evaluate((element) => element.scrollIntoView());
    await expect(end).toContainText(text, { timeout: 500 });
  }).toPass();
}

/** Reloads the page's content. */
export async function pullDown(page: Page): Promise<void> {
  const content = shown(page, 'ion-content').last();
  // Ionic loads the code for this gesture after the page has appeared.
  const isReady = (element: Element & { gesture?: unknown }) => !!element.gesture;
  await expect.poll(() => content.locator('ion-refresher').evaluate(isReady), 'it can be drawn').toBe(true);
  const { x, y, width } = (await content.boundingBox())!;
  await content.hover({ position: { x: width / 2, y: 6 } });
  await page.mouse.down();
  // Only a few steps: a gesture that lasts longer than the reload would start a second one.
  await page.mouse.move(x + width / 2, y + 300, { steps: 3 });
  await page.mouse.up();
}
