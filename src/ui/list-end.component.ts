import { Component, type DoCheck, ElementRef, NgZone, type OnDestroy, inject, input } from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { EventBus } from '@shared/event-bus';
import { loadRetried } from '@shared/login-topics';
import { type PagedList } from '@shared/paged-list';
import { ListGapComponent } from './list-gap.component';

/** Loads the next items before the user reaches the end, if the browser supports this option. */
const ahead = { scrollMargin: '30%' } as IntersectionObserverInit;

/**
 * Place this component below the items of a list: `<list-end [list]="list" />`. It loads more items whenever the end of
 * the list is visible.
 */
@Component({
  selector: 'list-end',
  imports: [IonSpinner, ListGapComponent],
  template: `
    @if (list().items.length) {
      <list-gap [list]="list()" [before]="list().items.length" />
      @if (list().error) {
        <button type="button" class="cf-button quiet wide" (click)="retry()">加载失败，点击重试</button>
      } @else if (list().hasMore) {
        <p class="cf-end"><ion-spinner name="bubbles" aria-hidden="true" />{{ loadingText() }}</p>
      } @else {
        <p class="cf-end">{{ endText() }}</p>
      }
    }
  `,
  styles: `
    :host {
      display: block;
    }
    ion-spinner {
      width: 1.25em;
      height: 1.25em;
      margin-inline-end: var(--cf-gap-s);
      vertical-align: middle;
    }
  `,
})
export class ListEndComponent implements DoCheck, OnDestroy {
  readonly list = input.required<PagedList<unknown>>();
  readonly loadingText = input('加载更多...');
  readonly endText = input('没有更多');

  private readonly bus = inject(EventBus);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly zone = inject(NgZone);
  private readonly sight = this.zone.runOutsideAngular(
    () => new IntersectionObserver((looks) => this.look(looks), ahead),
  );

  /** The new items may not fill the screen, so check again whether the end is visible. */
  ngDoCheck(): void {
    const { hasMore, loading, error } = this.list();
    this.sight.disconnect();
    if (hasMore && !loading && !error) this.sight.observe(this.element);
  }

  ngOnDestroy(): void {
    this.sight.disconnect();
  }

  protected retry(): void {
    void this.list().retry();
    this.bus.publish(loadRetried);
  }

  private look(looks: IntersectionObserverEntry[]): void {
    if (looks.at(-1)?.isIntersecting) void this.zone.run(() => this.list().more());
  }
}
