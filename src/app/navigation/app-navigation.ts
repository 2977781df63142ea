import { Injectable, inject } from '@angular/core';
import { PhoneShell } from '@app/platform/phone-shell';
import { LiveStack } from './live-stack';
import { Navigation } from './navigation';
import { type OverlayKind, type OverlayRef } from './overlays';
import { type AnyPageHandle } from './page';
import { nameDocument } from './page-focus';
import { type StackedPage } from './page-stack';
import { StackEvents } from './placed-page';

interface OpenOverlay {
  readonly kind: OverlayKind;
  readonly ref: OverlayRef;
  /** The pages inside a modal. Undefined for other overlays. */
  readonly stack?: LiveStack;
  /** Whether the overlay stays open when a link or notification opens a page. An alert about an app update does. */
  readonly isOfApp?: boolean;
}

const backKeyOrder: OverlayKind[] = ['modal', 'toast', 'other'];

@Injectable({ providedIn: 'root' })
export class AppNavigation extends Navigation {
  readonly rootStack = new LiveStack();
  private readonly phone = inject(PhoneShell);
  private readonly news = inject(StackEvents);
  /** The last overlay is on top. */
  private readonly overlays: OpenOverlay[] = [];
  /** Resolves when no order or payment is running any more. All waiting calls of `untilFree()` share this promise. */
  private release?: Promise<void>;

  constructor() {
    super();
    this.news.changed.add(() => nameDocument(this.activeStack.top?.element));
  }

  get activeStacks(): readonly LiveStack[] {
    const modals = this.overlays.flatMap(({ stack }) => stack ?? []);
    return [this.rootStack, ...modals].flatMap((stack) => withInner(stack));
  }

  get activeStack(): LiveStack {
    return this.activeStacks.at(-1)!;
  }

  /** The stack on which links open pages: that of the selected tab if tabs are on screen, else the root stack. */
  get linkStack(): LiveStack {
    return withInner(this.rootStack).at(-1)!;
  }

  /** `closes` lists the kinds of overlays that may close, in this order. */
  goBack(closes: readonly OverlayKind[] = backKeyOrder): boolean {
    if (this.phone.keyboardOpen) {
      this.phone.closeKeyboard();
      return true;
    }
    const overlay = closes.map((kind) => this.topOverlay(kind)).find((top) => top && !this.isUnderneath(top));
    const stacks = overlay ? withInner(overlay.stack) : withInner(this.rootStack);
    const returning = stacks.find(({ goingBack }) => goingBack);
    returning?.cancelOpening();
    // Close nothing if an earlier press on back is still taking effect, or if the user can't leave a page yet.
    if (returning || stacks.some(({ top }) => top?.blocksLeaving)) return true;
    const stack = stacks.reverse().find((one) => one.canGoBack() || one.isOpening || one.top?.layerCount);
    if (stack) void stack.userBack();
    else void overlay?.ref.close();
    return !!stack || !!overlay;
  }

  async openFromOutside(page: AnyPageHandle, params?: unknown): Promise<boolean> {
    for (;;) {
      await this.untilFree();
      const opened = await this.linkStack.pushFromOutside(page, params, () => this.closeDialogs());
      // If the user has started an order meanwhile, the page couldn't open. Try again when the order has ended.
      if (opened || !this.blocksLeaving) return opened;
    }
  }

  /** How often the user must press back to reach the first page. Toasts don't count. */
  get depth(): number {
    const waiting = this.overlays.filter(({ kind }) => kind !== 'toast');
    const stepsOn = ({ pages, top }: LiveStack) => Math.max(0, pages.length - 1) + (top?.layerCount ?? 0);
    return this.activeStacks.reduce((sum, stack) => sum + stepsOn(stack), waiting.length);
  }

  onWillEnter(callback: (page: StackedPage) => void): () => void {
    this.news.willEnter.add(callback);
    return () => this.news.willEnter.delete(callback);
  }

  topOverlay(kind: OverlayKind): OpenOverlay | undefined {
    return this.overlays.filter((overlay) => overlay.kind === kind).at(-1);
  }

  /** Whether the user can't leave a visible page yet, for example during an order. */
  get blocksLeaving(): boolean {
    return this.activeStacks.some(({ top }) => top?.blocksLeaving);
  }

  async untilFree(): Promise<void> {
    const { changed } = this.news;
    while (this.blocksLeaving) {
      // After a double tap on a notification, two calls wait here. Both continue at the same moment, so the stack
      // recognises the double tap and opens the page once.
      await (this.release ??= new Promise<void>((resolve) => {
        const look = () => {
          if (this.blocksLeaving) return;
          changed.delete(look);
          setTimeout(() => {
            this.release = undefined;
            void Promise.all(this.activeStacks.map(({ settled }) => settled)).then(() => resolve());
          });
        };
        changed.add(look);
      }));
    }
  }

  /**
   * Closes all dialogs and modals without `isOfApp`, as if the user had pressed back. Resolves with false if one
   * refuses, or during an order.
   */
  private async closeDialogs(): Promise<boolean> {
    this.news.tell(this.news.userWentBack);
    for (const { top } of this.activeStacks) top?.closeLayer();
    while (!this.blocksLeaving) {
      const dialog = this.overlays.filter(({ kind, isOfApp }) => kind !== 'toast' && !isOfApp).at(-1);
      if (!dialog) return true;
      if (!(await dialog.ref.close()) && this.overlays.includes(dialog)) return false;
    }
    return false;
  }

  /** Whether the overlay is a modal with an alert, action sheet or popover above it, which closes first. */
  private isUnderneath(overlay: OpenOverlay): boolean {
    const above = this.overlays.slice(this.overlays.indexOf(overlay) + 1);
    return overlay.kind === 'modal' && above.some(({ kind }) => kind === 'other');
  }

  add(overlay: OpenOverlay): () => void {
    this.overlays.push(overlay);
    this.news.tell(this.news.changed);
    return () => {
      if (!this.overlays.includes(overlay)) return;
      this.overlays.splice(this.overlays.indexOf(overlay), 1);
      this.news.tell(this.news.changed);
    };
  }
}

/** The stack itself, then the stack of the selected tab on its top page, and so on. */
function withInner(stack: LiveStack | undefined): LiveStack[] {
  return stack ? [stack, ...withInner(stack.top?.selected)] : [];
}
