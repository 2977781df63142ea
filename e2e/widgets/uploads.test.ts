import { type Page } from '@playwright/test';
import { expect, test } from '../app';
import { takePhoto } from '../photo';
import { lookOver } from '../look-over';
import { button } from '../screen';

test.beforeEach(({ page }) => page.goto('/#/workshop/UploadsPage'));

const chooser = (page: Page, name: string) => page.locator(`input[aria-label="${name}"]`);

async function closeBy(page: Page, choice: string): Promise<void> {
  await button(page, choice).click();
  await expect(page.locator('ion-modal')).toHaveCount(0);
}

/** The uploaded picture's size and type, and four colours from its upper left to its lower right corner. */
async function uploaded(page: Page, name: string) {
  const image = page.getByRole('img', { name });
  await expect(image).toBeVisible();
  return image.evaluate(async (element: HTMLImageElement) => {
    await element.decode();
    const { naturalWidth: width, naturalHeight: height } = element;
    const canvas = document.createElement('canvas');
    [canvas.width, canvas.height] = [width, height];
    const context = canvas.getContext('2d')!;
    context.drawImage(element, 0, 0);
    const colours = [0.02, 0.3, 0.7, 0.98].map((part) => {
      const rgb = [...context.getImageData(width * part, height * part, 1, 1).data.slice(0, 3)];
      return ['red', 'green', 'blue'][rgb.indexOf(Math.max(...rgb))];
    });
    return { size: `${width} × ${height}`, type: (await (await fetch(element.src)).blob()).type, colours };
  });
}

test('photos are shown and uploaded upright, and in the requested size', async ({ page }) => {
  const upright = await takePhoto(page, 4000, 3000, 6);
  await chooser(page, '缩小票据').setInputFiles(upright);
  await expect(page.locator('pic-view canvas')).toHaveJSProperty('width', 3000);
  await expect(page.locator('pic-view canvas')).toHaveJSProperty('height', 4000);
  await closeBy(page, '确定');
  // The colours along the diagonal of the upright photo: its red half is at the top, its green edge on the right.
  const colours = ['red', 'red', 'blue', 'green'];
  expect(await uploaded(page, '缩小票据')).toEqual({ size: '1024 × 1365', type: 'image/png', colours });

  await chooser(page, '直接上传').setInputFiles(await takePhoto(page, 800, 600));
  expect(await uploaded(page, '直接上传')).toMatchObject({ size: '800 × 600', type: 'image/png' });

  await chooser(page, '预览原图').setInputFiles(await takePhoto(page, 800, 600));
  await closeBy(page, '确定');
  expect(await uploaded(page, '预览原图')).toMatchObject({ size: '800 × 600', type: 'image/jpeg' });
});

test('the user moves, scales and rotates a photo with the fingers, and its middle part is uploaded', async ({
  page,
}) => {
  await chooser(page, '裁剪头像').setInputFiles(await takePhoto(page, 400, 400));
  const editor = page.locator('pic-editor canvas');
  await expect(editor).toHaveJSProperty('width', 390);
  const { x, y, width, height } = (await editor.boundingBox())!;
  const [middleX, middleY] = [x + width / 2, y + height / 2];
  const screen = await page.context().newCDPSession(page);
  /** Positions are relative to the middle of the picture. Without positions, all fingers are lifted. */
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...fingers: [x: number, y: number][]) =>
    screen.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: fingers.map(([right, down]) => ({ x: middleX + right, y: middleY + down })),
    });

  // Moves the picture down, until its green upper edge is in the part that will be uploaded.
  await touch('touchStart', [0, 0]);
  await touch('touchMove', [0, 10]);
  await touch('touchMove', [0, 90]);
  await touch('touchEnd');
  await closeBy(page, '确定');
  const moved = ['green', 'red', 'blue', 'blue'];
  expect(await uploaded(page, '裁剪头像')).toEqual({ size: '160 × 160', type: 'image/png', colours: moved });

  const avatar = page.getByRole('img', { name: '裁剪头像' });
  const first = (await avatar.getAttribute('src'))!;

  // Makes the picture half as large, and turns it 90° to the right.
  await chooser(page, '裁剪头像').setInputFiles(await takePhoto(page, 400, 400));
  await expect(editor).toHaveJSProperty('width', 390);
  await touch('touchStart', [-50, 0], [50, 0]);
  await touch('touchMove', [-51, 0], [51, 0]);
  await touch('touchMove', [-25, 0], [25, 0]);
  await touch('touchMove', [-18, -18], [18, 18]);
  await touch('touchMove', [0, -25], [0, 25]);
  // One of the two fingers jumps. This must not turn the picture.
  await touch('touchMove', [50, 25], [0, 25]);
  await touch('touchEnd');
  await closeBy(page, '确定');
  const turned = ['red', 'red', 'blue', 'green'];
  await expect(avatar).not.toHaveAttribute('src', first);
  expect((await uploaded(page, '裁剪头像')).colours).toEqual(turned);

  // If the page sets no size for the picture, the editor's whole visible area is uploaded.
  await chooser(page, '摆正票据').setInputFiles(await takePhoto(page, 3900, 400));
  await expect(editor).toHaveJSProperty('width', 3900);
  await closeBy(page, '确定');
  expect((await uploaded(page, '摆正票据')).size).toBe(`3900 × ${height * 10}`);
});

test('a failed upload shows a message, and the same photo can be selected again', async ({ page, control }) => {
  await control.rules([{ match: 'POST /upload/ajax-upload-file', times: 1, status: 500 }]);
  const photo = await takePhoto(page, 40, 30);
  await chooser(page, '直接上传').setInputFiles(photo);
  await expect(page.getByText('上传失败')).toBeVisible();
  await expect(chooser(page, '直接上传')).toHaveValue('');
  await chooser(page, '直接上传').setInputFiles(photo);
  await expect(page.getByText('已上传 40 × 30')).toBeVisible();
});

test('nothing is uploaded if the user cancels or the file is not a picture', async ({ page, control }) => {
  await chooser(page, '预览原图').setInputFiles(await takePhoto(page, 40, 30));
  await closeBy(page, '取消');
  await chooser(page, '预览原图').setInputFiles({ name: 'a.jpg', mimeType: 'image/jpeg', buffer: Buffer.from('text') });
  await expect(page.getByText('图片无法打开')).toBeVisible();
  await lookOver(page);
  await closeBy(page, '确定');
  await expect(page.getByRole('heading', { name: '上传图片' })).toBeVisible();
  expect(await control.calls('POST /upload/ajax-upload-file')).toEqual([]);
});

test.describe('with a mouse', () => {
  test.use({ isMobile: false, hasTouch: false, deviceScaleFactor: 1 });

  test('the mouse wheel and the buttons scale a photo until all of it is visible', async ({ page }) => {
    await chooser(page, '裁剪头像').setInputFiles(await takePhoto(page, 400, 400));
    const editor = page.locator('pic-editor canvas');
    await expect(editor).toHaveJSProperty('width', 390);
    await editor.hover();
    // Four steps make the green upper edge visible: two of the wheel, two of the button.
    await page.mouse.wheel(0, 200);
    await button(page, '缩小').click({ clickCount: 2 });
    await closeBy(page, '确定');
    expect((await uploaded(page, '裁剪头像')).colours).toEqual(['green', 'red', 'blue', 'blue']);
  });
});
