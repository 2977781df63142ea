// Nothing in the app uses this yet.
import { Injectable } from '@angular/core';
import { LoadingOverlay } from '@ui/loading/loading-overlay';

/** The host's loading overlay for one operation at a time. */
@Injectable({ providedIn: 'root' })
export class LoadingService extends LoadingOverlay {
  start(): void {
    this.open();
  }

  end(): void {
    this.close();
  }
}
