import { inject } from '@angular/core';
import { Overlays, type ToastOptions } from '@app/navigation';

/** The host app and each package extend this class as their `MsgboxService`. */
export abstract class Toasts {
  /** In milliseconds. */
  protected abstract readonly duration: number;
  private readonly overlays = inject(Overlays);

  /** The CSS class `waring` is for errors. */
  log(message: string, position?: string, cssClass?: string): void {
    this.overlays.toast({
      message,
      duration: this.duration,
      position: (position || 'middle') as ToastOptions['position'],
      cssClass: cssClass ? `${cssClass} toastText` : 'toastText',
    });
  }
}
