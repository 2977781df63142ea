import { inject } from '@angular/core';
import { Overlays, type ToastOptions } from '@app/navigation';

/** Short messages that go away by themselves. Host and packages each have a `MsgboxService` that says when. */
export abstract class Toasts {
  /** In milliseconds. */
  protected abstract readonly duration: number;
  private readonly overlays = inject(Overlays);

  /** The style class `waring` marks a failure. */
  log(message: string, position?: string, cssClass?: string): void {
    this.overlays.toast({
      message,
      duration: this.duration,
      position: (position || 'middle') as ToastOptions['position'],
      cssClass: cssClass ? `${cssClass} toastText` : 'toastText',
    });
  }
}
