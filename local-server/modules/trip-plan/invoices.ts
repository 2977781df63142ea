import { ERR } from '@api/errors';
import { EInvoiceSourceType, EInvoiceStatus, EPayType, InvoiceFeeTypeNames } from '@models/trip/invoice.enums';
import { ETripDetailStatus } from '@models/trip/trip.enums';
import { sumMoney } from '@shared/money';
import { type Context } from '../../access/context';
import { type Row } from '../../core/database';
import { type Operations } from '../../access/operations';
import { type Query } from '../../core/query';
import { keepFile } from '../../rules/files';
import { bookInvoice, checkOpen, closeAudit, decideItem } from '../../rules/trips/expenses';
import { feeOf } from '../../rules/trips/invoices';
import { staffSupplierInfos } from '../../tables/staff-records';
import { supplierOrders } from '../../tables/supplier-orders';
import { type TripDetailInvoice, tripDetailInvoices } from '../../tables/trips/invoices';
import { type TripDetail, tripDetails, tripPlans } from '../../tables/trips/plans';

/** The fields that the traveller fills in. `totalMoney` can be the typed text. */
type Entry = Pick<TripDetailInvoice, 'type' | 'payType' | 'invoiceDateTime' | 'remark' | 'pictureFileId'> & {
  totalMoney: number | string;
};

const { MANUALLY_ADD, RELATE_ORDER } = EInvoiceSourceType;
const { WAIT_AUDIT } = EInvoiceStatus;

export default {
  /** The newest come first, so users see an invoice that they have just entered. */
  getTripDetailInvoices: ({ guarded }, query: Query = {}) =>
    guarded(tripDetailInvoices).found({ order: [['createdAt', 'desc']], ...query }),

  saveTripDetailInvoice: (context, { tripDetailId, ...entry }: Entry & { tripDetailId: string }) =>
    add(context, openItem(context, tripDetailId), { ...checked(entry), sourceType: MANUALLY_ADD }),

  /** Creates an invoice that only has a picture so far. */
  uploadInvoice(context, { tripDetailId, pictureFileId }: { tripDetailId: string; pictureFileId: string }) {
    const item = openItem(context, tripDetailId);
    const blank = { type: feeOf(item), payType: EPayType.INITIAL_VALUE, invoiceDateTime: new Date(), totalMoney: 0 };
    return add(context, item, { ...blank, pictureFileId, sourceType: MANUALLY_ADD });
  },

  /** The auditor has to check a changed invoice again. */
  updateTripDetailInvoice(context, { id, ...changes }: Partial<Entry> & { id: string }) {
    const { db } = context;
    const before = openInvoice(context, id);
    const entry = checked({ ...before, ...changes });
    const after = db.table(tripDetailInvoices).update(id, { ...entry, status: WAIT_AUDIT, auditRemark: '' });
    if (after.pictureFileId) keepFile(db, after.pictureFileId);
    bookInvoice(db, after.tripDetailId, { before, after });
    return after;
  },

  deleteTripDetailInvoice(context, { id }: { id: string }) {
    const before = openInvoice(context, id);
    context.db.table(tripDetailInvoices).delete(id);
    bookInvoice(context.db, before.tripDetailId, { before });
    return true;
  },

  /** Creates an invoice for each order. `failed` lists orders that already have one, or belong to somebody else. */
  relateOrders(
    context,
    { detailId, orderIds, supplierId }: { detailId: string; orderIds: string[]; supplierId: string },
  ) {
    const { db, staff } = context;
    const item = openItem(context, detailId);
    if (!db.table(staffSupplierInfos).count({ staffId: staff.id, supplierId })) throw ERR.HAS_NOT_BIND();
    const success: string[] = [];
    const failed: string[] = [];
    for (const id of orderIds) {
      const order = db.table(supplierOrders).first({ id, staffId: staff.id, supplierId });
      const isFree = !!order && !db.table(tripDetailInvoices).count({ orderId: order.id });
      (isFree ? success : failed).push(id);
      if (!isFree) continue;
      add(context, item, {
        supplierId,
        orderId: order.id,
        originOrderNo: order.orderNo,
        sourceType: RELATE_ORDER,
        type: order.orderType,
        payType: order.parType,
        invoiceDateTime: order.date,
        totalMoney: order.price,
      });
    }
    return { success, failed };
  },

  /** Lets an administrator decide on the invoices of a journey or stay before the auditor does. */
  auditPlanInvoice(
    { db, guarded, manager },
    { id, status, auditRemark = '' }: { id: string; status: EInvoiceStatus; auditRemark?: string },
  ) {
    const item = guarded(tripDetails).need(id);
    if (item.status !== ETripDetailStatus.AUDITING) throw ERR.TRIP_PLAN_STATUS_ERR();
    db.table(tripPlans).update(item.tripPlanId, { auditUser: manager.id });
    const decided = decideItem(db, item, status === EInvoiceStatus.AUDIT_PASS ? undefined : auditRemark);
    closeAudit(db, item.tripPlanId);
    return decided;
  },
} satisfies Operations;

/** Throws if the item's invoices can't be changed any more. */
function openItem({ db, guarded }: Context, id: string): Row<TripDetail> {
  const item = guarded(tripDetails).needToChange(id);
  checkOpen(db, item);
  return item;
}

/** Invoices that were made from a supplier's order can't be changed. */
function openInvoice(context: Context, id: string): Row<TripDetailInvoice> {
  const invoice = context.guarded(tripDetailInvoices).need(id);
  openItem(context, invoice.tripDetailId);
  if (invoice.sourceType !== MANUALLY_ADD) throw ERR.FORBIDDEN();
  return invoice;
}

/** Keeps only the fields that the traveller may set, so not the state of the audit. */
function checked({ totalMoney, type, payType, invoiceDateTime, remark, pictureFileId }: Entry) {
  if (!/^\+?\d{1,13}(\.\d*)?$|^\.\d+$/.test(String(totalMoney))) throw ERR.MONEY_FORMAT_ERROR();
  if (!InvoiceFeeTypeNames[type]) throw ERR.INVALID_ARGUMENT('type');
  if (!(invoiceDateTime instanceof Date)) throw ERR.INVALID_ARGUMENT('invoiceDateTime');
  return { totalMoney: sumMoney([totalMoney]), type, payType, invoiceDateTime, remark, pictureFileId };
}

function add(
  { db, staff }: Context,
  { id: tripDetailId }: Row<TripDetail>,
  values: Omit<TripDetailInvoice, 'tripDetailId' | 'belongTo' | 'status'>,
): Row<TripDetailInvoice> {
  const after = db
    .table(tripDetailInvoices)
    .create({ ...values, tripDetailId, belongTo: staff.id, status: WAIT_AUDIT });
  if (after.pictureFileId) keepFile(db, after.pictureFileId);
  bookInvoice(db, tripDetailId, { after });
  return after;
}
