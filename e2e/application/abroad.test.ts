import { daysFromToday, formatDate, sameClockIn } from '@shared/dates';
import { expect, test } from '../app';
import { openRequest } from '../approval/screen';
import { createRequest, detailRequest, fillIn, listRequest, rows, sent } from '../hotel/hotels';
import { payWith } from '../pay/screen';
import { answer, back, button, cards, leaveBy, modal, row } from '../screen';
import { choose, closed, giveReason, openForm, search, stay } from './form';

const owner = '13800000001';
const [arrival, leaving] = [daysFromToday(3, 18), daysFromToday(4, 9)];
const day = (time: typeof arrival, pattern = 'MM月DD日') => formatDate(time, pattern);
const inNewYork = (time: typeof arrival) => sameClockIn('America/New_York', time).toDate().toJSON();

for (const timezoneId of ['America/New_York', 'Asia/Tokyo']) {
  test.describe(`on a phone in ${timezoneId}`, () => {
    test.use({ timezoneId });

    test('a trip to New York is applied for, approved and booked in the time zone of New York', async ({
      page,
      signIn,
      control,
    }) => {
      await signIn(owner);
      await openForm(page);
      await choose(page, '部门 / 项目', '总经理办公室');
      await choose(page, '结算中心', '云岭智能科技', 'radio');
      await row(page, '审批人').click();
      await search(page, '周明轩');
      await modal(page).getByRole('button', { name: '周明轩' }).click();
      await choose(page, '添加出发地', '北京');
      await row(page, '添加目的地').click();
      await search(page, '纽约');
      await modal(page).getByRole('button', { name: '纽约' }).first().click();
      await closed(page);
      await giveReason(page);
      await expect(stay(page)).toContainText(`${day(arrival, 'MM月DD号')} 18:00`);
      await expect(stay(page)).toContainText(`${day(leaving, 'MM月DD号')} 09:00`);
      await row(page, '提交审批').click();
      await button(page, '查看申请单').click();
      await expect(page).toHaveURL(/approve-detail/);
      const id = page.url().split('/').at(-2)!;
      const [{ arguments: asked }] = await control.calls('travelBudget.getTravelPolicyBudgetNew');
      const times = { latestArrivalDateTime: inNewYork(arrival), earliestGoBackDateTime: inNewYork(leaving) };
      expect(asked).toMatchObject([{ destinationPlacesInfo: [times] }, false]);

      const readsRight = async () => {
        await expect(page.getByText(`最晚到达 ${day(arrival)} 18:00`)).toBeVisible();
        await expect(page.getByText(`最早离开 ${day(leaving)} 09:00`)).toBeVisible();
        await expect(page.getByText(`${day(arrival)}-${day(leaving)}`, { exact: true })).toBeVisible();
      };
      await readsRight();
      await openRequest(page, signIn, '13800000003', id);
      await readsRight();
      await button(page, '同意').click();
      await answer(page, '直接同意');
      await expect(page.getByRole('alertdialog', { name: '审批通过' })).toBeVisible();

      await signIn(owner);
      await page.goto('./#/trip/trip-list/1');
      const card = page.locator('trip-plan').filter({ hasText: '纽约' }).first();
      await expect(card).toContainText(`${day(arrival)} - ${day(leaving)}`);
      await expect(card).toContainText(`最晚到达：${day(arrival)} 18:00`);
      await expect(card).toContainText(`入住日期：${day(arrival)}-${day(leaving)} 1晚`);
      await leaveBy(card.getByRole('button').first());
      await readsRight();
      await leaveBy(button(page, /^预订交通/).first());
      await expect(page.locator('plane-list-item').first()).toBeVisible();
      expect(await sent(control, 'POST /chengfan-tmc/flight/list')).toMatchObject({ date: day(arrival, 'YYYY-MM-DD') });
      await back(page);

      const nights = [arrival, leaving].map((time) => time.startOf('day'));
      const [fromDate, toDate] = nights.map(inNewYork);
      await leaveBy(button(page, /^预订住宿/));
      await leaveBy(rows(page).first());
      expect(await sent(control, listRequest)).toMatchObject({ conditions: { fromDate, toDate } });
      await expect.poll(() => sent(control, detailRequest)).toMatchObject({ fromDate, toDate });
      const [firstDay, lastDay] = nights.map((night) => day(night));
      await expect(button(page, /^入住/)).toHaveText(new RegExp(`入住\\s*${firstDay}.*共1晚.*离店\\s*${lastDay}`));
      await fillIn(page);
      await expect(page.locator('hotel-info')).toContainText(new RegExp(`${firstDay}\\s*离店 ${lastDay}\\s*共1晚`));
      await button(page, '提交').click();
      await payWith(page, '差旅授信');
      expect(await sent(control, createRequest)).toMatchObject({ arrivalTime: inNewYork(nights[0].hour(14)) });
      await leaveBy(button(page, '查看订单'));
      await expect(cards(page).first()).toContainText(`${firstDay} 至 ${lastDay} （1晚）`);
      await leaveBy(cards(page).first().getByRole('heading'));
      await expect(page.getByRole('cell', { name: /^\d\d-\d\d$/ })).toHaveText([day(arrival, 'MM-DD')]);
    });
  });
}
