import { Injectable } from '@angular/core';
import { Toasts } from '@ui/toast/toasts';

/** The host's short messages. */
@Injectable({ providedIn: 'root' })
export class MsgboxService extends Toasts {
  protected readonly duration = 3000;
}
