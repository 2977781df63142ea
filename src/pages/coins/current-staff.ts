import { ERR } from '@api/errors';
import { Staff } from '@models/staff/staff';

/** Whose coins and cards these are. Fails where nobody is signed in. */
export async function currentStaff(): Promise<Staff & { accountId: string }> {
  const staff = await Staff.getCurrent();
  if (!staff?.accountId) throw ERR.NEED_LOGIN();
  return staff as Staff & { accountId: string };
}
