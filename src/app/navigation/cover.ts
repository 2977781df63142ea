/*
 * Covers a page's element with a status layer and locks the page until `close` is called, which is
 * also kept in the page's `whenGone`.
 */
import { type OverlayRef } from './overlays';
import { type PlacedPage } from './placed-page';

/** Shows a spinner. The page ignores taps and input, but the user can go back. */
export function coverPage(page: PlacedPage, text = ''): OverlayRef {
  const cover = document.createElement('div');
  cover.className = 'page-cover';
  cover.setAttribute('role', 'status');
  cover.setAttribute('aria-label', text || '加载中');
  cover.append(document.createElement('div'));
  cover.firstElementChild!.append(text);
  page.element?.append(cover);
  const unlock = page.lock();

  let close!: () => Promise<boolean>;
  const closed = new Promise<object>((resolve) => {
    close = async () => {
      // The first call takes `close` out of `whenGone`, so a second call returns false and can't
      // run `unlock` twice.
      if (!page.whenGone.delete(close)) return false;
      cover.remove();
      unlock();
      resolve({});
      return true;
    };
  });
  page.whenGone.add(close);
  return { opened: Promise.resolve(true), closed, close };
}
