import { type Page } from '@playwright/test';
import { sampleId } from '../../local-server/core/samples';
import { type SignIn, expect } from '../app';
import { leaveBy, openTab } from '../screen';

export const applicant = '13800000002';
export const approver = '13800000003';

/** The applicant's sample approval requests. */
export const requests = {
  waiting: sampleId('trip', '林晓舟', 0),
  /** Has three travellers. The first approver has already agreed. */
  handedOn: sampleId('trip', '林晓舟', 4),
  rejected: sampleId('trip', '林晓舟', 5),
  passed: sampleId('trip', '林晓舟', 15),
  rejectedModification: sampleId('trip', '林晓舟', 62),
};

/** The approver sees the approver's view, other users the applicant's view. */
export async function openRequest(page: Page, signIn: SignIn, mobile: string, id: string): Promise<void> {
  await signIn(mobile);
  await page.goto(`./#/trip-approval/approve-detail/${id}/${Number(mobile === approver)}`);
}

export async function openMine(page: Page, signIn: SignIn, mobile: string, entry: string): Promise<void> {
  await signIn(mobile);
  await page.goto('./');
  await openTab(page, '我的');
  await leaveBy(page.getByRole('button', { name: entry }));
}

/** The title shows the filter's name after the list has loaded. */
export async function chooseFilter(page: Page, name: string): Promise<void> {
  await page.getByRole('heading', { level: 1 }).getByRole('button').click();
  await page.getByRole('radio', { name }).click();
  await expect(page.getByRole('heading', { name, level: 1 })).toBeVisible();
}
