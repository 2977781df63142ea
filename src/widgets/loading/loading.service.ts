// Nothing in the app uses this yet.
import { Injectable } from '@angular/core';
import { LoadingOverlay } from '@ui/loading/loading-overlay';

@Injectable({ providedIn: 'root' })
export class LoadingService extends LoadingOverlay {
  start(): void {
    this.open();
  }

  end(): void {
    this.close();
  }
}
