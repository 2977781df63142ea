import { Component, inject, input } from '@angular/core';
import { Overlays, PagePlace } from '@app/navigation';
import { priceModelPage } from '../../budget/pages';
import { BookingExit } from '../../core/booking-exit';
import { placeOfPage } from '../../core/booking-result';
import { ESupplierNameText } from '../../core/order.enums';
import { PictureDirective } from '../../core/picture.directive';
import { kindPages } from '../../entry/pages';
import { type TicketInfo, breakdownOf, wordsFor } from './ticket-info';

/** Says that the supplier has received the user's request, such as a booking or a refund. */
@Component({
  selector: 'ticket-status',
  imports: [PictureDirective],
  templateUrl: './ticket-status.component.html',
  styleUrl: './ticket-status.component.scss',
})
export class TicketStatusComponent {
  readonly ticketInfo = input.required<TicketInfo>();
  /** Ignored, but some pages with this card still set it. */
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

  /** If the list of orders is open below this page, the user returns to it. Otherwise the host app opens the list. */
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
