/*
 * Takes one business trip through its whole life in a single browser session: application,
 * approval by a second user, three bookings, a flight change and a train refund. The steps depend
 * on each other and must run in this order. The booking, change and refund steps return the
 * amounts they read from the screen, and later steps compare the order lists and the trip's total
 * with these numbers instead of with fixed prices. Helpers at the top open the trip, pay, and
 * check the lists. The server's clock is moved on by hand after payments and the refund, before a
 * final state is expected.
 */
import { type Locator, type Page } from '@playwright/test';
import { sumMoney } from '../../src/shared/money';
import { expect, test } from '../app';
import { fillIn } from '../application/form';
import { applicant, approver } from '../approval/screen';
import { leaveBooking, status } from '../booking/screen';
import { chooseReason, pickDay } from '../flight-orders/orders';
import { reserve, submitForm, toggle, flightsOnSale } from '../flight/flights';
import { fillIn as chooseRoom, pricesIn, rows as hotels } from '../hotel/hotels';
import { expectInside, handOverTo, login } from '../login/screen';
import { lookOver } from '../look-over';
import { payWith } from '../pay/screen';
import { answer, back, button, cards, heading, leaveBy, openTab, row, shown } from '../screen';
import { chooseSeat } from '../train/screen';

const reason = '参加北京的年度客户答谢会';

/**
 * The reason typed into the application is what identifies the trip, so the text must stay
 * distinctive among the sections on the page.
 */
const tripCard = (page: Page) => shown(page, 'section').filter({ hasText: reason });
const tripOrders = (page: Page) => shown(page, 'app-tp-order-item');
/**
 * Two capital letters or digits, then three or four digits: "CA1234" and "3U8888" both match.
 * Without a match, the `!` lets null through and the index throws, which fails the test here.
 */
const flightNoOf = async (offer: Locator) => /[A-Z\d]{2}\d{3,4}/.exec(await offer.locator('.airline').innerText())![0];
/**
 * Takes the first price inside `within`, so the caller must pass an element where the wanted
 * amount comes before other prices.
 */
const amountIn = async (within: Locator) => (await pricesIn(within))[0];
/** An order's card has the state first and the amount at the end. */
const says = (state: string, yuan: number) => new RegExp(`${state}.*¥${yuan}\\s*$`, 's');

async function openTrip(page: Page): Promise<void> {
  await openTab(page, '行程');
  await leaveBy(tripCard(page).getByRole('button').first());
  await expect(shown(page, 'tp-detail-item').first()).toBeVisible();
}

/**
 * Expects a form that is ready to submit. Returns the amount due, which callers later look for on
 * order cards and in totals.
 */
async function submitAndPay(page: Page): Promise<number> {
  await submitForm(page);
  const due = page.getByText('应付金额');
  // The check repeats until a digit other than zero follows the currency sign. The amount is then
  // read once, so without this wait an empty or zero amount could be returned.
  await expect(due).toHaveText(/￥[1-9]/);
  const amount = await amountIn(due);
  await payWith(page, '差旅授信');
  await expect(heading(page, '支付成功')).toBeVisible();
  return amount;
}

/** `list` is an entry of 我的, such as 机票. */
async function expectListed(page: Page, list: string, text: RegExp): Promise<void> {
  await openTab(page, '我的');
  await leaveBy(button(page, list));
  await expect(cards(page).first()).toHaveText(text);
  await back(page);
}

/** The page with the trip's orders stays open. */
async function expectOnTrip(page: Page, spent: number[], orders: RegExp[]): Promise<void> {
  await openTrip(page);
  // Adds thousands separators, so amounts of 900, 800 and 600 give "2,300". The order cards
  // matched by `says` are expected without separators.
  const total = sumMoney(spent).toLocaleString('en-US');
  await expect(shown(page, '.totals .plan dl')).toHaveText(new RegExp(`预订总价\\s*￥${total}$`));
  await lookOver(page);
  await leaveBy(button(page, '我的订单'));
  // An array makes this check strict: the number of orders and their sequence must match `orders`,
  // not just their texts.
  await expect(tripOrders(page)).toHaveText(orders);
  await lookOver(page);
}

test('a trip is approved, booked and paid, then one ticket is changed and one is refunded', async ({
  page,
  server,
}) => {
  // Orders are expected to reach a state such as 出票成功 after this call, so it has to come after the
  // payment or the refund request and before the check.
  const suppliersAnswer = () => server.clock.advance(5);
  // The common end of the three bookings. It leaves the user on the home page, from where the next
  // step opens the trip again.
  const bookAndGoHome = async () => {
    const amount = await submitAndPay(page);
    suppliersAnswer();
    await leaveBooking(page, '返回首页');
    return amount;
  };
  await page.goto('./');
  await login(page, applicant);
  await expectInside(page, applicant);

  await test.step('the traveller applies for a trip', async () => {
    await leaveBy(button(page, /我要出差/));
    await fillIn(page, '智慧园区平台', reason);
    await row(page, '提交审批').click();
    await leaveBy(button(page, '返回首页'));
    await expect(button(page, /我要出差/)).toBeVisible();
  });

  await test.step('the approver opens the request from its notification, and approves it', async () => {
    await handOverTo(page, approver);
    await openTab(page, '我的');
    await leaveBy(button(page, '通知，有未读'));
    await leaveBy(button(page, /^出差请示/));
    const notice = button(page, new RegExp(`林晓舟的出差申请等待您审批.*${reason}`));
    await leaveBy(notice);
    await expect(page.getByText('已获取最新实时预算')).toBeVisible();
    await button(page, '同意').click();
    await button(page, '直接同意').click();
    await expect(page.getByRole('alertdialog', { name: '审批通过' })).toBeVisible();
    await answer(page, '取消');
    // Goes back through the pages in the reverse order of opening. Seeing the landmark of one page
    // before the next step back proves that no page was skipped.
    for (const below of [notice, button(page, '全部已读'), button(page, '个人信息')]) {
      await back(page);
      await expect(below).toBeVisible();
    }
    await handOverTo(page, applicant);
  });

  // `as const` keeps the pair a tuple, so the amount stays a number and the flight number a string
  // when they are taken apart.
  const [flight, flightNo] = await test.step('the traveller books a flight to the destination', async () => {
    await openTrip(page);
    // There is one button for each direction. The flight uses the first one for the way out, and
    // the train step uses the last one for the way back.
    await expect(button(page, /^预订交通/)).toHaveCount(2);
    await leaveBy(button(page, /^预订交通/).first());
    const offer = flightsOnSale(page).first();
    // Read before the reservation, because `offer` is looked up anew on each use and finds nothing
    // once the list of flights is gone.
    const number = await flightNoOf(offer);
    await toggle(offer);
    await reserve(offer, 'V');
    return [await bookAndGoHome(), number] as const;
  });

  const stay = await test.step('the traveller books a hotel', async () => {
    await openTrip(page);
    await leaveBy(button(page, /^预订住宿/));
    await leaveBy(hotels(page).first());
    await chooseRoom(page);
    return bookAndGoHome();
  });

  const train = await test.step('the traveller books a train back', async () => {
    await openTrip(page);
    await leaveBy(button(page, /^预订交通/).last());
    await openTab(page, '火车');
    await chooseSeat(page, '二等座');
    return bookAndGoHome();
  });

  const day = await test.step('the three lists of orders match the orders of the trip', async () => {
    await expectListed(page, '机票', says(`出票成功.*杭州.*${flightNo}.*北京`, flight));
    await expectListed(page, '酒店', says('（1晚）\\s*已确认', stay));
    await expectListed(page, '火车票', says('出票成功.*北京.*杭州', train));
    await openTab(page, '行程');
    await expect(tripCard(page).getByRole('article')).toHaveText([new RegExp(flightNo), /北京.*杭州/s, /1晚/]);
    // The orders are expected as train, flight, hotel, although they were booked as flight, hotel,
    // train. Later steps pick orders by their position in this sequence.
    await expectOnTrip(
      page,
      [flight, stay, train],
      [says('北京-杭州\\s*出票成功', train), says('杭州-北京\\s*出票成功', flight), says('北京\\s*已确认', stay)],
    );
    return page.locator('app-tp-order small').innerText();
  });

  const [change, newFlightNo] =
    await test.step('the traveller changes the flight to a later one, and pays for the change', async () => {
      // Index 1 is the flight, between the train and the hotel.
      await leaveBy(tripOrders(page).nth(1));
      await expect(status(page)).toHaveText(says('出票成功\\s*订单总支出', flight));
      await button(page, '改签').click();
      await chooseReason(page, '个人原因');
      await pickDay(page, day.slice(0, 10));
      // Leaves out the booked flight and takes the last one that remains, so the change can't end
      // on the same flight.
      const offer = flightsOnSale(page).filter({ hasNotText: flightNo }).last();
      const number = await flightNoOf(offer);
      await toggle(offer);
      await lookOver(page);
      await reserve(offer, 'Y');
      await lookOver(page);
      // This is what the change costs, not the price of the new ticket.
      const amount = await submitAndPay(page);
      suppliersAnswer();
      await leaveBy(button(page, '查看订单'));
      // The card shows both payments together: 900 for the ticket and 150 for the change give
      // 1050. The notice and the history below show the 150 alone.
      await expect(cards(page).first()).toHaveText(says(`改签成功.*${number}`, flight + amount));
      await lookOver(page);

      await leaveBy(cards(page).first().getByText('起飞'));
      await expect(page.locator('order-notice')).toContainText(new RegExp(`改签成功.*改签费用\\s*¥${amount}`));
      await lookOver(page);
      await leaveBy(button(page, '订单历史'));
      // The history has the change first and the replaced ticket after it.
      await expect(button(page, /更新于/)).toHaveText([says('改签成功.*改签费用', amount), /已改签/]);
      for (const below of [status(page), cards(page).first()]) {
        await back(page);
        await expect(below).toBeVisible();
      }
      await back(page);
      return [amount, number] as const;
    });

  // Built once, because the card of the flight must look the same before and after the train
  // ticket is returned.
  const changed = says('改签成功', flight + change);
  const fee = await test.step('the traveller returns the train ticket', async () => {
    // The flight and its change count as separate amounts in the total, but share one order card.
    await expectOnTrip(page, [flight, change, stay, train], [says('出票成功', train), changed, says('已确认', stay)]);
    await leaveBy(tripOrders(page).first());
    await leaveBy(button(page, '退票'));
    await button(page, '确认退票').click();
    await expect(heading(page, '火车退票申请已提交')).toBeVisible();
    suppliersAnswer();
    await leaveBooking(page, '返回首页');
    await openTab(page, '我的');
    await leaveBy(button(page, '火车票'));
    await expect(cards(page).first()).toContainText(/退票成功.*北京.*杭州/);
    const amount = await amountIn(cards(page).first());
    // With two digits of precision the ratio may differ from 0.05 by less than 0.005. For a ticket
    // of 600, a fee of 28 or 32 passes, and 35 doesn't.
    expect(amount / train, 'a fee of a twentieth').toBeCloseTo(0.05, 2);
    await back(page);
    return amount;
  });

  await test.step('the trip shows the change and the refund', async () => {
    await openTab(page, '行程');
    // The train has gone from the card of the trip, but its order is still expected in the list of
    // orders below.
    await expect(tripCard(page).getByRole('article')).toHaveText([new RegExp(newFlightNo), /1晚/]);
    const orders = [says('退票成功', fee), changed, says('已确认', stay)];
    // The fee takes the place of the train's price: 900 + 150 + 800 + 30 gives a total of 1,880.
    await expectOnTrip(page, [flight, change, stay, fee], orders);
  });
});
