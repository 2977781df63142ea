import { expect, test } from './app';

test('somebody who signed in at an earlier visit is signed in still', async ({ page, signIn }) => {
  await signIn('13800000002');
  await page.goto('./');
  await expect(page.getByRole('tab', { name: '首页' })).toBeVisible();
  await expect.poll(() => page.evaluate(() => sessionStorage.getItem('cur_staff'))).toContain('林晓舟');
});
