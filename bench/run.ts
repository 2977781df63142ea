import { createServer } from 'node:http';
import { type AddressInfo } from 'node:net';
import { type Browser, chromium } from '@playwright/test';
import { createServer as createSocketServer } from 'sockjs';
import { staticFiles } from '../local-server/core/static-files';
import { startServer } from '../local-server/server';
import { type Measured } from '../src/workshop/measure';

const app = await startServer({ workshop: true });
const reference = await startReference();
const browser = await chromium.launch({ executablePath: process.env['CHROMIUM_PATH'] });

/** Loads a page in fresh browsers: how much arrives, and when `text` can be seen. */
async function load(url: string, text: string, isSlow = false) {
  const times: number[] = [];
  let bytes = 0;
  for (let round = 0; round < 7; round++) {
    const context = await browser.newContext({ viewport: { width: 390, height: 844 } });
    const page = await context.newPage();
    const devtools = await context.newCDPSession(page);
    await devtools.send('Network.enable');
    if (isSlow) {
      await devtools.send('Emulation.setCPUThrottlingRate', { rate: 4 });
      const network = { offline: false, latency: 60, downloadThroughput: 1_125_000, uploadThroughput: 375_000 };
      await devtools.send('Network.emulateNetworkConditions', network);
    }
    bytes = 0;
    devtools.on('Network.loadingFinished', (event) => (bytes += event.encodedDataLength));
    await page.goto(url, { waitUntil: 'commit' });
    // The page itself looks in every frame whether the text can be seen.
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
    times.push(Number(await seen.jsonValue()));
    await context.close();
  }
  return { bytes, time: times.sort((a, b) => a - b)[3] };
}

async function measureInside(browser: Browser, url: string, mobile?: string): Promise<Measured> {
  const context = await browser.newContext({ viewport: { width: 390, height: 844 } });
  if (mobile) {
    const { auth, staffId } = app.signIn(mobile);
    await context.addInitScript(
      ([data, id]) => {
        localStorage.setItem('auth_data', data);
        localStorage.setItem('CF_CURRENT_STAFF_ID', id);
      },
      [JSON.stringify(auth), staffId],
    );
  }
  const page = await context.newPage();
  await page.goto(url);
  const result = page.getByLabel('结果').filter({ hasText: 'openPage' });
  const text = await result.textContent({ timeout: 120_000 });
  await context.close();
  return JSON.parse(text!) as Measured;
}

/** The empty page and a plain echo, on a server like the app's own. */
async function startReference() {
  const files = staticFiles('dist-bench');
  const server = createServer((request, response) => void files(request, response, request.url!));
  const echo = createSocketServer({ prefix: '/echo', log: () => {} });
  echo.on('connection', (connection) => connection.on('data', (text) => connection.write(text)));
  echo.installHandlers(server);
  await new Promise<void>((resolve) => server.listen(0, resolve));
  return { url: `http://localhost:${(server.address() as AddressInfo).port}/`, close: () => server.close() };
}

// The shortest answer, so that the way there and back is what is measured.
await fetch(`${app.url}_control/rules`, {
  method: 'POST',
  headers: { 'Content-Type': 'application/json' },
  body: JSON.stringify([{ match: 'staff.getStaffsByAccountId', reply: [] }]),
});

const loaded = { app: await load(app.url, '登录'), reference: await load(reference.url, '空白页') };
const slow = { app: await load(app.url, '登录', true), reference: await load(reference.url, '空白页', true) };
const inside = {
  app: await measureInside(browser, `${app.url}#/workshop/BenchPage`, '13800000002'),
  reference: await measureInside(browser, `${reference.url}#measure`),
};

const kilobytes = (bytes: number) => `${Math.round(bytes / 1024)} kB`;
const milliseconds = (time: number) => `${time < 10 ? time.toFixed(2) : Math.round(time)} ms`;
const perSecond = (time: number) => `${Math.round(1000 / time)} /s`;
const row = (what: string, show: (value: number) => string, value: number, other: number, budget?: number) => ({
  what,
  app: show(value),
  reference: show(other),
  ratio: (value / other).toFixed(2),
  budget: budget ? `≤ ${budget}${value / other > budget ? '  OVER' : ''}` : '',
});
const of = (key: keyof Measured) => [inside.app[key], inside.reference[key]] as const;

console.table([
  row('first download, compressed', kilobytes, loaded.app.bytes, loaded.reference.bytes, 2),
  row('first usable screen', milliseconds, loaded.app.time, loaded.reference.time, 1.5),
  row('… on a slow phone with 4G', milliseconds, slow.app.time, slow.reference.time, 1.5),
  row('opening a loaded page', milliseconds, ...of('openPage'), 1.1),
  row('remote call, round trip', milliseconds, ...of('roundTrip'), 1.5),
  row('remote calls, one after another', perSecond, ...of('roundTrip')),
  row('reading 10,000 model objects', milliseconds, ...of('read')),
  row('changing 10,000 model objects', milliseconds, ...of('change')),
]);
console.log('The references: an empty page of the screen kit, its own navigation, a plain socket echo, plain objects.');

await browser.close();
await app.close();
reference.close();
process.exit(0);
