import { ERR } from '@api/errors';
import { EApproveStatus, EBudgetResultKind } from '@models/approval/approval.enums';
import { type Context } from '../../access/context';
import { type Database } from '../../core/database';
import { staffs } from '../../tables/staffs';
import { approves, tripApproves } from '../../tables/trips/requests';
import { budgetTermsOf } from '../travel-policies';
import { newApprove } from './requests';

/** Calculates a waiting approval request's budget again, at today's prices. The apps get the result as an event. */
export function startLiveBudget({ db, staff, emit }: Context, id: string): void {
  if (db.table(tripApproves).need(id).approveUserId !== staff.id) throw ERR.FORBIDDEN();
  db.clock.after(2, () =>
    emit(`tripApproveBudgetUpdate:${id}`, EBudgetResultKind.FINAL, renewBudget(db, id) ? 'UPDATED' : 'UNCHANGED'),
  );
}

function renewBudget(db: Database, id: string): boolean {
  const request = db.table(tripApproves).get(id);
  if (request?.status !== EApproveStatus.WAIT_APPROVE || request.lockBudget) return false;
  const people = db.table(staffs);
  const travellers = request.staffList.map((staffId) => people.getAny(staffId)!);
  const { data } = newApprove(
    id,
    request.query,
    budgetTermsOf(db, request.query.travelPolicyId, request.companyId),
    people.getAny(request.accountId)!,
    travellers,
  );
  const budget = data.budgets.reduce((sum, { price }) => sum + price, 0);
  if (budget === request.budget || data.budgets.some(({ price }) => price < 0)) return false;
  db.table(approves).update(id, { data });
  db.table(tripApproves).update(id, { budget, budgetInfo: data.budgets });
  return true;
}
