import { ERR } from '@api/errors';
import { EApproveChannel } from '@models/approval/approval.enums';
import { EStaffRole } from '@models/staff/staff.enums';
import { type Methods } from '../core/parts';
import { type Query } from '../core/query';
import { accountOf } from '../data/accounts';
import { companies, type Company } from '../data/companies';
import { departments } from '../data/departments';
import { staffs } from '../data/staffs';
import { travelPolicies } from '../data/travel-policies';

export default {
  getStaffs: ({ db }, { id: companyId }, query: Query = {}) =>
    db.table(staffs).page({ ...query, where: { ...query.where, companyId } }),

  getRootDepartment: ({ db }, { id: companyId }) => db.table(departments).first({ companyId, parentId: null }) ?? null,

  getDefaultDepartment: ({ db }, { id: companyId }) =>
    db.table(departments).first({ companyId, isDefault: true }) ?? null,

  getTravelPolicies: ({ db }, { id: companyId }) => db.table(travelPolicies).find({ where: { companyId } }),

  getDefaultTravelPolicy: ({ db }, { id: companyId }) =>
    db.table(travelPolicies).first({ companyId, isDefault: true }) ?? null,

  getSeparatedEmployee: ({ db }, { id: companyId }) => [
    db.table(staffs).page({ where: { companyId, deletedAt: { $ne: null } }, paranoid: false }),
  ],

  /** Looks a person up who is to join, and sends the invitation. */
  addStaffManual({ db }, { id: companyId }, { mobile, email }: { mobile: string; email?: string }) {
    const account = accountOf(db, mobile) ?? accountOf(db, email ?? '');
    const known = [{ mobile }, ...(account ? [{ accountId: account.id }] : [])];
    const isInCompany = db.table(staffs).count({ companyId, $or: known }) > 0;
    return { isInCompany, accountId: account?.id, sendMsg: !isInCompany };
  },

  getIsWechatCompany: (_, { isConnectWechat }) => !!isConnectWechat,

  getOaType: (_, { oa }) => oa ?? EApproveChannel.VX,

  changeOA({ db, staff }, { id }, { oa }: { oa: EApproveChannel }) {
    const isManager = staff.roleId === EStaffRole.OWNER || staff.roleId === EStaffRole.ADMIN;
    if (staff.companyId !== id || !isManager) throw ERR.FORBIDDEN();
    if (!EApproveChannel[oa]) throw ERR.INVALID_ARGUMENT('oa');
    return db.table(companies).update(id, { oa });
  },
} satisfies Methods<Company>;
