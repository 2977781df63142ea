import { ERR } from '@api/errors';
import { tradeType } from '@api/model/enums';
import { EApproveResult } from '@models/approval/approval.enums';
import { EAuditStatus } from '@models/trip/invoice.enums';
import { EPlanStatus, ETripDetailStatus, ETripType, ticketedStates } from '@models/trip/trip.enums';
import { multiplyMoney, sumMoney, toFen } from '@shared/money';
import { type Database, type Row } from '../../core/database';
import { accounts } from '../../tables/accounts';
import { companies } from '../../tables/companies';
import { mails } from '../../tables/mails';
import { staffs } from '../../tables/staffs';
import { tripDetails, type TripPlan, tripPlans } from '../../tables/trips/plans';
import { changeCoins } from '../coins';
import { checkNotClosed, tripClosedReason } from './plans';
import { addLog, withdrawChanges } from './steps';

/** Throws unless the trip is over and fully booked, and needs no invoices. */
export function completePlan(db: Database, plan: Row<TripPlan>): Row<TripPlan> {
  checkNotClosed(plan);
  const bookings = itemsOf(db, plan).filter(({ type }) => type !== ETripType.SUBSIDY);
  const isBooked = bookings.every(({ reserveStatus }) => ticketedStates.includes(reserveStatus));
  if (!isBooked || plan.auditStatus !== EAuditStatus.NO_NEED_AUDIT || plan.backAt > new Date()) {
    throw ERR.TRIP_PLAN_STATUS_ERR();
  }
  settle(db, plan);
  // The traveller can still claim the tickets and rooms that they have paid for themselves.
  const canClaim = bookings.some(({ personalExpenditure }) => personalExpenditure > 0);
  if (canClaim) db.table(tripPlans).update(plan.id, { auditStatus: EAuditStatus.WAIT_COMMIT });
  return db.table(tripPlans).need(plan.id);
}

/**
 * Closes a trip. Returns the number of coins that its owner gets for the unspent budget. For a modified trip, the owner
 * is paid when the new trip is closed.
 */
export function settle(db: Database, plan: Row<TripPlan>): number {
  if (tripClosedReason(plan)) return 0;
  const { id, belongTo, budget } = plan;
  withdrawChanges(db, id, '行程已完成');
  let { expenditure } = plan;
  for (const detail of itemsOf(db, plan)) {
    // An allowance without receipts is paid in full, so it saves nothing.
    const due = detail.type === ETripType.SUBSIDY && !detail.expenditure ? detail.budget : 0;
    expenditure = sumMoney([expenditure, due]);
    db.table(tripDetails).update(detail.id, {
      status: ETripDetailStatus.COMPLETE,
      expenditure: detail.expenditure + due,
    });
  }

  const saved = Math.max(0, sumMoney([budget, -expenditure]));
  const coins = multiplyMoney(toFen(saved), db.table(companies).need(plan.companyId).scoreRatio ?? 0);
  addLog(db, id, belongTo, EApproveResult.NULL, '行程已完成');
  if (coins) {
    changeCoins(db, accountOf(db, plan).id, tradeType.AWARD, coins, '差旅节省奖励');
    addLog(db, id, belongTo, EApproveResult.NULL, `节省反积分${coins}帆币`);
  }
  db.table(tripPlans).update(id, { status: EPlanStatus.COMPLETE, isSettled: true, expenditure, saved });
  return coins;
}

/** No real mail is sent: the console shows the link to the expense report. */
export function mailSpendReport(db: Database, plan: Row<TripPlan>): void {
  if (plan.auditStatus !== EAuditStatus.INVOICE_PASS) throw ERR.TRIP_PLAN_STATUS_ERR();
  const { email, isValidateEmail } = accountOf(db, plan);
  if (!email || !isValidateEmail) throw ERR.EMAIL_EMPTY();
  const link = `#/trip/make-expense/${plan.id}`;
  db.table(mails).create({ to: email, link });
  console.info(`E-mail to ${email}: 报销单 ${plan.planNo}, ${plan.expenditure} 元, ${link}`);
}

const itemsOf = (db: Database, { id }: Row<TripPlan>) => db.table(tripDetails).find({ where: { tripPlanId: id } });

const accountOf = (db: Database, { belongTo }: TripPlan) =>
  db.table(accounts).need(db.table(staffs).need(belongTo).accountId);
