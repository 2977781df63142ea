/** Whether a page is left for good or only covered by another one. */
export type Leaving = 'popped' | 'covered';

/**
 * What a page may implement to follow its own life on screen. All are optional.
 *
 * "Enter" means every showing: the first one, the return from a page above, and the selection of the
 * page's tab. The end of a modal above the page is none of these.
 *
 * A new page is constructed, asked whether it can enter, initialised (`ngOnInit`), and told that it will
 * enter, in this order.
 */
export interface PageHooks {
  /**
   * Asked before the first showing: false, or a failure, keeps the page from appearing at all. Called at each return
   * too, to load anew what may have changed; that can't be refused, and the page shows what it has meanwhile.
   */
  pageCanEnter?(): boolean | Promise<boolean>;
  pageWillEnter?(): void;
  pageDidEnter?(): void;
  /**
   * Asked on every way back: title bar, swipe, hardware key, browser back, `pop`, the end of its modal. A
   * failure counts as yes. A page that goes back by itself while it is asked is not asked again for that.
   */
  pageCanLeave?(): boolean | Promise<boolean>;
  /**
   * Every page that goes is told "popped" once, also one that was covered at the time. It may itself
   * navigate: such calls run after the one that is under way.
   */
  pageWillLeave?(how: Leaving): void;
  pageDidLeave?(how: Leaving): void;
}
