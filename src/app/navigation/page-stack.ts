import { type AnyPageHandle, type PageArgs, type PageHandle } from './page';

export interface StackedPage {
  readonly handle: AnyPageHandle;
  readonly params: unknown;
  /** The page's component. Absent until the page is first shown. */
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
 * A stack of pages: the root stack, the stack of a tab or the stack of a modal. A page gets its own stack with
 * `inject(PageStack)`, and its position there with `inject(PagePlace)`.
 *
 * Operations never reject. They resolve with whether they were carried out: false if `pageCanEnter` or `pageCanLeave`
 * refused, or if there was nothing to do.
 *
 * Operations run one after another, so a page may start one while another is running. If a page starts one in its
 * `pageCanEnter` or `pageCanLeave`, the call resolves with true at once, and the operation runs afterwards.
 *
 * A task that has closed its own page can still open other pages on the stack. Once the frame, tab or modal around the
 * stack is gone, operations do nothing.
 */
export abstract class PageStack {
  /** From bottom to top. */
  abstract readonly pages: readonly StackedPage[];
  abstract readonly top: StackedPage | undefined;

  abstract push<P, R>(page: PageHandle<P, R>, ...args: PageArgs<P>): Promise<boolean>;
  /** Replaces all pages with this one. `pageCanLeave` of the old pages isn't called. */
  abstract setRoot<P, R>(page: PageHandle<P, R>, ...args: PageArgs<P>): Promise<boolean>;
  /**
   * Replaces all pages and shows the last of the new ones. The others are created only when the user goes back to them.
   */
  abstract setPages(pages: readonly PageToOpen[]): Promise<boolean>;
  /** Closes the page that calls this. If the caller isn't a page of this stack, the top page closes. */
  abstract pop(): Promise<boolean>;
  /** Goes back to the topmost page with this handle, or to the page at this position. */
  abstract popTo(target: AnyPageHandle | number): Promise<boolean>;
  abstract popToRoot(): Promise<boolean>;
  /**
   * Removes `count` pages, beginning at position `start`. If the top page is among them, the next page below is shown.
   */
  abstract remove(start: number, count?: number, how?: { animated: boolean }): Promise<boolean>;
  abstract canGoBack(): boolean;
}

/** Goes back to a page that is already open on the stack, instead of opening it a second time. */
export function returnTo<P, R>(stack: PageStack, page: PageHandle<P, R>, ...args: PageArgs<P>): Promise<boolean> {
  return stack.pages.some(({ handle }) => handle === page) ? stack.popTo(page) : stack.push(page, ...args);
}

/** The place of a page on its stack, for the page itself to inject. */
export abstract class PagePlace {
  abstract readonly stack: PageStack;
  /** Position from the bottom; -1 once the page has left the stack. */
  abstract readonly index: number;
  abstract readonly below: StackedPage | undefined;

  /**
   * Registers a drop-down or the like that the page shows above its content. `close` is called when the user goes back
   * or a link opens another page. Returns a function that removes the registration.
   */
  abstract layOver(close: () => void): () => void;

  /** Opens another page and removes this one, so that the user doesn't come back to a page that is finished. */
  async giveWayTo<P, R>(page: PageHandle<P, R>, ...args: PageArgs<P>): Promise<boolean> {
    return (await this.stack.push(page, ...args)) && this.stack.remove(this.index);
  }
}
