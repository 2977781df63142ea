import { type Locator, type Page } from '@playwright/test';
import { type SignIn, expect, test } from '../app';
import { applicant, approver, openMine, openRequest, requests } from '../approval/screen';
import { manage } from '../company/management';
import { findCard, flights, openList, openOrder } from '../flight-orders/orders';
import { back, button, heading, leaveBy, row, toast } from '../screen';
import { openOrders, samples } from '../train/screen';

test.use({ contextOptions: { reducedMotion: 'no-preference' } });

interface Scene {
  name: string;
  /** Returns the control that the test taps first. */
  begin(page: Page, signIn: SignIn): Promise<Locator>;
  /** Name of the button that appears at the tapped position. `outcome` appears when a tap on the button works. */
  next: string;
  outcome(page: Page): Locator;
  /** An accidental tap on the button `next` does no harm, so it may work. */
  isHarmless?: boolean;
}

/** Moves the page's buttons to where an open action sheet has its options, so that a second tap would hit an option. */
const raiseActions = (page: Page) => page.addStyleTag({ content: '.cf-actions { margin-bottom: 90px }' });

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
    name: 'the page for a ticket refund opens',
    async begin(page, signIn) {
      await openOrders(page, signIn);
      await leaveBy(page.getByText(samples.issued));
      return button(page, '退票');
    },
    next: '确认退票',
    outcome: (page) => heading(page, '火车退票申请已提交'),
  },
  {
    name: 'an action sheet closes',
    async begin(page, signIn) {
      await openOrder(page, signIn, flights.issued);
      await leaveBy(button(page, '退票'));
      await button(page, /^退票原因/).click();
      return button(page, '取消');
    },
    next: '确认退票',
    outcome: (page) => toast(page, '请选择退票原因'),
  },
  {
    name: 'a dialog opens',
    async begin(page, signIn) {
      await openList(page, signIn);
      const newPrice = button(await findCard(page, flights.newPrice), '价格变动');
      await newPrice.evaluate((element) => {
        element.style.scrollMarginBottom = '308px';
        element.scrollIntoView({ block: 'end' });
      });
      return newPrice;
    },
    next: '确认出票',
    outcome: (page) => page.getByText('出票中').last(),
  },
  {
    name: 'an alert opens',
    async begin(page, signIn) {
      await manage(page, signIn, ['发票抬头']);
      await leaveBy(page.getByRole('button', { name: '税号' }).first());
      return button(page, '删除');
    },
    next: '确定',
    outcome: (page) => row(page, '发票抬头'),
  },
  {
    name: 'an action sheet with reasons opens',
    async begin(page, signIn) {
      await openRequest(page, signIn, approver, requests.waiting);
      await raiseActions(page);
      return button(page, '驳回');
    },
    next: '计划临时取消',
    outcome: (page) => page.getByRole('alertdialog', { name: '审批驳回' }),
  },
  {
    name: 'an action sheet opens',
    async begin(page, signIn) {
      await openRequest(page, signIn, approver, requests.waiting);
      await raiseActions(page);
      return button(page, '同意');
    },
    next: '直接同意',
    outcome: (page) => page.getByRole('alertdialog', { name: '审批通过' }),
  },
  {
    name: 'a form closes above an icon',
    async begin(page, signIn) {
      await manage(page, signIn, ['协议酒店']);
      await row(page, '天津').click();
      await page.getByLabel('协议价格').fill('400');
      return button(page, '保存');
    },
    // The button only has an icon.
    next: '',
    outcome: (page) => button(page, '保存'),
    isHarmless: true,
  },
];

/**
 * Functions that tap and look at positions on the page. Animations run slowly, because a busy machine could miss the
 * right moment.
 */
async function slowFinger(page: Page, playbackRate = 0.4) {
  const devtools = await page.context().newCDPSession(page);
  await devtools.send('Animation.enable');
  await devtools.send('Animation.setPlaybackRate', { playbackRate });
  return page.evaluateHandle(() => {
    type Spot = readonly [x: number, y: number];
    const at = (spot: Spot) => document.elementFromPoint(...spot)!;
    return {
      tap([clientX, clientY]: Spot, ago = 0) {
        const finger = { clientX, clientY, detail: 1, pointerType: 'touch' };
        const event = new PointerEvent('click', { ...finger, bubbles: true, cancelable: true, composed: true });
        Object.defineProperty(event, 'timeStamp', { value: performance.now() - ago });
        return at([clientX, clientY]).dispatchEvent(event);
      },
      at,
      nameAt: (spot: Spot) => at(spot).closest<HTMLElement>('button, ion-button')?.innerText.trim(),
      async until(isTime: () => boolean) {
        while (!isTime()) await new Promise(requestAnimationFrame);
      },
      now: () => Number(document.timeline.currentTime),
    };
  });
}

for (const { name, begin, next, outcome, isHarmless } of scenes) {
  test(`a second tap by accident does nothing while ${name}, and a later tap works`, async ({ page, signIn }) => {
    const first = await begin(page, signIn);
    await first.click({ trial: true });
    const { x, y, width, height } = (await first.boundingBox())!;
    const finger = await slowFinger(page);
    const counts = await finger.evaluate(
      async ({ tap, nameAt, until, now }, [x, y, next]) => {
        const spot = [x, y] as const;
        tap(spot, 3000);
        // While a sheet closes, taps already go through to the page.
        const isLeaving = () => document.querySelector('ion-app > [style*="pointer-events: none"]');
        await until(() => nameAt(spot) === next && !isLeaving());
        const came = now();
        const tapAfter = async (time: number) => {
          await until(() => now() >= came + time);
          return tap(spot);
        };
        return (await tapAfter(600)) || ['too early', await tapAfter(1500)];
      },
      [x + 0.6 * width, y + 0.7 * height, next] as const,
    );
    expect(counts).toEqual(isHarmless || ['too early', true]);
    await expect(outcome(page)).toBeVisible();
  });
}

async function spotOf(control: Locator) {
  const { x, y, width, height } = (await control.boundingBox())!;
  return [x + width / 2, y + height / 2] as const;
}

interface EarlyTap {
  when: string;
  /** Returns two positions. After a tap on the first, 同意 appears at the second, but can't be tapped for a moment. */
  begin(page: Page, signIn: SignIn): Promise<(readonly [x: number, y: number])[]>;
  /** The longest time in ms until 同意 can be tapped. */
  limit?: number;
}

const earlyTaps: EarlyTap[] = [
  {
    when: 'its page was still opening',
    async begin(page, signIn) {
      await openMine(page, signIn, approver, '出差请示');
      const request = page.locator('trip-approve').first();
      await leaveBy(request);
      const agree = await spotOf(button(page, '同意'));
      await back(page);
      return [await spotOf(request), agree];
    },
    // Users who know the app tap some 400 ms after the page has appeared, so 同意 must work early.
    limit: 500,
  },
  {
    when: 'an action sheet was still closing',
    async begin(page, signIn) {
      await openRequest(page, signIn, approver, requests.waiting);
      const agree = await spotOf(button(page, '同意'));
      await button(page, '同意').click();
      await button(page, '直接同意').click({ trial: true });
      return [[agree[0], 100], agree];
    },
  },
];

for (const { when, begin, limit = Infinity } of earlyTaps) {
  test(`if a tap on a button came too early because ${when}, the next tap works`, async ({ page, signIn }) => {
    const spots = await begin(page, signIn);
    const finger = await slowFinger(page, 0.2);
    const { counts, wait } = await finger.evaluate(async ({ tap, at, nameAt, until, now }, [first, agree]) => {
      tap(first!);
      await until(() => at(agree!).matches('ion-router-outlet, .cf-actions'));
      const start = now();
      tap(agree!);
      await until(() => nameAt(agree!) === '同意');
      return { wait: now() - start, counts: tap(agree!) };
    }, spots);
    expect(counts).toBe(true);
    expect(wait).toBeLessThan(limit);
    await expect(button(page, '直接同意')).toBeVisible();
  });
}
