import { Injectable, inject } from '@angular/core';
import { type OverlayRef, Overlays } from '@app/navigation';

/** A loading overlay without counting: for one operation at a time. */
@Injectable({ providedIn: 'root' })
export class LoadingService {
  private readonly overlays = inject(Overlays);
  private shown?: OverlayRef;

  start(): void {
    this.shown = this.overlays.loading('加载中');
  }

  end(): void {
    void this.shown?.close();
  }
}
