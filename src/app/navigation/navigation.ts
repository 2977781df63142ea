import { type AnyPageHandle } from './page';
import { type StackedPage, type PageStack } from './page-stack';

/** Finds the stacks that are in use, for services and for pages that open others elsewhere. */
export abstract class Navigation {
  /** The stack of the frame, below all tabs and modals. */
  abstract readonly rootStack: PageStack;
  /** All stacks in use, outermost first: the root stack, that of the selected tab, those of modals. */
  abstract readonly activeStacks: readonly PageStack[];
  /** The innermost stack in use: that of the top modal, else that of the selected tab, else the root stack. */
  abstract readonly activeStack: PageStack;
  /**
   * Opens what comes from outside, a notice or a link: on the stack of the selected tab when the tabs are showing, else on
   * the root stack. It never opens below a dialog: those of the page that is left close first, as if the user had gone
   * back. As long as something must not be left, it waits.
   */
  abstract openFromOutside(page: AnyPageHandle, params?: unknown): Promise<boolean>;
  /** Waits until nothing goes on that must not be left, and for the page to which it leads. */
  abstract untilFree(): Promise<void>;
  /**
   * What the hardware back key does: it closes the keyboard, else the top overlay (modal, then toast, then
   * others), else goes back a page. What was opened above a modal goes before it, be it an alert or
   * another page on the modal's own stack. False when there is nothing left to go back to.
   */
  abstract goBack(): boolean;
  /** Calls back whenever any page on any stack is about to be shown. Returns what ends it. */
  abstract onWillEnter(callback: (page: StackedPage) => void): () => void;
}
