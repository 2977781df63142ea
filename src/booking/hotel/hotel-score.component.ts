/*
 * Shows a hotel's rating, or 暂无评分 without one, and its class as a tag. The template tests both
 * values for truth, so a rating of 0 counts as no rating and an empty `level` gives no tag.
 */
import { Component, input } from '@angular/core';

/** `level` is the hotel's class, such as 豪华型. */
@Component({
  selector: 'hotel-score',
  template: `
    @if (rating(); as rating) {
      <b class="cf-number">{{ rating }}分</b>
    } @else {
      <span class="cf-quiet">暂无评分</span>
    }
    @if (level()) {
      <span class="cf-tag off">{{ level() }}</span>
    }
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: var(--cf-gap-s);
      font-size: var(--cf-size-small);
    }
    b {
      color: var(--cf-mark-text);
      font-weight: var(--cf-bold);
    }
  `,
})
export class HotelScoreComponent {
  readonly rating = input<number>();
  readonly level = input<string>();
}
