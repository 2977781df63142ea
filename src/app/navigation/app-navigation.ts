import { Injectable, inject } from '@angular/core';
import { PhoneShell } from '@app/platform/phone-shell';
import { LiveStack } from './live-stack';
import { Navigation } from './navigation';
import { type OverlayKind, type OverlayRef } from './overlays';
import { type AnyPageHandle } from './page';
import { nameDocument } from './page-focus';
import { type StackedPage } from './page-stack';
import { StackNews } from './placed-page';

interface OpenOverlay {
  readonly kind: OverlayKind;
  readonly ref: OverlayRef;
  /** The stack of a modal. */
  readonly stack?: LiveStack;
  /** It is about the app or the login, and in the way of no page. */
  readonly isOfApp?: boolean;
}

const backKeyOrder: OverlayKind[] = ['modal', 'toast', 'other'];

/** Everything that is open: the stacks of pages and the overlays above them. */
@Injectable({ providedIn: 'root' })
export class AppNavigation extends Navigation {
  readonly rootStack = new LiveStack();
  private readonly phone = inject(PhoneShell);
  private readonly news = inject(StackNews);
  /** From the first opened to the topmost. */
  private readonly overlays: OpenOverlay[] = [];
  /** Settles once nothing goes on any more that nobody may leave. */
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

  /** The stack of the selected tab when the tabs are showing, else the root stack. */
  get linkStack(): LiveStack {
    return withInner(this.rootStack).at(-1)!;
  }

  /** `closes` are the kinds of overlays that a press is spent on. */
  goBack(closes: readonly OverlayKind[] = backKeyOrder): boolean {
    if (this.phone.keyboardOpen) {
      this.phone.closeKeyboard();
      return true;
    }
    const overlay = closes.map((kind) => this.topOverlay(kind)).find((top) => top && !this.isUnderneath(top));
    const stacks = overlay ? withInner(overlay.stack) : withInner(this.rootStack);
    const returning = stacks.find(({ goingBack }) => goingBack);
    returning?.giveUpOpening();
    // What may not be left yet takes the press too.
    if (returning || stacks.some(({ top }) => top?.isBound)) return true;
    const stack = stacks.reverse().find((one) => one.canGoBack() || one.isOpening || one.top?.layerCount);
    if (stack) void stack.userBack();
    else void overlay?.ref.close();
    return !!stack || !!overlay;
  }

  async openFromOutside(page: AnyPageHandle, params?: unknown): Promise<boolean> {
    for (;;) {
      await this.untilFree();
      const opened = await this.linkStack.pushFromOutside(page, params, () => this.closeDialogs());
      // Something may have begun while the page was on its way.
      if (opened || !this.isBound) return opened;
    }
  }

  /** Steps back to the first page. What goes by itself, as toasts do, does not count. */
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

  /** Whether something goes on that nobody may leave. */
  get isBound(): boolean {
    return this.activeStacks.some(({ top }) => top?.isBound);
  }

  async untilFree(): Promise<void> {
    const { changed } = this.news;
    while (this.isBound) {
      // All who wait go on together, so that a notice that was tapped twice opens once.
      await (this.release ??= new Promise<void>((resolve) => {
        const look = () => {
          if (this.isBound) return;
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

  /** From the top, as whoever goes back does. False when one may not be left. */
  private async closeDialogs(): Promise<boolean> {
    this.news.tell(this.news.userWentBack);
    for (const { top } of this.activeStacks) top?.closeLayer();
    while (!this.isBound) {
      const dialog = this.overlays.filter(({ kind, isOfApp }) => kind !== 'toast' && !isOfApp).at(-1);
      if (!dialog) return true;
      if (!(await dialog.ref.close()) && this.overlays.includes(dialog)) return false;
    }
    return false;
  }

  /** Whether an alert, action sheet or popover stands above a modal: it was opened from there and goes first. */
  private isUnderneath(overlay: OpenOverlay): boolean {
    const above = this.overlays.slice(this.overlays.indexOf(overlay) + 1);
    return overlay.kind === 'modal' && above.some(({ kind }) => kind === 'other');
  }

  /** Counts an overlay among the open ones. Returns what ends that. */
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

/** A stack and those inside it: of the selected tab, of the selected tab in that, and so on. */
function withInner(stack: LiveStack | undefined): LiveStack[] {
  return stack ? [stack, ...withInner(stack.top?.selected)] : [];
}
