import { Injectable, inject } from '@angular/core';
import { Overlays, type ToastOptions } from '@app/navigation';

/** Short messages that go away by themselves. */
@Injectable({ providedIn: 'root' })
export class MsgboxService {
  private readonly overlays = inject(Overlays);

  /** The style class `waring` marks a failure. */
  log(message: string, position?: string, cssClass?: string): void {
    this.overlays.toast({
      message,
      duration: 3000,
      position: (position || 'middle') as ToastOptions['position'],
      cssClass: cssClass ? `${cssClass} toastText` : 'toastText',
    });
  }
}
