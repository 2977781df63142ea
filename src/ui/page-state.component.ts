import { Component, computed, inject, input, output } from '@angular/core';
import { errorText } from '@shared/error-text';
import { EventBus } from '@shared/event-bus';
import { type LoadState } from '@shared/load-state';
import { loadRetried } from '@shared/login-topics';

/** Preloaded, because the picture can't be loaded any more once there is no connection. */
const noNetwork = Object.assign(new Image(), { src: 'assets/images/no-network.svg' });

/**
 * The placeholder for a page, or for a part of a page, that is loading, empty or failed. Additional buttons for the
 * empty state go inside the element.
 */
@Component({
  selector: 'page-state',
  template: `
    @switch (state()) {
      @case ('loading') {
        <div role="status" aria-label="加载中">
          @for (card of [1, 2, 3, 4]; track card) {
            <div class="cf-card padded" aria-hidden="true">
              <span class="cf-skeleton" style="width: 45%"></span>
              <span class="cf-skeleton"></span>
              <span class="cf-skeleton" style="width: 70%"></span>
            </div>
          }
        </div>
      }
      @case ('empty') {
        <div class="cf-state">
          <img [src]="picture()" alt="" />
          <p>{{ emptyText() }}</p>
          <ng-content />
        </div>
      }
      @case ('failed') {
        <div class="cf-state" role="alert">
          <img [src]="noNetwork" alt="" />
          <h2>加载失败</h2>
          <p>{{ reason() }}</p>
          <button type="button" class="cf-button secondary" (click)="retryLoad()">重新加载</button>
        </div>
      }
    }
  `,
})
export class PageStateComponent {
  readonly state = input.required<LoadState>();
  readonly emptyText = input('没有更多数据~');
  readonly error = input<unknown>();
  /** A file name from `assets/images`, without ".svg". */
  readonly emptyPicture = input('empty');
  readonly retry = output();

  private readonly bus = inject(EventBus);
  protected readonly noNetwork = noNetwork.src;
  protected readonly reason = computed(() => (this.error() ? errorText(this.error()) : '请检查网络后重试'));
  protected readonly picture = computed(() => `assets/images/${this.emptyPicture()}.svg`);

  protected retryLoad(): void {
    this.retry.emit();
    this.bus.publish(loadRetried);
  }
}
