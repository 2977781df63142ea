import { InvoiceFeeTypeNames } from '@models/trip/invoice.enums';
import { type TripDetailInvoice } from '@models/trip/trip-detail-invoice';
import { date, now } from '@shared/dates';
import { FormChanges } from '@shared/form-changes';
import { type InvoiceDraft } from './invoice-draft';
import { classOfFee, feesAround } from './invoice-rules';

/** An invoice that is being corrected. */
export interface InvoiceEdit {
  draft: InvoiceDraft;
  changes: FormChanges<InvoiceDraft>;
}

/** The forms of the invoice page. Several can be open at once; they share the fee kinds. */
export class InvoiceForms {
  newInvoice: InvoiceDraft = { remark: '' };
  /** The fee kinds on offer. */
  InvoiceFeeTypeNames = InvoiceFeeTypeNames;
  /** No invoice is of a later day. */
  readonly nowDate = now();

  private readonly edits = new Map<string, InvoiceEdit>();

  /** Nothing while the invoice shows its card. */
  editOf({ id }: TripDetailInvoice): InvoiceEdit | undefined {
    return this.edits.get(id);
  }

  editNow({ id, totalMoney, type, invoiceDateTime, remark }: TripDetailInvoice): void {
    const draft: InvoiceDraft = {
      totalMoney: totalMoney?.toString(),
      classType: classOfFee(type ?? 0),
      type: type ?? undefined,
      invoiceDateTime: invoiceDateTime ? date(invoiceDateTime).toDate() : undefined,
      remark: remark ?? '',
    };
    this.edits.set(id, { draft, changes: new FormChanges(draft) });
    this.InvoiceFeeTypeNames = feesAround(type ?? 0);
  }

  /** Gives a test whether a form still stands as it does now. By the time of a late answer the user may have gone on. */
  asNow(draft: InvoiceDraft): () => boolean {
    const text = () => JSON.stringify(draft);
    const now = text();
    return () => text() === now;
  }

  endEdit({ id }: TripDetailInvoice): void {
    this.edits.delete(id);
  }

  endEntry(): void {
    this.newInvoice = { remark: '' };
  }
}
