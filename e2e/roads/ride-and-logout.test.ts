/*
 * Lets two users work one after the other in the same loaded app, and checks that nothing of the
 * first one is left for the second. The first takes a ride and books a flight, `handOverTo`
 * changes the user, and the second looks through the order lists before she makes orders of her
 * own. At the end, the recorded requests are compared by name, phone and token. This relies on
 * their order: those of the first user come before those of the second.
 */
import { expect, test } from '../app';
import { CarPages, carService } from '../car/car-pages';
import { payOverBudget, reserveFirstClass } from '../flight/flights';
import { expectInside, handOverTo, login } from '../login/screen';
import { cards, leaveBy, openTab } from '../screen';

/**
 * Names and phones are compared with the bodies of the requests at the end, so they must be those
 * of the accounts behind these phone numbers.
 */
const traveller = { name: '林晓舟', phone: '13800000002' };
const colleague = { name: '何欣悦', phone: '13800000005' };

test('after a user has taken a ride and logged out, the next user sees none of her data', async ({
  page,
  server,
  control,
}) => {
  server.clock.stop();
  const car = new CarPages(page, control);
  // A state with the role `alert` is excluded, so that it can't pass for an empty list.
  const noCards = page.locator('page-state .cf-state:not([role=alert])').filter({ visible: true });
  // The app is only loaded once, so data in memory could survive the logout.
  await page.goto('./');
  await login(page, traveller.phone);
  await expectInside(page, traveller.phone);

  await test.step('the first user takes a ride, and finds it in the list of rides', async () => {
    await car.enter('用车');
    await car.expectLocated();
    await car.call();
    // With the clock stopped, the ride moves on in three jumps. The test waits for the result of
    // each jump before it makes the next one.
    server.clock.advance(8);
    await expect(page.getByRole('link', { name: '联系司机' })).toBeVisible();
    server.clock.advance(21);
    await expect(car.title('行程中')).toBeVisible();
    server.clock.advance(27);
    await expect(car.title('行程结束')).toBeVisible();
    // Takes `23.5` from `共23.5元`. The same fare must appear in the list of rides after the
    // payment.
    const [fare] = /[\d.]+/.exec(await car.text(/共[\d.]+元/).innerText())!;
    await car.payFare();
    await car.button('4星').click();
    await page.getByLabel('评价内容').fill('开得很稳');
    await car.appraise();

    await car.enter('用车订单');
    await expect(cards(page).first()).toContainText(new RegExp(`已完成.+北京南站¥${fare}`));
    await leaveBy(cards(page).first().getByRole('button'));
    await expect(page.getByRole('group', { name: '评分4星' })).toBeVisible();
    await expect(car.text('开得很稳')).toBeVisible();
    await car.back();
    await expect(car.button('全部')).toBeVisible();
    await car.back();
  });

  await test.step('the first user books and pays a flight', async () => {
    await openTab(page, '首页');
    await reserveFirstClass(page);
    await payOverBudget(page);
    await leaveBy(car.button('返回首页'));
  });

  await handOverTo(page, colleague.phone);

  await test.step('the next user sees no orders of the first user', async () => {
    await car.enter('用车订单');
    await expect(noCards).toBeVisible();
    await car.back();
    for (const entry of ['机票', '火车票', '酒店']) {
      await car.enter(entry);
      // The list may hold her own orders or be empty. Waiting for one of the two comes first,
      // because the count of 0 below would also be true while the list is still loading.
      await expect(cards(page).filter({ hasText: colleague.name }).or(noCards).first()).toBeVisible();
      await expect(car.text(traveller.name)).toHaveCount(0);
      await car.back();
    }
  });

  await test.step('the next user books, pays and calls a car under her own name', async () => {
    await openTab(page, '首页');
    await reserveFirstClass(page, { isBooked: true });
    await payOverBudget(page);
    await leaveBy(car.button('返回首页'));
    await car.enter('用车');
    await car.expectLocated();
    await car.call();
  });

  // The order matters: `toMatchObject` compares arrays by position and length, so there must be
  // exactly two flights and two rides, those of the traveller first.
  const both = [traveller, colleague];
  const flights = await control.calls('POST /chengfan-tmc/flight/order/create');
  const rides = await control.calls(`POST ${carService}/order/create`);
  const payments = await control.calls('POST /chengfan-pay/trade/pay');
  expect(flights).toMatchObject(
    both.map((contact) => ({ body: { contact, passengers: [{ passengerName: contact.name }] } })),
  );
  expect(rides).toMatchObject(both.map((person) => ({ body: { passengers: [person] } })));

  // Both users have booked and paid twice, and never with the other's token.
  expect(payments).toHaveLength(4);
  // Collects the tokens of one user's four requests. For `at` = 1, these are the second flight,
  // the second ride and the payments at 2 and 3.
  const tokensOf = (at: number) =>
    [flights[at], rides[at], ...payments.slice(2 * at, 2 * at + 2)].map(
      ({ headers }) => (headers as Record<string, string>)['x-auth-token'],
    );
  // A missing token also counts as wrong. If the check fails, the message shows the tokens
  // concerned.
  expect(tokensOf(1).filter((token) => !token || tokensOf(0).includes(token))).toEqual([]);
});
