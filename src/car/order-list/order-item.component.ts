import { Component, booleanAttribute, input, output } from '@angular/core';
import { formatDate } from '@shared/dates';
import { AmountPipe } from '@ui/pipes/numbers.pipes';
import { type CarOrder, bookedTime } from '../core/car-order';
import { LoggerComponent } from '../core/logger.component';

/** When a ride was ordered, and for when, from where and to where. In a list, a tap on it opens the order too. */
@Component({
  selector: 'order-item',
  imports: [AmountPipe],
  template: `
    @let it = order();
    <header>
      <small class="cf-soft cf-number"
        ><i class="icon-clock"></i>{{ formatDate(it.createTime, 'YYYY-MM-DD HH:mm') }}</small
      >
      @if (hasPrice) {
        <span class="cf-amount"><small>¥</small>{{ it.price | amount }}</span>
      }
    </header>
    @if (bookedTime(it); as time) {
      <p class="booked cf-number">预约用车 {{ formatDate(time, 'MM月DD日 HH:mm') }}</p>
    }
    <p class="stop">{{ it.from?.displayName }}</p>
    <p class="stop">{{ it.to?.displayName }}</p>
  `,
  styles: `
    @use '../core/looks';
    @include looks.stops;

    :host {
      display: grid;
      gap: var(--cf-gap-xs);
      padding: var(--cf-gap) var(--cf-gap-l) var(--cf-gap-l);
      border-top: 1px solid var(--cf-line);
    }
    header {
      display: flex;
      align-items: center;
      justify-content: space-between;
    }
    .booked {
      margin-inline-start: calc(16px + var(--cf-gap));
      font-size: var(--cf-size-small);
    }
    .icon-clock {
      margin-inline: 1px calc(var(--cf-gap) + 1px);
    }
  `,
  host: { '(click)': 'opened.emit()' },
})
export class OrderItemComponent extends LoggerComponent {
  readonly order = input.required<Partial<CarOrder>>();
  readonly opened = output();
  readonly showPrice = input(false, { transform: booleanAttribute });

  protected readonly logName = '订单列表';
  protected readonly formatDate = formatDate;
  protected readonly bookedTime = bookedTime;

  protected get hasPrice(): boolean {
    return this.showPrice() && Number(this.order().price) > 0;
  }
}
