/** Whether a page is closed (`popped`) or only covered by another page. */
export type Leaving = 'popped' | 'covered';

/**
 * Lifecycle hooks that a page can implement. All are optional.
 *
 * "Enter" means every time the page is shown: the first time, after a return from a page above, and when the user
 * selects the page's tab. When a modal above the page closes, the page isn't entered again.
 *
 * A new page goes through these steps in this order: constructor, `pageCanEnter`, `ngOnInit`, `pageWillEnter`.
 */
export interface PageHooks {
  /**
   * Called before the page is first shown. If the result is false or an error, the page doesn't open. Also called at
   * each return, to reload data. The result is then ignored, and the old data stays on screen until the new data
   * arrives.
   */
  pageCanEnter?(): boolean | Promise<boolean>;
  pageWillEnter?(): void;
  pageDidEnter?(): void;
  /**
   * Called whenever the user or the app goes back from this page: by title bar, swipe, hardware key, browser, `pop` or
   * the closing of its modal. If the result is false, the page stays open. After an error, it closes. If the page
   * itself calls `pop` or the like inside this hook, the hook isn't called a second time.
   */
  pageCanLeave?(): boolean | Promise<boolean>;
  /**
   * Every page that closes gets `popped` once, even if another page covered it. The page may open or close pages in
   * this hook: this happens after the current operation.
   */
  pageWillLeave?(how: Leaving): void;
  pageDidLeave?(how: Leaving): void;
}
