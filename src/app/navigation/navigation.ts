import { type AnyPageHandle } from './page';
import { type StackedPage, type PageStack } from './page-stack';

/** Gives services access to the page stacks, and pages access to stacks other than their own. */
export abstract class Navigation {
  /** The stack below all tabs and modals. */
  abstract readonly rootStack: PageStack;
  /** From bottom to top: the root stack, the stack of the selected tab, the stacks of modals. */
  abstract readonly activeStacks: readonly PageStack[];
  /** The stack of the top modal, else of the selected tab, else the root stack. */
  abstract readonly activeStack: PageStack;
  /**
   * Opens a page for a notification or a link, on the stack of the selected tab, else on the root stack. Dialogs and
   * modals close first, as if the user had pressed back. If the user can't leave a page yet, for example during an
   * order, the new page opens afterwards.
   */
  abstract openFromOutside(page: AnyPageHandle, params?: unknown): Promise<boolean>;
  /** If an order or payment is running, waits until it has ended and the next page has opened. */
  abstract untilFree(): Promise<void>;
  /**
   * Works like the hardware back key. Closes the first of these that is open: the phone's keyboard, a modal without a
   * dialog above it, a toast, a dialog, the top page. Returns false if there is nothing to close.
   */
  abstract goBack(): boolean;
  /** Calls `callback` before a page on any stack is shown. Returns a function that ends this. */
  abstract onWillEnter(callback: (page: StackedPage) => void): () => void;
}
