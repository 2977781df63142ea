import { setTimeout as wait } from 'node:timers/promises';
import { type Locator, type Page } from '@playwright/test';
import { answer, button, newToasts, shown } from '../screen';

/** Thrown when the app has sent the user to a page that shows whether a step was done. */
export class SentToLook extends Error {}
/** Thrown when the app has refused what the user has entered. */
export class Refused extends Error {}

const retry = /重试|重新|稍后|暂不可用/;
const refusal = /不正确$|错误$/;

/** Milliseconds in which the app must show something, even if a call fails. */
const answerTimeout = 14_000;

/**
 * Runs `act` until `aim` is on the screen. Meanwhile, it does what the app tells the user to do: "重新加载", "请重试", "查看…".
 * If the app shows nothing at all, the test fails.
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
      // A late answer may have closed the alert before the tap. This isn't an error.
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
 * For a step that must not be done twice. If the app sends the user to check the result, the step is only repeated if
 * it wasn't done.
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
