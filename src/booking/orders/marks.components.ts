import { Component, input } from '@angular/core';
import { type Yuan } from '@shared/money';
import { AmountPipe } from '@ui/pipes/numbers.pipes';
import { toneOf } from '../core/order.enums';
import { PictureDirective } from '../core/picture.directive';

/* The small things that lists, histories and details all put on an order. */

export type Stamp = 'change' | 'refund';

/** Marks the top left corner of a card, which must be positioned, as a change or a refund. */
@Component({
  selector: 'order-stamps',
  imports: [PictureDirective],
  template: `
    @for (stamp of stamps(); track stamp) {
      <img picture="order-{{ stamp }}.svg" [alt]="stamp === 'change' ? '改签单' : '退款单'" />
    }
  `,
  styles: `
    :host {
      position: absolute;
      top: 0;
      left: 0;
      display: flex;
    }
    img {
      width: 28px;
      height: 18px;
    }
  `,
})
export class OrderStampsComponent {
  readonly stamps = input.required<readonly Stamp[]>();
}

/** The word for a state, as a tag. */
@Component({
  selector: 'order-state',
  template: ` <span class="cf-tag" [class]="toneOf(state())">{{ state() }}</span> `,
})
export class OrderStateComponent {
  readonly state = input.required<string>();
  protected readonly toneOf = toneOf;
}

/** An amount, or "待确认" while the supplier has not named it. */
@Component({
  selector: 'order-amount',
  imports: [AmountPipe],
  template: `
    @if ((amount() ?? null) === null) {
      <span class="cf-soft">待确认</span>
    } @else {
      <span class="cf-amount"><small>¥</small>{{ amount() | amount }}</span>
    }
  `,
  styles: ':host { flex: none }',
})
export class OrderAmountComponent {
  readonly amount = input.required<Yuan>();
}
