/*
 * These tests book a flight for a colleague and a guest and compare the order that the server
 * receives with the people shown in the form. `beforeEach` fills in the search and stops with the
 * guest dialog still open and one guest ticked, so a test has to confirm or use that dialog first.
 * In between, stored data changes through the app, through rules or through a second client. Each
 * test ends with the body of the order, which must contain the current names, numbers and
 * documents.
 */
import { ECertificateType } from '@models/staff/staff.enums';
import { type Page } from '@playwright/test';
import { sampleId } from '../../local-server/core/samples';
import { yunling } from '../../local-server/samples/people';
import { TestApp } from '../../local-server/testing/test-app';
import { type Control, expect, test } from '../app';
import { chooseCity, chooseDay } from '../booking/screen';
import { submitForm, toggle, reserve } from '../flight/flights';
import { lookOver } from '../look-over';
import { answer, back, button, cards, expectToast, leaveBy, modal } from '../screen';
import { openLine } from '../workshop/line';
import { field, person, pickPayerAndReason, pickStaff, save } from './dialogs';

/**
 * The name must come first and be followed by a space. That excludes the buttons for viewing or
 * removing the same person, whose labels begin with the action.
 */
const row = (page: Page, name: string) => button(page, new RegExp(`^${name} `));
const closeModal = (page: Page) => leaveBy(button(modal(page), '返回'));
const [oneCard, otherCard] = ['11010519491231002X', '330106199203150027'];

/**
 * Starts on the page with the travellers, books the first fare of class Y and returns the body of
 * the order.
 */
async function orderFlight(page: Page, control: Control): Promise<unknown> {
  await leaveBy(button(page, '提交'));
  await toggle(cards(page).first());
  await reserve(cards(page).first(), 'Y');
  // The address is typed in the first form, but the order is sent from the second, so it has to
  // survive the step back. The space at the end must not reach the order.
  await page.getByLabel('邮箱').fill('lin@yunling.com ');
  // The form of another flight contains the same travellers.
  await back(page);
  await reserve(cards(page).first(), 'Y');
  // The pattern has just the first character because a test may have renamed the guest.
  await expect(button(page, /^尤/)).toBeVisible();
  await submitForm(page);
  const [{ body }] = await control.calls('POST /chengfan-tmc/flight/order/create');
  return body;
}

/** 林晓舟 begins to book a flight for a colleague and a guest. */
test.beforeEach(async ({ page, signIn }) => {
  await openLine(page, signIn, '开始预订');
  await chooseCity(page, '出发地', '北京');
  await chooseCity(page, '目的地', '上海');
  await button(page, /选择日期/).click();
  await chooseDay(page, 6);
  await leaveBy(button(page, '下一步'));
  await pickPayerAndReason(page);
  await pickStaff(page, '周明轩');
  await button(page, '添加外部联系人').click();
  await button(page, '搜索').click();
  await page.getByRole('searchbox').fill('没有这个人');
  await expect(page.getByText('无搜索结果')).toBeVisible();
  // The first letters of the name's syllables in pinyin find the guest, and this search runs
  // without the Enter key.
  await page.getByRole('searchbox').fill('yhb');
  await person(page, '尤海波').click();
  // This ends the search. The dialog stays open and the guest remains selected, as the count
  // shows.
  await button(page, '取消').click();
  await expect(page.getByText('已选：1')).toBeVisible();
});

test('a ticket has the stored names, mobile numbers and documents, even after the user has gone back', async ({
  page,
  control,
}) => {
  await leaveBy(button(page, '确认'));
  await expect(row(page, '尤海波')).toBeVisible();
  await button(page, '添加外部联系人').click();
  await button(page, '查看尤海波').click();
  await button(page, '编辑').click();
  await field(page, '姓名').fill('尤海涛');
  await field(page, '证件号').fill(oneCard);
  // The row and the order must show the number without the spaces around it.
  await field(page, '手机号').fill(' 16612345678 ');
  await save(page);
  await expect(modal(page)).toContainText(oneCard);
  // The details lie on top of the guest list, so two dialogs have to be closed one after the
  // other.
  await closeModal(page);
  await expect(person(page, '尤海涛')).toBeChecked();
  // The list is left without a confirmation. The booking still gets the corrected data, because it
  // belongs to a guest who was already chosen.
  await closeModal(page);
  await expect(row(page, '尤海涛')).toHaveText(new RegExp(`16612345678\\s*身份证\\s${oneCard}`));

  // The colleague's mobile number changes on the server, but not in his document.
  const zhou = { id: sampleId('staff', yunling, '周明轩'), name: '周明轩', mobile: '19912345678' };
  // The rule has no `times`, so every later request for the staff gets the new number too,
  // including those during the order.
  await control.rules([{ match: 'POST /api/v1/staff/byIds', reply: [zhou] }]);
  await page.getByPlaceholder('请输入手机号').fill('16600000002 ');

  // If the user goes back to change the day, all other data stays.
  await back(page);
  await button(page, /\d\d月\d\d日/).click();
  await chooseDay(page, 8);
  await leaveBy(button(page, '下一步'));
  await expect(button(page, /^项目\/部门 云岭智能科技/)).toBeVisible();
  await expect(button(page, /^事由 客户拜访/)).toBeVisible();
  // The colleague wasn't chosen again, so the page must have loaded him anew when the user
  // returned.
  await expect(row(page, '周明轩')).toContainText('19912345678');
  await lookOver(page);

  expect(await orderFlight(page, control)).toMatchObject({
    passengers: [
      { passengerName: '周明轩', passengerPhone: '19912345678' },
      { passengerName: '尤海涛', passengerPhone: '16612345678', licenseName: '尤海涛', licenseNo: oneCard },
    ],
    contact: { phone: '16600000002', email: 'lin@yunling.com' },
  });
});

test('a guest is listed even if the document was refused; a deleted guest is removed from the booking', async ({
  page,
  control,
}) => {
  // The server answers as if the guest had been deleted.
  await control.rules([{ match: 'linkman.getLinkman', reply: null, times: 1 }]);
  // The answer `null` takes the guest out of the selection. The rule applies once, so the same
  // guest can be ticked again below.
  await button(page, '查看尤海波').click();
  await expectToast(page, '该人员已被删除');
  await expect(page.getByText('已选：0')).toBeVisible();
  await person(page, '尤海波').click();

  // Refuses the next new document once. Other requests, such as the one that stores the guest,
  // still succeed.
  const refuse = (msg: string) =>
    control.rules([{ match: 'staff.createIdentityInfo', error: { code: -500, msg }, times: 1 }]);
  await button(modal(page), '添加外部联系人').click();
  await field(page, '姓名').fill('尤小梅');
  await field(page, '证件号').fill(otherCard);
  await field(page, '手机号').fill('19900000001');
  await refuse('暂时无法保存');
  await save(page);
  await expectToast(page, '暂时无法保存');
  // The form stays open after the refusal. Going back shows that the guest exists in the list
  // without a document.
  await closeModal(page);
  await person(page, '尤小梅').click();
  await leaveBy(button(page, '确认'));
  await expect(row(page, '尤小梅')).toContainText('添加证件信息');

  // A guest's corrected data is saved even if the server refuses the document.
  await row(page, '尤小梅').click();
  await field(page, '姓名').fill('尤晓梅');
  await field(page, '证件号').fill(otherCard);
  await field(page, '手机号').fill('19900000002');
  await refuse('仍然无法保存');
  await save(page);
  // The name and number were saved before the document was refused, so the row shows them without
  // one.
  await expectToast(page, '仍然无法保存');
  await closeModal(page);
  await expect(row(page, '尤晓梅')).toHaveText(/19900000002\s*添加证件信息/);

  await button(page, '添加外部联系人').click();
  await button(page, '查看尤海波').click();
  await button(page, '删除').click();
  await expectToast(page, '删除成功');
  await closeModal(page);
  // Deleting the stored guest also removes the guest from the booking, without a confirmation in
  // the list.
  await expect(row(page, '尤海波')).toHaveCount(0);
  await button(page, '添加外部联系人').click();
  await person(page, '钱塘').click();
  await leaveBy(button(page, '确认'));
  await expect(row(page, '钱塘')).toBeVisible();
  // This guest is removed from the booking alone. The order at the end must not contain either of
  // the two removed guests.
  await button(page, '移除钱塘').click();

  await leaveBy(button(page, '提交'));
  await toggle(cards(page).first());
  await reserve(cards(page).first(), 'Y');
  await button(page, '提交').click();
  // A guest without a document doesn't prevent the search, but the order is refused.
  await expectToast(page, '请输入出差人证件号信息');
  await row(page, '尤晓梅').click();
  await field(page, '证件号').fill(otherCard);
  await save(page);
  await expect(row(page, '尤晓梅')).toContainText(otherCard);
  await submitForm(page);
  const [{ body }] = await control.calls('POST /chengfan-tmc/flight/order/create');
  const guest = { passengerName: '尤晓梅', passengerPhone: '19900000002', licenseNo: otherCard };
  // `toMatchObject` also compares the length of arrays, so a third passenger would fail the test.
  expect(body).toMatchObject({ passengers: [{ passengerName: '周明轩' }, guest] });
});

test('an order waits until a correction is saved, and contains changes from other devices', async ({
  page,
  control,
}) => {
  await leaveBy(button(page, '确认'));
  await leaveBy(button(page, '提交'));
  await toggle(cards(page).first());
  await reserve(cards(page).first(), 'Y');
  await row(page, '尤海波').click();
  await field(page, '证件号').fill(otherCard);
  // The answer is held until `control.release()`, which keeps the save unfinished for the next
  // steps.
  await control.rules([{ match: 'staff.updateIdentityInfo', hold: true }]);
  await save(page);
  await expect(button(page, '完成')).toHaveAttribute('aria-busy', 'true');
  // The user tries to leave during the save. The event is sent directly, because an ordinary click
  // might wait until the button can be used. The correction must still arrive in the form.
  await button(modal(page), '返回').dispatchEvent('click');
  await control.release();
  await expect(row(page, '尤海波')).toContainText(otherCard);

  const zhou = { id: sampleId('staff', yunling, '周明轩'), name: '周明轩', mobile: '19912345678' };
  // The form is already open when the number changes, so the order can only contain it if the app
  // loads the staff again on submission.
  await control.rules([{ match: 'POST /api/v1/staff/byIds', reply: [zhou] }]);
  await submitForm(page);
  const [{ body }] = await control.calls('POST /chengfan-tmc/flight/order/create');
  // A new mobile number goes into the order without a question, unlike the changed document in the
  // next test.
  expect(body).toMatchObject({ passengers: [{ passengerPhone: '19912345678' }, { licenseNo: otherCard }] });
});

test('a ticket is only booked with the document that the form shows', async ({ page, control, server }) => {
  await leaveBy(button(page, '确认'));
  await leaveBy(button(page, '提交'));
  await toggle(cards(page).first());
  await reserve(cards(page).first(), 'Y');
  await expect(row(page, '周明轩')).toContainText('身份证');
  const passport = { certificateType: ECertificateType.PASSPORT, fullName: '周明轩', idNo: 'E12345678' };
  // A second client adds the passport on the same server, so the open form still shows the old
  // document.
  const owner = await TestApp.connect(server, '13800000003');
  await owner.call('staff.createIdentityInfo', { staffId: sampleId('staff', yunling, '周明轩'), ...passport });

  // The first attempt must stop with a message. After it the form shows the new document, and the
  // user has to submit again.
  await button(page, '提交').click();
  await expect(page.getByRole('alertdialog')).toContainText('周明轩的证件已变更，请核对后重新提交');
  await answer(page, '确定');
  await expect(row(page, '周明轩')).toContainText('护照 E12345678');
  await lookOver(page);
  await submitForm(page);
  const orders = await control.calls('POST /chengfan-tmc/flight/order/create');
  // Exactly one order may exist, which proves that the first attempt sent none.
  expect(orders.map(({ body }) => body)).toMatchObject([{ passengers: [{ licenseNo: 'E12345678' }, {}] }]);
});
