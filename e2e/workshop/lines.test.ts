import { expect, test } from '../app';
import { lookOver } from '../look-over';
import { tab } from '../screen';

const shares = 8;

for (let share = 0; share < shares; share++) {
  test(`every page in the list of the workshop opens without an error (part ${share + 1} of ${shares})`, async ({
    page,
    signIn,
  }) => {
    const lines = page.getByRole('main').getByRole('button');
    async function openLines(mobile: string) {
      await page.goto('./config.json');
      // With the last user's stored data, the servers would refuse the next user's requests.
      await page.evaluate(() => (localStorage.clear(), sessionStorage.clear()));
      await signIn(mobile);
      await page.goto('/#/workshop/lines');
      await expect(page.getByRole('heading', { name: '没有入口的页面' })).toBeVisible();
    }

    await openLines('13800000001');
    const texts = await lines.allInnerTexts();
    expect(texts).not.toEqual([]);

    for (const [index, text] of texts.entries()) {
      if (index % shares !== share) continue;
      const [title, name, mobile] = text.split(/\n+/);
      await test.step(name, async () => {
        await openLines(mobile);
        await lines.nth(index).click();
        await expect(page.locator('body')).toHaveAttribute('data-line', title);
        await expect(page.getByRole('status', { name: '加载中' })).toHaveCount(0);
        await expect(page.getByRole('button', { name: /重试|重新加载/ })).toHaveCount(0);
        await lookOver(page);
      });
    }
  });
}

test('the workshop also opens while the app is running', async ({ page, signIn }) => {
  await signIn('13800000001');
  await page.goto('./');
  await expect(tab(page, '首页')).toBeVisible();
  await page.evaluate(() => (location.hash = '#/workshop/lines'));
  await expect(page.getByRole('heading', { name: '没有入口的页面' })).toBeVisible();
  await expect(page).toHaveURL(/#\/workshop\/lines$/);
});
