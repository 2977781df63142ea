import { Injectable, inject } from '@angular/core';
import { Overlays } from '@app/navigation';

/** Shows short messages that go away by themselves. */
@Injectable({ providedIn: 'root' })
export class MsgboxService {
  private readonly overlays = inject(Overlays);

  /** The style class "waring" marks a message as a failure. */
  log(message: string, position?: 'top' | 'middle' | 'bottom' | '', style?: string): void {
    const cssClass = [style, 'toastText'].filter(Boolean).join(' ');
    this.overlays.toast({ message, duration: 3000, position: position || 'middle', cssClass });
  }
}
