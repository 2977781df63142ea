/*
 * Loads the login page at seven viewport sizes, some with a simulated status bar, and checks that
 * the picture leaves the form free. The picture is first turned into inline SVG, then the tops of
 * its last circle and last group are compared with the bottom of the form's last child.
 */
import { expect, test } from '../app';
import { button } from '../screen';

test('the sun and the boat stay clear of the login form', async ({ page }) => {
  for (const [width, height, statusBar] of [
    [360, 640, 0],
    [360, 740, 24],
    [375, 667, 0],
    [375, 812, 50],
    [390, 780, 0],
    [414, 736, 0],
    [1280, 720, 0],
  ] as const) {
    await page.setViewportSize({ width, height });
    await page.goto('./');
    await page.addStyleTag({ content: `html { --ion-safe-area-top: ${statusBar}px !important }` });
    await expect(button(page, '登录')).toBeVisible();
    // Replaces the <img> by its SVG elements, so the test can measure parts of the drawing.
    const picture = page.locator('night-sea img');
    await picture.evaluate(async (image: HTMLImageElement) => {
      const drawing = await (await fetch(image.currentSrc)).text();
      const { offsetWidth: width, offsetHeight: height } = image;
      // The drawing takes over the rendered size of the image, so its parts are measured at the
      // scale the user sees. Only the first "<svg" is replaced.
      image.outerHTML = drawing.replace('<svg', `<svg width="${width}" height="${height}"`);
    });
    const top = (part: string) =>
      page
        .locator(`night-sea ${part}`)
        .last()
        .evaluate((element) => element.getBoundingClientRect().top);
    const form = await page.locator('form').evaluate((element) => element.lastElementChild!.getBoundingClientRect());
    expect(await top('circle'), `the sun at ${width} × ${height}`).toBeGreaterThanOrEqual(form.bottom);
    expect(await top('g'), `the boat at ${width} × ${height}`).toBeGreaterThanOrEqual(form.bottom);
  }
});
