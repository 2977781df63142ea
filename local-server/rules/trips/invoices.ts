import { EAuditStatus, EInvoiceFeeTypes, EInvoiceStatus } from '@models/trip/invoice.enums';
import { EPlanStatus, ETripDetailStatus, ETripType } from '@models/trip/trip.enums';
import { EModifyStatus } from '@api/model/enums';
import { type Database, type Row } from '../../core/database';
import { type TripDetailInvoice, tripDetailInvoices } from '../../tables/trips/invoices';
import { type TripDetail, tripDetails, type TripPlan, tripPlans } from '../../tables/trips/plans';
import { isAllBooked } from '../orders/trip-items';

const { WAIT_UPLOAD, WAIT_COMMIT, AUDIT_NOT_PASS, CANCEL } = ETripDetailStatus;

/** A trip can be completed without invoices until this many days after its end. */
const daysToFinish = 3;

export const itemsOf = (db: Database, tripPlanId: string, status?: ETripDetailStatus[]) =>
  db.table(tripDetails).find({ where: { tripPlanId, ...(status && { status }) } });
export const invoicesOf = (db: Database, ...items: Row<TripDetail>[]) =>
  db.table(tripDetailInvoices).find({ where: { tripDetailId: items.map(({ id }) => id) } });
const hasFailed = ({ status }: TripDetailInvoice) => status === EInvoiceStatus.AUDIT_FAIL;

/** The state that a trip's journey, stay or allowance gets from its invoices. */
export function itemState(invoices: TripDetailInvoice[]): Partial<TripDetail> {
  if (invoices.some(hasFailed)) return { status: AUDIT_NOT_PASS };
  return { status: invoices.length ? WAIT_COMMIT : WAIT_UPLOAD, auditRemark: '' };
}

/** One invoice is enough to submit the trip, because not every journey or stay has an invoice. */
export function planState(invoices: TripDetailInvoice[]): Partial<TripPlan> {
  if (invoices.some(hasFailed)) return { auditStatus: EAuditStatus.INVOICE_NOT_PASS };
  return { auditStatus: invoices.length ? EAuditStatus.WAIT_COMMIT : EAuditStatus.WAIT_UPLOAD, auditRemark: '' };
}

/** Some days after a trip's end, asks the traveller for invoices, unless the trip is closed by then. */
export function planClaim(db: Database, { id, backAt }: Row<TripPlan>): void {
  const seconds = (backAt.getTime() - Date.now()) / 1000 + daysToFinish * 24 * 3600;
  db.clock.after(seconds, () => {
    const plan = db.table(tripPlans).need(id);
    const isClosed = [EPlanStatus.COMPLETE, EPlanStatus.CANCEL].includes(plan.status);
    if (isClosed || plan.modifyStatus === EModifyStatus.MODIFIED || plan.auditStatus !== EAuditStatus.NO_NEED_AUDIT)
      return;
    const items = itemsOf(db, id).filter(({ status }) => status !== CANCEL);
    for (const item of items) db.table(tripDetails).update(item.id, itemState(invoicesOf(db, item)));
    // A trip counts as made if each journey and stay is booked for at least one traveller.
    const ended = isAllBooked(db, id) ? EPlanStatus.RESERVED : EPlanStatus.EXPIRED;
    const state = planState(invoicesOf(db, ...items));
    db.table(tripPlans).update(id, { ...state, ...(plan.status === EPlanStatus.WAIT_RESERVE && { status: ended }) });
  });
}

/** A new invoice gets this expense type. The traveller can choose another type. */
export function feeOf({ type, budgetInfo }: TripDetail): EInvoiceFeeTypes {
  if (type === ETripType.HOTEL) return EInvoiceFeeTypes.HOTEL;
  if (type === ETripType.SUBSIDY) return EInvoiceFeeTypes.TAKE_TAXI_FEE;
  return budgetInfo.trafficType ? EInvoiceFeeTypes.PLANE_TICKET : EInvoiceFeeTypes.TRAIN_TICKET;
}
