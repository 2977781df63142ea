/*
 * Connects the page of one order to `FollowedOrder`, which holds the data and does the work.
 * Entering the page, returning to it and pulling to refresh all lead to `orderInit`, while leaving
 * or destroying it stops the poll. The template gets its blocks from `blocksOf` and its actions
 * from `followed` and `fare`.
 */
import { Component, type OnDestroy, inject } from '@angular/core';
import { Overlays, type PageHooks, PageStack } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { settings } from '@settings';
import { type Spinner } from '@shared/load-state';
import { reloadOnReturn } from '@ui/polling';
import { PageStateComponent } from '@ui/page-state.component';
import { AmountPipe } from '@ui/pipes/numbers.pipes';
import { TitleBarComponent } from '@ui/title-bar.component';
import { CfRateComponent } from '../appraise/cf-rate.component';
import { ServiceCancelComponent } from '../cancel/service-cancel.component';
import { type CarOrder } from '../core/car-order';
import { ECarOrderStatusText } from '../core/car.enums';
import { DriverInfoComponent } from '../driver/driver-info.component';
import { FarePayment } from '../fare/fare-payment';
import { OrderItemComponent } from '../order-list/order-item.component';
import { canceRulePage, publishAppraisePage } from '../pages';
import { blocksOf } from './detail-blocks';
import { FollowedOrder } from './followed-order';

@Component({
  imports: [
    AmountPipe,
    CfRateComponent,
    DriverInfoComponent,
    IonContent,
    IonFooter,
    IonRefresher,
    IonRefresherContent,
    OrderItemComponent,
    PageStateComponent,
    ServiceCancelComponent,
    TitleBarComponent,
  ],
  providers: [FollowedOrder],
  templateUrl: './order-detail.page.html',
  styleUrl: './order-detail.page.scss',
})
export class OrderDetailPage implements OnDestroy, PageHooks {
  private readonly stack = inject(PageStack);
  private readonly overlays = inject(Overlays);

  /**
   * Provided by this component, so each open page follows its own order, and the object goes away
   * with the page.
   */
  protected readonly followed = inject(FollowedOrder);
  protected readonly fare = new FarePayment('支付失败');
  protected readonly statusTexts = ECarOrderStatusText;
  protected readonly servicePhone = settings.customerServicePhone;
  /**
   * A template can only reach members of its class, so the imported function needs a field.
   */
  protected readonly blocksOf = blocksOf;

  constructor() {
    // A return loads the order anew, because its status may have changed in the meantime.
    reloadOnReturn(() => this.followed.orderInit());
  }

  pageWillEnter(): void {
    void this.followed.orderInit();
  }

  pageWillLeave(): void {
    this.followed.leave();
  }

  /**
   * Repeats the stop from `pageWillLeave` in case the page is destroyed without that hook. A
   * second call only cancels the same timer again.
   */
  ngOnDestroy(): void {
    this.followed.leave();
  }

  /**
   * The spinner closes at once and doesn't wait for the order. The outcome shows in the page
   * itself.
   */
  protected doRefresh(spinner: Spinner): void {
    void this.followed.orderInit();
    spinner.target.complete();
  }

  protected showCancelRule(): void {
    // The backdrop is clear because the modal darkens the page itself, and two layers would be too
    // dark.
    this.overlays.modal(canceRulePage, undefined, { cover: 'clear' });
  }

  /**
   * Passes only the id, as the route's parameters require.
   */
  protected toAppraise({ id }: CarOrder): void {
    void this.stack.push(publishAppraisePage, { orderId: id });
  }
}
