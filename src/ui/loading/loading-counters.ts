import { Injectable, inject } from '@angular/core';
import { type OverlayRef, Overlays } from '@app/navigation';
import { EventBus, topic } from '@shared/event-bus';
import { Work } from '@shared/work';

export const showListLoading = topic('show');
export const hideListLoading = topic('hide');

/** Covers the page that is at work for as long as any of several operations is under way there. */
@Injectable({ providedIn: 'root' })
export class CfLoadingService {
  private readonly overlays = inject(Overlays);
  /** By the page on which the work began. */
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

  /** Uncovers the page at once, whatever is still under way. */
  clear(): void {
    const page = Work.current?.from;
    void this.covers.get(page)?.shown.close();
    this.covers.delete(page);
  }
}

/** How long the element of a list stays after the last operation, so that a series of them doesn't flicker. */
const lingers = 1000;

// Nothing in the app uses this yet.
/** Drives `loading-new`, which stands in a page where its list will be. */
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
    }, lingers);
  }

  /** Hides the element at once, whatever is still under way. */
  clear(): void {
    if (this.level === 0) return;
    this.level = 0;
    this.bus.publish(hideListLoading);
  }

  /** Forgets what is under way and leaves the element as it is. */
  reset(): void {
    this.level = 0;
  }
}
