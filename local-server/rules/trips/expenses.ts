import { ERR } from '@api/errors';
import { ENoticeType } from '@models/notice/notice.enums';
import { EAuditStatus, EInvoiceSourceType, EInvoiceStatus, EPayType } from '@models/trip/invoice.enums';
import { EPlanStatus, ETripDetailStatus } from '@models/trip/trip.enums';
import { sumMoney } from '@shared/money';
import { type Database, type Row } from '../../core/database';
import { type TripDetailInvoice, tripDetailInvoices } from '../../tables/trips/invoices';
import { type TripDetail, tripDetails, type TripPlan, tripPlans } from '../../tables/trips/plans';
import { linkTo, notify } from '../notices';
import { settle } from './completion';
import { invoicesOf, itemsOf, itemState, planState } from './invoices';
import { checkNotClosed } from './plans';

/* A trip's invoices are collected, submitted, and accepted or sent back by the company's auditor. */

const { WAIT_UPLOAD, WAIT_COMMIT, AUDIT_NOT_PASS, AUDITING, COMPLETE, CANCEL } = ETripDetailStatus;
const { WAIT_AUDIT, AUDIT_PASS, AUDIT_FAIL } = EInvoiceStatus;

/** The states of a journey, stay or allowance while its invoices are being collected. */
const collecting = [WAIT_UPLOAD, WAIT_COMMIT, AUDIT_NOT_PASS];

const auditSeconds = 8;
/** The auditor accepts invoices of up to this many times the budget. */
const tolerance = 1.5;

/** False for invoices of suppliers' orders. The traveller can't correct these, so the auditor never sends them back. */
const isEntered = ({ sourceType }: TripDetailInvoice) => sourceType === EInvoiceSourceType.MANUALLY_ADD;

const isHandedIn = ({ auditStatus }: TripPlan) =>
  auditStatus === EAuditStatus.AUDITING || auditStatus === EAuditStatus.INVOICE_PASS;

/** Refuses changes to invoices that the auditor is checking or has accepted. */
export function checkOpen(db: Database, { status, tripPlanId }: TripDetail): void {
  if (status === AUDITING || status === COMPLETE || isHandedIn(db.table(tripPlans).need(tripPlanId))) {
    throw ERR.TRIP_PLAN_STATUS_ERR();
  }
}

/** Updates the trip's costs and states. `before` is undefined for a new invoice, `after` for a deleted one. */
export function bookInvoice(
  db: Database,
  tripDetailId: string,
  { before, after }: { before?: TripDetailInvoice; after?: TripDetailInvoice },
): void {
  const item = db.table(tripDetails).need(tripDetailId);
  const plan = db.table(tripPlans).need(item.tripPlanId);
  if (before?.status === AUDIT_FAIL) withdrawRefusal(db, item);

  // The costs also contain orders, so only add the difference between the old and the new invoice.
  const moved = (sum: number, amountOf: (invoice?: TripDetailInvoice) => number) =>
    Math.max(0, sumMoney([sum, amountOf(after), -amountOf(before)]));
  const spent = ({ expenditure, personalExpenditure }: TripDetail | TripPlan) => ({
    expenditure: moved(expenditure, (invoice) => invoice?.totalMoney ?? 0),
    personalExpenditure: moved(personalExpenditure, (invoice) =>
      invoice?.payType === EPayType.PERSONAL_PAY ? invoice.totalMoney : 0,
    ),
  });

  // Until invoices are collected, the state of an item comes from its order.
  const isClaimed = collecting.includes(item.status) || (item.status !== CANCEL && plan.backAt < new Date());
  db.table(tripDetails).update(item.id, { ...spent(item), ...(isClaimed && itemState(invoicesOf(db, item))) });
  const all = invoicesOf(db, ...itemsOf(db, plan.id));
  db.table(tripPlans).update(plan.id, { ...spent(plan), ...(isClaimed && planState(all)) });
}

/** The auditor refuses an item's invoices together, so correcting one of them can be enough. */
function withdrawRefusal(db: Database, item: Row<TripDetail>): void {
  for (const { id, status } of invoicesOf(db, item)) {
    if (status === AUDIT_FAIL) db.table(tripDetailInvoices).update(id, { status: WAIT_AUDIT, auditRemark: '' });
  }
}

/** The auditor decides some seconds later. */
export function submitInvoices(db: Database, id: string): Row<TripPlan> {
  const plan = db.table(tripPlans).need(id);
  // Invoices can also be submitted after a trip was completed.
  if (plan.status !== EPlanStatus.COMPLETE) checkNotClosed(plan);
  if (plan.auditStatus !== EAuditStatus.WAIT_COMMIT) throw ERR.TRIP_PLAN_STATUS_ERR();
  for (const item of itemsOf(db, id, collecting)) db.table(tripDetails).update(item.id, { status: AUDITING });
  db.clock.after(auditSeconds, () => audit(db, id));
  return db.table(tripPlans).update(id, { isCommit: true, commitTime: new Date(), auditStatus: EAuditStatus.AUDITING });
}

function audit(db: Database, tripPlanId: string): void {
  for (const item of itemsOf(db, tripPlanId, [AUDITING])) {
    const entered = invoicesOf(db, item).filter(isEntered);
    const total = sumMoney(entered.map(({ totalMoney }) => totalMoney));
    const isFarOver = item.budget > 0 && total > item.budget * tolerance;
    decideItem(db, item, isFarOver ? `票据合计${total}元，远超预算${item.budget}元，请核对后重新提交` : undefined);
  }
  closeAudit(db, tripPlanId);
}

export function decideItem(db: Database, item: Row<TripDetail>, objection?: string): Row<TripDetail> {
  const isPassed = objection === undefined;
  const auditRemark = objection ?? '';
  for (const invoice of invoicesOf(db, item)) {
    const isFine = isPassed || !isEntered(invoice);
    const decision = isFine ? { status: AUDIT_PASS, auditRemark: '' } : { status: AUDIT_FAIL, auditRemark };
    db.table(tripDetailInvoices).update(invoice.id, decision);
  }
  return db.table(tripDetails).update(item.id, { status: isPassed ? COMPLETE : AUDIT_NOT_PASS, auditRemark });
}

/** After the auditor's last decision, completes the trip or returns it to the traveller. */
export function closeAudit(db: Database, id: string): void {
  const plan = db.table(tripPlans).get(id);
  if (plan?.auditStatus !== EAuditStatus.AUDITING || itemsOf(db, id, [AUDITING]).length) return;
  const [failed] = itemsOf(db, id, [AUDIT_NOT_PASS]);
  if (failed) reopenEmptyItems(db, id);
  const outcome = failed
    ? { auditStatus: EAuditStatus.INVOICE_NOT_PASS, auditRemark: failed.auditRemark, isCommit: false, readNumber: 0 }
    : { auditStatus: EAuditStatus.INVOICE_PASS, auditRemark: '', allInvoicesPassTime: new Date() };
  const decided = db.table(tripPlans).update(id, outcome);
  const coins = failed ? 0 : settle(db, decided);
  const reward = coins ? `<p>节省奖励：${coins}帆币</p>` : '';
  notify(db, [plan.belongTo], {
    type: ENoticeType.TRIP_APPROVE_NOTICE,
    title: failed ? '您的出差票据未通过审核' : '您的出差票据已通过审核',
    description: `<p>目的地：${plan.arrivalCity}</p><p>行程单号：${plan.planNo}</p>${reward}`,
    content: linkTo(`trip/make-expense/${id}`),
  });
}

/** After a refusal, the traveller can also add invoices that they forgot. */
function reopenEmptyItems(db: Database, tripPlanId: string): void {
  for (const item of itemsOf(db, tripPlanId, [COMPLETE])) {
    if (!invoicesOf(db, item).length) db.table(tripDetails).update(item.id, { status: WAIT_UPLOAD });
  }
}
