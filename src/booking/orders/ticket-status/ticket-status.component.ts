import { Component, inject, input } from '@angular/core';
import { Overlays, PagePlace } from '@app/navigation';
import { priceModelPage } from '../../budget/pages';
import { BookingExit } from '../../core/booking-exit';
import { placeOfPage } from '../../core/booking-result';
import { ESupplierNameText } from '../../core/order.enums';
import { PictureDirective } from '../../core/picture.directive';
import { kindPages } from '../../entry/pages';
import { type TicketInfo, breakdownOf, wordsFor } from './ticket-info';

/** Tells that an order, a change or a refund is with the supplier, and lets the user leave the package. */
@Component({
  selector: 'ticket-status',
  imports: [PictureDirective],
  templateUrl: './ticket-status.component.html',
  styleUrl: './ticket-status.component.scss',
})
export class TicketStatusComponent {
  readonly ticketInfo = input.required<TicketInfo>();
  /** Whether the booking belongs to a trip. The card looks the same either way. */
  readonly isApp = input(false);

  private readonly exit = inject(BookingExit);
  private readonly overlays = inject(Overlays);
  private readonly place = inject(PagePlace);

  protected get words() {
    return wordsFor(this.ticketInfo());
  }

  protected get supplier(): string | undefined {
    return ESupplierNameText[this.ticketInfo().tmc ?? ''];
  }

  toIndex(): void {
    this.exit.finishFun({ redirectTo: 'home' });
  }

  /** Whoever came from the list goes back to it. Below it may stand a search that they have begun. */
  toOrderDetail(): void {
    const { orderType } = this.ticketInfo();
    const { stack } = this.place;
    const { orders } = kindPages[orderType];
    if (stack.pages.some(({ handle }) => handle === orders)) void stack.popTo(orders);
    else this.exit.finishFun({ redirectTo: `${orderType}-order-list`, option: placeOfPage(this.place) });
  }

  toPriceModal(): void {
    this.overlays.modal(priceModelPage, breakdownOf(this.ticketInfo()), { cover: 'clear' });
  }
}
