import { type Page, chromium } from '@playwright/test';
import type {} from '@ionic/core/components';
import { findChromium } from '../scripts/chromium.mjs';
import { type Measured, median } from '../src/workshop/measure';

export interface Visitor {
  /** The content of `localStorage` from earlier visits. */
  stored?: Record<string, string>;
  /** A slow phone has a quarter of this machine's speed and a 4G connection. */
  isSlow?: boolean;
}

const browser = await chromium.launch({ executablePath: findChromium() });
export const closeBrowser = () => browser.close();

/** Runs `work` on a page of phone size, in a new browser context with an empty cache. */
export async function onPhone<T>({ stored, isSlow }: Visitor, work: (page: Page) => Promise<T>): Promise<T> {
  const context = await browser.newContext({ viewport: { width: 390, height: 844 } });
  if (stored) await context.addInitScript((items) => Object.assign(localStorage, items), stored);
  const page = await context.newPage();
  if (isSlow) {
    const devtools = await context.newCDPSession(page);
    const network = { offline: false, latency: 60, downloadThroughput: 1_125_000, uploadThroughput: 375_000 };
    await devtools.send('Network.enable');
    await devtools.send('Network.emulateNetworkConditions', network);
    await devtools.send('Emulation.setCPUThrottlingRate', { rate: 4 });
  }
  const result = await work(page);
  await context.close();
  return result;
}

async function rounds<T>(count: number, work: () => Promise<T>): Promise<T[]> {
  const results: T[] = [];
  while (results.length < count) results.push(await work());
  return results;
}

/** Opens an address. Returns the milliseconds until `text` is visible, and the bytes of all files requested by then. */
async function visit(page: Page, url: string, text: string): Promise<{ time: number; bytes: number }> {
  await page.goto(url, { waitUntil: 'commit' });
  // Search inside the page, because calls from Playwright would add to the measured time.
  const seen = await page.waitForFunction(
    (wanted) => {
      const path = `//app-root//*[text()[normalize-space()='${wanted}']]`;
      const found = document.evaluate(path, document, null, XPathResult.FIRST_ORDERED_NODE_TYPE);
      const isSeen = (found.singleNodeValue as Element | null)?.checkVisibility({ visibilityProperty: true });
      return isSeen && performance.now();
    },
    text,
    { polling: 'raf' },
  );
  const time = Number(await seen.jsonValue());
  // The browser lists a file only after it has arrived. Don't wait for an idle network, because the app goes on to
  // preload pages.
  await page.waitForTimeout(400);
  const bytes = await page.evaluate((until) => {
    const files = ['navigation', 'resource'].flatMap((type) => performance.getEntriesByType(type));
    const needed = files.filter((file) => file.startTime <= until) as PerformanceResourceTiming[];
    return needed.reduce((sum, file) => sum + file.transferSize, 0);
  }, time);
  return { time, bytes };
}

/** Measures the app's start at a first visit, and at a second visit with cached files. */
export async function timeStart(url: string, text: string, visitor: Visitor = {}) {
  const results = await rounds(3, () =>
    onPhone(visitor, async (page) => {
      const first = await visit(page, url, text);
      await page.goto('about:blank');
      return { first, second: await visit(page, url, text) };
    }),
  );
  return {
    bytes: median(results.map(({ first }) => first.bytes)),
    first: median(results.map(({ first }) => first.time)),
    second: median(results.map(({ second }) => second.time)),
  };
}

/** Measures the time from a tap on the home page until the new page covers it. The tap comes 3 s after the start. */
export async function timeFirstOpening(url: string, button: string, visitor: Visitor): Promise<number> {
  const open = async (page: Page) => {
    await visit(page, url, button);
    await page.waitForTimeout(3000);
    return page.getByRole('button', { name: button }).evaluate(async (element: HTMLElement) => {
      const start = performance.now();
      element.click();
      // Use an observer, because a check in every frame would add to the measured time.
      await new Promise<void>((covered) => {
        const watch = new MutationObserver(() => element.closest('.ion-page-hidden') && covered());
        watch.observe(document.body, { subtree: true, attributeFilter: ['class'] });
      });
      return performance.now() - start;
    });
  };
  return median(await rounds(3, () => onPhone(visitor, open)));
}

/** Opens a page that measures itself, and returns the results. */
export function measureInside(url: string, visitor: Visitor = {}): Promise<Measured> {
  return onPhone(visitor, async (page) => {
    await page.goto(url);
    const result = page.getByLabel('结果').filter({ hasText: 'openPage' });
    return JSON.parse((await result.textContent({ timeout: 120_000 }))!) as Measured;
  });
}

/** The mean time of a frame in ms, while the visible list scrolls from its top at the speed of a flick. */
export function timeFrames(page: Page): Promise<number> {
  return page
    .locator('ion-content:visible')
    .last()
    .evaluate(async (content: HTMLIonContentElement) => {
      const frames = 300;
      const list = await content.getScrollElement();
      list.scrollTop = 0;
      const start = await new Promise(requestAnimationFrame);
      let now = start;
      for (let frame = 0; frame < frames; frame++) {
        list.scrollTop += 60;
        now = await new Promise(requestAnimationFrame);
      }
      return (now - start) / frames;
    });
}
