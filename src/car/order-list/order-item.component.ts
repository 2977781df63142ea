/*
 * Draws one order as a row with its start and destination, its booked time if it has one, and
 * either its creation time or its price. A click anywhere on the row emits `opened`, and the
 * parent decides what to open. The row loads and changes nothing.
 */
import { Component, booleanAttribute, input, output } from '@angular/core';
import { formatDate } from '@shared/dates';
import { AmountPipe } from '@ui/pipes/numbers.pipes';
import { type CarOrder, bookedTime } from '../core/car-order';
import { LoggerComponent } from '../core/logger.component';

/** With `showPrice`, the price replaces the time of the order. */
@Component({
  selector: 'order-item',
  imports: [AmountPipe],
  template: `
    @let it = order();
    <div>
      @if (!showPrice()) {
        <p class="cf-soft cf-number"><i class="icon-clock"></i>{{ formatDate(it.createTime, 'YYYY-MM-DD HH:mm') }}</p>
      }
      @if (bookedTime(it); as time) {
        <p class="booked cf-number">预约用车 {{ formatDate(time, 'MM月DD日 HH:mm') }}</p>
      }
      <p class="stop">{{ it.from?.displayName }}</p>
      <p class="stop">{{ it.to?.displayName }}</p>
    </div>
    @if (hasPrice) {
      <span class="cf-amount"><small>¥</small>{{ it.price | amount }}</span>
    }
  `,
  styles: `
    @use '../core/looks';
    @include looks.stops;

    /* If the places have too little room, the price moves to its own line. */
    :host {
      display: flex;
      flex-wrap: wrap;
      align-items: end;
      gap: var(--cf-gap-xs) var(--cf-gap);
      padding: var(--cf-gap) var(--cf-gap-l) var(--cf-gap-l);
      border-top: 1px solid var(--cf-line);
    }
    div {
      display: grid;
      flex: 1 1 11rem;
      gap: var(--cf-gap-xs);
    }
    .cf-soft,
    .booked {
      font-size: var(--cf-size-small);
    }
    .booked {
      margin-inline-start: calc(16px + var(--cf-gap));
    }
    .icon-clock {
      margin-inline: 1px calc(var(--cf-gap) + 1px);
    }
    .cf-amount {
      margin-inline-start: auto;
    }
  `,
  host: { '(click)': 'opened.emit()' },
})
export class OrderItemComponent extends LoggerComponent {
  /**
   * Partial, so a parent can pass an order that is still incomplete. The template therefore reads
   * both places with `?.`.
   */
  readonly order = input.required<Partial<CarOrder>>();
  /**
   * Carries no value, because the parent knows which order it gave to this row.
   */
  readonly opened = output();
  /**
   * The transform lets a parent write the bare attribute `showPrice`, which arrives as an empty
   * string and counts as true.
   */
  readonly showPrice = input(false, { transform: booleanAttribute });

  protected readonly logName = '订单列表';
  protected readonly formatDate = formatDate;
  protected readonly bookedTime = bookedTime;

  /**
   * The price can be a number or text, so it is converted first: '23.5' is shown, while 0, 'NaN'
   * and a missing price are not. In those cases a row with `showPrice` has neither a time nor a
   * price.
   */
  protected get hasPrice(): boolean {
    return this.showPrice() && Number(this.order().price) > 0;
  }
}
