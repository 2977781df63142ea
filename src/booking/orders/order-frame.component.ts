import { Component, inject, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { type LoadedRecord } from '@shared/loaded-record';
import { lookOnReturn } from '@ui/look-again';
import { PageStateComponent } from '@ui/page-state.component';
import { TitleBarComponent } from '@ui/title-bar.component';
import { PayPageService } from '../../pay/pay-page.service';
import { CountDownComponent } from '../core/count-down/count-down.component';
import { CallCustomServiceComponent } from '../core/twins/call-custom-service.component';
import { type DuePayment } from './detail/order-standing';

/**
 * The screen of an order, a booking or a history: title bar, pull to refresh and the states of the load. The page
 * starts the load, and puts inside what it shows and its `ion-footer`.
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
  // By this class the screen kit lays it out as a page, and finds what to move in a transition.
  host: { class: 'ion-page' },
})
export class OrderFrameComponent<T> {
  readonly heading = input.required<string | undefined>();
  readonly record = input.required<LoadedRecord<T>>();
  /** Adds the button "订单历史". */
  readonly hasHistory = input(false);
  /** Adds the floating button that calls the customer service. */
  readonly callsService = input(false);
  /** Adds the button that pays for it, with the time that is left. */
  readonly due = input<DuePayment>();
  readonly history = output();

  private readonly payment = inject(PayPageService);
  protected isOver = false;

  constructor() {
    lookOnReturn(() => this.record().reload());
  }

  /** The page is about one of those who were booked together, and all of them are paid for at once. */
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
