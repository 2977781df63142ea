/*
 * Confirms a cancelled order, and tells the user either which fee was paid or that a new car can
 * be called. The fee comes in as a page parameter. Both buttons call the host app through
 * `ConfigService`, so the page itself doesn't decide where the user goes next.
 */
import { Component, inject } from '@angular/core';
import { pageParams } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { TitleBarComponent } from '@ui/title-bar.component';
import { ConfigService } from '../core/config.service';
import { AMapComponent, newMapId } from '../map/a-map.component';
import { cancelSuccessPage } from '../pages';

@Component({
  imports: [AMapComponent, IonContent, IonFooter, TitleBarComponent],
  template: `
    <ion-header heading="取消成功" />
    <div class="cf-row" role="status">
      <i class="icon-check-mark-block"></i>
      <span class="main">
        <b>订单取消成功</b>
        @if (payPrice > 0) {
          <small
            >取消订单扣除费用共<b>{{ payPrice }}元</b>已支付成功！</small
          >
        } @else {
          <small>您可以重新叫车</small>
        }
      </span>
    </div>
    <ion-content [scrollY]="false"><aMap [containerId]="mapID" /></ion-content>
    <ion-footer class="cf-actions">
      <button type="button" class="cf-button secondary" (click)="host.goHome()">返回首页</button>
      <button type="button" class="cf-button" (click)="host.callAgain()">重新叫车</button>
    </ion-footer>
  `,
  styles: `
    .cf-row {
      flex: none;
    }
    .cf-row > .icon-check-mark-block {
      color: var(--cf-done);
      font-size: 2.25rem;
    }
    small > b {
      color: var(--cf-amount);
    }
  `,
})
export class CancelSuccessPage {
  protected readonly host = inject(ConfigService);
  /**
   * The parameters or the fee can be missing. Both cases count as 0, which selects the text about
   * calling again. A fee of 3.5 is above 0 and shows as 3.5元.
   */
  protected readonly payPrice = pageParams(cancelSuccessPage)?.payPrice ?? 0;
  /**
   * Kept in a field so that the map has the same container id as long as the page lives. A call in
   * the template would run again with each change detection.
   */
  protected readonly mapID = newMapId();
}
