import { Component, inject, input, output } from '@angular/core';
import { type Yuan } from '@shared/money';
import { AmountPipe } from '@ui/pipes/numbers.pipes';
import { lookAgain } from '@ui/look-again';
import { isAtWork } from '../../core/order.enums';
import { PictureDirective } from '../../core/picture.directive';
import { OrderStampsComponent, type Stamp } from '../marks.components';
import { OrderFrameComponent } from '../order-frame.component';

/** What the first card of an order says. Each kind has a function of its own that works it out. */
export interface OrderStatus {
  caption?: string;
  stamps?: Stamp[];
  /** Before the amount: "订单总支出：". */
  amountLabel?: string;
  /** What stands for an amount that is not settled: "确认中". */
  unsettled?: string;
  amount?: Yuan;
  /** After the amount: "/2人". */
  unit?: string;
  /** Shows the amount in grey. */
  greyed?: boolean;
  /** When the supplier failed to issue it, as it is to be read. The card then says so. */
  failedAt?: string;
}

/** The state of an order and its amount, with the way to the amount's parts. Further lines go inside. */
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
    // A record of the history stays as it is.
    lookAgain(
      () => frame.hasHistory() && isAtWork(this.status().caption),
      () => frame.record().reload(),
    );
  }
}
