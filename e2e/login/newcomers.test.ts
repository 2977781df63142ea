/*
 * Tests how people without a working account get one: by registering a company on the phone or
 * from the website, by accepting an invitation, or by activating an e-mail address. The tests fill
 * in the forms, check the refusals and the data sent to the server, and mostly end with a real
 * login, which proves that the account exists. Rules that drop, hold or fake answers must be set
 * before the tap that sends the request. When a test opens a link again, it first visits
 * `config.json`, since a change after the `#` alone would not restart the app.
 */
import { type Page } from '@playwright/test';
import { hemu, people, yunling } from '../../local-server/samples/people';
import { expect, test } from '../app';
import { lookOver } from '../look-over';
import { answer, back, button, doubleTap, expectToast, leaveBy, tab } from '../screen';
import { login } from './screen';

const founder = '13700000001';
const owner = '13800000001';

/**
 * Skips hidden fields, because a page further back can remain in the document with the same
 * placeholder, and Playwright refuses to act on two matches.
 */
const field = (page: Page, placeholder: string) => page.getByPlaceholder(placeholder).filter({ visible: true });
/**
 * Once a code is on its way, the button shows the seconds left, such as 59s, instead of its usual
 * label.
 */
const countdown = (page: Page) => page.getByRole('button', { name: /^\d+s$/ });

/** After the login, the address must no longer contain an invitation link, because a reload would open it again. */
async function expectLoginOf(page: Page, userName: string, password: string) {
  await login(page, userName, password);
  await expect(tab(page, '首页')).toBeVisible();
  // An address that still ended in a route such as `#/login/invited-staff-one/1/2/3` would not
  // match.
  await expect(page).toHaveURL(/\/$/);
}

test('the placeholders of all fields fit on narrow phones, and with text of double size', async ({ page }) => {
  await page.goto('./#/login/company-register');
  await expect(page.getByPlaceholder('请输入您从渠道获得的优惠码')).toBeVisible();
  // This function runs in the browser, so it can use its argument and the globals there, but no
  // variables of the test.
  const cutHints = (textSize: string) => {
    document.documentElement.style.fontSize = textSize;
    // The DOM offers no width for the text of a placeholder, so a canvas measures it in the same
    // font.
    const pen = document.createElement('canvas').getContext('2d')!;
    const fields = [...document.querySelectorAll<HTMLInputElement>('input[placeholder]')];
    const isCut = (field: HTMLInputElement) => {
      const { fontSize, fontFamily } = getComputedStyle(field, '::placeholder');
      pen.font = `${fontSize} ${fontFamily}`;
      // A hint of 210.5 px in a field of 210 px counts as cut, one of 210 px does not.
      return field.clientWidth < pen.measureText(field.placeholder).width;
    };
    return fields.filter(isCut).map(({ placeholder }) => placeholder);
  };
  // Every round sets the text size itself, so the 200% of the first does not carry over to the
  // narrower screens.
  for (const [width, textSize] of [
    [390, '200%'],
    [360, '100%'],
    [320, '100%'],
  ] as const) {
    await page.setViewportSize({ width, height: 740 });
    // A failure lists the placeholders that are cut, and names the width and text size.
    expect(await page.evaluate(cutHints, textSize), `${width} px, ${textSize}`).toEqual([]);
  }
});

test('a founder registers a company on the phone, and logs in', async ({ page, control }) => {
  await page.goto('./#/login/company-register');
  // Locators search anew at each use, so these three can be defined before the fields are filled.
  const mobile = field(page, '请输入11位手机号');
  const password = field(page, '请输入6-20位字母或数字');
  const referrer = field(page, '请输入推荐人手机号码');

  await button(page, '完成').click();
  await expectToast(page, '手机号不能为空');
  // This form reports one fault at a time, unlike the one from the website, which shows all
  // together.
  await expect(page.getByText('密码不能为空')).toBeHidden();

  await mobile.fill(owner);
  await button(page, '获取验证码').click();
  await expectToast(page, '手机号已注册');
  // A number that is already registered must be refused before an SMS is sent.
  expect(await control.calls('checkcode.getMsgCheckCode')).toEqual([]);
  await mobile.fill(` ${founder} `);
  await button(page, '获取验证码').click();
  await expect(countdown(page)).toBeVisible();

  await field(page, '请输入验证码').fill('123456');
  // The space in the middle makes this password invalid. Spaces at the ends are accepted further
  // down, and are missing from the data sent.
  await password.fill(' found 123 ');
  await field(page, '请输入企业名称').fill(' 宁波远帆贸易有限公司 ');
  await field(page, '请输入您的姓名').fill('江远');
  // The password is wrong at this point too, but the referrer is reported first. The referrer may
  // be left empty, and is then sent as null.
  await referrer.fill('12345');
  await button(page, '完成').click();
  await expectToast(page, '推荐人手机号格式不正确');
  await referrer.fill('');
  await button(page, '完成').click();
  await expectToast(page, '密码格式应为6-20位字母或数字');
  await password.fill(' found123 ');
  await button(page, '完成').click();

  await expect(page.getByText('您的信息已经提交，我们将尽快与您联系')).toBeVisible();
  // Index 0 is the first call of all, so the attempts refused above must not have reached the
  // server. The ticket differs between runs, so any text that is not empty will do.
  expect((await control.calls('auth.registerCompany'))[0].arguments).toEqual([
    {
      mobile: founder,
      msgCode: '123456',
      pwd: 'found123',
      name: '宁波远帆贸易有限公司',
      userName: '江远',
      referrerMobile: null,
      promoCode: '',
      msgTicket: expect.stringMatching(/./),
    },
  ]);
  await button(page, '确认').click();
  await expectLoginOf(page, founder, 'found123');
});

test('a lost connection closes no registration page, and deletes no input', async ({ page, control }) => {
  await page.clock.install();
  await page.goto('./');
  for (const [link, hint] of [
    ['企业注册', '请输入企业名称'],
    ['忘记密码', '请输入11位手机号'],
  ] as const) {
    await leaveBy(page.getByText(link).filter({ visible: true }));
    // The company name also goes into the field for the mobile number. Its format does not matter
    // here, only that the text survives.
    await field(page, hint).fill('宁波远帆');
    // The second break shows that the app also recovers from a connection it has already restored
    // once.
    for (let breaks = 0; breaks < 2; breaks++) {
      // A frame may arrive as text or as a buffer, so it is converted before the search.
      const saysLogin = ({ payload }: { payload: string | Buffer }) => String(payload).includes('login');
      // Listens for the new socket before the old one is cut, because a quick reconnection would
      // otherwise be missed. The socket counts as ready when a frame that mentions the login
      // arrives.
      const connected = page
        .waitForEvent('websocket')
        .then((socket) => socket.waitForEvent('framereceived', saysLogin));
      await control.disconnect();
      // Lets the timers of the app run, so that it reconnects without 3 s of real waiting.
      await page.clock.runFor(3000);
      await connected;
    }
    await expect(field(page, hint)).toHaveValue('宁波远帆');
    await back(page);
  }
  await login(page, owner);
  await expect(tab(page, '首页')).toBeVisible();
});

test.describe('the registration from the website', () => {
  test.use({ viewport: { width: 1280, height: 800 } });

  test('creates an account with which the founder can log in', async ({ page, control }) => {
    // The number at the end of the address has to fill its field, because the test never types it.
    await page.goto(`./#/login/free-company-register/${founder}`);
    // Two quick taps must send one SMS, not two.
    await doubleTap(button(page, '获取验证码'));
    await expect(countdown(page)).toBeVisible();
    expect(await control.calls('checkcode.getMsgCheckCode')).toHaveLength(1);

    // The line break is kept on purpose: the data sent must contain it unchanged.
    await field(page, '请输入企业名称').fill('宁波远帆贸易\n有限公司');
    await field(page, '请填写您的姓名').fill('江远');
    await field(page, '请输入验证码').fill('000000');
    await field(page, '请输入6-20位字母或数字').fill('found123');
    await button(page, '提交').click();
    await expectToast(page, '验证码错误');
    // After a refusal, no cover may remain over the form, or the user could not correct the code.
    await expect(page.locator('.page-cover')).toHaveCount(0);
    await lookOver(page);
    await field(page, '请输入验证码').fill('123456');
    await button(page, '提交').click();
    await button(page, '返回官网首页').click();

    // The wrong code was refused by the server and not by the form, so the call at index 0 belongs
    // to that attempt, and index 1 is the successful one.
    const [sent] = (await control.calls('auth.registerCompany'))[1].arguments!;
    // An empty referrer is sent as an empty string here, but as null by the form for phones.
    expect(sent).toMatchObject({ name: '宁波远帆贸易\n有限公司', source: 1, referrerMobile: '' });
    expect(sent).not.toHaveProperty('promoCode');
    await expectLoginOf(page, founder, 'found123');
  });

  test('has a welcome page', async ({ page }) => {
    await page.goto('./#/login/free-company-welcome');
    await expect(page.locator('web-panel')).toBeVisible();
    await lookOver(page);
  });

  test('shows all errors beside the fields for three seconds', async ({ page }) => {
    await page.clock.install();
    await page.goto('./#/login/free-company-register');
    const faults = page.getByRole('alert');
    await expect(button(page, '提交')).toBeVisible();
    // The messages disappear after 3 s. The clock stops, because a slow machine may take longer to check them.
    await page.clock.pauseAt((await page.evaluate(() => Date.now())) + 60_000);
    await button(page, '提交').click();
    // An array demands these alerts in this order, and no others.
    await expect(faults).toHaveText(['请填写企业名称', '请填写您的姓名', '密码不能为空']);
    // The clock stands still, so exactly 3 s pass for the app, however long the check above took.
    await page.clock.fastForward(3000);
    await expect(faults).toHaveCount(0);

    // A name of nothing but white space counts as missing.
    await field(page, '请输入企业名称').fill(' \n');
    await field(page, '请填写您的姓名').fill('江远');
    // The added zero makes twelve digits, one too many. The spaces around them are not the fault,
    // since the other form accepts them.
    await field(page, '请输入11位手机号').fill(` ${founder}0`);
    await field(page, '请输入6-20位字母或数字').fill('found 123');
    await button(page, '提交').click();
    await expect(faults).toHaveText(['请填写企业名称', '手机号格式不正确', '密码格式应为6-20位字母或数字']);
  });
});

test.describe('an invitation', () => {
  /** Accepts an invitation, and confirms a mobile number with an SMS code. */
  async function accept(page: Page, invitation: string, mobile: string) {
    await page.goto(invitation);
    await expect(button(page, '接受邀请，立即注册')).toBeEnabled();
    await lookOver(page);
    await leaveBy(button(page, '接受邀请，立即注册'));
    await lookOver(page);
    // Expects the page after the invitation, which `leaveBy` has opened. The callers continue on
    // the page after the SMS code.
    await field(page, '请输入11位手机号').fill(mobile);
    await button(page, '获取验证码').click();
    await expect(countdown(page)).toBeVisible();
    await field(page, '请输入验证码').fill('123456');
    await leaveBy(button(page, '下一步'));
    await lookOver(page);
  }

  test('lets a new person join and sign in', async ({ page, server }) => {
    await accept(page, server.invitationFrom(owner), '13700000002');
    // After going back, the user can continue with the same SMS code, although the server accepts each code only once.
    await back(page);
    await leaveBy(button(page, '下一步'));
    await expect(page.getByText('您是新用户，请填写基本信息后加入企业')).toBeVisible();
    // The password is invalid from the start, but the form reports the missing sex first, then the
    // name, and the password last. Each fault is corrected before the next tap.
    await field(page, '请输入6-20位密码').fill('join 123');
    // This name of six characters is refused, the one of three below is accepted.
    await field(page, '请输入真实姓名').fill('欧阳陆小路路');
    await button(page, '完成').click();
    await expectToast(page, '性别不能为空');
    await page.getByRole('radio', { name: '女' }).click();
    await button(page, '完成').click();
    await expectToast(page, '姓名格式不符合要求，请重新输入');
    await field(page, '请输入真实姓名').fill('陆小路');
    await button(page, '完成').click();
    await expectToast(page, '密码格式应为6-20位字母或数字');
    await field(page, '请输入6-20位密码').fill('join123');
    await button(page, '完成').click();
    await expectToast(page, '注册成功');
    await expectLoginOf(page, '13700000002', 'join123');
  });

  test('can be opened again if the request to join got no answer, and the login fails', async ({
    page,
    server,
    control,
  }) => {
    await page.clock.install();
    const join = async () => {
      // `join` runs twice, and the second run must start the app anew, as a link opened from a
      // message does.
      await page.goto('./config.json');
      await accept(page, server.invitationFrom(owner), '13700000002');
      await field(page, '请输入6-20位密码').fill('join123');
      await field(page, '请输入真实姓名').fill('陆小路');
      await page.getByRole('radio', { name: '女' }).click();
      await button(page, '完成').click();
    };
    // The request is lost before the server handles it, so no account exists. That is why the
    // login below fails and the second attempt to join succeeds.
    await control.rules([{ match: 'auth.invitedNewStaffRegister', drop: true, times: 1 }]);
    await join();
    // The clock may move only after the request was sent, or the time limit would not have started
    // yet.
    await expect.poll(() => control.calls('auth.invitedNewStaffRegister')).toHaveLength(1);
    await page.clock.runFor(20_000);
    await expect(page.getByRole('alertdialog')).toContainText('请先登录。如果登录不了，请重新打开邀请链接。');
    await answer(page, '查看登录页');
    await login(page, '13700000002', 'join123');
    await expectToast(page, '账号或密码不正确');
    await join();
    await expectToast(page, '注册成功');
    await expectLoginOf(page, '13700000002', 'join123');
  });

  test('lets somebody from another company join with their existing account', async ({ page, server, control }) => {
    const { mobile } = people.find(({ name }) => name === '俞可')!;
    await accept(page, server.invitationFrom(owner), mobile);
    await expect(page.getByText('您已经是澄帆的用户，点击完成直接加入企业')).toBeVisible();
    await expect(page.getByText('俞可')).toBeVisible();
    await button(page, '完成').click();
    await expectToast(page, '注册成功');
    const [sent] = (await control.calls('auth.joinAnCompany'))[0].arguments!;
    // The test typed neither name nor sex, so both must come from the existing account.
    expect(sent).toMatchObject({ mobile, name: '俞可', sex: '女' });
    // The old password must still be valid, because joining creates no second account.
    await expectLoginOf(page, mobile, 'abc123');
    // Opens the choice of companies, which must now offer the new one beside the old.
    await button(page, hemu).click();
    await expect(button(page, yunling)).toBeVisible();
  });

  test('lets the user request a lost SMS code again, and shows which step has failed', async ({
    page,
    server,
    control,
  }) => {
    await page.clock.install();
    await page.goto(server.invitationFrom(owner));
    await leaveBy(button(page, '接受邀请，立即注册'));
    await field(page, '请输入11位手机号').fill('13700000002');
    await control.rules([{ match: 'checkcode.getMsgCheckCode', drop: true, times: 1 }]);
    await button(page, '获取验证码').click();
    // The button stays busy while the request has no answer, which tells the user that the tap has
    // worked.
    await expect(button(page, '获取验证码')).toHaveAttribute('aria-busy', 'true');
    await expect.poll(() => control.calls('checkcode.getMsgCheckCode')).toHaveLength(1);
    await page.clock.fastForward(20_000);
    await expectToast(page, '连接超时，请重试');
    // The rule was meant for one call, so this request is answered.
    await button(page, '获取验证码').click();
    await expect(countdown(page)).toBeVisible();

    await field(page, '请输入验证码').fill('000000');
    await button(page, '下一步').click();
    await expectToast(page, '验证码错误');

    // The server accepts the SMS code, but its answer is lost.
    await control.rules([{ match: 'auth.inviteStaffone', drop: 'answer', times: 1 }]);
    await field(page, '请输入验证码').fill('123456');
    await button(page, '下一步').click();
    // The wrong code above made the first call, so the one whose answer is lost is the second.
    await expect.poll(() => control.calls('auth.inviteStaffone')).toHaveLength(2);
    await page.clock.fastForward(20_000);
    await expectToast(page, '连接超时，请重试');
    // The server has already used up the first code, so a new one is needed although the user saw
    // only a timeout.
    await button(page, '获取验证码').click();
    await expect(countdown(page)).toBeVisible();
    // Holding the answer leaves time to see that the button is busy.
    await control.rules([{ match: 'auth.inviteStaffone', hold: true }]);
    await field(page, '请输入验证码').fill('123456');
    // The Enter key must submit the form just like the button.
    await field(page, '请输入验证码').press('Enter');
    await expect(button(page, '下一步')).toHaveAttribute('aria-busy', 'true');
    await control.release();
    await expect(page.getByText('您是新用户，请填写基本信息后加入企业')).toBeVisible();
  });

  test('shows an error page if it is invalid or has expired', async ({ page, server, control }) => {
    const end = page.getByText('邀请链接已失效！');
    // No invitation belongs to these made-up values, so the server itself refuses them without any
    // rule.
    await page.goto('./#/login/invited-staff-one/1/2/3');
    await expectToast(page, '激活链接已经失效');
    await expect(end).toBeVisible();
    await lookOver(page);
    await expect(button(page, '返回')).toHaveCount(0);

    const other = { company: { id: 'another' }, inviter: {} };
    // The three cases are no answer to the question, an invitation from another company, and an
    // error whose text is shown as it came from the server.
    for (const [answer, told] of [
      [{ reply: null }, '激活链接已经失效'],
      [{ reply: other }, '无效链接'],
      [{ error: { code: -1, msg: '系统维护中' } }, '系统维护中'],
    ] as const) {
      await control.rules([{ match: 'auth.checkInvitedLink', ...answer }]);
      // The invitation link is the same in each round, so without this step the page would not be
      // loaded again to meet the new rule.
      await page.goto('./config.json');
      await page.goto(server.invitationFrom(owner));
      await button(page, '接受邀请，立即注册').click();
      await expectToast(page, told);
      await expect(end).toBeVisible();
    }
  });

  test('can be checked again if the servers could not check it', async ({ page, server, control }) => {
    await page.clock.install();
    // The rules for the POST request are used up from top to bottom, two calls each, so the
    // seventh gets a real answer. The last rule has no limit: `auth.checkInvitedLink` keeps
    // failing, and the page must recover nevertheless.
    await control.rules([
      { match: 'POST /CheckLink/checkInvitedLink', drop: true, times: 2 },
      { match: 'POST /CheckLink/checkInvitedLink', status: 503, times: 2 },
      { match: 'POST /CheckLink/checkInvitedLink', error: { code: -500, msg: '系统繁忙' }, times: 2 },
      { match: 'auth.checkInvitedLink', error: { code: -500, msg: '系统错误' } },
    ]);
    await page.goto(server.invitationFrom(owner));
    // Waits for a request that is under way, so that the jump of 20 s makes it time out.
    await expect.poll(() => control.calls('POST /CheckLink/checkInvitedLink')).not.toHaveLength(0);
    await page.clock.fastForward(20_000);
    // Each failure must show a message and offer another try. The text for status 503 is left
    // open, while both faked errors begin with 系统.
    for (const answer of ['连接超时，请重试', /./, /^系统/]) {
      await expectToast(page, answer);
      await button(page, '加载失败，点击重试').click();
    }
    await leaveBy(button(page, '接受邀请，立即注册'));
    await expect(page.getByPlaceholder('验证码')).toBeVisible();
    // A failed check is no proof that the link is invalid, so the page for expired links must not
    // appear.
    await expect(page.getByText('邀请链接已失效！')).toHaveCount(0);
  });

  test('asks its own sender to share it', async ({ page, server, signIn }) => {
    await signIn(owner);
    await page.goto(server.invitationFrom(owner));
    await expect(page.getByText('请使用浏览器分享功能\n将页面分享给好友')).toBeVisible();
  });
});

test.describe('an activation link', () => {
  const email = 'he.xinyue@yunling.example';

  /** Requests an activation link on the login page, and opens the link. */
  async function openMail(page: Page, link: () => string | undefined) {
    await page.goto('./');
    await login(page, email);
    await button(page, '获取激活邮件').click();
    await expect(page.getByText('邮件发送成功')).toBeVisible();
    await page.goto('./config.json');
    await page.goto(`./${link()}`);
  }

  test('lets people sign in with their e-mail address', async ({ page, server, control }) => {
    // The empty reply makes the first activation fail. The retry gets the real answer, because the
    // rule is used up.
    await control.rules([{ match: 'auth.activeByEmail', times: 1, reply: null }]);
    await openMail(page, () => server.mailedLink(email));
    await expect(page.getByText('邮箱激活失败！')).toBeVisible();
    await lookOver(page);
    await button(page, '重试').click();
    await expect(page.getByText('邮箱激活成功！')).toBeVisible();
    await lookOver(page);
    await button(page, '返回登录').click();
    await expect(page).toHaveURL(/\/$/);
    await expectLoginOf(page, email, 'abc123');
  });

  test('is replaced when it has expired', async ({ page, server, control }) => {
    // Both errors have the code -27, but only the first means that the link has expired. The page
    // has to tell them apart by the text.
    await control.rules([
      { match: 'auth.activeByEmail', times: 1, error: { code: -27, msg: '激活链接已经失效' } },
      { match: 'auth.activeByEmail', times: 1, error: { code: -27, msg: '请稍后再试' } },
    ]);
    await openMail(page, () => server.mailedLink(email));
    await expect(page.getByText('您的链接已失效，请重新获取')).toBeVisible();
    await lookOver(page);
    await button(page, '重新获取').click();
    await expectToast(page, '发送成功');
    await button(page, '返回').click();
    await expect(button(page, '去登录')).toBeVisible();

    await page.goto('./config.json');
    // Asks for the link again, because the tap on 重新获取 has sent a new mail.
    await page.goto(`./${server.mailedLink(email)}`);
    await expectToast(page, '请稍后再试');
    // The second error must not pass for a success, and must still leave a way to the login page.
    await expect(page.getByText('邮箱激活成功！')).toBeHidden();
    await button(page, '手机登录').click();
    await expect(field(page, '请输入手机号或邮箱')).toBeVisible();
  });
});
