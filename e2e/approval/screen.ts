import { type Page } from '@playwright/test';
import { sampleId } from '../../local-server/core/samples';
import { type SignIn, expect } from '../app';
import { leaveBy, openTab } from '../screen';

export const applicant = '13800000002';
export const approver = '13800000003';

/** Sample requests of the applicant. */
export const requests = {
  waiting: sampleId('trip', '林晓舟', 0),
  /** For three travellers; it has passed its first approver. */
  handedOn: sampleId('trip', '林晓舟', 4),
  rejected: sampleId('trip', '林晓舟', 5),
  passed: sampleId('trip', '林晓舟', 15),
};

/** Opens a request as a link does: the approver in their view, others in the applicant's. */
export async function openRequest(page: Page, signIn: SignIn, mobile: string, id: string): Promise<void> {
  await signIn(mobile);
  await page.goto(`./#/trip-approval/approve-detail/${id}/${Number(mobile === approver)}`);
}

/** Opens a page from the personal centre. */
export async function openMine(page: Page, signIn: SignIn, mobile: string, entry: string): Promise<void> {
  await signIn(mobile);
  await page.goto('./');
  await openTab(page, '我的');
  await leaveBy(page.getByRole('button', { name: entry }));
}

/** The title names the filter once its list is there. */
export async function chooseFilter(page: Page, name: string): Promise<void> {
  await page.getByRole('heading', { level: 1 }).getByRole('button').click();
  await page.getByRole('radio', { name }).click();
  await expect(page.getByRole('heading', { name, level: 1 })).toBeVisible();
}
