import { type AnyPageHandle, type PageArgs, type PageHandle } from './page';

/** One page standing on a stack. */
export interface StackedPage {
  readonly handle: AnyPageHandle;
  readonly params: unknown;
  /** The component itself; absent until the page is first shown. */
  readonly instance: unknown;
  readonly stack: PageStack;
  /** Position from the bottom; -1 once the page has left the stack. */
  readonly index: number;
}

export interface PageToOpen {
  readonly page: AnyPageHandle;
  readonly params?: unknown;
}

/**
 * A stack of pages: the root stack, that of a tab, or that of a modal. A page gets its own with
 * `inject(PageStack)`, and its own place on it with `inject(PagePlace)`.
 *
 * Every operation resolves with whether it happened: false when an entry or leave test refused it, or
 * when there was nothing to do. None rejects. Operations on one stack run one after another, so a page
 * may start one while another is under way. A page that starts one while it is being asked whether it
 * may be entered or left gets true at once, and the operation runs after the one it is asked for. A stack
 * stays usable for a page that is gone; once the frame, tab or modal around the stack is gone, nothing
 * happens on it any more.
 */
export abstract class PageStack {
  /** From bottom to top. */
  abstract readonly pages: readonly StackedPage[];
  abstract readonly top: StackedPage | undefined;

  abstract push<P, R>(page: PageHandle<P, R>, ...args: PageArgs<P>): Promise<boolean>;
  /** Makes the page the only one. The pages there are not asked whether they may be left. */
  abstract setRoot<P, R>(page: PageHandle<P, R>, ...args: PageArgs<P>): Promise<boolean>;
  /** Replaces all pages and shows the last. Those below are made when the user goes back to them. */
  abstract setPages(pages: readonly PageToOpen[]): Promise<boolean>;
  /** Closes the page that asks for it; for whoever stands on no page of this stack, the one on top. */
  abstract pop(): Promise<boolean>;
  /** Goes back to the topmost page of that handle, or to a position. */
  abstract popTo(target: AnyPageHandle | number): Promise<boolean>;
  abstract popToRoot(): Promise<boolean>;
  /** Removes `count` pages from position `start` on, by default one. The page that ends on top is entered. */
  abstract remove(start: number, count?: number, how?: { animated: boolean }): Promise<boolean>;
  abstract canGoBack(): boolean;
}

/** Goes back to a page that lies open on the stack already, past all above it; opens it where it doesn't. */
export function returnTo<P, R>(stack: PageStack, page: PageHandle<P, R>, ...args: PageArgs<P>): Promise<boolean> {
  return stack.pages.some(({ handle }) => handle === page) ? stack.popTo(page) : stack.push(page, ...args);
}

/** Where the page stands that injects this. */
export abstract class PagePlace {
  abstract readonly stack: PageStack;
  /** Position from the bottom; -1 once the page has left the stack. */
  abstract readonly index: number;
  /** The page below this one, if there is any. */
  abstract readonly below: StackedPage | undefined;

  /**
   * For what the page lays over its own content, such as a drop-down: every way back, and a link from outside, calls
   * `close` first. Returns the end.
   */
  abstract layOver(close: () => void): () => void;

  /** Opens another page in place of this one, which is finished: nobody finds it open any more when going back. */
  async giveWayTo<P, R>(page: PageHandle<P, R>, ...args: PageArgs<P>): Promise<boolean> {
    return (await this.stack.push(page, ...args)) && this.stack.remove(this.index);
  }
}
