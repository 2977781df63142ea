import { Component, DestroyRef, inject } from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { EventBus, type Topic } from '@shared/event-bus';
import { hideListLoading, hideLoading, showListLoading, showLoading } from './loading-counters';

/** A flag that follows two topics until its element is gone. */
function shownBetween(showTopic: Topic, hideTopic: Topic, atFirst: boolean): { shown: boolean } {
  const bus = inject(EventBus);
  const owner = inject(DestroyRef);
  const flag = { shown: atFirst };
  bus.subscribe(showTopic, () => (flag.shown = true), owner);
  bus.subscribe(hideTopic, () => (flag.shown = false), owner);
  return flag;
}

/** Covers the screen and catches every touch while `CfLoadingService` says so. The root component holds it. */
@Component({
  selector: 'cf-loading',
  imports: [IonSpinner],
  templateUrl: './cf-loading.html',
  styleUrl: './cf-loading.scss',
})
export class CfLoading {
  /** Stands below the spinner. */
  protected readonly text: string = '';
  protected readonly state = shownBetween(showLoading, hideLoading, false);
}

/** Stands in a page where its list will appear. */
@Component({
  selector: 'loading-new',
  template: `
    @if (state.shown) {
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
  protected readonly state = shownBetween(showListLoading, hideListLoading, true);
}

/** A plain spinner. */
@Component({
  selector: 'loading',
  imports: [IonSpinner],
  template: '<ion-spinner role="status" aria-label="加载中" />',
})
export class LoadingComponent {}
