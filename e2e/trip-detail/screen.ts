import { type TripQuery } from '@models/trip/trip-query';
import { type Page } from '@playwright/test';
import { sampleId } from '../../local-server/core/samples';
import { type LocalServer } from '../../local-server/server';
import { TestApp } from '../../local-server/testing/test-app';
import { type SignIn, expect } from '../app';
import { applicant, approver } from '../approval/screen';
import { answer, button, expectToast } from '../screen';

const trip = (at: number) => sampleId('trip', '林晓舟', at);

/** The applicant's sample trips. */
export const trips = {
  beingModified: trip(12),
  /** The request that modifies `beingModified`. */
  modification: trip(61),
  hotelAlone: trip(13),
  /** From 杭州 to 天津 and 深圳 and back. Nothing is booked. */
  twoCities: trip(15),
  forThree: trip(19),
  booked: trip(25),
  cancelled: trip(31),
  awaitsInvoices: trip(36),
  expired: trip(40),
  withInvoices: trip(42),
  failedAudit: trip(47),
  reimbursed: trip(49),
  justOver: trip(64),
};

export const busy = { code: -500, msg: '系统繁忙' };

/** Submits a modification of the trip, and returns the id of the approval request. */
export async function modifyTrip(server: LocalServer, id: string, changes: Partial<TripQuery>): Promise<string> {
  const traveller = await TestApp.connect(server, applicant);
  const { query } = await traveller.call<{ query: string }>('tripPlan.getTripPlan', { id });
  const application = { ...JSON.parse(query), ...changes, modifiedId: id };
  const budget = 'travelBudget.getTravelPolicyBudgetNew';
  const { approveId } = await traveller.call<{ approveId: string }>(budget, application, false);
  await traveller.call('approve.submitApproveNew', { approveId, approveUser: {} });
  traveller.close();
  return approveId;
}

/** Modifies a trip and approves the modification. The request and the new trip share the returned id. */
export async function replaceTrip(server: LocalServer, id: string, changes: Partial<TripQuery>): Promise<string> {
  const approveId = await modifyTrip(server, id, changes);
  const head = await TestApp.connect(server, approver);
  await head.call('tripApprove.oaApproveTripPlan', { id: approveId, approveResult: 1 });
  head.close();
  return approveId;
}

/** `view` is 1 for booking, 2 for invoices. */
export async function openTrip(page: Page, signIn: SignIn, id: string, view: 1 | 2 = 1): Promise<void> {
  await signIn(applicant);
  await page.goto(`./#/trip/trip-list-detail/${id}/${view}`);
  await expect(page.locator('tp-detail-item').first()).toBeVisible();
}

export async function handIn(page: Page): Promise<void> {
  await button(page, '提交审核').click();
  await reply(page, '确认将所有出差票据提交审核吗？', '确定');
  await expectToast(page, '提交成功');
}

/** Returns the reward: ten coins for each yuan that the trip has saved. */
export async function finish(page: Page): Promise<number> {
  await button(page, '完成行程').click();
  const message = page.getByText(/^该行程节省(?<yuan>\d+)元，获得奖励\k<yuan>0帆币$/);
  return Number(/(\d+)帆币/.exec(await message.innerText())![1]);
}

/** Answers the alert with this title. `reason` is for an alert with a text field. */
export async function reply(page: Page, title: string, choice: string, reason?: string): Promise<void> {
  const alert = page.getByRole('alertdialog', { name: title });
  await expect(alert).toBeVisible();
  if (reason !== undefined) await alert.getByRole('textbox').fill(reason);
  await answer(page, choice);
}
