import { Injectable, inject } from '@angular/core';
import { EventBus, type Topic, topic } from '@shared/event-bus';

export const showLoading = topic('showLoading');
export const hideLoading = topic('hideLoading');
export const showListLoading = topic('show');
export const hideListLoading = topic('hide');

/** How long a loading element stays after the last operation, so that a series of them doesn't flicker. */
const lingers = 1000;

/** Shows one loading element for as long as any of several operations is under way. */
abstract class LoadingCounter {
  private readonly bus = inject(EventBus);
  private level = 0;

  protected abstract readonly showTopic: Topic;
  protected abstract readonly hideTopic: Topic;

  start(): void {
    if (this.level === 0) this.bus.publish(this.showTopic);
    this.level++;
  }

  end(): void {
    if (this.level > 0) this.level--;
    if (this.level > 0) return;
    setTimeout(() => {
      if (this.level === 0) this.bus.publish(this.hideTopic);
    }, lingers);
  }

  /** Hides the element at once, whatever is still under way. */
  clear(): void {
    if (this.level === 0) return;
    this.level = 0;
    this.bus.publish(this.hideTopic);
  }

  /** Forgets what is under way and leaves the element as it is. */
  reset(): void {
    this.level = 0;
  }
}

/** Drives the overlay `cf-loading`, which covers the whole screen. */
@Injectable({ providedIn: 'root' })
export class CfLoadingService extends LoadingCounter {
  protected readonly showTopic = showLoading;
  protected readonly hideTopic = hideLoading;
}

/** Drives `loading-new`, which stands in a page where its list will be. */
@Injectable({ providedIn: 'root' })
export class LoadingNewService extends LoadingCounter {
  protected readonly showTopic = showListLoading;
  protected readonly hideTopic = hideListLoading;
}
