import { InvoiceFeeTypeNames } from '@models/trip/invoice.enums';
import { type TripDetailInvoice } from '@models/trip/trip-detail-invoice';
import { date, now } from '@shared/dates';
import { FormChanges } from '@shared/form-changes';
import { type InvoiceDraft } from './invoice-draft';
import { classOfFee, feesAround } from './invoice-rules';

export interface InvoiceEdit {
  draft: InvoiceDraft;
  changes: FormChanges<InvoiceDraft>;
}

/** The data of all forms on the invoice page. The forms share one list of fee types. */
export class InvoiceForms {
  newInvoice: InvoiceDraft = { remark: '' };
  /** The fee types that the user can choose. */
  InvoiceFeeTypeNames = InvoiceFeeTypeNames;
  /** The latest date that the user can enter. */
  readonly nowDate = now();

  private readonly edits = new Map<string, InvoiceEdit>();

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
