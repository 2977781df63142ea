/*
 * Signs in, opens the records page of the workshop and checks that a person with a company, an
 * untranslated state code and two kinds of trip details appear with the texts that belong to them.
 */
import { expect, test } from '../app';

test('records arrive with what they refer to, in their kinds, and with the names of their states', async ({
  page,
  signIn,
}) => {
  await signIn('13800000002');
  await page.goto('/#/workshop/RecordsPage');
  await expect(page.getByRole('heading', { name: '杭州云岭智能科技有限公司 林晓舟' })).toBeVisible();
  await expect(page.getByText('WAIT_RESERVE')).toBeVisible();
  const details = page.getByRole('list', { name: '行程明细' }).getByRole('listitem');
  await expect(details.filter({ hasText: 'HOTEL' }).first()).toContainText('待预订');
  await expect(details.filter({ hasText: 'OUT_TRIP' }).first()).toContainText('1808925 - ');
});
