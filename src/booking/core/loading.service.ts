import { Injectable } from '@angular/core';
import { LoadingOverlay } from '@ui/loading/loading-overlay';

/** The loading overlay of the booking pages. A new overlay replaces the last one. */
@Injectable({ providedIn: 'root' })
export class LoadingService extends LoadingOverlay {
  /** `str` is the text of the overlay, such as 订单提交中. */
  show(options?: { str?: string }): void {
    this.open(options?.str);
  }

  hide(): void {
    this.close();
  }
}
