import { createServer } from 'node:http';
import { type AddressInfo } from 'node:net';
import { createServer as createSocketServer } from 'sockjs';
import { storedLogin } from '../e2e/stored-login';
import { staticFiles } from '../local-server/core/static-files';
import { startServer } from '../local-server/server';
import { median } from '../src/workshop/measure';
import { scrollHotels, scrollPlainList } from './hotels';
import { callTime, countCallsOfTrip, timePage, ways } from './pages';
import { closeBrowser, measureInside, timeFirstOpening, timeStart } from './visits';

const app = await startServer({ workshop: true });
const reference = await startReference();

/**
 * Serves the reference with which the app's speed is compared: an empty page, and a WebSocket that sends each message
 * back.
 */
async function startReference() {
  const files = staticFiles('dist-bench');
  const server = createServer(async (request, response) => {
    if (!(await files(request, response, request.url!))) response.writeHead(404).end();
  });
  const echo = createSocketServer({ prefix: '/echo', log: () => {} });
  echo.on('connection', (connection) => connection.on('data', (text) => connection.write(text)));
  echo.installHandlers(server);
  await new Promise<void>((resolve) => server.listen(0, 'localhost', resolve));
  return { url: `http://localhost:${(server.address() as AddressInfo).port}/`, close: () => server.close() };
}

/** Measures the app and the reference in turn, three times, because the machine's speed changes over minutes. */
async function inTurn<T extends unknown[]>(...tasks: { [K in keyof T]: () => Promise<T[K]> }) {
  const results = tasks.map((): unknown[] => []);
  for (let turn = 0; turn < 3; turn++) {
    for (const [at, task] of tasks.entries()) results[at].push(await task());
  }
  return results as { [K in keyof T]: T[K][] };
}

const stored = storedLogin(app, '13800000002');

const [empty, login, home] = await inTurn(
  () => timeStart(reference.url, '空白页'),
  () => timeStart(app.url, '登录'),
  () => timeStart(app.url, '飞机', { stored }),
);
const [slowEmpty, slowLogin] = await inTurn(
  () => timeStart(reference.url, '空白页', { isSlow: true }),
  () => timeStart(app.url, '登录', { isSlow: true }),
);
const [firstOpenings, slowKit] = await inTurn(
  () => timeFirstOpening(app.url, '飞机', { stored, isSlow: true }),
  () => measureInside(`${reference.url}#measure`, { isSlow: true }),
);
const slowOpening = median(slowKit.map(({ openPage }) => openPage));
const hotelFrame = await scrollHotels(app.url, { stored });
const plainFrame = await scrollPlainList(reference.url, {});

// The server answers this call with an empty list, so only the connection is measured.
await fetch(`${app.url}_control/rules`, {
  method: 'POST',
  headers: { 'Content-Type': 'application/json' },
  body: JSON.stringify([{ match: 'staff.getStaffsByAccountId', reply: [] }]),
});
const [inside, bare] = await inTurn(
  () => measureInside(`${app.url}#/workshop/BenchPage`, { stored }),
  () => measureInside(`${reference.url}#measure`),
);

const kilobytes = (bytes: number) => `${Math.round(bytes / 1024)} kB`;
const milliseconds = (time: number) => `${time < 10 ? time.toFixed(2) : Math.round(time)} ms`;
const row = (what: string, show: (value: number) => string, value: number, other: number, budget?: number) => ({
  what,
  app: show(value),
  reference: show(other),
  ratio: (value / other).toFixed(2),
  budget: budget ? `≤ ${budget}${value / other > budget ? '  OVER' : ''}` : '',
});
/** The medians of one value for the app and for the reference. */
const both = <Key extends string>(app: Record<Key, number>[], reference: Record<Key, number>[], key: Key) =>
  [median(app.map((result) => result[key])), median(reference.map((result) => result[key]))] as const;

/** The allowed ratio: the app may open a page 210 ms later than the reference. */
const firstOpeningBudget = Number((1 + 210 / slowOpening).toFixed(3));

const rows = [
  row('first download, compressed', kilobytes, ...both(login, empty, 'bytes'), 2.8),
  row('login page, first visit', milliseconds, ...both(login, empty, 'first'), 2.5),
  row('login page, second visit', milliseconds, ...both(login, empty, 'second'), 2.5),
  row('login page, first visit on a slow phone', milliseconds, ...both(slowLogin, slowEmpty, 'first'), 2),
  row('signed-in home page', milliseconds, ...both(home, empty, 'first'), 3.3),
  row('opening a loaded page', milliseconds, ...both(inside, bare, 'openPage'), 1.1),
  // The reference opens a page without content. The app needs longer mainly for the first frame: it creates, lays out
  // and paints a form with a dozen parts, and sends the form's requests, before the animation can begin.
  row('first opening of a page, on a slow phone', milliseconds, median(firstOpenings), slowOpening, firstOpeningBudget),
  row('a frame while 300 hotels scroll', milliseconds, hotelFrame, plainFrame, 1.5),
  row('remote call, round trip', milliseconds, ...both(inside, bare, 'roundTrip'), 2),
  row('reading 10,000 model objects', milliseconds, ...both(inside, bare, 'read')),
  row('changing 10,000 model objects', milliseconds, ...both(inside, bare, 'change')),
];
console.table(rows);
console.log('The references: an empty page of the screen kit, its own navigation, a plain list, echo and objects.');

const farAway = await startServer({ lag: callTime });
const pages = [];
for (const way of ways) {
  // A single measurement varies by some 20 ms, so take the median of three.
  const costs = [await timePage(farAway, way), await timePage(farAway, way), await timePage(farAway, way)];
  const { time, calls, inARow } = costs.sort((one, other) => one.time - other.time)[1];
  const budget = `≤ ${way.goal} ms${time > way.goal || inARow > 4 ? '  OVER' : ''}`;
  pages.push({ what: way.page, calls, 'in a row': inARow, 'useful after': milliseconds(time), budget });
}
console.table(pages);
const short = await countCallsOfTrip(farAway, 10);
const long = await countCallsOfTrip(farAway, 40);
pages.push({
  what: 'calls on opening a trip from a long list',
  budget: long.opening > short.opening || long.back > short.back ? 'OVER' : '',
});
console.log(`Pages with ${callTime} ms for every call, at most four of them in a row.`);
console.log(`A trip opened from a list of 10: ${short.opening} calls, and ${short.back} on the way back.`);
console.log(`From a list of 40: ${long.opening} calls, and ${long.back} on the way back.`);

await closeBrowser();
await farAway.close();
await app.close();
reference.close();
const over = [...rows, ...pages].filter(({ budget }) => budget.endsWith('OVER'));
if (over.length) console.error(`Over budget: ${over.map(({ what }) => what).join('; ')}.`);
process.exit(over.length ? 1 : 0);
