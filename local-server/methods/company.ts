/*
 * Answers questions about one company: its staff, root and default departments, travel policies
 * and approval system. The queries take the company's id from the record and not from the caller's
 * arguments. Two methods do more than read: `addStaffManual` prepares an account for a new staff
 * member, and `changeOA` switches the approval system after rejecting the requests that still wait
 * in the old one.
 */
import { ERR } from '@api/errors';
import { EApproveChannel, EApproveStatus } from '@models/approval/approval.enums';
import { changing, type Methods } from '../access/operations';
import { type Query } from '../core/query';
import { accountOf, inviteAccount } from '../rules/accounts';
import { rejectRequest } from '../rules/trips/steps';
import { companies, type Company } from '../tables/companies';
import { departments } from '../tables/departments';
import { staffs } from '../tables/staffs';
import { travelPolicies } from '../tables/travel-policies';
import { tripApproves } from '../tables/trips/requests';

export default {
  getStaffs: ({ db }, { id: companyId }, query: Query = {}) =>
    db.table(staffs).page({ ...query, where: { ...query.where, companyId } }),

  getRootDepartment: ({ db }, { id: companyId }) => db.table(departments).first({ companyId, parentId: null }) ?? null,

  getDefaultDepartment: ({ db }, { id: companyId }) =>
    db.table(departments).first({ companyId, isDefault: true }) ?? null,

  getTravelPolicies: ({ db }, { id: companyId }) => db.table(travelPolicies).find({ where: { companyId } }),

  getDefaultTravelPolicy: ({ db }, { id: companyId }) =>
    db.table(travelPolicies).first({ companyId, isDefault: true }) ?? null,

  /** People who have left the company and haven't come back. */
  getSeparatedEmployee({ db }, { id: companyId }) {
    // Someone who left and was hired again has an old deleted record and a current one with the
    // same mobile number. Leaving out the numbers of current staff hides such people.
    const mobile = {
      $notIn: db
        .table(staffs)
        .find({ where: { companyId } })
        .map((staff) => staff.mobile),
    };
    // `paranoid: false` makes the query include deleted records, which are the ones wanted here.
    // The page is returned inside an array with one element.
    return [db.table(staffs).page({ where: { companyId, deletedAt: { $ne: null }, mobile }, paranoid: false })];
  },

  /** Finds or creates the account of a person who is to join the company. */
  addStaffManual: changing(({ db }, { id: companyId }, { mobile, email }: { mobile: string; email?: string }) => {
    const account = accountOf(db, mobile);
    // A person counts as known by mobile number or by account, so a staff record with a different
    // number is still found if it's linked to the same account.
    const known = [{ mobile }, ...(account ? [{ accountId: account.id }] : [])];
    if (db.table(staffs).count({ companyId, $or: known })) return { isInCompany: true };
    // An existing account is used again, and `inviteAccount` runs only if there is none. This
    // method doesn't create the staff record itself.
    return { isInCompany: false, accountId: (account ?? inviteAccount(db, mobile, email)).id, sendMsg: true };
  }),

  getIsWechatCompany: (_, { isConnectWechat }) => !!isConnectWechat,

  getOaType: (_, { oa }) => oa ?? EApproveChannel.VX,

  /**
   * The new approval system doesn't know the approval requests that wait in the old system, so these requests are
   * rejected.
   */
  changeOA: changing(({ db, staff }, { id, oa: former = EApproveChannel.VX }, { oa }: { oa: EApproveChannel }) => {
    // Checked before anything is changed, so an unknown system leaves the waiting requests alone.
    if (!EApproveChannel[oa]) throw ERR.INVALID_ARGUMENT('oa');
    const waiting = db.table(tripApproves).find({ where: { companyId: id, status: EApproveStatus.WAIT_APPROVE } });
    // Choosing the system that is already in use rejects nothing. Otherwise each request is
    // rejected in the name of the staff member who makes the change, with a text that asks for a
    // new submission.
    if (oa !== former)
      for (const request of waiting) rejectRequest(db, request.id, staff.id, '审批设置已变更，请重新提交');
    return db.table(companies).update(id, { oa });
  }),
} satisfies Methods<Company>;
