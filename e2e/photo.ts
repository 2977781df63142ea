import { type Page } from '@playwright/test';

/**
 * Creates a JPEG like a phone's camera. The `orientation` tag says how the phone was held: 1 is landscape, 6 is
 * upright. In landscape, the left half is red, the right half is blue and the upper edge is green.
 */
export async function takePhoto(page: Page, width: number, height: number, orientation: 1 | 6 = 1) {
  const areas: [colour: string, x: number, y: number, width: number, height: number][] = [
    ['red', 0, 0, width / 2, height],
    ['blue', width / 2, 0, width / 2, height],
    ['lime', 0, 0, width, height / 8],
  ];
  const data = await page.evaluate(
    ([size, parts]) => {
      const canvas = document.createElement('canvas');
      [canvas.width, canvas.height] = size;
      const context = canvas.getContext('2d')!;
      for (const [colour, ...area] of parts) {
        context.fillStyle = colour;
        context.fillRect(...area);
      }
      return canvas.toDataURL('image/jpeg').split(',')[1];
    },
    [[width, height], areas] as const,
  );
  const jpeg = Buffer.from(data, 'base64');
  // The orientation tag is in its own segment, after the JPEG's first two bytes.
  const tag = Buffer.from(
    `ffe1002245786966000049492a0008000000010012010300010000000${orientation}00000000000000`,
    'hex',
  );
  return {
    name: 'photo.jpg',
    mimeType: 'image/jpeg',
    buffer: Buffer.concat([jpeg.subarray(0, 2), tag, jpeg.subarray(2)]),
  };
}
