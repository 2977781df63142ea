/*
 * Shows the orders of a trip and keeps them current. `initPage` fetches the plan and then its
 * orders, and `booked` holds both for the template. Entering the page and returning to it refresh
 * this record, and polling reloads it while an order is in progress. The constructor only sets up
 * these triggers, so the first load comes from `pageWillEnter`.
 */
import { Component, inject } from '@angular/core';
import { type PageHooks, pageParams } from '@app/navigation';
import { BookingService, isInProgress } from '@app/packages/entry-services';
import { IonContent } from '@ionic/angular/ion-content';
import { ModelsService } from '@models/models.service';
import { isReplaced } from '@pages/trip/list';
import { TpOrderComponent, TpOrderItemComponent } from '@pages/trip/orders';
import { LoadedRecord } from '@shared/loaded-record';
import { pollWhile, reloadOnReturn } from '@ui/polling';
import { PageStateComponent } from '@ui/page-state.component';
import { TitleBarComponent } from '@ui/title-bar.component';
import { tripPlanOrderPage } from '../pages';

/** The bookings of a trip. */
@Component({
  imports: [IonContent, PageStateComponent, TitleBarComponent, TpOrderComponent, TpOrderItemComponent],
  template: `
    <ion-header heading="查看订单" />
    <ion-content>
      @if (booked.value; as shown) {
        @if (shown.orders.length) {
          <app-tp-order [tripPlan]="shown.tripPlan" />
        }
        @for (order of shown.orders; track $index) {
          <app-tp-order-item [order]="order" />
        }
      }
      <page-state [state]="booked.state" [emptyText]="emptyText" [error]="booked.error" (retry)="booked.retry()" />
    </ion-content>
  `,
})
export class TripPlanOrderPage implements PageHooks {
  private readonly models = inject(ModelsService);
  private readonly booking = inject(BookingService);
  private readonly params = pageParams(tripPlanOrderPage);

  /**
   * The loaded value is an object even without orders, so the record needs this test to count as
   * empty.
   */
  protected readonly booked = new LoadedRecord(() => this.initPage(), { isEmpty: ({ orders }) => !orders.length });

  protected get emptyText(): string {
    // Undefined until the first load, which leads to the general text.
    const plan = this.booked.value?.tripPlan;
    return plan && isReplaced(plan) ? '此行程已由新行程替代，订单请到新行程查看' : '暂无订单';
  }

  constructor() {
    // False before the first load. One order in progress is enough to keep the polling going, and
    // it is asked anew with the orders of the latest load.
    const isBusy = () => !!this.booked.value?.orders.some(({ state }) => isInProgress(state));
    pollWhile(isBusy, () => this.booked.reload());
    reloadOnReturn(() => this.booked.refresh());
  }

  pageWillEnter(): void {
    void this.booked.refresh();
  }

  private async initPage() {
    const tripPlan = await this.models.tripPlan.get(this.params.tripPlanId);
    // Without a plan there is no id to ask orders for, so the load fails with this message.
    if (!tripPlan) throw new Error('行程单不存在');
    // Runs in the background: the orders don't wait for it, and a failure is only logged.
    tripPlan.reload().catch(console.error);
    // The orders belong to the loaded plan, so a failure here fails the whole load.
    return { tripPlan, orders: await this.booking.getOrderListByTripId(tripPlan.id) };
  }
}
