import { type Locator, type Page } from '@playwright/test';
import { type Rule } from '../../local-server/core/control';
import { companies } from '../../local-server/tables/companies';
import { orders } from '../../local-server/tables/orders';
import { moneyAccounts, trades } from '../../local-server/tables/pay';
import { staffs } from '../../local-server/tables/staffs';
import { tripDetailInvoices } from '../../local-server/tables/trips/invoices';
import { tripPlans } from '../../local-server/tables/trips/plans';
import { tripApproves } from '../../local-server/tables/trips/requests';
import { expect, test } from '../app';
import { closed } from '../application/form';
import { card, choose, closeModal, upload } from '../expenses/invoice-page';
import { rates, rooms, rows as hotels } from '../hotel/hotels';
import { shortenTimeouts } from '../shorten-timeouts';
import { login } from '../login/screen';
import { account } from '../pay/screen';
import { answer, back, button, cards, heading, modal, openTab, row, shown, shownText, tab } from '../screen';
import { chooseSeat } from '../train/screen';
import { once, Refused, until } from './persistent';

const company = '宁波远帆贸易有限公司';
const founder = { name: '江远', mobile: '13700000001' };
const colleague = { name: '陆小路', mobile: '13700000002', card: '330106199203150027' };
const password = 'first123';
const reason = '到北京布置第一间展厅';

/** A new company's credit, in fen. */
const credit = 5_000_000;
/** In yuan. No sample invoice has this amount. */
const invoice = 46.07;

const field = (page: Page, placeholder: string) => page.getByPlaceholder(placeholder).filter({ visible: true });

async function tap(page: Page, control: Locator, aim: Locator): Promise<void> {
  await until(page, control, async () => {});
  await until(page, aim, () => control.click({ timeout: 5000 }));
}

const confirm = (page: Page, control: Locator, choice: string, aim: Locator) =>
  until(page, aim, async () => {
    await control.click();
    await answer(page, choice);
  });

async function goHome(page: Page): Promise<void> {
  while (!(await tab(page, '首页').isVisible())) await back(page);
}

/** Waits until a list is loaded. Returns whether it contains the item. */
async function lists(page: Page, item: Locator): Promise<boolean> {
  await until(page, item.or(shownText(page, /没有更多|还没有/)), async () => {});
  await expect(shown(page, '.cf-coming')).toHaveCount(0);
  return item.first().isVisible();
}

async function pick(page: Page, name: string, choice: string): Promise<void> {
  const entry = button(modal(page), choice).first();
  await tap(page, row(page, name), entry);
  await entry.click();
  await closed(page);
}

async function proveMobile(page: Page, mobile: string): Promise<void> {
  await field(page, '请输入11位手机号').fill(mobile);
  await tap(page, button(page, '获取验证码'), button(page, /^\d+s$/));
  await field(page, '请输入验证码').fill('123456');
}

const signIn = (page: Page, mobile: string) =>
  until(page, tab(page, '首页'), async () => {
    // After each attempt, the button is disabled for some seconds.
    await button(page, '登录').click({ trial: true });
    await login(page, mobile, password);
  });

/** Only a login shows whether a registration has worked. */
async function canSignIn(page: Page, mobile: string): Promise<boolean> {
  try {
    await signIn(page, mobile);
    return true;
  } catch (error) {
    if (error instanceof Refused) return false;
    throw error;
  }
}

async function handOverTo(page: Page, mobile: string): Promise<void> {
  await goHome(page);
  await openTab(page, '我的');
  await tap(page, button(page, '个人信息'), button(page, '退出登录'));
  await tap(page, button(page, '退出登录'), button(page, '登录'));
  await signIn(page, mobile);
}

/** Books a part of the trip, and lets the company pay. `fillIn` opens the form and fills it in. */
async function book(page: Page, fillIn: () => Promise<void>): Promise<void> {
  const payment = button(page, '确认支付');
  const overBudget = button(page, '继续提交');
  const due = button(page, /^去支付/).first();
  const order = async () => {
    await goHome(page);
    await openTab(page, '行程');
    const trip = shown(page, 'section').filter({ hasText: reason });
    await tap(page, trip.getByRole('button').first(), shown(page, 'tp-detail-item'));
    await fillIn();
    await until(page, payment, async () => {
      await tap(page, button(page, '提交'), overBudget.or(payment));
      if (await payment.isVisible()) return;
      const excuse = page.getByRole('radio', { name: '展会期间价格上涨' });
      await tap(page, overBudget, excuse);
      await excuse.click();
      await button(page, '确认').click();
    });
  };
  await once(order, async () => {
    if (!(await lists(page, cards(page)))) return false;
    await tap(page, due, payment);
    return true;
  });
  const pay = async () => {
    await tap(page, account(page, '差旅授信'), button(page, '确认支付'));
    await tap(page, payment, heading(page, '支付成功'));
    await tap(page, button(page, '返回首页'), tab(page, '首页'));
  };
  await once(pay, async () => {
    await lists(page, cards(page));
    if (!(await due.isVisible())) return true;
    await tap(page, due, payment);
    return false;
  });
}

/**
 * Loses a different call in each group of eight. Otherwise, a user who repeats eight calls would always lose the same
 * one.
 */
const badLine = (drop: Rule['drop']): Rule[] =>
  Array.from({ length: 1000 }, (_, group) => ({ match: '*', skip: 1 + 7 * group + ((3 * group) % 8), times: 1, drop }));

for (const [name, drop] of [
  ['is never answered', true],
  ['loses its answer', 'answer'],
] as const) {
  test(`a new company gets from the registration to the reward although one call in eight ${name}`, async ({
    page,
    control,
    server,
  }) => {
    await page.addInitScript(shortenTimeouts);
    await control.rules(badLine(drop));

    await test.step('the founder registers the company', async () => {
      const register = async () => {
        await tap(page, button(page, '企业注册'), heading(page, '企业注册'));
        await proveMobile(page, founder.mobile);
        await field(page, '请输入6-20位字母或数字').fill(password);
        await field(page, '请输入企业名称').fill(company);
        await field(page, '请输入您的姓名').fill(founder.name);
        await tap(page, button(page, '完成'), button(page, '确认'));
        await button(page, '确认').click();
        await signIn(page, founder.mobile);
      };
      await page.goto('./');
      await once(register, () => canSignIn(page, founder.mobile));
    });

    const link = await test.step('the founder invites a colleague', async () => {
      await openTab(page, '我的');
      await tap(page, button(page, '企业管理'), row(page, '员工管理'));
      await tap(page, row(page, '员工管理'), row(page, '添加员工'));
      await tap(page, row(page, '添加员工'), row(page, '分享员工链接'));
      await tap(page, row(page, '分享员工链接'), button(page, '生成链接'));
      await tap(page, button(page, '生成链接'), page.getByLabel('邀请链接'));
      return page.getByLabel('邀请链接').inputValue();
    });

    await test.step('the colleague joins', async () => {
      await page.goto('./config.json');
      await page.evaluate(() => (localStorage.clear(), sessionStorage.clear()));
      const join = async () => {
        await page.goto('./config.json');
        await page.goto(link);
        await tap(page, button(page, '接受邀请，立即注册'), field(page, '请输入11位手机号'));
        await proveMobile(page, colleague.mobile);
        const form = field(page, '请输入真实姓名');
        await tap(page, button(page, '下一步'), form).catch(async (error) => {
          // The server accepts an SMS code only once. If its answer was lost, the user needs a new code.
          if (!(error instanceof Refused)) throw error;
          await proveMobile(page, colleague.mobile);
          await tap(page, button(page, '下一步'), form);
        });
        await field(page, '请输入6-20位密码').fill(password);
        await field(page, '请输入真实姓名').fill(colleague.name);
        await page.getByRole('radio', { name: '女' }).click();
        await tap(page, button(page, '完成'), button(page, '登录'));
        await signIn(page, colleague.mobile);
      };
      await once(join, () => canSignIn(page, colleague.mobile));
    });

    await test.step('the colleague applies for a trip', async () => {
      const apply = async () => {
        await goHome(page);
        await tap(page, button(page, '我要出差'), row(page, '部门 / 项目'));
        await pick(page, '部门 / 项目', company);
        await expect(row(page, '结算中心')).toContainText(company);
        // After a failed attempt, the form is still filled in.
        if (await row(page, '添加出发地').isVisible()) {
          await pick(page, '添加出发地', '杭州');
          await pick(page, '添加目的地', '北京');
          await tap(page, button(page, /^出差事由/), page.getByRole('radio', { name: '客户拜访' }));
          await page.getByRole('radio', { name: '客户拜访' }).click();
          await page.getByRole('textbox', { name: '具体出差事由' }).fill(reason);
          await closeModal(page, '确定');
        }
        await tap(page, row(page, '提交审批'), button(page, '返回首页'));
        await tap(page, button(page, '返回首页'), tab(page, '首页'));
      };
      await once(apply, () => lists(page, page.locator('trip-approve')));
    });

    await test.step('the founder approves the trip', async () => {
      await handOverTo(page, founder.mobile);
      const request = page.locator('trip-approve').first();
      const approve = async () => {
        await goHome(page);
        await tap(page, button(page, /^待我审批/), request);
        await tap(page, request, button(page, '同意'));
        const passed = page.getByRole('list', { name: '审批进度' }).filter({ hasText: '审批通过' });
        await confirm(page, button(page, '同意'), '直接同意', passed);
      };
      await once(approve, async () => !(await lists(page, request)));
      await handOverTo(page, colleague.mobile);
    });

    await test.step('the colleague books a train', () =>
      book(page, async () => {
        await tap(page, button(page, /^预订交通/).first(), tab(page, '火车'));
        await openTab(page, '火车');
        await until(page, button(page, '提交'), () => chooseSeat(page, '二等座'));
        const traveller = button(page, new RegExp(`^${colleague.name} `));
        const isKnown = async () => (await traveller.innerText()).includes(colleague.card);
        const number = modal(page).getByRole('textbox', { name: '证件号' });
        const enterCard = () =>
          until(page, traveller.filter({ hasText: colleague.card }), async () => {
            if (!(await number.isVisible())) await tap(page, traveller, number);
            await number.fill(colleague.card);
            await button(page, '完成').click();
            await answer(page, '确认正确');
          });
        await until(page, traveller, async () => {});
        if (!(await isKnown())) await once(enterCard, isKnown);
      }));

    await test.step('the colleague books a hotel', () =>
      book(page, async () => {
        await tap(page, button(page, /^预订住宿/), hotels(page));
        await tap(page, hotels(page).first(), rooms(page));
        await tap(page, rooms(page).first().getByRole('button').first(), rates(page));
        await tap(page, button(rates(page).first(), /^订/), page.getByLabel('邮箱'));
        await page.getByLabel('邮箱').fill('lu@example.com');
      }));

    await test.step('the colleague submits an invoice', async () => {
      await goHome(page);
      // Ends the trip, so the app asks for its invoices.
      const [day, plans] = [24 * 3600, server.table(tripPlans)];
      plans.update(plans.find().at(-1)!.id, { backAt: new Date(Date.now() - 4 * day * 1000) });
      server.clock.advance(30 * day);
      await openTab(page, '我的');
      const trip = page.locator('trip-plan').getByRole('button').first();
      await tap(page, button(page, '我的报销'), trip);
      await tap(page, trip, shown(page, 'tp-detail-item'));
      await tap(page, row(page, '上传补助票据').first(), heading(page, '添加票据'));
      const enter = async () => {
        await button(page, '添加票据').click();
        const form = page.getByRole('region', { name: '新票据' });
        await form.getByLabel('票据金额').fill(`${invoice}`);
        await until(page, form.getByRole('img', { name: '已上传的票据' }), () => upload(page, form));
        await choose(page, form, '类型', '餐费');
        await row(form, '发票日期').click();
        await closeModal(page, '确定');
        await tap(page, button(form, '确认'), card(page));
      };
      await once(enter, () => lists(page, card(page)));
      await tap(page, button(page, '返回'), button(page, '提交审核'));
      const audited = trip.filter({ hasText: /审核中|已完成/ });
      const handIn = async () => {
        const submit = button(page, '提交审核');
        if (!(await submit.isVisible())) await tap(page, trip, submit);
        await confirm(page, submit, '确定', button(page, /^查看票据/));
      };
      await once(handIn, () => lists(page, audited));
      await goHome(page);
      server.clock.advance(10);
    });

    await test.step('the colleague gets the reward', async () => {
      await openTab(page, '首页');
      await tap(page, button(page, /福利商城/), page.getByText(/^[1-9]\d*个$/));
    });

    await test.step('no step was done twice', () => {
      const registered = server.table(companies).find({ where: { name: company } });
      expect(registered).toHaveLength(1);
      const ofThis = { where: { companyId: registered[0].id } };
      expect(server.table(staffs).find(ofThis)).toHaveLength(2);
      expect(server.table(tripApproves).find(ofThis)).toHaveLength(1);
      expect(server.table(orders).find(ofThis)).toMatchObject([{ train: {} }, { hotel: {} }]);
      const [left] = server.table(moneyAccounts).find(ofThis);
      const paid = server
        .table(trades)
        .find()
        .filter(({ payment }) => payment?.accountId === left.id);
      expect(paid).toHaveLength(2);
      expect(left.balance + paid[0].amount + paid[1].amount).toBe(credit);
      expect(server.table(tripDetailInvoices).find({ where: { totalMoney: invoice } })).toHaveLength(1);
    });
  });
}
