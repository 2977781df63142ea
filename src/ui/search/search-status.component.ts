/*
 * Shows a retry button after a failed search, or a note when a finished search found nothing. A
 * failure hides the note. A tap on the button only emits `retry`, so the page must start the
 * search again.
 */
import { Component, input, output } from '@angular/core';
import { type KeywordSearch } from './keyword-search';

/** Place this component below the results of a search. */
@Component({
  selector: 'search-status',
  template: `
    @if (search().failed) {
      <div role="alert">
        <button type="button" class="cf-row" (click)="retry.emit()">
          <span class="main">搜索失败，点击重试</span>
          <i class="icon-refresh"></i>
        </button>
      </div>
    } @else if (tellsNone() && !search().items.length && !search().running) {
      <p class="cf-row cf-soft" role="status">无搜索结果</p>
    }
  `,
  styles: ':host { display: block } :host:empty { display: none }',
})
export class SearchStatusComponent {
  /**
   * Three members are enough, so the page can also pass an object that isn't a `KeywordSearch`.
   */
  readonly search = input.required<Pick<KeywordSearch<unknown>, 'items' | 'running' | 'failed'>>();
  /**
   * With false, an empty result shows nothing, but a failure still shows the button.
   */
  readonly tellsNone = input(true);
  readonly retry = output();
}
