import { EStaffRole, EStaffStatus } from '@models/staff/staff.enums';
import { type Database, type Row } from '../core/database';
import { accounts } from '../tables/accounts';
import { departments, staffDepartments } from '../tables/departments';
import { type Staff, staffs } from '../tables/staffs';
import { travelPolicies } from '../tables/travel-policies';
import { usualRidePolicy } from './companies';

type Details = Pick<Staff, 'name' | 'sex' | 'avatarColor'> & { roleId?: EStaffRole };

/** If colleagues have already created a staff record for this person, that record is used. */
export function join(db: Database, companyId: string, accountId: string, details: Details): Row<Staff> {
  const { mobile, email, isValidateEmail } = db.table(accounts).need(accountId);
  const store = db.table(staffs);
  const invited = store.first({ companyId, mobile, status: EStaffStatus.INVITED });
  const membership = { ...details, accountId, status: EStaffStatus.ACTIVE };
  if (invited) return store.update(invited.id, membership);

  const travelPolicyId = db.table(travelPolicies).first({ companyId, isDefault: true })?.id;
  const usual = { roleId: EStaffRole.COMMON, travelPolicyId, ridePolicyId: usualRidePolicy(db, companyId) };
  const staff = store.create({ ...usual, mobile, email, isValidateEmail, companyId, ...membership });
  const department = db.table(departments).first({ companyId, isDefault: true });
  if (department) db.table(staffDepartments).create({ staffId: staff.id, departmentId: department.id });
  return staff;
}
