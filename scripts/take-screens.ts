/*
 * Photographs pages of the app at phone size and lays the pictures side by side on one sheet. It
 * starts its own local server and opens a new page for each entry of `screens`. The pictures stay
 * in memory as base64 until a plain HTML page shows them together.
 */
import { type Page, chromium, devices } from '@playwright/test';
import { storedLogin } from '../e2e/stored-login';
import { sampleId } from '../local-server/core/samples';
import { startServer } from '../local-server/server';
import { findChromium } from './chromium.mjs';

const [traveller, approver] = ['13800000002', '13800000003'];
const trip = (at: number) => `trip/trip-list-detail/${sampleId('trip', '林晓舟', at)}/1`;

/** For each screen: the user's mobile number, the address to open, and the buttons to tap there. */
const screens: [mobile: string, link: string, ...taps: (string | RegExp)[]][] = [
  [traveller, ''],
  [approver, '', '待我审批', /杭州/],
  [traveller, trip(15)],
  [traveller, trip(15), '预订交通'],
  [traveller, trip(17), '预订住宿'],
  [traveller, '', '福利商城'],
];

const server = await startServer();
const browser = await chromium.launch({ executablePath: findChromium() });
const phone = { ...devices['Pixel 5'], viewport: { width: 390, height: 844 }, timezoneId: 'Asia/Shanghai' };

/** Also waits 3 s for records, because they arrive over the socket, which `networkidle` ignores. */
async function settled(page: Page): Promise<void> {
  await page.waitForLoadState('networkidle');
  await page.waitForTimeout(3000);
}

const pictures: string[] = [];
for (const [mobile, link, ...taps] of screens) {
  const page = await browser.newPage({ ...phone, reducedMotion: 'reduce' });
  // Runs before the page's own scripts, so the app already finds the login when it starts.
  await page.addInitScript((items) => Object.assign(localStorage, items), storedLogin(server, mobile));
  await page.goto(`${server.url}#/${link}`);
  // `click` waits until the button appears, so no pause is needed between taps.
  for (const name of taps) await page.getByRole('button', { name }).first().click();
  await settled(page);
  // With `css`, a picture has 390 × 844 pixels, whatever the device's pixel density.
  pictures.push((await page.screenshot({ scale: 'css' })).toString('base64'));
  await page.close();
}

/**
 * Six pictures of 390 px take 2340 of the 2520 px, which leaves about 26 px for each of the seven
 * gaps.
 */
const sheet = await browser.newPage({ viewport: { width: 2520, height: 904 } });
const frame = 'border-radius:24px;box-shadow:0 4px 16px #22304a33';
await sheet.setContent(`<body style="margin:0;height:100vh;display:flex;align-items:center;justify-content:space-evenly;background:#e8eef8">
  ${pictures.map((picture) => `<img style="${frame}" src="data:image/png;base64,${picture}">`).join('')}`);
await sheet.screenshot({ path: 'docs/screens.png' });
await browser.close();
await server.close();
