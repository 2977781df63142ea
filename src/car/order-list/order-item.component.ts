import { Component, booleanAttribute, input } from '@angular/core';
import { formatDate } from '@shared/dates';
import { type CarOrder } from '../core/car-order';
import { LoggerComponent } from '../core/logger.component';

/** When a ride was ordered, from where and to where. */
@Component({
  selector: 'order-item',
  template: `
    @let it = order();
    <header>
      <small class="cf-soft cf-number"
        ><i class="icon-clock"></i>{{ formatDate(it.createTime, 'YYYY-MM-DD HH:mm') }}</small
      >
      @if (hasPrice) {
        <span class="cf-amount"><small>¥</small>{{ it.price }}</span>
      }
    </header>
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
    .icon-clock {
      margin-inline: 1px calc(var(--cf-gap) + 1px);
    }
  `,
})
export class OrderItemComponent extends LoggerComponent {
  readonly order = input.required<Partial<CarOrder>>();
  readonly showPrice = input(false, { transform: booleanAttribute });

  protected readonly logName = '订单列表';
  protected readonly formatDate = formatDate;

  protected get hasPrice(): boolean {
    return this.showPrice() && Number(this.order().price) > 0;
  }
}
