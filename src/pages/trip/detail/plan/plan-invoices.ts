import { EAuditStatus, EInvoiceStatus } from '@models/trip/invoice.enums';
import { type TripDetailInvoice } from '@models/trip/trip-detail-invoice';
import { type TripPlan } from '@models/trip/trip-plan';

/** Don't store this number of rejected invoices: the invoice objects change when an auditor decides. */
export function countFailed(invoices: readonly (TripDetailInvoice | null | undefined)[] = []): number {
  return [...invoices].filter((invoice) => invoice?.status === EInvoiceStatus.AUDIT_FAIL).length;
}

/**
 * Tells the server that the user has seen the request for invoices. Ignores errors, because colleagues can open the
 * plan, but not save it.
 */
export async function markRead(plan: TripPlan): Promise<void> {
  const asksForInvoices = [EAuditStatus.WAIT_UPLOAD, EAuditStatus.INVOICE_NOT_PASS].includes(plan.auditStatus);
  if (!asksForInvoices || plan.readNumber) return;
  plan.readNumber = 1;
  await plan.save().catch(() => {});
}
