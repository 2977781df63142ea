/*
 * Draws two loading indicators. One is a picture with a text that two bus topics switch on and
 * off; the other is a bare spinner that stays visible for as long as its element exists. The
 * topics don't say which list they mean, so one event addresses every placeholder on screen.
 */
import { Component, DestroyRef, inject } from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { EventBus } from '@shared/event-bus';
import { hideListLoading, showListLoading } from './loading-counters';

// Nothing in the app uses this yet.
/** A placeholder for a list that is loading. `LoadingNewService` shows and hides it. */
@Component({
  selector: 'loading-new',
  template: `
    @if (shown) {
      <div class="place" role="status">
        <img src="assets/images/loading.svg" alt="" />
        <p class="cf-soft">加载中...</p>
      </div>
    }
  `,
  styles: `
    .place {
      display: flex;
      flex-direction: column;
      align-items: center;
      gap: 10px;
      padding-top: 100px;
    }
    img {
      width: 40%;
    }
  `,
})
export class LoadingNew {
  /**
   * Visible from the first render, without waiting for `showListLoading`.
   */
  protected shown = true;

  constructor() {
    const bus = inject(EventBus);
    const owner = inject(DestroyRef);
    bus.subscribe(showListLoading, () => (this.shown = true), owner);
    // After the last `end()` this event comes one second later, but `clear()` publishes it at
    // once.
    bus.subscribe(hideListLoading, () => (this.shown = false), owner);
  }
}

@Component({
  selector: 'loading',
  imports: [IonSpinner],
  template: '<ion-spinner role="status" aria-label="加载中" />',
})
export class LoadingComponent {}
