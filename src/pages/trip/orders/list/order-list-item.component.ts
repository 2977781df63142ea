// Nothing in the app uses this yet.
import { Component, computed, input, output } from '@angular/core';
import { type HostOrder } from './my-orders.service';
import { textsOf } from './order-texts';

/**
 * The two keys that both outputs send, so that a parent needn't keep the whole order.
 */
type OrderKeys = Pick<HostOrder, 'orderNo' | 'tripDetailId'>;

/**
 * A card for one order. It doesn't navigate or pay itself, but emits an event for the parent. The
 * pay button lies outside the button that opens the order, so a tap on it doesn't also call
 * `getOrderId`.
 */
@Component({
  selector: 'order-list-item',
  template: `
    <article class="cf-card">
      <button type="button" class="order" (click)="getOrderId()">
        <span class="cf-head">
          <span class="kind">
            @if (texts().kind; as kind) {
              <i [class]="'icon-' + kind.icon"></i> {{ kind.name }}
            }
          </span>
          <span class="cf-tag" [class]="tone()">{{ order().orderStatus }}</span>
        </span>
        <b>{{ texts().place }}</b>
        <small class="cf-soft cf-number">{{ texts().facts }}</small>
      </button>
      @if (awaitsPayment()) {
        <footer><button type="button" class="cf-button small" (click)="payOrderNo()">支付</button></footer>
      }
    </article>
  `,
  styles: `
    :host {
      display: block;
    }
    .order {
      display: grid;
      width: 100%;
      padding: 0 var(--cf-gap-l) var(--cf-gap-l);

      &:active {
        background: var(--cf-fill);
      }
    }
    .cf-head {
      padding-inline: 0;
    }
    .kind {
      color: var(--cf-text-soft);
      font-size: var(--cf-size-small);
    }
    b {
      font-size: var(--cf-size-title);
    }
    footer {
      padding: var(--cf-gap-s) var(--cf-gap-l);
      border-top: 1px solid var(--cf-line);
      text-align: end;
    }
  `,
})
export class OrderListDetailComponent {
  readonly order = input.required<HostOrder>();
  readonly orderNo = output<OrderKeys>();
  readonly getPayOrder = output<OrderKeys & { tripType: string }>();

  protected readonly texts = computed(() => textsOf(this.order()));
  /**
   * Compares the text shown to the user, so the pay button depends on the server's exact wording.
   */
  protected readonly awaitsPayment = computed(() => this.order().orderStatus === '待支付');
  /**
   * Failure is tested first, so a text with words of both groups gets `warn`. For example, "退票失败"
   * gives `warn`, "改签成功" gives `done`, and "待支付" matches neither and gives `mark`.
   */
  protected readonly tone = computed(() => {
    const state = this.order().orderStatus;
    return /失败|不足/.test(state) ? 'warn' : /成功|完成/.test(state) ? 'done' : 'mark';
  });

  getOrderId(): void {
    const { orderNo, tripDetailId } = this.order();
    this.orderNo.emit({ orderNo, tripDetailId });
  }

  /**
   * Sends the order's `type` under the name `tripType`, along with the two keys.
   */
  payOrderNo(): void {
    const { orderNo, type, tripDetailId } = this.order();
    this.getPayOrder.emit({ orderNo, tripType: type, tripDetailId });
  }
}
