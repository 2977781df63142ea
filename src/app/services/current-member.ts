/*
 * Gets the current staff member together with the company, and throws if either is missing, so
 * callers need no null checks.
 */
import { ERR } from '@api/errors';
import { type Company } from '@models/company/company';
import { Staff } from '@models/staff/staff';

export interface Member {
  staff: Staff;
  company: Company;
}

export async function currentMember(): Promise<Member> {
  const staff = await Staff.getCurrent();
  if (!staff?.company) throw ERR.DATA_NOT_EXIST();
  return { staff, company: staff.company };
}
