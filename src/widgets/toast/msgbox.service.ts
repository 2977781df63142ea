/*
 * Provides one app-wide `Toasts` whose `duration` is 3000.
 */
import { Injectable } from '@angular/core';
import { Toasts } from '@ui/toast/toasts';

@Injectable({ providedIn: 'root' })
export class MsgboxService extends Toasts {
  protected readonly duration = 3000;
}
