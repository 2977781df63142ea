import { Injectable } from '@angular/core';
import { Toasts } from '@ui/toast/toasts';

/** The short messages of the pay screens. */
@Injectable({ providedIn: 'root' })
export class MsgboxService extends Toasts {
  protected readonly duration = 1000;
}
