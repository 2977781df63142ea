import { Work, type Workplace, mayAct } from '@shared/work';
import { type LiveStack } from './live-stack';
import { type ModalRef, type OverlayEnd, type OverlayRef } from './overlays';
import { type AnyPageHandle } from './page';

export interface OverlayElement extends HTMLElement {
  focusTrap?: boolean;
  showBackdrop?: boolean;
  present(): Promise<void>;
  dismiss(data?: unknown, role?: string): Promise<boolean>;
  onWillDismiss(): Promise<OverlayEnd<unknown>>;
  onDidDismiss(): Promise<OverlayEnd<unknown>>;
}

/** An overlay whose content Ionic draws: alert, action sheet or toast. */
export class KitOverlay<R> implements OverlayRef<R> {
  readonly opened: Promise<boolean>;
  readonly closed: Promise<OverlayEnd<R>>;
  protected settleOpened!: (opened: boolean) => void;
  protected settleClosed!: (end: OverlayEnd<R>) => void;
  /** Ionic's element. Undefined if the overlay couldn't be shown. */
  protected readonly element: Promise<OverlayElement | undefined>;
  private giveElement!: (element: OverlayElement | undefined) => void;

  constructor() {
    this.opened = new Promise((resolve) => (this.settleOpened = resolve));
    this.closed = new Promise((resolve) => (this.settleClosed = resolve));
    this.element = new Promise((resolve) => (this.giveElement = resolve));
  }

  async show(element: OverlayElement): Promise<void> {
    void element.onDidDismiss().then((end) => this.gone(end as OverlayEnd<R>));
    const presented = element.present();
    this.giveElement(element);
    await presented;
    this.settleOpened(true);
  }

  fail(): void {
    this.giveElement(undefined);
    this.settleOpened(false);
    this.settleClosed({});
  }

  async close(data?: R, role?: string): Promise<boolean> {
    return (await (await this.element)?.dismiss(data, role)) ?? false;
  }

  protected gone({ data, role }: OverlayEnd<R>): void {
    // An alert with input fields returns their values in `data.values`.
    const values = (data as { values?: R } | undefined)?.values;
    this.settleClosed({ data: values ?? data, role });
  }
}

/** A modal or popover, with a stack for its pages. */
export class PageOverlay<R> extends KitOverlay<R> implements ModalRef<R> {
  /** True until the overlay has opened, or is told to close. */
  isComing = true;
  /**
   * Set while the overlay is closing, and afterwards. A second `close()` gets this promise, too: a link can arrive while
   * the overlay is closing, and its page must wait until the overlay has closed.
   */
  private leaving?: Promise<boolean>;
  /**
   * If set, the overlay closes with this result, whatever `pageCanLeave` returns. Set by `abandon()`, or if the page
   * calls `close()` in its own `pageCanEnter` or `pageCanLeave`.
   */
  private insisted?: OverlayEnd<R>;

  constructor(
    readonly stack: LiveStack,
    readonly opener: Workplace | undefined,
  ) {
    super();
  }

  async start(page: AnyPageHandle, params: unknown): Promise<void> {
    const isShown = await this.stack.push(page, params);
    this.isComing = false;
    if (!isShown) {
      this.settleClosed(this.insisted ?? {});
      this.fail();
    } else if (this.insisted) {
      void this.leave(this.insisted);
    }
  }

  /** Closes the overlay without a result and without calling `pageCanLeave`, even if it is still being opened. */
  abandon(): void {
    if (this.leaving) return;
    this.insisted ??= {};
    this.stack.cancelOpening();
    void this.leave(this.insisted);
  }

  override async close(data?: R, role?: string): Promise<boolean> {
    if (!mayAct()) return false;
    const { current } = Work;
    current?.noteShown();
    // The task that closes the overlay now belongs to the page below, so it can still open pages.
    if (current) current.place = this.opener;
    return this.leave({ data, role });
  }

  private async leave({ data, role }: OverlayEnd<R>): Promise<boolean> {
    this.isComing = false;
    if (this.stack.askedCaller) {
      this.insisted = { data, role };
      return true;
    }
    const element = await this.element;
    if (!element) return false;
    const hide = () => element.dismiss(data, role);
    this.leaving ??= this.stack
      .leaveAll(hide, () => !!this.insisted)
      .then((isGone) => {
        if (isGone) this.settleClosed(this.insisted ?? { data, role });
        else this.leaving = undefined;
        return isGone;
      });
    return this.leaving;
  }

  /**
   * Ionic calls this when the user closes the overlay, for example by a tap outside it. The first call only starts
   * `leave()`, which calls `pageCanLeave`. If the page agrees, Ionic's next call returns true.
   */
  mayGo(): boolean {
    if (!this.leaving && !this.stack.top?.blocksLeaving) void this.leave({});
    return !!this.leaving;
  }

  protected override gone(end: OverlayEnd<R>): void {
    if (this.leaving) return;
    this.leaving = this.stack.leaveAll(
      async () => {},
      () => true,
    );
    void this.leaving.then(() => this.settleClosed(end));
  }
}
