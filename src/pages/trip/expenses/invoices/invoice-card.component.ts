import { Component, input, output } from '@angular/core';
import { getImageUrl } from '@api/image-url';
import { EInvoiceSourceType, EInvoiceStatus } from '@models/trip/invoice.enums';
import { type TripDetailInvoice } from '@models/trip/trip-detail-invoice';
import { AmountPipe } from '@ui/pipes/numbers.pipes';
import { TimePipe } from '@ui/pipes/time.pipe';
import { cardFeeNames } from './invoice-rules';

/** Shows an invoice. Invoices from a supplier's order have fewer fields, and the user can't change them. */
@Component({
  selector: 'invoice-card',
  imports: [AmountPipe, TimePipe],
  templateUrl: './invoice-card.component.html',
  styleUrl: './invoice-card.component.scss',
})
export class InvoiceCardComponent {
  readonly invoice = input.required<TripDetailInvoice>();
  readonly imgUrl = input<string>();
  /** Whether the user can delete and edit the invoice. */
  readonly showChooseFunc = input(false);
  readonly viewed = output<string>();
  readonly deleted = output();
  readonly edited = output();

  protected readonly EInvoiceStatus = EInvoiceStatus;

  protected get isEntered(): boolean {
    return this.invoice().sourceType === EInvoiceSourceType.MANUALLY_ADD;
  }

  protected get isRelated(): boolean {
    return this.invoice().sourceType === EInvoiceSourceType.RELATE_ORDER;
  }

  protected get feeName(): string | undefined {
    return cardFeeNames[this.invoice().type ?? 0];
  }

  protected get logo(): string | null {
    return getImageUrl(this.invoice().supplier?.logo || null);
  }
}
