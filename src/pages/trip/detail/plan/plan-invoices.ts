import { EAuditStatus, EInvoiceStatus } from '@models/trip/invoice.enums';
import { type AnyTripDetail } from '@models/trip/trip-detail';
import { type TripPlan } from '@models/trip/trip-plan';

export interface InvoiceSummary {
  total: number;
  /** Those that have failed their audit, among the first page. */
  notPassNum: number;
}

export async function invoicesOf(detail: AnyTripDetail): Promise<InvoiceSummary> {
  const invoices = await detail.getInvoices();
  const failed = [...invoices].filter((invoice) => invoice?.status === EInvoiceStatus.AUDIT_FAIL);
  return { total: invoices.total, notPassNum: failed.length };
}

export async function countFailedInvoices(details: readonly AnyTripDetail[]): Promise<number> {
  const summaries = await Promise.all(details.map(invoicesOf));
  return summaries.reduce((sum, { notPassNum }) => sum + notPassNum, 0);
}

/** Notes that a plan which waits for invoices has been opened. Never rejects: colleagues may look, and are refused. */
export async function markRead(plan: TripPlan): Promise<void> {
  const asksForInvoices = [EAuditStatus.WAIT_UPLOAD, EAuditStatus.INVOICE_NOT_PASS].includes(plan.auditStatus);
  if (!asksForInvoices || plan.readNumber) return;
  plan.readNumber = 1;
  await plan.save().catch(() => plan.$reset());
}
