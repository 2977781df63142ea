import { Injectable, inject } from '@angular/core';
import { type OverlayRef, Overlays } from '@app/navigation';
import { EventBus, topic } from '@shared/event-bus';
import { Work } from '@shared/work';

export const showListLoading = topic('show');
export const hideListLoading = topic('hide');

/**
 * Covers a page with a loading overlay while an operation of the page is running. Call `start()` before and `end()`
 * after each operation.
 */
@Injectable({ providedIn: 'root' })
export class CfLoadingService {
  private readonly overlays = inject(Overlays);
  /** The keys are the pages on which the operations began. */
  private readonly covers = new Map<unknown, { level: number; shown: OverlayRef }>();

  start(): void {
    const page = Work.current?.from;
    const cover = this.covers.get(page);
    if (cover) {
      cover.level++;
      return;
    }
    const shown = this.overlays.loading();
    this.covers.set(page, { level: 1, shown });
    void shown.closed.then(() => this.covers.get(page)?.shown === shown && this.covers.delete(page));
  }

  end(): void {
    const cover = this.covers.get(Work.current?.from);
    if (cover && !--cover.level) this.clear();
  }

  /** Removes the page's overlay even if operations are still running. */
  clear(): void {
    const page = Work.current?.from;
    void this.covers.get(page)?.shown.close();
    this.covers.delete(page);
  }
}

/** In milliseconds. The placeholder stays visible for this time, so it doesn't flicker between operations. */
const hideDelay = 1000;

// Nothing in the app uses this yet.
/** Shows and hides the placeholder `loading-new`. */
@Injectable({ providedIn: 'root' })
export class LoadingNewService {
  private readonly bus = inject(EventBus);
  private level = 0;

  start(): void {
    if (this.level === 0) this.bus.publish(showListLoading);
    this.level++;
  }

  end(): void {
    if (this.level > 0) this.level--;
    if (this.level > 0) return;
    setTimeout(() => {
      if (this.level === 0) this.bus.publish(hideListLoading);
    }, hideDelay);
  }

  /** Hides the placeholder even if operations are still running. */
  clear(): void {
    if (this.level === 0) return;
    this.level = 0;
    this.bus.publish(hideListLoading);
  }

  /** Neither shows nor hides the placeholder. */
  reset(): void {
    this.level = 0;
  }
}
