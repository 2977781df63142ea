import { Injectable, inject } from '@angular/core';
import { Tap, type TapOptions } from '@app/navigation';
import { Toasts } from '@ui/toast/toasts';

/** The short messages of the car pages. */
@Injectable({ providedIn: 'root' })
export class MsgboxService extends Toasts {
  protected readonly duration = 1000;
}

/** A `Tap` with the package's toast. Without a text for it, a failure shows nothing. */
export function carTap(options: Pick<TapOptions, 'overlay' | 'failure'> = {}): Tap {
  const msgbox = inject(MsgboxService);
  return new Tap({ failure: '', ...options, toast: (message) => msgbox.log(message) });
}
