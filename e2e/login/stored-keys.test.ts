import { readFileSync, readdirSync } from 'node:fs';
import { type Page } from '@playwright/test';
import { hemu } from '../../local-server/samples/people';
import { type Control, expect, test } from '../app';
import { openForm } from '../application/form';
import { back, button, expectToast, openTab } from '../screen';
import { expectInside, handOverTo, logOut, login, loseLogin, openProfile, userName } from './screen';

const [owner, colleague] = ['13800000001', '13800000003'];

interface Key {
  name: string;
  life: 'person' | 'company';
  store: 'local' | 'session';
}

/** The test can't use these keys, because the app stores them after each login. */
const written = ['auth_data', 'token_data', 'cur_staff', 'activitId', 'CF_CURRENT_STAFF_NAME'];
const declared = /stored(?:Record|List|Json|Text)(?:<[^(]*>)?\(\s*'([^']+)',\s*'(person|company)'(?:,\s*'(\w+)')?/g;

/** All storage keys that the app deletes when the user or the company changes. */
const keys = readdirSync('src', { recursive: true, encoding: 'utf8' })
  .filter((path) => path.endsWith('.ts') && !path.endsWith('.test.ts'))
  .flatMap((path) => [...readFileSync(`src/${path}`, 'utf8').matchAll(declared)])
  .map(([, name, life, store = 'local']) => ({ name, life, store }) as Key)
  .filter(({ name, store }) => !written.includes(name) && store !== ('global' as string));

/** Stores a value for each key, as if the user had visited every page. */
async function fill(page: Page): Promise<void> {
  await page.evaluate((keys) => {
    const stores = { local: localStorage, session: sessionStorage };
    for (const { name, life, store } of keys) {
      const mortals = JSON.parse(stores[store].getItem('mortal_keys') ?? '{}');
      stores[store].setItem('mortal_keys', JSON.stringify({ ...mortals, [name]: life }));
      stores[store].setItem(name, '"former"');
    }
  }, keys);
}

/**
 * The lifetimes ("person", "company") with at least one key that still has the value from `fill()`. Pages may have
 * changed the other keys.
 */
const left = (page: Page) =>
  page.evaluate((keys) => {
    const stores = { local: localStorage, session: sessionStorage };
    const there = keys.filter(({ name, store }) => stores[store].getItem(name) === '"former"');
    return [...new Set(there.map(({ life }) => life))].sort();
  }, keys);

const changes: [string, (page: Page, control: Control) => Promise<void>, string, Key['life'][]][] = [
  ['a change of person', (page) => handOverTo(page, colleague), '周明轩', []],
  [
    'a change of company',
    async (page) => {
      await openProfile(page);
      await button(page, /^切换企业/).click();
      await button(page.locator('ion-action-sheet'), hemu).click();
      await expect(button(page, /^切换企业/)).toContainText(hemu);
      await page.goto('./');
    },
    '沈知远',
    ['person'],
  ],
  [
    'a lost login',
    async (page, control) => {
      await loseLogin(control);
      await login(page, owner);
      await expectInside(page, owner);
    },
    '沈知远',
    ['company', 'person'],
  ],
];

for (const [what, change, name, lives] of changes) {
  test(`${what} removes the stored keys that end with it, and no others`, async ({ page, signIn, control }) => {
    expect(keys.length).toBeGreaterThan(15);
    await signIn(owner);
    await page.goto('./');
    await expectInside(page, owner);
    await fill(page);
    await control.rules([{ match: 'model.call staff.getWaitApproveTripNumber', times: 1, hold: true }]);
    await openTab(page, '我的');
    await change(page, control);
    await control.release();
    await openTab(page, '我的');
    await expect(page.getByRole('heading', { name })).toBeVisible();
    expect(await left(page)).toEqual(lives);
  });
}

/** Fills `localStorage` completely, as a map service's cached data may do. */
const leaveNoRoom = (page: Page) =>
  page.evaluate(() => {
    for (let size = 1 << 24; size >= 1; size /= 2) {
      try {
        localStorage.setItem(`map ${size}`, 'x'.repeat(size));
      } catch {
        // This size doesn't fit, so try half of it.
      }
    }
  });

test('with a full storage, a new login fails with a message, but signed-in users can continue', async ({
  page,
  signIn,
}) => {
  await page.goto('./config.json');
  // The phone already stores the name of a user who has logged in before.
  await page.evaluate((name) => localStorage.setItem('last_login_user', JSON.stringify(name)), owner);
  await leaveNoRoom(page);
  await page.goto('./');
  await login(page, owner);
  await expectToast(page, '手机存储空间已满，请清理后重试');

  await page.evaluate(() => localStorage.clear());
  await signIn(owner);
  await leaveNoRoom(page);
  await openForm(page);
  await back(page);
  await logOut(page);
  await expect(userName(page)).toBeVisible();
});
