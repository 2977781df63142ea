/** Whether a page is left for good or only covered by another one. */
export type Leaving = 'popped' | 'covered';

/**
 * What a page may implement to follow its own life on screen. All are optional.
 *
 * "Enter" means every showing: the first one, the return from a page above, and the selection of the
 * page's tab. The end of a modal above the page is none of these.
 */
export interface PageHooks {
  /** Asked before every showing. False, or a failure, keeps the page from appearing at all. */
  pageCanEnter?(): boolean | Promise<boolean>;
  pageWillEnter?(): void;
  pageDidEnter?(): void;
  /** Asked on every way back: title bar, swipe, hardware key, browser back, `pop`. */
  pageCanLeave?(): boolean | Promise<boolean>;
  /** May itself navigate: such calls run after the one that is under way. */
  pageWillLeave?(how: Leaving): void;
  pageDidLeave?(how: Leaving): void;
}
