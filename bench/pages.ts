import { type Page } from '@playwright/test';
import { storedLogin } from '../e2e/stored-login';
import { type Call } from '../local-server/core/control';
import { sampleId } from '../local-server/core/samples';
import { type LocalServer } from '../local-server/server';
import { onPhone } from './visits';

/** The delay that the local server adds to each answer, in ms. */
export const callTime = 150;

interface MeasuredPage {
  page: string;
  from?: string;
  mobile?: string;
  /**
   * The names of the buttons that lead to the page. The time runs from the last tap. If there are no taps, it runs from
   * the start of the app.
   */
  taps: readonly (string | RegExp)[];
  useful: string;
  text?: string;
  /** The time limit, in ms. */
  goal: number;
}

const traveller = '13800000002';
const owner = '13800000001';
const trip = `#/trip/trip-list-detail/${sampleId('trip', '林晓舟', 17)}/1`;
const departments = ['我的', '企业管理', /^员工管理/];
const sales = [...departments, /^市场营销中心/, /^华东销售部/];
const company = 'ion-title:not(:empty), .company span:not(:empty)';

export const ways: readonly MeasuredPage[] = [
  { page: 'hotel list', from: trip, taps: [/^预订住宿/], useful: 'hotel-row', goal: 900 },
  { page: 'trips tab', taps: ['行程'], useful: 'trip-order article', goal: 900 },
  { page: 'notices', taps: ['我的', /^通知/, /系统通知/], useful: '[data-page=NoticeListPage] b', goal: 700 },
  { page: 'trip list', taps: ['我的', '我的行程'], useful: '[data-page=TripListPage] .summary b', goal: 800 },
  { page: 'departments', mobile: owner, taps: departments, useful: '[data-page=DepartmentPage] .cf-row', goal: 700 },
  { page: 'staff', mobile: owner, taps: sales, useful: '[aria-label=员工]', text: '江小满', goal: 700 },
  { page: 'car home', taps: ['我的', '用车'], useful: '[aria-label^=起点]', goal: 800 },
  { page: 'flight list', taps: ['飞机', '查询'], useful: '[data-page=PlaneListPage] article', goal: 600 },
  { page: 'train list', taps: ['火车', '查询'], useful: '[data-page=TrainListPage] article', goal: 600 },
  { page: "home: the company's name", taps: [], useful: company, goal: 600 },
  { page: 'home: requests to approve', mobile: owner, taps: [], useful: '.cf-badge', goal: 600 },
];

interface Cost {
  time: number;
  calls: number;
  /** The number of calls that ran one after another. Simultaneous calls count as one. */
  inARow: number;
}

const callsOf = async ({ url }: LocalServer) => (await (await fetch(`${url}_control/calls`)).json()) as Call[];

async function waitUntilQuiet(page: Page, server: LocalServer): Promise<void> {
  for (let known = -1, now = 0; known !== now;) {
    known = now;
    await page.waitForTimeout(3 * callTime + 250);
    now = (await callsOf(server)).length;
  }
}

const control = (page: Page, name: string | RegExp) =>
  page
    .getByRole('tab', { name, exact: true })
    .or(page.getByRole('button', { name, exact: true }))
    .first();

/** Measures the time until a page is useful, and counts all calls until the page sends no more. */
export function timePage(server: LocalServer, way: MeasuredPage): Promise<Cost> {
  const { from = '', mobile = traveller, taps, useful, text = '' } = way;
  return onPhone({ stored: storedLogin(server, mobile) }, async (page) => {
    await page.goto(server.url + from, { waitUntil: 'commit' });
    let start = await page.evaluate(() => performance.timeOrigin);
    for (const tap of taps) {
      await control(page, tap).click({ trial: true });
      await waitUntilQuiet(page, server);
      start = await control(page, tap).evaluate((element: HTMLElement) => {
        element.click();
        return performance.timeOrigin + performance.now();
      });
    }
    const end = await whenSeen(page, useful, text);
    await waitUntilQuiet(page, server);
    const moments = (await callsOf(server)).map(({ at }) => Number(new Date(at))).filter((at) => at >= start - 1);
    return { time: end - start, calls: moments.length, inARow: inARow(moments.filter((at) => at <= end)) };
  });
}

async function whenSeen(page: Page, selector: string, text: string): Promise<number> {
  const seen = await page.waitForFunction(
    ([wanted, words]) =>
      [...document.querySelectorAll(wanted!)].some(
        (element) => element.textContent.includes(words!) && element.checkVisibility({ visibilityProperty: true }),
      ) && performance.timeOrigin + performance.now(),
    [selector, text],
    { polling: 'raf' },
  );
  return Number(await seen.jsonValue());
}

function inARow(moments: readonly number[]): number {
  let count = 0;
  let answered = 0;
  for (const start of [...moments].sort((one, other) => one - other)) {
    if (start < answered) continue;
    count++;
    answered = start + callTime;
  }
  return count;
}

/** Counts the server calls for opening a trip from a list of `listed` trips, and for going back to the list. */
export function countCallsOfTrip(server: LocalServer, listed: number): Promise<{ opening: number; back: number }> {
  return onPhone({ stored: storedLogin(server, traveller) }, async (page) => {
    await page.goto(`${server.url}#/trip/trip-list/1`);
    const cards = page.locator('[data-page=TripListPage] .summary b');
    while ((await cards.count()) < listed) {
      await cards.last().scrollIntoViewIfNeeded();
      await waitUntilQuiet(page, server);
    }
    const before = (await callsOf(server)).length;
    await cards.first().click();
    await waitUntilQuiet(page, server);
    const opened = (await callsOf(server)).length;
    await page.getByRole('button', { name: '返回' }).click();
    await waitUntilQuiet(page, server);
    return { opening: opened - before, back: (await callsOf(server)).length - opened };
  });
}
