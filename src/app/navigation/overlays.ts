import { type PageArgs, type PageHandle } from './page';

export interface OverlayEnd<R> {
  /** The result passed to `close()`, or the values of an alert's inputs. Absent if the user dismissed the overlay. */
  readonly data?: R;
  readonly role?: string;
}

export interface OverlayRef<R = unknown> {
  /** False if the overlay didn't open, for example because `pageCanEnter` of its page refused. */
  readonly opened: Promise<boolean>;
  /** Resolves when the overlay has closed or couldn't be opened. Never rejects. */
  readonly closed: Promise<OverlayEnd<R>>;
  /**
   * Closes only this overlay, even if others lie above it. False if `pageCanLeave` of its page refused, or if the
   * overlay wasn't open.
   */
  close(data?: R, role?: string): Promise<boolean>;
}

/** Every modal has its own stack, on which its page can open other pages. */
export interface ModalOptions {
  /**
   * `lower` covers the screen from `top` down (default: the lower half), so the title bar of the page behind stays
   * usable. `clear` has a transparent background. `sheet` rises from the lower edge over the dimmed page.
   */
  cover?: 'full' | 'lower' | 'clear' | 'sheet';
  /** Height of a `sheet`, as a CSS length. */
  height?: string;
  /** Distance of a `lower` modal from the top of the screen, as a CSS length. */
  top?: string;
  backdropDismiss?: boolean;
  cssClass?: string;
  /** For screen readers. Default: the heading of the modal's page. */
  label?: string;
  /** Whether the modal stays open when all pages are replaced. The message about a lost connection does. */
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
  /** Whether the alert stays open when the login ends. An alert about an app update does. */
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

/** In the order in which the hardware back key closes them. */
export type OverlayKind = 'modal' | 'toast' | 'other';

/**
 * Opens all overlays of the app. A page inside a modal closes the modal with `inject(ModalRef)`. When a page closes,
 * its overlays close too, except toasts and overlays with `outlivesPages` or `outlivesLogin`.
 */
export abstract class Overlays {
  /**
   * A double tap opens the modal only once. If the user quickly taps several buttons, only the last tap opens
   * something.
   */
  abstract modal<P, R>(page: PageHandle<P, R>, params: PageArgs<P>[0], options?: ModalOptions): OverlayRef<R>;
  abstract popover<P, R>(page: PageHandle<P, R>, params: PageArgs<P>[0], at?: Event): OverlayRef<R>;
  abstract alert(options: AlertOptions): OverlayRef;
  abstract actionSheet(options: ActionSheetOptions): OverlayRef;
  abstract toast(options: ToastOptions): OverlayRef;
  /**
   * For a dialog that a page draws itself. Open toasts close, and new toasts from outside the dialog wait. Call the
   * returned function when the dialog closes.
   */
  abstract makeRoomFor(dialog: HTMLElement): () => void;
  /** Shows a spinner. The page ignores taps and input, but the user can go back. */
  abstract loading(message?: string): OverlayRef;
  /**
   * When the login ends, closes the overlays of all pages except toasts, without results and without calling
   * `pageCanLeave`.
   */
  abstract closeAll(): void;
  abstract top(kind: OverlayKind): OverlayRef | undefined;
  /** Loads the code of all overlays, because they may be needed when the connection is already lost. */
  abstract preload(): Promise<void>;
}

/** The modal or popover around a page. Inject it as optional: on other pages, it is null. */
export abstract class ModalRef<R = unknown> {
  abstract close(data?: R, role?: string): Promise<boolean>;
}
