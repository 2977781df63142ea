import { InvoiceFeeTypeNames } from '@models/trip/invoice.enums';
import { type TripDetailInvoice } from '@models/trip/trip-detail-invoice';
import { date, now } from '@shared/dates';
import { type InvoiceDraft } from './invoice-draft';
import { classOfFee, feesAround } from './invoice-rules';

/** The forms of the invoice page. Several can be open at once; they share the fee kinds and the uploaded picture. */
export class InvoiceForms {
  newInvoice: InvoiceDraft = { remark: '' };
  /** The fee kinds on offer. */
  InvoiceFeeTypeNames = InvoiceFeeTypeNames;
  /** The last upload. It goes with whichever form is saved next. */
  picture?: { fileId: string; previewUrl: string };
  /** No invoice is of a later day. */
  readonly nowDate = now();

  private readonly edits = new Map<string, InvoiceDraft>();

  /** What stands in an invoice's edit form; nothing while it shows its card. */
  editOf({ id }: TripDetailInvoice): InvoiceDraft | undefined {
    return this.edits.get(id);
  }

  editNow({ id, totalMoney, type, invoiceDateTime, remark }: TripDetailInvoice): void {
    this.edits.set(id, {
      totalMoney: totalMoney?.toString(),
      classType: classOfFee(type ?? 0),
      type: type ?? undefined,
      invoiceDateTime: invoiceDateTime ? date(invoiceDateTime).toDate() : undefined,
      remark: remark ?? '',
    });
    this.InvoiceFeeTypeNames = feesAround(type ?? 0);
  }

  /** Gives a test whether a form still stands as it does now. By the time of a late answer the user may have gone on. */
  asNow(draft: InvoiceDraft): () => boolean {
    const text = () => JSON.stringify([draft, this.picture]);
    const now = text();
    return () => text() === now;
  }

  endEdit({ id }: TripDetailInvoice): void {
    this.edits.delete(id);
    this.picture = undefined;
  }

  endEntry(): void {
    this.newInvoice = { remark: '' };
    this.picture = undefined;
  }

  /** All invoices show their cards again. */
  closeEdits(): void {
    this.edits.clear();
  }
}
