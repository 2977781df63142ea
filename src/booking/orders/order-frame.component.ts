import { Component, inject, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { type LoadedRecord } from '@shared/loaded-record';
import { reloadOnReturn } from '@ui/polling';
import { PageStateComponent } from '@ui/page-state.component';
import { TitleBarComponent } from '@ui/title-bar.component';
import { PayPageService } from '../../pay/pay-page.service';
import { CountDownComponent } from '../core/count-down/count-down.component';
import { CallCustomServiceComponent } from '../core/twins/call-custom-service.component';
import { type DuePayment } from './detail/order-standing';

/**
 * The frame of the pages that show an order, a booking, or the history of an order. The page provides the data, the
 * content and the `ion-footer`.
 */
@Component({
  selector: 'order-frame',
  imports: [
    CallCustomServiceComponent,
    CountDownComponent,
    IonButton,
    IonButtons,
    IonContent,
    IonFooter,
    IonRefresher,
    IonRefresherContent,
    PageStateComponent,
    TitleBarComponent,
  ],
  template: `
    <ion-header [heading]="heading()">
      @if (hasHistory()) {
        <ion-buttons slot="end"><ion-button (click)="history.emit()">订单历史</ion-button></ion-buttons>
      }
    </ion-header>
    <ion-content>
      <ion-refresher slot="fixed" (ionRefresh)="record().reload($event)"><ion-refresher-content /></ion-refresher>
      <ng-content />
      <page-state [state]="record().state" [error]="record().error" (retry)="record().retry()" />
    </ion-content>
    <ng-content select="ion-footer" />
    @if (due(); as payment) {
      @if (!isOver) {
        <ion-footer class="cf-actions">
          <button type="button" class="cf-button" (click)="pay(payment)">
            <span>{{ payLabel(payment) }}<count-down inBrackets [times]="payment.endsAt" (expiredTime)="end()" /></span>
          </button>
        </ion-footer>
      }
    }
    @if (callsService()) {
      <app-call-custom-service />
    }
  `,
  // Ionic needs this class to lay out the component as a page, and to animate it.
  host: { class: 'ion-page' },
})
export class OrderFrameComponent<T> {
  readonly heading = input.required<string | undefined>();
  readonly record = input.required<LoadedRecord<T>>();
  /** Whether the button 订单历史 is shown. */
  readonly hasHistory = input(false);
  /** Whether the button that calls the customer service is shown. */
  readonly callsService = input(false);
  /** If set, a button for the payment is shown, with the remaining time. */
  readonly due = input<DuePayment>();
  readonly history = output();

  private readonly payment = inject(PayPageService);
  protected isOver = false;

  constructor() {
    reloadOnReturn(() => this.record().reload());
  }

  /** The page shows the order of one traveller, but the user pays for all travellers of the booking at once. */
  protected payLabel({ order: { personNum = 1 } }: DuePayment): string {
    return personNum > 1 ? `去支付${personNum}人订单` : '去支付';
  }

  protected pay({ order }: DuePayment): void {
    void this.payment.pay(order);
  }

  protected end(): void {
    this.isOver = true;
    void this.record().reload();
  }
}
