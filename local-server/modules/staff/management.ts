import { ERR } from '@api/errors';
import { EStaffRole, EStaffStatus } from '@models/staff/staff.enums';
import { CheckEmail, CheckMobile } from '@shared/checks';
import { type Context } from '../../access/context';
import { type Row } from '../../core/database';
import { type Operations } from '../../access/operations';
import { accountOf, forgetUnused, isPassword, moveInvitation } from '../../rules/accounts';
import { useCheckCode } from '../../rules/check-codes';
import { usualRidePolicy } from '../../rules/companies';
import { keepFile } from '../../rules/files';
import { replaceApprover } from '../../rules/trips/decisions';
import { departments } from '../../tables/departments';
import { type Staff, staffs } from '../../tables/staffs';
import { travelPolicies } from '../../tables/travel-policies';

/** Staff members can change only these fields themselves. */
const personalFields = ['name', 'sex', 'avatar', 'avatarColor'];

export default {
  /** The person's status is "invited" until the first login. */
  createStaff(context, values: Staff) {
    const { db, guarded, manager } = context;
    const accountId = accountOf(db, values.mobile ?? '')?.id;
    if (!accountId || accountId !== values.accountId) throw ERR.ACCOUNT_NOT_EXIST();
    if (db.table(staffs).count({ companyId: manager.companyId, accountId })) throw ERR.MOBILE_HAS_REGISTRY();
    checkValues(context, values);
    const ridePolicyId = usualRidePolicy(db, manager.companyId);
    return guarded(staffs).create({ ...values, ridePolicyId, status: EStaffStatus.INVITED, balancePoints: 0 });
  },

  /** A new `avatar` is the id of an uploaded file. */
  updateStaff(context, { id, ...sent }: Partial<Staff> & { id: string }) {
    const { db, guarded } = context;
    const staff = guarded(staffs).needToChange(id);
    const changed = Object.entries(sent).filter(
      ([name, value]) => (value ?? '') !== (staff[name as keyof Staff] ?? ''),
    );
    const changes: Partial<Staff> = Object.fromEntries(changed);
    if (changed.some(([name]) => !personalFields.includes(name))) checkValues(context, changes);
    if ('roleId' in changes && staff.roleId === EStaffRole.OWNER) throw ERR.FORBIDDEN();
    checkContacts(context, staff, changes);
    if (changes.avatar) keepFile(db, changes.avatar);
    const updated = guarded(staffs).update(id, changes);
    const isInvited = staff.status === EStaffStatus.INVITED;
    return isInvited && changes.mobile ? moveInvitation(db, staff, changes.mobile) : updated;
  },

  /** The deleted record stays readable. Approval requests that were waiting for this person get another approver. */
  deleteStaff({ db, guarded, manager }, { id }: { id: string }) {
    if (id === manager.id) throw ERR.FORBIDDEN();
    guarded(staffs).delete(id);
    forgetUnused(db, db.table(staffs).getAny(id)?.accountId);
    for (const led of db.table(departments).find({ where: { managerId: id } })) {
      db.table(departments).update(led.id, { managerId: null });
    }
    replaceApprover(db, id);
    return true;
  },

  /** The former owner becomes an administrator. `accountId` is a staff id here. */
  transferOwner({ db, staff }, request: { accountId: string; pwd: string; msgCode: string; msgTicket: string }) {
    const heir = db.table(staffs).need(request.accountId);
    if (staff.roleId !== EStaffRole.OWNER || heir.companyId !== staff.companyId) throw ERR.FORBIDDEN();
    if (heir.id === staff.id || heir.status !== EStaffStatus.ACTIVE) throw ERR.INVALID_ARGUMENT('accountId');
    if (!isPassword(db, staff.accountId!, request.pwd)) throw ERR.PWD_ERROR();
    if (!useCheckCode(db, { ...request, mobile: staff.mobile ?? '' })) throw ERR.CODE_ERROR();
    db.table(staffs).update(heir.id, { roleId: EStaffRole.OWNER });
    db.table(staffs).update(staff.id, { roleId: EStaffRole.ADMIN });
    return true;
  },
} satisfies Operations;

/**
 * Only managers can set these values. Only the owner can appoint administrators, and nobody can appoint a second owner.
 */
function checkValues({ guarded, manager }: Context, { roleId = EStaffRole.COMMON, travelPolicyId }: Partial<Staff>) {
  const roles = manager.roleId === EStaffRole.OWNER ? [EStaffRole.COMMON, EStaffRole.ADMIN] : [EStaffRole.COMMON];
  if (!roles.includes(roleId)) throw ERR.FORBIDDEN();
  if (travelPolicyId) guarded(travelPolicies).need(travelPolicyId);
}

/**
 * Colleagues see this mobile number and e-mail address. The person can log in with others, but these must not belong to
 * another account.
 */
function checkContacts({ db }: Context, { accountId }: Row<Staff>, { mobile, email }: Partial<Staff>): void {
  if (mobile && !CheckMobile(mobile)) throw ERR.MOBILE_NOT_CORRECT();
  if (email && !CheckEmail(email)) throw ERR.EMAIL_FORMAT_INVALID();
  const isOthers = (name?: string) => !!name && (accountOf(db, name)?.id ?? accountId) !== accountId;
  if (isOthers(mobile)) throw ERR.MOBILE_HAS_REGISTRY();
  if (isOthers(email)) throw ERR.EMAIL_HAS_REGISTRY();
}
