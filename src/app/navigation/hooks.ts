export type Leaving = 'popped' | 'covered';

/**
 * "Enter" means every time the page is shown: first, after a return from a page above, and when the user selects the
 * page's tab, but not when a modal above the page closes.
 *
 * The order for a new page: constructor, `pageCanEnter`, `ngOnInit`, `pageWillEnter`.
 */
export interface PageHooks {
  /**
   * If the result is false or an error, a new page doesn't open. The hook is also called at each return, to reload
   * data. The result is then ignored, and the old data stays on screen meanwhile.
   */
  pageCanEnter?(): boolean | Promise<boolean>;
  pageWillEnter?(): void;
  pageDidEnter?(): void;
  /**
   * Called on every way back: title bar, swipe, hardware key, browser, `pop` or the closing of the page's modal. If the
   * result is false, the page stays open. After an error, the page closes. If the hook itself calls `pop` or the like,
   * the hook isn't called again.
   */
  pageCanLeave?(): boolean | Promise<boolean>;
  /**
   * Called with `popped` once for every page that closes, even if another page covers it. If the hook calls `push`,
   * `pop` or the like, the call takes effect after the current operation.
   */
  pageWillLeave?(how: Leaving): void;
  pageDidLeave?(how: Leaving): void;
}
