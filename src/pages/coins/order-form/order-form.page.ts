/*
 * Lists the amounts paid for mall orders. The orders are fetched before the page opens and then
 * kept for as long as the page exists.
 */
import { Component, inject } from '@angular/core';
import { type PageHooks } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { TitleBarComponent } from '@ui/title-bar.component';
import { type MallOrder } from '../mall';
import { MallService } from '../mall.service';

@Component({
  selector: 'order-form',
  imports: [IonContent, TitleBarComponent],
  template: `
    <ion-header heading="订单列表" />
    <ion-content>
      <ul class="cf-card">
        @for (order of orderlist; track $index) {
          <li class="cf-row cf-number">{{ order.payPrice }}</li>
        }
      </ul>
    </ion-content>
  `,
})
export class OrderFormPage implements PageHooks {
  private readonly mall = inject(MallService);
  protected orderlist?: MallOrder[];

  async pageCanEnter(): Promise<boolean> {
    // A reply without a list becomes an empty array, which counts as loaded, so `??=` doesn't ask
    // again. If the request fails, the field stays undefined and the next attempt loads anew.
    this.orderlist ??= (await this.mall.orderList())?.resultData ?? [];
    return true;
  }
}
