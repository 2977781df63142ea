import { type PageArgs, type PageHandle } from './page';

export interface OverlayEnd<R> {
  /** What the overlay was closed with; absent when it was dismissed without a result. */
  readonly data?: R;
  readonly role?: string;
}

/** An overlay on screen. */
export interface OverlayRef<R = unknown> {
  /** Whether it appeared: false when the entry test of its page refused or failed. */
  readonly opened: Promise<boolean>;
  /** Settles once it has gone, also when it never appeared. Never rejects. */
  readonly closed: Promise<OverlayEnd<R>>;
  /** Closes exactly this overlay, whatever lies above it. Resolves with false when the page's leave test refused. */
  close(data?: R, role?: string): Promise<boolean>;
}

/** Every modal has a stack of its own, on which its page can push others. */
export interface ModalOptions {
  /**
   * `full` covers the screen; `lower` leaves the page visible from its top down to `top` (half the
   * screen unless it is given), and its title bar in use; `clear` is fully transparent; `sheet` rises from
   * the lower edge over the dimmed page.
   */
  cover?: 'full' | 'lower' | 'clear' | 'sheet';
  /** Of a sheet, as CSS writes it. */
  height?: string;
  /** Where a lower modal begins, as CSS writes it. */
  top?: string;
  backdropDismiss?: boolean;
  cssClass?: string;
  /** What readers call it; by default the heading of its page. */
  label?: string;
  /** It belongs to the app and to no page, so it stays when all pages are replaced. */
  outlivesPages?: boolean;
}

export interface OverlayButton<D = unknown> {
  text: string;
  /** In an action sheet, `selected` marks what is chosen now. */
  role?: 'cancel' | 'destructive' | 'selected' | string;
  cssClass?: string;
  /** Return false to keep the overlay open. `data` holds the values of an alert's inputs. */
  handler?: (data: D) => unknown;
}

interface AlertInput {
  name?: string;
  type?: 'text' | 'password' | 'number' | 'tel' | 'textarea' | 'radio' | 'checkbox';
  placeholder?: string;
  label?: string;
  value?: unknown;
  checked?: boolean;
}

export interface AlertOptions {
  title?: string;
  subTitle?: string;
  message?: string;
  inputs?: AlertInput[];
  buttons?: (string | OverlayButton)[];
  backdropDismiss?: boolean;
  cssClass?: string;
  /** It is about the app or the login itself, so it stays when the login ends. */
  outlivesLogin?: boolean;
}

export interface ActionSheetOptions {
  title?: string;
  buttons: OverlayButton[];
  backdropDismiss?: boolean;
  cssClass?: string;
}

export interface ToastOptions {
  message: string;
  /** Milliseconds. */
  duration?: number;
  position?: 'top' | 'middle' | 'bottom';
  cssClass?: string;
}

/** Kinds of overlays, in the order in which the hardware back key closes them. */
export type OverlayKind = 'modal' | 'toast' | 'other';

/**
 * The one way to open modals, alerts, action sheets, popovers, toasts and loading overlays. It knows
 * what is open. A page inside a modal closes it through `inject(ModalRef)`. Except for toasts, all that a
 * page has opened goes with the page.
 */
export abstract class Overlays {
  /** A double tap opens it once. Of two modals or pages that are tapped one after the other, the last one opens. */
  abstract modal<P, R>(page: PageHandle<P, R>, params: PageArgs<P>[0], options?: ModalOptions): OverlayRef<R>;
  abstract popover<P, R>(page: PageHandle<P, R>, params: PageArgs<P>[0], at?: Event): OverlayRef<R>;
  abstract alert(options: AlertOptions): OverlayRef;
  abstract actionSheet(options: ActionSheetOptions): OverlayRef;
  abstract toast(options: ToastOptions): OverlayRef;
  /** For a dialog that a page draws by itself: messages make room for it, as for an alert. Returns the end. */
  abstract makeRoomFor(dialog: HTMLElement): () => void;
  /** Covers the page that asks for it, which takes no choices meanwhile and can be left. */
  abstract loading(message?: string): OverlayRef;
  /**
   * For the end of a login: closes the modals, popovers, alerts and action sheets of all pages, without a result and
   * without asking. A new root closes the modals and popovers only.
   */
  abstract closeAll(): void;
  /** The topmost open overlay of a kind. */
  abstract top(kind: OverlayKind): OverlayRef | undefined;
  /** Loads what all overlays need. Otherwise the first one does that, perhaps after the connection is lost. */
  abstract preload(): Promise<void>;
}

/** The modal or popover that a page stands in; null (inject it as optional) on a plain stack. */
export abstract class ModalRef<R = unknown> {
  abstract close(data?: R, role?: string): Promise<boolean>;
}
