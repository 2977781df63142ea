/*
 * Gives the coin pages the staff member who is logged in. It throws the login error if there is
 * none or if `accountId` is missing, so callers needn't check either.
 */
import { ERR } from '@api/errors';
import { Staff } from '@models/staff/staff';

export async function currentStaff(): Promise<Staff & { accountId: string }> {
  const staff = await Staff.getCurrent();
  if (!staff?.accountId) throw ERR.NEED_LOGIN();
  return staff as Staff & { accountId: string };
}
