import { Injectable } from '@angular/core';
import { LoadingOverlay } from '@ui/loading/loading-overlay';

/** The package's loading overlay, for one operation at a time. */
@Injectable({ providedIn: 'root' })
export class LoadingService extends LoadingOverlay {
  /** `str` says what the user waits for. */
  show(options?: { str?: string }): void {
    this.open(options?.str);
  }

  hide(): void {
    this.close();
  }
}
