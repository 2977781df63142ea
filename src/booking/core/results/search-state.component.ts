/*
 * Shows a picture, and for two of the states a text, in place of search results. The parent owns
 * the state: the retry button only emits, and the view changes once the parent passes in another
 * state. A state without a case in the template renders nothing.
 */
import { Component, input, output } from '@angular/core';
import { type BookingKind, bookingKinds } from '@shared/booking-kinds';
import { type LoadState } from '@shared/load-state';
import { PictureDirective } from '../picture.directive';

/** Replaces a list of search results that is loading, empty or failed. */
@Component({
  selector: 'search-state',
  imports: [PictureDirective],
  template: `
    @switch (state()) {
      @case ('loading') {
        <div class="cf-state" role="status" aria-label="加载中">
          <img class="moving" [picture]="kind() + '-loading.svg'" alt="" />
        </div>
      }
      @case ('empty') {
        <div class="cf-state">
          <img [picture]="kind() === 'hotel' ? 'hotel-empty.svg' : 'empty.svg'" alt="" />
          <h2>未查询到符合条件的{{ bookingKinds[kind()].product }}</h2>
          <p>请修改条件重新查询</p>
        </div>
      }
      @case ('failed') {
        <div class="cf-state" role="alert">
          <img picture="network.svg" alt="" />
          <h2>网络繁忙</h2>
          <p>请检查网络后重试</p>
          <button type="button" class="cf-button secondary" (click)="retry.emit()">重试</button>
        </div>
      }
    }
  `,
  styles: '.cf-state > .moving { width: 36%; height: auto; margin-top: var(--cf-gap-xxl) }',
})
export class SearchStateComponent {
  /**
   * Part of the picture's file name: "hotel" loads `hotel-loading.svg`. Only hotels have their own
   * picture for an empty result.
   */
  readonly kind = input.required<BookingKind>();
  readonly state = input.required<LoadState>();
  /**
   * Carries no value and can fire only in the "failed" state, which has the button.
   */
  readonly retry = output();

  protected readonly bookingKinds = bookingKinds;
}
