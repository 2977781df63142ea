/*
 * Shows the price of a finished ride with a button that starts the payment, and below it a link
 * that calls customer service. The order comes in from the parent, and the payment itself is left
 * to a `FarePayment` object.
 */
import { Component, input } from '@angular/core';
import { settings } from '@settings';
import { AmountPipe } from '@ui/pipes/numbers.pipes';
import { type CarOrder } from '../core/car-order';
import { LoggerComponent } from '../core/logger.component';
import { FarePayment } from './fare-payment';

@Component({
  selector: 'wait-pay',
  imports: [AmountPipe],
  template: `
    <div>
      <h2>已到达目的地</h2>
      <p class="cf-amount large"><small>共</small>{{ order().price | amount }}<small>元</small></p>
      <button type="button" class="cf-button wide" (click)="fare.payOrder(order().id)">确认费用</button>
    </div>
    <a class="cf-row" [href]="'tel:' + servicePhone">
      <i class="icon-phone"></i>
      <small class="main cf-soft">若您对费用有任何疑问，请联系我们</small>
      <i class="icon-drop-right"></i>
    </a>
  `,
  styles: `
    div {
      display: grid;
      gap: var(--cf-gap);
      padding: var(--cf-gap-xl) var(--cf-gap-l) var(--cf-gap-l);
      text-align: center;
    }
    .cf-row > .icon-phone {
      font-size: 1rem;
    }
  `,
})
export class WaitPayComponent extends LoggerComponent {
  readonly order = input.required<CarOrder>();

  protected readonly logName = '等待支付';
  /**
   * Created here and not injected, so each instance of the component has its own payment object.
   */
  protected readonly fare = new FarePayment('支付失败,请重新操作');
  /**
   * Copied into a field because a template can only read members of its class.
   */
  protected readonly servicePhone = settings.customerServicePhone;
}
