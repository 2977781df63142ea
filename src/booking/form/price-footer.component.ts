/*
 * Shows the total of a booking, with one button for the price details and one for submitting. The
 * component submits nothing itself: it emits `submitOrder` and leaves the work to its parent. The
 * button stays disabled as long as the parent's `submission` reports `alreadySubmit`.
 */
import { Component, inject, input, output } from '@angular/core';
import { Overlays } from '@app/navigation';
import { priceModelPage } from '../budget/pages';
import { type PriceBreakdown } from '../core/prices';
import { type OrderSubmission } from './order-submission';

@Component({
  selector: 'price-footer',
  template: `
    <p class="main">
      <small class="cf-soft">{{ label() }}</small>
      <span class="cf-amount"><small>¥</small>{{ amount }}</span>
    </p>
    <button type="button" class="parts cf-soft" (click)="toPriceModal()">明细<i class="icon-drop-up"></i></button>
    <button type="button" class="cf-button" [disabled]="submission().alreadySubmit" (click)="submitOrder.emit()">
      提交
    </button>
  `,
  styles: `
    :host {
      position: relative;
      flex: none;
      gap: var(--cf-gap-s);
    }
    .main {
      display: grid;
    }
    .parts {
      display: flex;
      align-items: center;
      gap: var(--cf-gap-xs);
      min-height: var(--cf-touch);
      padding-inline: var(--cf-gap-xs);
      font-size: var(--cf-size-small);
    }
    :host > .main ~ .cf-button {
      min-width: 33%;
    }
  `,
  host: { class: 'cf-actions' },
})
export class PriceFooterComponent {
  readonly label = input('订单总价(参考)');
  /** The booking form. `total` is in yuan. */
  readonly order = input.required<{ readonly total: number; readonly breakdown: PriceBreakdown }>();
  readonly submission = input.required<OrderSubmission>();
  readonly submitOrder = output();

  private readonly overlays = inject(Overlays);

  /**
   * Groups thousands and rounds to at most two decimals, without padding: 2541 becomes "2,541" and
   * 1200.5 becomes "1,200.5".
   */
  protected get amount(): string {
    return this.order().total.toLocaleString('en-US', { maximumFractionDigits: 2 });
  }

  /**
   * Reads the breakdown at the moment of the tap, so the modal gets the one that belongs to the
   * current order.
   */
  protected toPriceModal(): void {
    this.overlays.modal(priceModelPage, this.order().breakdown, { cover: 'clear' });
  }
}
