import { Component, inject, input, output } from '@angular/core';
import { type Yuan } from '@shared/money';
import { AmountPipe } from '@ui/pipes/numbers.pipes';
import { pollWhile } from '@ui/polling';
import { isInProgress } from '../../core/order.enums';
import { PictureDirective } from '../../core/picture.directive';
import { OrderStampsComponent, type Stamp } from '../marks.components';
import { OrderFrameComponent } from '../order-frame.component';

/** The data of the first card on an order's page. */
export interface OrderStatus {
  caption?: string;
  stamps?: Stamp[];
  /** The text before the amount, such as 订单总支出：. */
  amountLabel?: string;
  /** The text in place of an amount that isn't known yet, such as 确认中. */
  unsettled?: string;
  amount?: Yuan;
  /** The text after the amount, such as /2人. */
  unit?: string;
  greyed?: boolean;
  /** When the supplier failed to issue the ticket, as a text for the user. The card then shows the failure. */
  failedAt?: string;
}

/** Projected content appears below the state and the amount. */
@Component({
  selector: 'order-status',
  imports: [AmountPipe, OrderStampsComponent, PictureDirective],
  templateUrl: './order-status.component.html',
  styleUrl: './order-status.component.scss',
})
export class OrderStatusComponent {
  readonly status = input.required<OrderStatus>();
  readonly priceAsked = output();

  constructor() {
    const frame = inject(OrderFrameComponent);
    // `hasHistory` is false on pages opened from the history. Their records never change, so they aren't loaded again.
    pollWhile(
      () => frame.hasHistory() && isInProgress(this.status().caption),
      () => frame.record().reload(),
    );
  }
}
