/*
 * Shows a booking as a card and opens an order when the user taps it. With more than one ticket,
 * the card is a group with a shared summary and a button for each ticket. Otherwise the whole card
 * is one button. Both layouts render the same `summary` template, whose texts come from `linesOf`
 * through the `lines` signal. A tap passes the booking's kind and the chosen order number to
 * `BookingOrdersService`.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject, input } from '@angular/core';
import { PageStack } from '@app/navigation';
import { BookingOrdersService } from '@app/packages/booking-orders.service';
import { type BookingOrderSummary, toneOf } from '@app/packages/entry-services';
import { AboutDirective } from '@ui/about.directive';
import { AmountPipe } from '@ui/pipes/numbers.pipes';
import { linesOf } from './order-lines';

/** A booking of a trip, with an order for each traveller. */
@Component({
  selector: 'app-tp-order-item',
  imports: [AboutDirective, AmountPipe, NgTemplateOutlet],
  template: `
    @if (order().tickets.length > 1) {
      <section class="cf-card" role="group" [attr.aria-label]="lines().name + ' ' + lines().days">
        <div #booked class="shared padded"><ng-container [ngTemplateOutlet]="summary" /></div>
        @for (ticket of order().tickets; track ticket.orderId) {
          <button type="button" class="cf-row" [about]="[booked]" (click)="goToDetail(ticket.orderId)">
            <span class="main">{{ ticket.name }}</span>
            <i class="icon-drop-right"></i>
          </button>
        }
      </section>
    } @else {
      <button type="button" class="cf-card padded" (click)="goToDetail(order().orderId)">
        <ng-container [ngTemplateOutlet]="summary" />
      </button>
    }

    <ng-template #summary>
      <span class="cf-head">
        @if (lines().icon; as icon) {
          <span class="cf-disc" [class.stay]="lines().kind === 'hotel'"><i [class]="'icon-' + icon"></i></span>
        }
        <b>{{ lines().name }}</b>
        @if (lines().state; as state) {
          <span class="cf-tag" [class]="toneOf(state)">{{ state }}</span>
        }
        @if (order().tickets.length <= 1) {
          <i class="icon-drop-right cf-quiet"></i>
        }
      </span>
      <span class="cf-foot">
        <small class="cf-number">{{ lines().days }}</small>
        <span>
          <small>实际：</small>
          @if (isSettled()) {
            <span class="cf-amount"><small>¥</small>{{ order().payPrice | amount }}</span>
          } @else {
            待确认
          }
        </span>
      </span>
    </ng-template>
  `,
  styles: `
    :host {
      display: block;
    }
    .cf-head > b {
      flex: 1;
      min-width: 0;
      font-size: var(--cf-size-title);
      overflow-wrap: anywhere;
    }
    .cf-disc {
      background: var(--cf-sky);
      color: var(--cf-card);
    }
    .shared {
      padding: var(--cf-gap-l);
    }
    .stay {
      background: var(--cf-coral);
    }
    .cf-foot {
      align-items: baseline;
      margin-top: 0;
    }
  `,
})
export class TpOrderItemComponent {
  readonly order = input.required<BookingOrderSummary>();
  /** Accepted for callers that pass the trip plan, but not used. */
  readonly tripPlan = input<unknown>();

  /**
   * A template can only reach members of its class, so the imported function needs a field.
   */
  protected readonly toneOf = toneOf;
  /**
   * Calculated again only when `order` changes, although the template reads it many times. For an
   * unknown category the object is empty, so the icon and the state tag are left out.
   */
  protected readonly lines = computed(() => linesOf(this.order()));
  /**
   * A price of 0 is a real price and is shown as an amount. A missing price is not settled, and
   * the card shows 待确认 instead.
   */
  protected readonly isSettled = computed(() => !!this.order().payPrice || this.order().payPrice === 0);

  private readonly orders = inject(BookingOrdersService);
  private readonly stack = inject(PageStack);

  /**
   * `orderNo` is the ticket's own `orderId` if the booking has several tickets, or else that of
   * the booking. The kind comes from the booking in both cases, so its tickets share it.
   */
  goToDetail(orderNo: string): void {
    // The promise only resolves when the user leaves the booking pages.
    void this.orders.openOrder(this.lines().kind, orderNo, this.stack);
  }
}
