/*
 * Gives subclasses a pair of methods that keep at most one loading overlay open per instance.
 */
import { inject } from '@angular/core';
import { type OverlayRef, Overlays } from '@app/navigation';

/** A new loading overlay replaces the previous one. */
export abstract class LoadingOverlay {
  private readonly overlays = inject(Overlays);
  private shown?: OverlayRef;

  protected open(text = '加载中'): void {
    // Without this, the next line would overwrite the only reference to the earlier overlay, and
    // `close()` could no longer reach it.
    this.close();
    this.shown = this.overlays.loading(text);
  }

  protected close(): void {
    void this.shown?.close();
    this.shown = undefined;
  }
}
