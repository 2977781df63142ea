/*
 * Provides the steps that the tests of invoices share. openExpenses signs in and opens the trip of
 * a sample claim, and openInvoices goes on to the invoices of one item, so both need the same
 * type. The other helpers work on the forms there, and wait until a popover or modal is gone,
 * because it would catch the next tap.
 */
import { type Locator, type Page } from '@playwright/test';
import { type SignIn, expect } from '../app';
import { type EAuditStatus } from '@models/trip/invoice.enums';
import { ETripType } from '@models/trip/trip.enums';
import { sampleClaim } from '../../local-server/testing/sample-claims';
import { takePhoto } from '../photo';
import { button, heading, leaveBy, row } from '../screen';

export const refusal = { code: -500, msg: '系统繁忙' };

/** The first hotel stay or journey on a trip's page. */
export const itemOf = (page: Page, type = ETripType.HOTEL) =>
  page.locator('tp-detail-item', { hasText: type === ETripType.HOTEL ? '入住' : '最晚到达' }).first();

/**
 * Counts from 1, like the label on the page.
 */
export const card = (page: Page, nth = 1) => page.getByRole('region', { name: `第${nth}张票据`, exact: true });

export async function openExpenses(
  page: Page,
  signIn: SignIn,
  state: keyof typeof EAuditStatus,
  type = ETripType.HOTEL,
) {
  const claim = sampleClaim(state, type);
  await signIn('13800000002');
  await page.goto(`./#/trip/make-expense/${claim.plan.id}`);
  await expect(itemOf(page, type)).toBeVisible();
  return claim;
}

/**
 * The pattern fits the button for uploading as well as the one for viewing, so the item may have
 * invoices or not.
 */
export async function openInvoices(page: Page, type = ETripType.HOTEL): Promise<void> {
  await leaveBy(itemOf(page, type).getByRole('button', { name: /票据/ }));
  await expect(heading(page, '添加票据')).toBeVisible();
}

export async function choose(page: Page, form: Locator, field: string, choice: string): Promise<void> {
  await row(form, field).click();
  await page.getByRole('radio', { name: choice, exact: true }).click();
  await expect(page.locator('ion-popover')).toHaveCount(0);
}

export async function closeModal(page: Page, name: string): Promise<void> {
  await button(page.locator('ion-modal'), name).click();
  await expect(page.locator('ion-modal')).toHaveCount(0);
}

/**
 * Returns when the modal has closed, which can be before the picture has arrived on the server.
 * Callers that need the stored picture must wait for it themselves.
 */
export async function upload(page: Page, form: Locator): Promise<void> {
  await form.getByLabel('上传票据').setInputFiles(await takePhoto(page, 200, 120));
  await closeModal(page, '确定');
}

export async function enterInvoice(page: Page, amount: number, kind: string): Promise<void> {
  await button(page, '添加票据').click();
  const form = page.getByRole('region', { name: '新票据' });
  await form.getByLabel('票据金额').fill(`${amount}`);
  await upload(page, form);
  await expect(form.getByRole('img', { name: '已上传的票据' })).toBeVisible();
  await choose(page, form, '类型', kind);
  await button(form, '发票日期').click();
  await closeModal(page, '确定');
  await button(form, '确认').click();
  // A new invoice becomes number 1. After 66 and then 77 are entered, card 1 shows 77 and card 2
  // shows 66.
  await expect(card(page)).toContainText(`¥${amount}`);
}
