/*
 * Checks how the invoices of a trip are entered, corrected, deleted and shown, mainly when the
 * server refuses, answers late or loses an answer. The state passed to openExpenses picks the
 * sample claim, and with it what the user may do: add invoices, correct rejected ones or only read
 * them. Tests set rules before the tap they are meant for, and a new list of rules takes the place
 * of the old one. The values sent to the server are compared as a whole where it matters that only
 * changed fields are sent.
 */
import { type TripDetailInvoice } from '@models/trip/trip-detail-invoice';
import { date, formatDate } from '@shared/dates';
import { chinaTime } from '../../local-server/core/samples';
import { expect, sentTo, test } from '../app';
import { ETripType } from '@models/trip/trip.enums';
import { lookOver } from '../look-over';
import { answer, back, button, expectToast, heading, leaveBy, row, shownText } from '../screen';
import {
  card,
  choose,
  closeModal,
  enterInvoice,
  itemOf,
  openExpenses,
  openInvoices,
  refusal,
  upload,
} from './invoice-page';

const { OUT_TRIP } = ETripType;

test('the user enters an invoice with a picture, and it is created once, even after a refusal', async ({
  page,
  signIn,
  control,
}) => {
  // The sample's own values are kept, because the sum and the ids that are sent are compared with
  // them below.
  const { detail, plan } = await openExpenses(page, signIn, 'WAIT_UPLOAD', OUT_TRIP);
  await openInvoices(page, OUT_TRIP);
  await expect(page.locator('add-invoice')).toContainText(
    /交通: 杭州-\p{Script=Han}+\s*0张票据.*您还没有上传票据哦～/su,
  );

  await button(page, '添加票据').click();
  const form = page.getByRole('region', { name: '新票据' });
  await button(form, '确认').click();
  await expectToast(page, '请输入金额');
  // Typed key by key, so the field handles each character as it would for a user. The third
  // decimal is dropped and not rounded: 35.509 becomes 35.50, not 35.51.
  await form.getByLabel('票据金额').pressSequentially('35.509');
  await expect(form.getByLabel('票据金额')).toHaveValue('35.50');
  // The class decides which types are offered next. 快递费 is expected in the list for train tickets.
  await choose(page, form, '分类', '火车票');
  await row(form, '类型').click();
  await expect(page.getByRole('radio', { name: '快递费' })).toBeVisible();
  await lookOver(page);
  await page.getByRole('radio', { name: '快递费' }).click();
  await expect(page.locator('ion-popover')).toHaveCount(0);
  await button(form, '发票日期').click();
  // The choice of a date is cancelled, but the saved invoice must still show one, so the form has
  // a date from the start.
  await closeModal(page, '取消');
  await form.getByLabel('备注').fill('车票寄到公司');

  // Only the first upload fails. The form must stay usable, so that the second attempt can add the
  // picture.
  await control.rules([{ match: 'POST /upload/ajax-upload-file', times: 1, status: 500 }]);
  await upload(page, form);
  await expect(page.getByRole('alertdialog', { name: '错误' })).toContainText('上传失败');
  await answer(page, '确定');
  await upload(page, form);
  await expect(form.getByRole('img', { name: '已上传的票据' })).toBeVisible();
  await lookOver(page);

  const save = 'tripPlan.saveTripDetailInvoice';
  // The first rule is used up by the refusal, and the second then holds the next attempt, so the
  // form is still saving when the key is pressed again.
  await control.rules([
    { match: save, times: 1, error: refusal },
    { match: save, hold: true },
  ]);
  await button(form, '确认').click();
  await expectToast(page, refusal.msg);
  // A cover over the page stops taps but not keys, so the button is pressed by keyboard. The
  // second Enter must not send the invoice again.
  await button(form, '确认').focus();
  await page.keyboard.press('Enter');
  await page.keyboard.press('Enter');
  await control.release();
  await expect(form).toHaveCount(0);
  await expect(card(page)).toContainText(
    /¥35\.5\s*类型\s*火车快递费\s*发票日期\s*\d{4}-\d\d-\d\d\s*备注\s*车票寄到公司/,
  );
  // The sum rises by 35.50. With 100 paid before, the text would be ￥135.50, which relies on the
  // sample having a whole number.
  await expect(page.getByText('个人支付').locator('..')).toContainText(`￥${detail.personalExpenditure + 35}.50`);
  // The first entry is the refused call. Exactly one more with the same values may follow,
  // although Enter was pressed twice.
  const [refused, ...others] = await sentTo(control, save);
  expect(others).toEqual([refused]);
  expect(refused).toMatchObject({
    tripDetailId: detail.id,
    belongTo: plan.belongTo,
    totalMoney: '35.50',
    type: 17,
    payType: 1,
    sourceType: 1,
    status: 0,
    pictureFileId: expect.any(String),
  });

  await button(card(page), '查看票据图片').click();
  const canvas = page.locator('#previewImg canvas');
  await expect(canvas).toBeVisible();
  // The uploaded photo is 200 pixels wide. The canvas keeps this resolution, while its box on the
  // page is stretched to the width of the screen.
  await expect(canvas).toHaveJSProperty('width', 200);
  // Polled, because the size of the box may still change while the picture opens.
  await expect.poll(async () => (await canvas.boundingBox())?.width).toBe(page.viewportSize()!.width);
  await lookOver(page);
  await canvas.click();
  await expect(canvas).toHaveCount(0);

  await button(page, '添加票据').click();
  // The values of the saved invoice must not turn up in the form for the next one.
  await expect(form.getByLabel('票据金额')).toHaveValue('');
  await expect(form.getByText('上传票据')).toBeInViewport();
  await leaveBy(button(form, '取消'));
  await expect(itemOf(page, OUT_TRIP)).toContainText('查看票据');
});

test('an invoice is part of the total even if the answer to its creation was lost', async ({
  page,
  signIn,
  control,
}) => {
  const { detail } = await openExpenses(page, signIn, 'WAIT_UPLOAD');
  await openInvoices(page);
  const save = 'tripPlan.saveTripDetailInvoice';
  await control.rules([{ match: save, hold: true }]);
  // Not awaited here, because it only ends when the new card is visible, and that takes the steps
  // below. It is awaited after the list has been loaded again.
  const entered = enterInvoice(page, 46, '住宿费');
  await expect.poll(() => control.calls(save)).toHaveLength(1);
  // The order matters: the connection is cut while the call is on hold, and then the server
  // handles it. So the invoice is stored, but the app doesn't learn about it.
  await control.disconnect();
  await control.release();
  // While the list can't be loaded, the page must not call it empty, because the user would enter the same invoice
  // again.
  await control.rules([{ match: 'tripPlan.getTripDetailInvoices', error: refusal }]);
  await answer(page, '查看票据列表');
  const reload = button(page, '重新加载');
  await expect(reload).toBeVisible();
  await expect(page.getByText('您还没有上传票据')).toHaveCount(0);
  // Removes the refusal, so that the reload can succeed.
  await control.rules([]);
  await reload.click();
  await entered;
  await expect(page.getByText('个人支付').locator('..')).toContainText(`￥${detail.personalExpenditure + 46}`);
});

test('a rejected invoice is audited again with the saved changes, but without discarded ones', async ({
  page,
  signIn,
  control,
}) => {
  const { invoices, detail } = await openExpenses(page, signIn, 'INVOICE_NOT_PASS', OUT_TRIP);
  const { id, totalMoney } = invoices.find(({ tripDetailId }) => tripDetailId === detail.id)!;
  // Counts the rejected invoices of the whole trip, not just those of the opened item. After one
  // is corrected, the page must show one less.
  const failed = invoices.filter(({ status }) => status === -1).length;
  await expect(shownText(page, `${failed} 张票据审核未通过`)).toBeVisible();
  await expect(button(page, '返回')).toHaveCount(0);
  // The number behind the text is the one rejected invoice of this item. At the end of the test
  // the text has to be there without it.
  await expect(itemOf(page, OUT_TRIP).getByRole('button')).toHaveText(/查看票据\s*1/);
  await lookOver(page);
  await openInvoices(page, OUT_TRIP);
  const remark = page.getByText('发票不清晰，请重新上传');
  await expect(remark).toBeVisible();
  await expect(card(page).getByRole('img', { name: '审核未通过' })).toBeVisible();
  await lookOver(page);

  const update = 'tripPlan.updateTripDetailInvoice';
  // Refuses the first save, to show that the form keeps the new amount. Cancelling afterwards must
  // bring back the old amount and the remark of the auditor.
  await control.rules([{ match: update, times: 1, error: refusal }]);
  await button(card(page), '修改').click();
  await card(page).getByLabel('票据金额').fill('1');
  await upload(page, card(page));
  await expect(card(page).getByRole('img', { name: '已上传的票据' })).toBeVisible();
  await button(card(page), '确认').click();
  await expectToast(page, refusal.msg);
  await expect(card(page).getByLabel('票据金额')).toHaveValue('1');
  await button(card(page), '取消').click();
  await expect(card(page)).toContainText(`¥${totalMoney}`);
  await expect(remark).toBeVisible();

  // An upload that ends after its form was closed must not put its picture into the next form.
  await button(card(page), '修改').click();
  await control.rules([{ match: 'POST /upload/ajax-upload-file', hold: true }]);
  // Starts to wait before the upload begins, so the response can't be missed. It is only awaited
  // after the release.
  const late = page.waitForResponse(/ajax-upload-file/);
  await upload(page, card(page));
  await button(card(page), '取消').click();
  await button(card(page), '修改').click();
  await control.release();
  // Waits for the whole response, so that the late picture has reached the browser before the next
  // form is saved.
  await (await late).finished();
  await card(page).getByLabel('备注').fill('已换清晰的照片');
  await button(card(page), '确认').click();
  await expect(button(card(page), '修改')).toBeVisible();
  await expect(remark).toHaveCount(0);
  // Entry 0 is the refused call. The second contains neither the amount of 1 nor a picture,
  // because both belong to forms that were cancelled. The status and the empty remark send the
  // invoice back to the audit.
  expect((await sentTo(control, update))[1]).toEqual({ id, remark: '已换清晰的照片', status: 0, auditRemark: '' });

  await back(page);
  await expect(shownText(page, `${failed - 1} 张票据审核未通过`)).toBeVisible();
  await expect(itemOf(page, OUT_TRIP).getByRole('button')).toHaveText('查看票据');
  // The trip itself is updated once in the whole test, no matter how many times its invoice is
  // edited.
  expect(await sentTo(control, 'tripPlan.updateTripPlan')).toEqual([{ id: detail.tripPlanId, readNumber: 1 }]);
});

test('a corrected class is saved with a type that belongs to it, and changes nothing without one', async ({
  page,
  signIn,
  control,
}) => {
  await openExpenses(page, signIn, 'INVOICE_NOT_PASS', OUT_TRIP);
  await openInvoices(page, OUT_TRIP);
  await button(card(page), '修改').click();
  // Without exact, 机票 would also match the type 机票行程单.
  const choice = (name: string) => page.getByRole('radio', { name, exact: true });
  // Picks a class and stops at the types that the popover offers next. At this point no type is
  // chosen, so the correction is not complete.
  const correctClass = async () => {
    await row(card(page), '分类').click();
    await choice('火车票').click();
    await expect(choice('机票')).toHaveCount(0);
    await expect(choice('改签费')).toBeVisible();
  };
  await correctClass();
  // Leaves without a type. The class must go back as well, or the invoice would have a class that
  // its type doesn't belong to.
  await page.keyboard.press('Escape');
  await expect(page.locator('ion-popover')).toHaveCount(0);
  await expect(row(card(page), '分类')).toContainText('机票');
  await expect(row(card(page), '类型')).toContainText('机票行程单');

  await correctClass();
  // The class and one of its types have the same name. This tap chooses the type.
  await choice('火车票').click();
  await expect(row(card(page), '类型')).toContainText('火车票');

  // The form for a new invoice has its own types.
  await button(page, '添加票据').click();
  await row(page.getByRole('region', { name: '新票据' }), '类型').click();
  await choice('机票行程单').click();
  // The other form was used last and now has a type for flights. The card must still save the one
  // for trains.
  await button(card(page), '确认').click();
  await expect(card(page)).toContainText(/类型\s*火车票/);
  const sent = await sentTo(control, 'tripPlan.updateTripDetailInvoice');
  // There is one call in all, so the correction that was abandoned has sent nothing. Only the type
  // has changed, and the other two fields go along with each correction.
  expect(sent).toEqual([{ id: expect.any(String), type: 2, status: 0, auditRemark: '' }]);
});

test('each slide shows its own remark of the auditor, and an invoice disappears only after the server has deleted it', async ({
  page,
  signIn,
  control,
}) => {
  await openExpenses(page, signIn, 'INVOICE_NOT_PASS', OUT_TRIP);
  await openInvoices(page, OUT_TRIP);
  const remark = page.getByText('发票不清晰，请重新上传');
  await button(page, '选择添加方式').click();
  await expect(button(page, '手动添加')).toBeVisible();
  await lookOver(page);
  await button(page, '手动添加').click();
  // The form is a slide of its own. Half of it in view is enough to show that the page has moved
  // there.
  await expect(page.getByRole('region', { name: '新票据' })).toBeInViewport({ ratio: 0.5 });
  await expect(page.locator('ion-popover')).toHaveCount(0);
  await expect(remark).toHaveCount(0);
  // The height of the amount field gives a point on the slide where the drag can start.
  const { y } = (await page.getByText('票据金额').first().boundingBox())!;
  await page.mouse.move(340, y + 8);
  await page.mouse.down();
  // Moves 310 pixels to the left in 8 steps. The steps produce moves in between, as a finger does,
  // instead of a single jump.
  await page.mouse.move(30, y + 8, { steps: 8 });
  await page.mouse.up();
  await expect(remark).toBeVisible();

  const deletion = 'tripPlan.deleteTripDetailInvoice';
  await control.rules([{ match: deletion, times: 1, error: refusal }]);
  const remove = async (choice: string) => {
    await button(card(page), '删除').click();
    await expect(page.getByRole('alertdialog', { name: '提示' })).toContainText('删除操作无法恢复，确认删除？');
    await answer(page, choice);
  };
  // Three attempts: the first is cancelled, the second is refused and must leave the invoice in
  // place, and the third deletes it. That makes two calls, as checked below.
  await remove('取消');
  await remove('确定');
  await expectToast(page, refusal.msg);
  await expect(page.getByText('1张票据')).toBeVisible();
  await remove('确定');
  await expect(page.getByText('0张票据')).toBeVisible();
  expect(await sentTo(control, deletion)).toHaveLength(2);
  await back(page);
  // The item offers the upload again, because its only invoice is gone.
  await expect(itemOf(page, OUT_TRIP)).toContainText('上传交通票据');
});

test('invoices in audit are read-only, and a failed load shows an error', async ({ page, signIn, control }) => {
  await openExpenses(page, signIn, 'AUDITING');
  // All invoices are loaded, so the refusal below only affects the tap's own request.
  await expect(page.locator('tp-detail-item', { hasNotText: '查看票据' })).toHaveCount(0);
  const allowance = page.locator('tp-detail-item', { hasText: '补' }).getByRole('button', { name: '查看票据' }).first();
  // Set only after the page has loaded its data, and without a limit, so each later request for a
  // list is refused.
  await control.rules([{ match: 'tripPlan.getTripDetailInvoices', error: refusal }]);
  await allowance.click();
  await expectToast(page, refusal.msg);
  await expect(heading(page, '添加票据')).toHaveCount(0);

  await control.rules([]);
  await leaveBy(allowance);
  await expect(page.locator('add-invoice')).toContainText(/补助: \p{Script=Han}+\s*24张票据/u);
  await expect(page.getByRole('button', { name: /添加|删除|修改/ })).toHaveCount(0);
  // Looking at invoices in audit must not change the trip, unlike in the test with a rejected
  // invoice.
  expect(await sentTo(control, 'tripPlan.updateTripPlan')).toEqual([]);
});

test('the user can go back to the trip even if the server refuses', async ({ page, signIn, control }) => {
  await openExpenses(page, signIn, 'WAIT_UPLOAD');
  await openInvoices(page);
  // Set after the invoices are open, so it only affects what is loaded on the way back.
  await control.rules([{ match: 'tripPlan.getTripDetailInvoices', error: refusal }]);
  await back(page);
  await expectToast(page, refusal.msg);
  await expect(itemOf(page)).toBeVisible();
});

test('an invoice waits for the upload of its picture, and is not saved if the upload fails', async ({
  page,
  signIn,
  control,
}) => {
  await openExpenses(page, signIn, 'WAIT_UPLOAD');
  await openInvoices(page);
  await button(page, '添加票据').click();
  const form = page.getByRole('region', { name: '新票据' });
  await form.getByLabel('票据金额').fill('66');
  await choose(page, form, '类型', '住宿费');
  await button(form, '发票日期').click();
  await closeModal(page, '确定');
  // The common part of the rules below, which add a status or a limit to it.
  const arrival = { match: 'POST /upload/ajax-upload-file', hold: true };
  const waits = page.getByRole('status', { name: '图片上传中' });
  // The upload first waits and then fails. This leaves time to confirm the form while the picture
  // is still on its way.
  await control.rules([{ ...arrival, status: 500 }]);
  await upload(page, form);
  await button(form, '确认').click();
  await expect(waits).toBeVisible();
  await control.release();
  await expect(page.getByRole('alertdialog', { name: '错误' })).toContainText('上传失败');
  await answer(page, '确定');

  await control.rules([arrival]);
  await upload(page, form);
  await button(form, '确认').click();
  await expect(waits).toBeVisible();
  await control.release();
  await expect(card(page)).toContainText('¥66');
  // A single save with a picture shows that the confirmation before the failed upload did not send
  // the invoice without one.
  expect(await sentTo(control, 'tripPlan.saveTripDetailInvoice')).toEqual([
    expect.objectContaining({ pictureFileId: expect.any(String) }),
  ]);

  // The user replaces a wrong picture while it is still being uploaded.
  await button(card(page), '修改').click();
  // Holds the first picture only. The second upload passes it and ends first.
  await control.rules([{ ...arrival, times: 1 }]);
  await upload(page, card(page));
  // The first response is still on hold, so the next one to arrive belongs to the second picture.
  const stored = page.waitForResponse(/ajax-upload-file/);
  await upload(page, card(page));
  const { fileId } = await (await stored).json();
  await button(card(page), '确认').click();
  await expect(card(page).getByRole('img', { name: '查看票据图片' })).toHaveAttribute('src', new RegExp(fileId));
  await control.release();
  // There is one update, and it has the id of the second picture. The first picture was released
  // only after the save and must not replace it.
  expect(await sentTo(control, 'tripPlan.updateTripDetailInvoice')).toMatchObject([{ pictureFileId: fileId }]);
});

test('if an invoice gets no answer, the user checks the list before sending it again', async ({
  page,
  signIn,
  control,
}) => {
  await page.clock.install();
  await openExpenses(page, signIn, 'WAIT_UPLOAD');
  await openInvoices(page);
  await button(page, '添加票据').click();
  const form = page.getByRole('region', { name: '新票据' });
  await form.getByLabel('票据金额').fill('66');
  await choose(page, form, '类型', '住宿费');
  await button(form, '发票日期').click();
  await closeModal(page, '确定');
  const save = 'tripPlan.saveTripDetailInvoice';
  await control.rules([{ match: save, hold: true }]);
  await button(form, '确认').click();
  await expect(page.getByRole('status', { name: '保存中' })).toBeVisible();
  // The call has to be sent before the clock jumps, so that its timeout is already running.
  await expect.poll(() => control.calls(save)).toHaveLength(1);
  // Going back while the invoice is being saved must not close the form.
  await page.goBack();
  await expect(form).toBeVisible();
  await page.clock.fastForward(20_000);
  await expect(page.getByRole('alertdialog', { name: '还没有收到结果' })).toBeVisible();
  await answer(page, '查看票据列表');
  // The held call has not reached the list, so the list is still empty at this point.
  await expect(page.getByText('0张票据')).toBeVisible();
  await expect(form).toHaveCount(0);
  await button(page, '添加票据').click();
  // The result is unknown, so the values are kept and the user does not have to type them again.
  await expect(form.getByLabel('票据金额')).toHaveValue('66');
  // The user believes that the invoice is lost, and enters the next one.
  await form.getByLabel('票据金额').fill('99');
  await control.release();
  await expect(page.getByText('1张票据')).toBeVisible();
  // The late answer adds the first invoice to the list, but the form already holds the next one
  // and must not be emptied.
  await expect(form.getByLabel('票据金额')).toHaveValue('99');
});

test('saving one invoice keeps the text and the picture in the open form of another', async ({
  page,
  signIn,
  control,
}) => {
  await openExpenses(page, signIn, 'WAIT_UPLOAD');
  await openInvoices(page);
  for (const amount of [66, 77]) await enterInvoice(page, amount, '住宿费');
  // Both forms are open at once. Card 1 is the invoice over 77, which was entered last, and card 2
  // the one over 66.
  for (const nth of [1, 2]) await button(card(page, nth), '修改').click();
  await card(page, 2).getByLabel('备注').fill('第二晚');
  await upload(page, card(page, 2));
  await card(page, 1).getByLabel('票据金额').fill('78');
  await button(card(page, 1), '确认').click();
  await expect(card(page, 1)).toContainText('¥78');
  await expect(card(page, 2).getByLabel('备注')).toHaveValue('第二晚');
  await button(card(page, 2), '确认').click();
  await expect(card(page, 2)).toContainText('第二晚');
  const [id, pictureFileId] = [expect.any(String), expect.any(String)];
  const again = { id, status: 0, auditRemark: '' };
  // Each save only contains the changes of its own form. The new amount of card 1 does not turn up
  // in the call of card 2.
  expect(await sentTo(control, 'tripPlan.updateTripDetailInvoice')).toEqual([
    { ...again, totalMoney: '78' },
    { ...again, remark: '第二晚', pictureFileId },
  ]);
});

test('a late answer does not close the form of an invoice if the user has typed more', async ({
  page,
  signIn,
  control,
}) => {
  await page.clock.install();
  await openExpenses(page, signIn, 'WAIT_COMMIT');
  await openInvoices(page);
  await button(card(page), '修改').click();
  const amount = card(page).getByLabel('票据金额');
  await amount.fill('777');
  const save = 'tripPlan.updateTripDetailInvoice';
  await control.rules([{ match: save, hold: true }]);
  await button(card(page), '确认').click();
  await expect.poll(() => control.calls(save)).toHaveLength(1);
  await page.clock.fastForward(20_000);
  await expectToast(page, '连接超时，请重试');
  // Typed after the timeout but before the late answer, so the form no longer matches what the
  // server is about to store.
  await amount.fill('888');
  const read = async () => (await control.calls('tripPlan.getTripDetailInvoices')).length;
  const before = await read();
  await control.release();
  // Waits until the page has handled the late answer. Without this, the form might still be open
  // only because nothing has arrived yet.
  await expect.poll(read, 'the list is read again').toBeGreaterThan(before);
  // This button is only there while the form is open, so the tap also proves that the late answer
  // has not closed it.
  await button(card(page), '确认').click();
  await expect(card(page)).toContainText('¥888');
});

// The local date would be wrong in several of these cases. At 00:30 in China it is around noon of
// the day before in New York, and at 23:30 it is 00:30 of the next day in Tokyo.
for (const [timezoneId, now] of [
  // At these times, New York is a day behind China, and Tokyo a day ahead.
  ['America/New_York', chinaTime(0, 0.5)],
  ['Asia/Tokyo', chinaTime(0, 23.5)],
  // These cities have just changed to or from daylight saving time.
  ['Europe/London', new Date('2027-03-28T23:50+08:00')],
  ['Pacific/Auckland', new Date('2027-04-03T23:50+08:00')],
] as const) {
  test.describe(timezoneId, () => {
    // Playwright only accepts this setting for a file or a group, not inside a test, so each time
    // zone gets its own group.
    test.use({ timezoneId });

    test('a new invoice has the current date in China', async ({ page, signIn, control }) => {
      // The page has been open since yesterday.
      await page.clock.setFixedTime(date(now).subtract(1, 'day').toDate());
      await openExpenses(page, signIn, 'WAIT_UPLOAD');
      await openInvoices(page);
      // The day changes while the page is open. A date that was worked out when the page was
      // loaded would now be yesterday's.
      await page.clock.setFixedTime(now);
      await enterInvoice(page, 120, '住宿费');
      const today = formatDate(now, 'YYYY-MM-DD');
      await expect(card(page)).toContainText(today);
      const [{ invoiceDateTime }] = (await sentTo(control, 'tripPlan.saveTripDetailInvoice')) as TripDetailInvoice[];
      // Checks the stored value too, because the card could show the right day although another
      // moment was sent.
      expect(formatDate(invoiceDateTime, 'YYYY-MM-DD')).toBe(today);
    });
  });
}

test('the link to a trip that does not exist opens the home page', async ({ page, signIn }) => {
  // Signs in first, so that the unknown trip is the only reason to leave the address.
  await signIn('13800000002');
  await page.goto('./#/trip/make-expense/unknown');
  await expect(page.getByRole('tab', { name: '我的' })).toBeVisible();
});

test('from a trip opened by a link, the user gets to the home page, which stays after a reload', async ({
  page,
  signIn,
}) => {
  await openExpenses(page, signIn, 'WAIT_UPLOAD');
  await button(page, '首页').click();
  await expect(page.getByRole('button', { name: '福利商城' })).toBeVisible();
  // The address has to change along with the page, because a reload would otherwise open the trip
  // again.
  await expect(page).not.toHaveURL(/make-expense/);
  await page.reload();
  await expect(page.getByRole('tab', { name: '我的' })).toBeVisible();
});
