import { type PageArgs, type PageHandle } from './page';

export interface OverlayEnd<R> {
  /** The result that was passed to `close()`. Absent if the user dismissed the overlay without a result. */
  readonly data?: R;
  readonly role?: string;
}

/** An opened modal, alert, toast or other overlay. */
export interface OverlayRef<R = unknown> {
  /** Resolves with false if `pageCanEnter` of the overlay's page refused or failed. */
  readonly opened: Promise<boolean>;
  /** Resolves when the overlay has closed, or when it couldn't be opened. Never rejects. */
  readonly closed: Promise<OverlayEnd<R>>;
  /**
   * Closes only this overlay, even if others lie above it. Resolves with false if `pageCanLeave` of its page refused.
   */
  close(data?: R, role?: string): Promise<boolean>;
}

/** How a modal looks and behaves. Every modal has its own stack, on which its page can open other pages. */
export interface ModalOptions {
  /**
   * `full` covers the screen. `lower` covers it from `top` down (default: the lower half), and the title bar of the
   * page behind stays usable. `clear` has a transparent background. `sheet` rises from the lower edge over the dimmed
   * page.
   */
  cover?: 'full' | 'lower' | 'clear' | 'sheet';
  /** Height of a `sheet`, as a CSS length. */
  height?: string;
  /** Distance of a `lower` modal from the top of the screen, as a CSS length. */
  top?: string;
  backdropDismiss?: boolean;
  cssClass?: string;
  /** Name of the modal for screen readers. Default: the heading of its page. */
  label?: string;
  /** Whether the modal stays open when all pages are replaced, like the message about a lost connection. */
  outlivesPages?: boolean;
}

export interface OverlayButton<D = unknown> {
  text: string;
  /** In an action sheet, `selected` marks the current choice. */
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
  /** Whether the alert stays open when the login ends, because it is about the app or the login itself. */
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
 * Opens all modals, alerts, action sheets, popovers, toasts and loading overlays of the app. A page inside a modal
 * closes the modal with `inject(ModalRef)`. When a page closes, its overlays close too, except toasts.
 */
export abstract class Overlays {
  /**
   * A double tap opens the modal only once. If the user quickly taps several buttons, only the modal or page of the
   * last tap opens.
   */
  abstract modal<P, R>(page: PageHandle<P, R>, params: PageArgs<P>[0], options?: ModalOptions): OverlayRef<R>;
  abstract popover<P, R>(page: PageHandle<P, R>, params: PageArgs<P>[0], at?: Event): OverlayRef<R>;
  abstract alert(options: AlertOptions): OverlayRef;
  abstract actionSheet(options: ActionSheetOptions): OverlayRef;
  abstract toast(options: ToastOptions): OverlayRef;
  /**
   * Registers a dialog that a page draws itself. Open toasts close, and new ones wait until the dialog has closed.
   * Returns a function to call when the dialog closes.
   */
  abstract makeRoomFor(dialog: HTMLElement): () => void;
  /** Shows a spinner over the calling page. The page then ignores taps and input, but the user can go back. */
  abstract loading(message?: string): OverlayRef;
  /**
   * Closes the modals, popovers, alerts and action sheets of all pages when the login ends. They return no result, and
   * `pageCanLeave` isn't called.
   */
  abstract closeAll(): void;
  /** The topmost open overlay of a kind. */
  abstract top(kind: OverlayKind): OverlayRef | undefined;
  /**
   * Loads the code of all overlays in advance. Otherwise the first overlay loads it, perhaps when the connection is
   * already lost.
   */
  abstract preload(): Promise<void>;
}

/** The modal or popover that contains a page. Inject it as optional: outside a modal or popover it is null. */
export abstract class ModalRef<R = unknown> {
  abstract close(data?: R, role?: string): Promise<boolean>;
}
