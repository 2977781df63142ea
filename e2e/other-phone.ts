import { type Browser, type Page } from '@playwright/test';
import { type LocalServer } from '../local-server/server';
import { noteToasts } from './screen';
import { storedLogin } from './stored-login';

/** Opens a page on a second phone, where a sample user is logged in to the same server. */
export async function openOtherPhone(
  browser: Browser,
  server: LocalServer,
  mobile: string,
  path: string,
): Promise<Page> {
  const page = await (await browser.newContext()).newPage();
  await page.addInitScript(noteToasts);
  await page.goto('./config.json');
  await page.evaluate((items) => Object.assign(localStorage, items), storedLogin(server, mobile));
  await page.goto(path);
  return page;
}
