/*
 * Runs the app inside imitations of WeChat and DingTalk and checks how it sets up their scripts.
 * `open` answers the request for the client's script with a fake and goes to a page whose buttons
 * call the client's functions and whose list notes the results. The fakes put what the app passes
 * to them into `window.client`, where the tests read the configuration, compare its signature with
 * `signatureOf` and trigger callbacks. Other tests let the request for the signature fail or stay
 * unanswered.
 */
import { type Page } from '@playwright/test';
import { type Signature, signatureOf } from '../../local-server/rules/client-signature';
import { expect, test } from '../app';
import { openManagement } from '../company/management';
import { button } from '../screen';

interface ClientInPage {
  config: Signature & { timeStamp?: number; corpId?: string; jsApiList: string[] };
  shares: Record<string, { title: string; link: string; success(): void; cancel(): void }>;
}

declare global {
  interface Window {
    client: ClientInPage;
  }
}

/** A fake of WeChat's script, with the functions that the app uses. */
function wechatScript() {
  // This function reaches the page as source text, so it can only use the browser's globals and
  // its own variables, nothing from this module. `config` stays undefined until the app calls
  // `wx.config`.
  const client: ClientInPage = { config: undefined as never, shares: {} };
  // `remember('QQ')` returns the function that the app calls with its content, and stores that
  // content as `client.shares.QQ`. The outcome stays open until a test calls `success` or
  // `cancel`.
  const remember = (name: string) => (share: ClientInPage['shares'][string]) => (client.shares[name] = share);
  let done: () => void;
  Object.assign(window, {
    client,
    wx: {
      error: () => {},
      ready: (handler: () => void) => (done = handler),
      config(config: ClientInPage['config']) {
        client.config = config;
        // Calls the handler after the app's current code has finished. `done` is read right now,
        // though, so the app has to call `ready` before `config`.
        setTimeout(done);
      },
      // Choosing an image succeeds and uploading it fails. The id `local-1` passes through both
      // steps and ends up in the error text.
      chooseImage: ({ success }: { success(answer: object): void }) => success({ localIds: ['local-1'] }),
      uploadImage: ({ localId, fail }: { localId: string; fail(error: string): void }) => fail(`too large: ${localId}`),
      onMenuShareAppMessage: remember('App'),
      onMenuShareQQ: remember('QQ'),
      onMenuShareTimeline: remember('Timeline'),
      onMenuShareWeibo: remember('Weibo'),
      onMenuShareQZone: remember('QZone'),
    },
  });
}

/** A fake of DingTalk's script. It calls `ready` handlers immediately. */
function dingTalkScript() {
  Object.assign(window, {
    dd: {
      error: () => {},
      config: (config: ClientInPage['config']) => (window.client = { config, shares: {} }),
      ready: (handler: () => void) => setTimeout(handler),
    },
  });
}

async function open(page: Page, scriptHost: string, script: () => void) {
  // Must be set before `goto`. `${script}` inserts the source of the function, and the parentheses
  // after it run it in the page.
  await page.route(`https://${scriptHost}/**`, (route) =>
    route.fulfill({ contentType: 'text/javascript', body: `(${script})()` }),
  );
  // The query is part of the signed address, but the part from `#` on isn't: the signatures are
  // checked for the address that ends in `?from=menu`.
  await page.goto('./?from=menu#/workshop/PhonePage');
  const notes = page.getByRole('list', { name: '记录' }).getByRole('listitem');
  const press = (name: string) => button(page, name).click();
  return { notes, press };
}

test.describe('inside WeChat', () => {
  // WeChat's browser is recognizable by `MicroMessenger` in its user agent.
  test.use({ userAgent: 'Mozilla/5.0 (Linux; Android 14) Mobile MicroMessenger/8.0.49' });

  test("WeChat shares the page's content, after the server has signed the page's address", async ({
    page,
    server,
    control,
  }) => {
    const { notes, press } = await open(page, 'res.wx.qq.com', wechatScript);
    await press('微信接口');
    // The second press has to reuse the finished setup: two notes, but only one request for a
    // signature.
    await press('微信接口');
    await expect(notes).toHaveText(['就绪', '微信接口 true', '微信接口 true']);
    expect(await control.calls('wechat.getJSDKParams')).toHaveLength(1);
    const config = await page.evaluate(() => window.client.config);
    // Calculated with the random text and the time from the configuration itself, so neither needs
    // a fixed value.
    expect(config.signature).toBe(signatureOf(`${server.url}?from=menu`, config));

    await press('微信');
    await expect(notes).toHaveCount(4);
    await press('微信公开分享');
    await expect(notes.last()).toContainText('微信公开分享');
    const alerts: string[] = [];
    // Once there is a listener, Playwright no longer closes dialogs itself. Without `accept`, the
    // app's alert would block the page.
    page.on('dialog', (dialog) => (alerts.push(dialog.message()), dialog.accept()));
    const titles = await page.evaluate(() => {
      const { App, QQ, Timeline } = window.client.shares;
      // One share is cancelled and two succeed. Weibo and QZone get no callback, so three notes
      // are expected.
      App.cancel();
      QQ.success();
      Timeline.success();
      // The entries come in the order in which the app registered them, so the expected list
      // checks this order too.
      return Object.entries(window.client.shares).map(([name, { title }]) => `${name} ${title}`);
    });
    expect(titles).toEqual(['App 邀请', 'QQ 邀请', 'Timeline 邀请', 'Weibo 邀请', 'QZone 邀请']);
    await expect(notes.filter({ hasText: 'WechatShare' })).toHaveText([
      'WechatShare:canceled App',
      'WechatShare:successed QQ',
      'WechatShare:successed Timeline',
    ]);
    expect(alerts).toEqual(['qq success']);

    await press('微信图片');
    await expect(notes.last()).toHaveText('微信图片 失败 too large: local-1');
  });

  test('pages open even if the setup of WeChat gets no answer, and the setup is repeated', async ({
    page,
    signIn,
    control,
  }) => {
    await page.clock.install();
    await control.rules([{ match: 'wechat.getJSDKParams', drop: true }]);
    await signIn('13800000001');
    const { notes, press } = await open(page, 'res.wx.qq.com', wechatScript);
    await press('微信接口');
    // The clock may only advance after the request has been sent, or there would be no pending
    // request to time out.
    await expect.poll(() => control.calls('wechat.getJSDKParams')).not.toHaveLength(0);
    await page.clock.runFor(20_000);
    await expect(notes).toHaveText(['就绪', '微信接口 false']);
    await control.rules([]);
    await press('微信接口');
    await expect(notes.last()).toHaveText('微信接口 true');

    await control.rules([{ match: 'wechat.getJSDKParams', drop: true }]);
    await page.goto('./');
    await openManagement(page, ['员工管理', '添加员工', '分享员工链接']);
    await expect(button(page, '生成链接')).toBeVisible();
  });

  test('a failed setup of WeChat shows no message', async ({ page, control }) => {
    await control.rules([{ match: 'wechat.getJSDKParams', error: { code: -500, msg: '系统错误' } }]);
    const { notes, press } = await open(page, 'res.wx.qq.com', wechatScript);
    await press('微信接口');
    await expect(notes).toHaveText(['就绪', '微信接口 false']);
  });
});

test('inside DingTalk, the setup contains the company for which the page was opened', async ({ page, server }) => {
  // Runs before the page's own scripts, so the company's id is available when the app starts.
  await page.addInitScript(() => Object.assign(window, { ddtalk: { getCorpid: () => 'ding123' } }));
  const { notes, press } = await open(page, 'g.alicdn.com', dingTalkScript);
  await press('钉钉接口');
  await expect(notes).toHaveText(['就绪', '钉钉接口 true']);
  const config = await page.evaluate(() => window.client.config);
  expect(config).toMatchObject({ corpId: 'ding123', jsApiList: expect.arrayContaining(['biz.util.scan']) });
  // DingTalk's configuration spells this field `timeStamp`, whereas `signatureOf` takes
  // `timestamp`.
  const stamp = { nonceStr: config.nonceStr, timestamp: config.timeStamp! };
  expect(config.signature).toBe(signatureOf(`${server.url}?from=menu`, stamp));
});
