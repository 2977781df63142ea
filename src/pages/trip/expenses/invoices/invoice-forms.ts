import { type TripDetailInvoice } from '@models/trip/trip-detail-invoice';
import { date } from '@shared/dates';
import { FormChanges } from '@shared/form-changes';
import { type InvoiceDraft } from './invoice-draft';
import { classOfFee, feesAround } from './invoice-rules';

export interface InvoiceEdit {
  draft: InvoiceDraft;
  changes: FormChanges<InvoiceDraft>;
}

/** The data of all forms on the invoice page. */
export class InvoiceForms {
  newInvoice: InvoiceDraft = { remark: '' };

  private readonly edits = new Map<string, InvoiceEdit>();

  editOf({ id }: TripDetailInvoice): InvoiceEdit | undefined {
    return this.edits.get(id);
  }

  editNow({ id, totalMoney, type, invoiceDateTime, remark }: TripDetailInvoice): void {
    const draft: InvoiceDraft = {
      totalMoney: totalMoney?.toString(),
      classType: classOfFee(type ?? 0),
      type: type ?? undefined,
      fees: feesAround(type ?? 0),
      invoiceDateTime: invoiceDateTime ? date(invoiceDateTime).toDate() : undefined,
      remark: remark ?? '',
    };
    this.edits.set(id, { draft, changes: new FormChanges(draft) });
  }

  /** Returns a function that tells later whether the form still has the same data. */
  unchangedCheck(draft: InvoiceDraft): () => boolean {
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
