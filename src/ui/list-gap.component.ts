import { Component, input } from '@angular/core';
import { type PagedList } from '@shared/paged-list';

/**
 * Says how many records are missing at a place in a list because they couldn't be loaded. Place this component before
 * each item: `<list-gap [list]="list" [before]="$index" />`. `<list-end>` contains one for the end of the list.
 */
@Component({
  selector: 'list-gap',
  template: `
    @if (missing; as count) {
      <button type="button" class="cf-button quiet wide" [attr.aria-busy]="list().loading" (click)="list().fillGaps()">
        {{ count }}条记录加载失败，点击重试
      </button>
    }
  `,
})
export class ListGapComponent {
  readonly list = input.required<PagedList<unknown>>();
  readonly before = input.required<number>();

  protected get missing(): number {
    return this.list().gaps.filter((at) => at === this.before()).length;
  }
}
