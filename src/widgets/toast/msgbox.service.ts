import { Injectable } from '@angular/core';
import { Toasts } from '@ui/toast/toasts';

/** The host app's version of `Toasts`. */
@Injectable({ providedIn: 'root' })
export class MsgboxService extends Toasts {
  protected readonly duration = 3000;
}
