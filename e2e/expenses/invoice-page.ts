import { type Page } from '@playwright/test';
import { type SignIn, expect } from '../app';
import { type EAuditStatus } from '@models/trip/invoice.enums';
import { ETripType } from '@models/trip/trip.enums';
import { sampleClaim } from '../../local-server/testing/sample-claims';
import { heading } from '../company/management';

export const refusal = { code: -500, msg: '系统繁忙' };

/** The first row of a trip's page that is a stay, or a journey. */
export const itemOf = (page: Page, type = ETripType.HOTEL) =>
  page.locator('tp-detail-item', { hasText: type === ETripType.HOTEL ? '入住' : '最晚到达' }).first();

export const card = (page: Page, nth = 1) => page.getByRole('region', { name: `第${nth}张票据`, exact: true });

/** Follows the link to a sample trip whose invoices are in this state. */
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

export async function openInvoices(page: Page, type = ETripType.HOTEL): Promise<void> {
  await itemOf(page, type).getByRole('button', { name: /票据/ }).click();
  await expect(heading(page, '添加票据')).toBeVisible();
}
