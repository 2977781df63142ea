import { setTimeout as wait } from 'node:timers/promises';
import { type Locator, type Page } from '@playwright/test';
import { answer, button, newToasts, shown } from '../screen';

/** The app has sent the user to a page that shows whether a step was done. */
export class SentToLook extends Error {}
/** The app has refused the user's input. */
export class Refused extends Error {}

const retry = /重试|重新|稍后|暂不可用/;
const refusal = /不正确$|错误$/;

/** Even if a call fails, the app must show something within this time in ms. */
const answerTimeout = 14_000;

/**
 * Runs `act`, and waits until `aim` is on the screen. Follows the app's advice, such as "重新加载" or "请重试". Fails if the
 * app shows nothing.
 */
export async function until(page: Page, aim: Locator, act: () => Promise<unknown>): Promise<void> {
  const reload = button(page, /^(重新加载|重试)$|加载失败，点击重试$/).first();
  const look = button(page.locator('ion-alert'), /^查看/).last();
  const apology = page.locator('ion-alert', { hasText: '错误' }).getByRole('button').last();
  const busy = shown(page, '.page-cover').first();
  const heard: string[] = [];
  let end = 0;
  let failure: unknown;
  const begin = async () => {
    failure = undefined;
    await act().catch((error) => (failure = error));
    end = Date.now() + answerTimeout;
  };
  await newToasts(page);
  await begin();
  while (Date.now() < end && heard.length < 12) {
    if (failure instanceof SentToLook || failure instanceof Refused) throw failure;
    if (await look.isVisible()) {
      const failed = await answer(page, /^查看/).then(
        () => undefined,
        (error) => error,
      );
      if (!failed) throw new SentToLook();
      // A late answer may have closed the alert before the tap, which isn't an error.
      if (await look.isVisible()) throw failed;
      end = Date.now() + answerTimeout;
      continue;
    }
    // The page ignores taps while it is covered.
    if (await busy.isVisible()) {
      await wait(50);
      continue;
    }
    if (await aim.first().isVisible()) return;
    const news = await newToasts(page);
    heard.push(...news);
    const refused = news.find((text) => refusal.test(text));
    if (refused) throw new Refused(refused);
    let isToRepeat = news.some((text) => retry.test(text));
    if (await apology.isVisible()) {
      heard.push('错误');
      isToRepeat = true;
      await answer(page, /./);
    } else if (await reload.isVisible()) {
      heard.push('重新加载');
      isToRepeat ||= !!failure;
      await reload.click();
      end = Date.now() + answerTimeout;
    }
    if (isToRepeat) await begin();
    await wait(50);
  }
  throw failure ?? new Error(`${aim} never came. The app said: ${heard.join(' | ') || 'nothing'}`);
}

/**
 * For a step that must not be done twice, such as a payment. If its result is unknown, repeats the step only if
 * `isDone` returns false.
 */
export async function once(act: () => Promise<unknown>, isDone: () => Promise<boolean>): Promise<void> {
  for (;;) {
    try {
      return void (await act());
    } catch (error) {
      if (!(error instanceof SentToLook)) throw error;
    }
    const done = await isDone();
    if (done) return;
  }
}
