/*
 * Finds visible flaws by examining the rendered page. `watchTexts` keeps watching for wrong texts
 * while a test runs, whereas `lookOver` is called for a finished screen and runs three checks in
 * turn, the last at double font size. The checks are sent into the page as source text, so they
 * can use only browser features and what they declare themselves. Each returns a list of messages,
 * and an empty list means success.
 */
import { createRequire } from 'node:module';
import { basename, dirname, join } from 'node:path';
import { type Page, expect, test } from '@playwright/test';
import type axe from 'axe-core';

/**
 * Runs inside the page, in every test. Reports texts with missing values, such as "undefined", or with a city's code
 * instead of its name.
 */
export function watchTexts(): void {
  // The words count anywhere in a text, but a city code only if it is the whole text: "2012345" is
  // reported, "No. 2012345" is not.
  const wrong = /undefined|NaN|Infinity|Invalid Date|\[object Object\]|^\s*(17|18|20)\d{5}\s*$/;
  const check = (node: Node) => {
    const texts = document.createTreeWalker(node, NodeFilter.SHOW_TEXT);
    // Starts with the node itself, because a changed text arrives as the text node. For an added
    // element, the walker then goes through everything below it, as the observer names only the
    // topmost added node.
    for (let text: Node | null = node; text; text = texts.nextNode()) {
      const isShown = text instanceof Text && !text.parentElement?.closest('script, style, pre');
      if (isShown && wrong.test(text!.nodeValue!)) console.error(`ERROR on screen: ${text!.nodeValue!.trim()}`);
    }
  };
  new MutationObserver((changes) => {
    for (const { type, target, addedNodes } of changes) {
      if (type === 'characterData') check(target);
      else addedNodes.forEach(check);
    }
  }).observe(document, { subtree: true, childList: true, characterData: true });
}

/**
 * Fails if the screen has visible flaws, problems for screen readers, or text that is cut off at twice the font size.
 */
export async function lookOver(page: Page): Promise<void> {
  // Polling repeats the check until the list is empty, so pictures and transitions get time to
  // finish. Only flaws that last make it fail.
  await expect.poll(() => page.evaluate(flaws), { message: 'flaws on the screen' }).toEqual([]);
  // The script stays in the document until the next page load, so a second call on the same page
  // needn't add it again.
  if (!(await page.evaluate(() => 'axe' in window))) {
    await page.addScriptTag({ path: createRequire(import.meta.url).resolve('axe-core/axe.min.js') });
  }
  await expect.poll(() => page.evaluate(barriers), { message: 'serious findings of axe' }).toEqual([]);
  await page.evaluate(() => (document.documentElement.style.fontSize = '200%'));
  await expect
    .poll(() => page.evaluate(hiddenTexts), { message: 'hidden parts of text of twice the size' })
    .toEqual([]);
  // Removes the inline size again, so that the pictures and the rest of the test use the normal
  // font size.
  await page.evaluate(() => (document.documentElement.style.fontSize = ''));
  if (process.env['SCREENS']) await photograph(page, process.env['SCREENS']);
}

/** `SCREENS=folder npm run e2e` saves pictures of each checked screen, in the sizes of two phones and a desktop. */
async function photograph(page: Page, folder: string): Promise<void> {
  const { file, testId, attachments } = test.info();
  const onTop = await page.locator('[data-page]:visible').last().getAttribute('data-page');
  // The number of attachments keeps the names of repeated calls apart. With none before, the first
  // call ends in "-0" and adds three pictures, so the next one ends in "-3".
  const name = `${basename(dirname(file))}-${onTop}-${testId.slice(-6)}-${attachments.length}`;
  const usual = page.viewportSize()!;
  for (const size of [
    { width: 390, height: 844 },
    { width: 320, height: 568 },
    { width: 1440, height: 900 },
  ]) {
    const path = join(folder, `${size.width}`, `${name}.png`);
    await page.setViewportSize(size);
    await page.screenshot({ path, scale: 'css' });
    attachments.push({ name, path, contentType: 'image/png' });
  }
  await page.setViewportSize(usual);
}

function flaws(): string[] {
  const shown = <E extends Element>(selector: string) =>
    [...document.querySelectorAll<E>(selector)].filter((each) => each.checkVisibility({ visibilityProperty: true }));
  // A picture that is still loading is not `complete` and doesn't count. One that failed is
  // complete but has no width.
  const broken = shown<HTMLImageElement>('img').filter(({ complete, naturalWidth }) => complete && !naturalWidth);
  const unknown = shown('i[class*="icon-"]').filter((icon) => !getComputedStyle(icon).getPropertyValue('--glyph'));
  // A style that sets `display` overrides the `hidden` attribute, so such elements can still be
  // visible.
  const meantToBeHidden = shown('[hidden]');
  const tooWide = shown('ion-content').filter((content) => {
    const inner = content.shadowRoot?.querySelector('.inner-scroll');
    // One pixel of tolerance, because both widths are rounded.
    return inner && inner.scrollWidth > inner.clientWidth + 1;
  });
  return [
    ...broken.map(({ src }) => `broken picture ${src}`),
    ...unknown.map(({ className }) => `unknown icon ${className}`),
    ...meantToBeHidden.map(({ localName, textContent }) => `not hidden: ${localName} ${textContent.trim()}`),
    ...tooWide.map((content) => `too wide: ${content.parentElement?.localName}`),
  ];
}

async function barriers(): Promise<string[]> {
  const { violations } = await (window as unknown as { axe: typeof axe }).axe.run({ resultTypes: ['violations'] });
  return violations
    .filter(({ impact }) => impact === 'serious' || impact === 'critical')
    .flatMap(({ id, nodes }) => nodes.map(({ html, any }) => `${id}: ${html.slice(0, 160)} ${any[0]?.message ?? ''}`));
}

/** Finds texts that are cut off, and texts and icons that overlap. */
function hiddenTexts(): string[] {
  interface Line {
    text: string;
    box: DOMRect;
    holder: Element;
    scroller?: Element;
  }
  const layers = '[data-page], ion-modal, ion-alert, ion-action-sheet';
  // Follows the rendered nesting: first the slot, then the parent, then the host of the shadow
  // root. At the root of the document there is no host, which ends the loops below.
  const outwards = (element: Element): Element | null =>
    element.assignedSlot ?? element.parentElement ?? (element.getRootNode() as ShadowRoot).host;
  // The search for clipping frames ends at such an element: what lies outside a scroller can be
  // scrolled into view, and fixed parts don't move with the content around them.
  const staysOrScrolls = (element: Element) => {
    const { overflowX, overflowY, position } = getComputedStyle(element);
    return /fixed|sticky/.test(position) || /auto|scroll/.test(overflowX + overflowY);
  };
  const found = new Set<string>();
  const lines: Line[] = [];
  const range = document.createRange();
  const nodes = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT);
  while (nodes.nextNode()) {
    const text = nodes.currentNode.nodeValue!.trim().slice(0, 40);
    const holder = nodes.currentNode.parentElement!;
    if (!text || !holder.checkVisibility({ visibilityProperty: true, opacityProperty: true })) continue;
    // Maps position their own texts.
    if (holder.closest('app-map, baidu-map, amap')) continue;
    range.selectNodeContents(nodes.currentNode);
    const box = range.getBoundingClientRect();
    // Texts only for screen readers have the size of a pixel.
    if (box.width < 2 || box.height < 2) continue;

    // Tolerance above and below, as the box of a text can be higher than its visible letters. At
    // 32px it is 6.4px.
    const slack = parseFloat(getComputedStyle(holder).fontSize) / 5;
    let around: Element | null = holder;
    for (; around; around = outwards(around)) {
      if (staysOrScrolls(around)) break;
      const { overflowX, overflowY } = getComputedStyle(around);
      if (!/hidden|clip/.test(overflowX + overflowY)) continue;
      const frame = around.getBoundingClientRect();
      // The hidden slides of a carousel are completely outside its frame. They don't count as cut off.
      if (frame.width < 2 || box.left >= frame.right - 1 || box.right <= frame.left + 1) break;
      const isWithin = box.left > frame.left - 2 && box.right < frame.right + 2;
      if (!isWithin || box.top < frame.top - slack || box.bottom > frame.bottom + slack) found.add(`cut off: ${text}`);
    }
    // Gives one box for each line of a wrapped text. A single box around them all would also cover
    // the empty space beside a short last line.
    for (const line of range.getClientRects()) {
      if (line.bottom > 0 && line.top < innerHeight)
        lines.push({ text, box: line, holder, scroller: around ?? undefined });
    }
  }
  for (const icon of document.querySelectorAll('i[class*="icon-"]')) {
    if (!icon.checkVisibility({ visibilityProperty: true, opacityProperty: true })) continue;
    const box = icon.getBoundingClientRect();
    let around: Element | null = icon;
    for (; around; around = outwards(around)) if (staysOrScrolls(around)) break;
    if (box.bottom > 0 && box.top < innerHeight) {
      lines.push({ text: icon.className, box, holder: icon, scroller: around ?? undefined });
    }
  }
  for (const [index, one] of lines.entries()) {
    for (const other of lines.slice(index + 1)) {
      // The size of the common area, negative if the boxes are apart. Boxes from 10 to 50 and from
      // 40 to 90 share 50 − 40 = 10 pixels. With heights of 30 and 24, a common height below 8 is
      // ignored.
      const width = Math.min(one.box.right, other.box.right) - Math.max(one.box.left, other.box.left);
      const height = Math.min(one.box.bottom, other.box.bottom) - Math.max(one.box.top, other.box.top);
      // Lines of text may overlap a little.
      if (width < 3 || height < Math.min(one.box.height, other.box.height) / 3) continue;
      // Icons may overlap: half a star lies on top of a whole one.
      if (one.holder.localName === 'i' && other.holder.localName === 'i') continue;
      // Content may pass below a fixed bar or lie behind a dialog. An overlap counts only within
      // the same scroller and the same layer, and between different elements.
      const areApart = one.scroller !== other.scroller || one.holder.closest(layers) !== other.holder.closest(layers);
      if (one.holder !== other.holder && !areApart) found.add(`one over the other: ${one.text}, ${other.text}`);
    }
  }
  return [...found];
}
