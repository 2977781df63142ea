/*
 * Generates one test per entry of a table of taps and checks what the user is told when the server
 * refuses the tap's request and when no answer comes back. An entry names the request, prepares
 * the page with `open` and sends the request with `tap`. The loop at the end runs `open` once and
 * then repeats the same tap on the same page, first against injected errors and finally against a
 * lost connection. The form therefore has to survive each error, and `open` must not send the
 * request itself, because the loop counts the calls.
 */
import { type Locator, type Page } from '@playwright/test';
import { type Control, type SignIn, expect, test } from '../app';
import { applicant, approver, openRequest, requests } from '../approval/screen';
import { CarPages, carService } from '../car/car-pages';
import { openGoods } from '../coins/mall';
import { manage } from '../company/management';
import { card, openExpenses, openInvoices } from '../expenses/invoice-page';
import { confirmed, openOrders, tapOrder } from '../hotel/hotels';
import { openSolutions, adoptButton, cardsOf } from '../recommendation/screen';
import { login } from '../login/screen';
import { takePhoto } from '../photo';
import { answer, button, leaveBy, newToasts, openTab } from '../screen';
import { openTrip, reply, trips } from '../trip-detail/screen';
import { openLine } from '../workshop/line';

/** A tap that changes something on the server with the request `call`. */
interface FailingTap {
  /**
   * Either the name of a remote method, such as `staff.createFeedback`, or an HTTP method and a
   * path with one space between them, such as `POST /api/v1/mall/order/create`. The space matters:
   * the test splits there, and the form decides which faults are tried and how the connection is
   * lost.
   */
  call: string;
  /**
   * Has to stop right before the tap, with all input filled in.
   */
  open(page: Page, signIn: SignIn, control: Control): Promise<unknown>;
  /**
   * Runs twice for a remote method and three times for a path, so it must work again after an
   * error message. Questions that appear on the way belong to the tap and are answered anew each
   * time.
   */
  tap(page: Page): Promise<void>;
  /** The expected toast if the server's error has no text. */
  words?: string;
  /** The page to which the app sends the user if the outcome is unknown. Undefined if the user can just tap again. */
  seenAt?: string;
}

/**
 * The default for `words`. It is compared with the whole text of a toast, so even a different
 * comma would fail.
 */
const usual = '系统错误,请稍后重试';
/**
 * For controls that ask a question first: clicks `control`, then answers with `choice`, for
 * example '直接同意' for an approval.
 */
const confirm = async (page: Page, control: Locator, choice = '确定') => {
  await control.click();
  await answer(page, choice);
};

/**
 * The keys become the beginning of the test names, so each has to read as a clause before the
 * colon.
 */
const taps: Record<string, FailingTap> = {
  'a company registers': {
    call: 'auth.registerCompany',
    open: async (page) => {
      await page.goto('./');
      await leaveBy(button(page, '企业注册'));
      await page.getByPlaceholder('请输入11位手机号').fill('13700000001');
      await button(page, '获取验证码').click();
      // The label turns into a number of seconds, such as `59s`. Waiting for it makes sure that
      // the app has reacted to the click before the form is filled in further.
      await expect(button(page, /^\d+s$/)).toBeVisible();
      await page.getByPlaceholder('请输入验证码').fill('123456');
      await page.getByPlaceholder('请输入6-20位字母或数字').fill('first123');
      await page.getByPlaceholder('请输入企业名称').fill('宁波远帆贸易有限公司');
      await page.getByPlaceholder('请输入您的姓名').fill('江远');
    },
    tap: (page) => button(page, '完成').click(),
    seenAt: '登录页',
  },
  'a forgotten password is replaced': {
    call: 'auth.resetPwdByMobile',
    open: async (page) => {
      await page.goto('./');
      await leaveBy(button(page, '忘记密码?'));
      await page.getByPlaceholder('请输入11位手机号').fill(applicant);
      await button(page, '获取验证码').click();
      await expect(button(page, /^\d+s$/)).toBeVisible();
      await page.getByPlaceholder('请输入验证码').fill('123456');
      await leaveBy(button(page, '下一步'));
      await page.getByPlaceholder('请输入6-20位字母数字').fill('own123');
      await page.getByPlaceholder('请再输入一遍').fill('own123');
    },
    tap: (page) => button(page, '提交').click(),
    seenAt: '登录页',
  },
  'the first password is replaced': {
    call: 'auth.activeByModifyPwd',
    open: async (page) => {
      await page.goto('./');
      // After the login, this account gets the form for a new password instead of the start page.
      await login(page, '13800000004', 'abc123');
      await page.getByPlaceholder('请输入6-20位字母或数字').fill('own123');
      await page.getByPlaceholder('再输入一遍').fill('own123');
      await button(page, '获取验证码').click();
      await expect(button(page, /^\d+s$/)).toBeVisible();
      await page.getByPlaceholder('请输入验证码').fill('123456');
    },
    tap: (page) => button(page, '确认修改').click(),
    seenAt: '登录页',
  },
  'a trip is cancelled': {
    call: 'tripPlan.cancelTripPlan',
    open: (page, signIn) => openTrip(page, signIn, trips.hotelAlone),
    tap: async (page) => {
      await button(page, '撤销申请').click();
      await reply(page, '请填写撤销原因', '确定', '会议取消');
    },
    seenAt: '我的行程',
  },
  'a trip is finished': {
    call: 'tripPlan.completeTrip',
    open: (page, signIn) => openTrip(page, signIn, trips.justOver),
    tap: (page) => button(page, '完成行程').click(),
    seenAt: '我的行程',
  },
  'a request is approved': {
    call: 'tripApprove.oaApproveTripPlan',
    open: (page, signIn) => openRequest(page, signIn, approver, requests.waiting),
    tap: (page) => confirm(page, button(page, '同意'), '直接同意'),
    seenAt: '待我审批',
  },
  'a solution is adopted': {
    call: 'POST /api/v1/recommend/confirmSolution',
    open: async (page, signIn) => {
      await openSolutions(page, signIn);
      await cardsOf(page).first().getByRole('checkbox').click();
      await leaveBy(adoptButton(page));
    },
    tap: (page) => button(page, '确认提交').click(),
    words: '采纳失败，请重新提交',
    seenAt: '行程',
  },
  'an invoice is deleted': {
    call: 'tripPlan.deleteTripDetailInvoice',
    open: async (page, signIn) => {
      await openExpenses(page, signIn, 'WAIT_COMMIT');
      await openInvoices(page);
    },
    tap: (page) => confirm(page, button(card(page), '删除')),
    seenAt: '票据列表',
  },
  'a problem is reported': {
    call: 'staff.createFeedback',
    open: async (page, signIn) => {
      await signIn(applicant);
      await page.goto('./');
      await openTab(page, '我的');
      await leaveBy(button(page, '我要反馈'));
      await page.getByRole('textbox', { name: '反馈内容' }).fill('列表一直在转圈');
      await page.getByLabel('添加图片').setInputFiles(await takePhoto(page, 200, 200));
      await button(page, '确定').click();
      // The picture has to be in the form before the tap, or the feedback would be sent without
      // it.
      await expect(page.getByRole('img', { name: '图片1' })).toBeVisible();
    },
    tap: (page) => confirm(page, button(page, '提交'), '确认'),
    words: '提交失败，请重试',
    seenAt: '我的页面',
  },
  'a department is deleted': {
    call: 'department.deleteDepartment',
    open: async (page, signIn) => {
      await manage(page, signIn, ['员工管理', '财务部']);
      await button(page, '部门管理').click();
    },
    tap: (page) => confirm(page, button(page, '删除部门')),
    seenAt: '员工管理',
  },
  'the company gets a new owner': {
    call: 'staff.transferOwner',
    open: (page, signIn) => openLine(page, signIn, '转让创建人', '13800000001'),
    tap: (page) => button(page, '确认转让').click(),
    seenAt: '员工管理',
  },
  'coins are exchanged for goods': {
    call: 'POST /api/v1/mall/order/create',
    open: async (page, signIn) => {
      await signIn(applicant);
      await page.goto('./');
      await leaveBy(button(page, /福利商城/));
      await openGoods(page, '影音类', '听澜音乐会员季卡');
    },
    // The label contains the price. `\s` also accepts a line break between the price and the verb.
    tap: (page) => button(page, /1900帆币\s兑换/).click(),
    words: '兑换失败，请重新操作',
  },
  'a room is cancelled': {
    call: `POST /chengfan-tmc/hotel/order/cancel/${confirmed}`,
    open: async (page, signIn) => {
      await openOrders(page, signIn);
      // Must be the order whose id is part of `call`; otherwise the rules wouldn't match the
      // request.
      await tapOrder(page, confirmed);
    },
    tap: (page) => confirm(page, button(page, '退订'), '确认退订'),
    words: '退房失败,请重试！',
    seenAt: '酒店订单',
  },
  'a car is called': {
    call: `POST ${carService}/order/create`,
    open: async (page, signIn, control) => {
      // The permission and the position have to be set before `openLocated`, since the browser
      // would refuse to locate a page without them.
      await page.context().grantPermissions(['geolocation']);
      await page.context().setGeolocation({ latitude: 39.94, longitude: 116.42 });
      await signIn(applicant);
      const car = new CarPages(page, control);
      await car.openLocated();
      await car.choose('请输入终点', '北京南站');
      await page.getByRole('checkbox', { name: '滴滴' }).click();
    },
    tap: (page) => button(page, '立即叫车 (1)').click(),
    words: '叫车失败，请重新操作',
    seenAt: '用车订单',
  },
};

// A missing `words` becomes `usual`. A missing `seenAt` stays undefined and selects a toast
// instead of the dialog at the end.
for (const [name, { call, open, tap, words = usual, seenAt }] of Object.entries(taps)) {
  test(`${name}: an error shows a message, and after a lost connection it says where to see the outcome`, async ({
    page,
    signIn,
    control,
  }) => {
    await open(page, signIn, control);
    // The toast of the previous error may still be visible, so only accept new toasts.
    const expectNews = (text: unknown) => expect.poll(() => newToasts(page)).toContainEqual(text);
    // `'POST /a/b'` gives the path `/a/b`, while `'auth.registerCompany'` has no space and gives
    // undefined.
    const [, path] = call.split(' ');
    const refused = { error: { code: -500, msg: '' } };
    // This answer isn't JSON, so the app finds neither a `code` nor a `msg` in it.
    const away = { status: 503, body: '<h1>Service Unavailable</h1>' };
    for (const fault of path ? [refused, away] : [refused]) {
      // `times: 1` uses the rule up with the next tap.
      await control.rules([{ match: call, times: 1, ...fault }]);
      await tap(page);
      // For `away`, any toast passes that consists only of Chinese characters, commas and
      // full-width exclamation marks. HTML, a status number or an English error text would fail.
      await expectNews(fault === refused ? words : expect.stringMatching(/^[\p{Script=Han}，,！]+$/u));
    }
    // A held request has reached the server but gets no answer, which is what makes the outcome
    // unknown.
    await control.rules([{ match: call, hold: true }]);
    // With a path, the browser itself aborts the request, so the rule above isn't reached.
    if (path) await page.route(`**${path}`, (route) => route.abort());
    await tap(page);
    if (!path) {
      // The two calls are the refused one and the held one. Disconnecting before the second has
      // arrived would test a request that the server hasn't received.
      await expect.poll(() => control.calls(call)).toHaveLength(2);
      await control.disconnect();
    }
    const news = page.getByRole('alertdialog', { name: '还没有收到结果' });
    // Without `seenAt`, as for the exchange of coins, the same toast as after an error is
    // expected.
    if (seenAt) await expect(news).toContainText(seenAt);
    else await expectNews(words);
    // The login page doesn't show whether the tap had an effect, so the message must say what to do if the login fails.
    if (seenAt === '登录页') await expect(news).toContainText('如果登录不了');
    await control.release();
  });
}
