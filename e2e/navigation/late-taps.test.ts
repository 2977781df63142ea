import { type Locator, type Page } from '@playwright/test';
import { type SignIn, expect, test } from '../app';
import { applicant, openRequest, requests } from '../approval/screen';
import { flights, openOrder } from '../flight-orders/orders';
import { button, leaveBy, toast } from '../screen';

interface Scene {
  name: string;
  /** Gives what is tapped first. */
  begin(page: Page, signIn: SignIn): Promise<Locator>;
  /** The button that stands there by the second tap, and what comes of it. */
  next: string;
  outcome(page: Page): Locator;
}

const scenes: Scene[] = [
  {
    name: 'a page opens',
    async begin(page, signIn) {
      await openRequest(page, signIn, applicant, requests.rejected);
      return button(page, '修改申请单');
    },
    next: '提交审批',
    outcome: (page) => page.getByRole('heading', { name: '提交成功' }),
  },
  {
    name: 'a sheet goes',
    async begin(page, signIn) {
      await openOrder(page, signIn, flights.issued);
      await leaveBy(button(page, '退票'));
      await button(page, /^退票原因/).click();
      return button(page, '取消');
    },
    next: '确认退票',
    outcome: (page) => toast(page, '请选择退票原因'),
  },
];

for (const { name, begin, next, outcome } of scenes) {
  test(`a tap too many decides nothing, however late ${name}, and who goes on tapping gets through`, async ({
    page,
    signIn,
  }) => {
    const first = await begin(page, signIn);
    await first.click({ trial: true });
    const { x, y, width, height } = (await first.boundingBox())!;
    const spot = [x + width / 2, y + height / 2] as const;
    // Within the page, as a busy machine would be too late for the moment at which the button comes.
    const counts = await page.evaluate(
      async ([clientX, clientY, next]) => {
        const there = () => document.elementFromPoint(clientX, clientY)!;
        const tap = (ago: number) => {
          const finger = { clientX, clientY, detail: 1, pointerType: 'touch' };
          const event = new PointerEvent('click', { ...finger, bubbles: true, cancelable: true, composed: true });
          Object.defineProperty(event, 'timeStamp', { value: performance.now() - ago });
          return there().dispatchEvent(event);
        };
        tap(3000);
        while (there().closest('button')?.innerText !== next) await new Promise(requestAnimationFrame);
        return tap(0);
      },
      [...spot, next] as const,
    );
    expect(counts).toBe(false);
    await expect(async () => {
      await page.touchscreen.tap(...spot);
      await expect(outcome(page)).toBeVisible({ timeout: 500 });
    }).toPass();
  });
}
