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
 * The root stack, or the stack of a tab or a modal. A page gets its own stack with `inject(PageStack)`, and its
 * position there with `inject(PagePlace)`.
 *
 * Operations never reject. They resolve with false if `pageCanEnter` or `pageCanLeave` refused, or if there was nothing
 * to do.
 *
 * Operations run one after another. If a page starts one in its `pageCanEnter` or `pageCanLeave`, the call resolves
 * with true at once, and the operation runs after the hook.
 *
 * A task that has closed its own page can still open other pages. Once the frame, tab or modal around the stack is
 * gone, operations do nothing.
 */
export abstract class PageStack {
  /** From bottom to top. */
  abstract readonly pages: readonly StackedPage[];
  abstract readonly top: StackedPage | undefined;

  abstract push<P, R>(page: PageHandle<P, R>, ...args: PageArgs<P>): Promise<boolean>;
  /** Replaces all pages with this one. `pageCanLeave` of the old pages isn't called. */
  abstract setRoot<P, R>(page: PageHandle<P, R>, ...args: PageArgs<P>): Promise<boolean>;
  /** Replaces all pages and shows the last new one. The others are created only when the user goes back to them. */
  abstract setPages(pages: readonly PageToOpen[]): Promise<boolean>;
  /** Closes the calling page or, if the caller isn't a page of this stack, the top page. */
  abstract pop(): Promise<boolean>;
  /** Goes back to the topmost page with this handle, or to the page at this position. */
  abstract popTo(target: AnyPageHandle | number): Promise<boolean>;
  abstract popToRoot(): Promise<boolean>;
  /** Removes `count` pages, beginning at position `start`. If the top page is among them, the page below appears. */
  abstract remove(start: number, count?: number, how?: { animated: boolean }): Promise<boolean>;
  abstract canGoBack(): boolean;
}

export function returnTo<P, R>(stack: PageStack, page: PageHandle<P, R>, ...args: PageArgs<P>): Promise<boolean> {
  return stack.pages.some(({ handle }) => handle === page) ? stack.popTo(page) : stack.push(page, ...args);
}

/** A page's place on its stack, for the page itself to inject. */
export abstract class PagePlace {
  abstract readonly stack: PageStack;
  /** Position from the bottom; -1 once the page has left the stack. */
  abstract readonly index: number;
  abstract readonly below: StackedPage | undefined;

  /**
   * Registers a drop-down or the like above the page's content. `close` is called when the user goes back or a link
   * opens another page. Returns a function that removes the registration.
   */
  abstract layOver(close: () => void): () => void;

  /** Opens another page and removes this finished one, so that the user doesn't come back to it. */
  async giveWayTo<P, R>(page: PageHandle<P, R>, ...args: PageArgs<P>): Promise<boolean> {
    return (await this.stack.push(page, ...args)) && this.stack.remove(this.index);
  }
}
