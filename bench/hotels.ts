import { sampleId } from '../local-server/core/samples';
import { type Visitor, onPhone, timeFrames } from './visits';

/** The mean time of a frame while a trip's hotel list scrolls with all of its 300 hotels. */
export function scrollHotels(url: string, visitor: Visitor): Promise<number> {
  return onPhone(visitor, async (page) => {
    await page.goto(`${url}#/trip/trip-list-detail/${sampleId('trip', '林晓舟', 17)}/1`);
    await page.getByRole('button', { name: '预订住宿' }).first().click();
    const rows = page.locator('hotel-row');
    await rows.first().waitFor();
    // While the list is sorted by distance, hotels above the budget are hidden.
    await page.getByRole('button', { name: '排序' }).click();
    await page.getByRole('radio', { name: '星级' }).click();
    await page.waitForFunction(hasScrolledThrough, 300, { polling: 200, timeout: 40_000 });
    return timeFrames(page);
  });
}

function hasScrolledThrough(count: number): boolean {
  const rows = document.querySelectorAll('hotel-row');
  // The list loads more hotels when it scrolls. A second jump to the same row wouldn't scroll, so choose a random one.
  rows[rows.length - 1 - Math.floor(Math.random() * 12)]?.scrollIntoView();
  return rows.length >= count;
}

/** The mean time of a frame while a plain list of 300 rows scrolls. */
export function scrollPlainList(url: string, visitor: Visitor): Promise<number> {
  return onPhone(visitor, async (page) => {
    await page.goto(url);
    await page.getByText('空白页').waitFor();
    await page.locator('ion-content').evaluate((content) => {
      const picture = `data:image/svg+xml,<svg xmlns='http://www.w3.org/2000/svg'><circle cx='48' cy='48' r='40'/></svg>`;
      const rows = Array.from(
        { length: 300 },
        (_, at) => `<img width="96" src="${picture}"><p>第 ${at} 家酒店<br>￥${at}</p>`,
      );
      content.innerHTML = rows.map((row) => `<div style="display:flex;height:128px">${row}</div>`).join('');
    });
    return timeFrames(page);
  });
}
