import { ERR } from '@api/errors';
import { EAuditStatus, EInvoiceSourceType, EInvoiceStatus, EPayType } from '@models/trip/invoice.enums';
import { EStaffRole } from '@models/staff/staff.enums';
import { EPlanStatus, ETripDetailStatus } from '@models/trip/trip.enums';
import { type Context } from '../../core/context';
import { type Database, type Row } from '../../core/database';
import { type Operations } from '../../core/parts';
import { sort, type Query } from '../../core/query';
import { staffSupplierInfos } from '../../data/staff-records';
import { supplierOrders } from '../../data/supplier-orders';
import { feeOf, tripDetailInvoices } from '../../data/trips/invoices';
import { tripPlanLogs } from '../../data/trips/logs';
import { tripDetails, tripPlans, type TripPlan } from '../../data/trips/plans';
import { cancelPlan } from '../../data/trips/steps';

const { WAIT_UPLOAD, WAIT_COMMIT, AUDIT_NOT_PASS, AUDITING, COMPLETE } = ETripDetailStatus;

export default {
  cancelTripPlan(context, { id, remark }: { id: string; remark?: string }) {
    ownPlan(context, id);
    return cancelPlan(context.db, id, remark);
  },

  /** Hands all invoices of a trip in for audit. */
  commitTripPlan(context, { id }: { id: string }) {
    const { db } = context;
    const { auditStatus } = ownPlan(context, id);
    if (auditStatus === EAuditStatus.AUDITING || auditStatus === EAuditStatus.INVOICE_PASS) {
      throw ERR.TRIP_PLAN_STATUS_ERR();
    }
    const open = { tripPlanId: id, status: [WAIT_UPLOAD, WAIT_COMMIT, AUDIT_NOT_PASS] };
    for (const detail of db.table(tripDetails).find({ where: open })) {
      db.table(tripDetails).update(detail.id, { status: AUDITING });
    }
    return db
      .table(tripPlans)
      .update(id, { isCommit: true, commitTime: new Date(), auditStatus: EAuditStatus.AUDITING });
  },

  /** The newest first, unless another order is asked for; also among lines of the same moment. */
  getTripPlanLogs({ guarded }, { where, order = [['createdAt', 'desc']], offset = 0, limit = 20 }: Query = {}) {
    const lines = sort(guarded(tripPlanLogs).all({ where }).reverse(), order);
    return { ids: lines.slice(offset, offset + limit).map(({ id }) => id), count: lines.length };
  },

  /** What is left of a trip's budget. */
  getOddBudget({ guarded }, { id }: { id: string }) {
    const { budget, expenditure } = guarded(tripPlans).need(id);
    return budget - expenditure;
  },

  getTripPlanSave: ({ db }, { accountId }: { accountId: string }) => savedBy(db, accountId),

  /** How often the person who asks has travelled, and what that has saved. */
  statisticTripBudget: ({ db, staff }) => ({
    planTripNum: db.table(tripPlans).count({ belongTo: staff.id, status: { $ne: EPlanStatus.CANCEL } }),
    savedMoney: savedBy(db, staff.id),
  }),

  uploadInvoice(context, { tripDetailId, pictureFileId }: { tripDetailId: string; pictureFileId: string }) {
    const { db, staff } = context;
    const detail = db.table(tripDetails).need(tripDetailId);
    ownPlan(context, detail.tripPlanId);
    return db.table(tripDetailInvoices).create({
      tripDetailId,
      pictureFileId,
      belongTo: staff.id,
      sourceType: EInvoiceSourceType.MANUALLY_ADD,
      type: feeOf(detail),
      payType: EPayType.INITIAL_VALUE,
      invoiceDateTime: new Date(),
      totalMoney: 0,
      status: EInvoiceStatus.WAIT_AUDIT,
    });
  },

  /** Decides on all invoices of a trip detail. `id` is that of the detail. */
  auditPlanInvoice(
    { db, staff },
    { id, status, auditRemark = '' }: { id: string; status: EInvoiceStatus; auditRemark?: string },
  ) {
    if (staff.roleId === EStaffRole.COMMON) throw ERR.FORBIDDEN();
    const isPassed = status === EInvoiceStatus.AUDIT_PASS;
    for (const invoice of db.table(tripDetailInvoices).find({ where: { tripDetailId: id } })) {
      db.table(tripDetailInvoices).update(invoice.id, { status, auditRemark });
    }
    return db.table(tripDetails).update(id, { status: isPassed ? COMPLETE : AUDIT_NOT_PASS, auditRemark });
  },

  /** Makes an invoice of each order. Those that were taken over before, or are somebody else's, are refused. */
  relateOrders(
    context,
    { detailId, orderIds, supplierId }: { detailId: string; orderIds: string[]; supplierId: string },
  ) {
    const { db, staff } = context;
    ownPlan(context, db.table(tripDetails).need(detailId).tripPlanId);
    if (!db.table(staffSupplierInfos).count({ staffId: staff.id, supplierId })) throw ERR.HAS_NOT_BIND();
    const success: string[] = [];
    const failed: string[] = [];
    for (const id of orderIds) {
      const order = db.table(supplierOrders).first({ id, staffId: staff.id, supplierId });
      const isFree = !!order && !db.table(tripDetailInvoices).count({ orderId: id });
      (isFree ? success : failed).push(id);
      if (!isFree) continue;
      db.table(tripDetailInvoices).create({
        tripDetailId: detailId,
        belongTo: staff.id,
        supplierId,
        orderId: id,
        originOrderNo: order.orderNo,
        sourceType: EInvoiceSourceType.RELATE_ORDER,
        type: order.orderType,
        payType: order.parType,
        invoiceDateTime: order.date,
        totalMoney: order.price,
        status: EInvoiceStatus.WAIT_AUDIT,
      });
    }
    return { success, failed };
  },
} satisfies Operations;

/** What a staff member's finished trips have saved of their budgets. */
function savedBy(db: Database, accountId: string): number {
  const finished = db.table(tripPlans).find({ where: { accountId, status: EPlanStatus.COMPLETE } });
  return finished.reduce((sum, { budget, expenditure }) => sum + Math.max(0, budget - expenditure), 0);
}

function ownPlan({ db, staff }: Context, id: string): Row<TripPlan> {
  const plan = db.table(tripPlans).need(id);
  if (plan.belongTo !== staff.id) throw ERR.FORBIDDEN();
  return plan;
}
