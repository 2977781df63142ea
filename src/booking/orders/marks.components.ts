/*
 * Small display parts for order cards: stamps for changes and refunds, a state tag, and an amount.
 * They take their values through required inputs and hold no data of their own, so the card
 * decides what is shown.
 */
import { Component, input } from '@angular/core';
import { type Yuan } from '@shared/money';
import { AmountPipe } from '@ui/pipes/numbers.pipes';
import { toneOf } from '../core/order.enums';
import { PictureDirective } from '../core/picture.directive';

/**
 * The value is also part of a file name: 'refund' needs the picture `order-refund.svg`.
 */
export type Stamp = 'change' | 'refund';

/** Marks a card in its top left corner. The card needs `position: relative`. */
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
  /**
   * Tracked by value, so a stamp should occur only once in the list.
   */
  readonly stamps = input.required<readonly Stamp[]>();
}

@Component({
  selector: 'order-state',
  template: ` <span class="cf-tag" [class]="toneOf(state())">{{ state() }}</span> `,
})
export class OrderStateComponent {
  readonly state = input.required<string>();
  /**
   * A template reaches only members of its class, so the imported function is exposed here.
   */
  protected readonly toneOf = toneOf;
}

/** An amount, or 待确认 if the supplier hasn't set it yet. */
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
  /**
   * An amount of 0 counts as set and is shown as a number.
   */
  readonly amount = input.required<Yuan>();
}
