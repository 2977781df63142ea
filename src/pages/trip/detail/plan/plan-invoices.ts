import { EAuditStatus, EInvoiceStatus } from '@models/trip/invoice.enums';
import { type TripDetailInvoice } from '@models/trip/trip-detail-invoice';
import { type TripPlan } from '@models/trip/trip-plan';

/** Invoices change in place when the auditor decides, so a screen keeps them and not their count. */
export function countFailed(invoices: readonly (TripDetailInvoice | null | undefined)[] = []): number {
  return [...invoices].filter((invoice) => invoice?.status === EInvoiceStatus.AUDIT_FAIL).length;
}

/** Notes that a plan which waits for invoices has been opened. Never rejects: colleagues may look, and are refused. */
export async function markRead(plan: TripPlan): Promise<void> {
  const asksForInvoices = [EAuditStatus.WAIT_UPLOAD, EAuditStatus.INVOICE_NOT_PASS].includes(plan.auditStatus);
  if (!asksForInvoices || plan.readNumber) return;
  plan.readNumber = 1;
  await plan.save().catch(() => {});
}
