import { ERR } from '@api/errors';
import { EStaffStatus } from '@models/staff/staff.enums';
import { type Operations } from '../../access/operations';
import { staffs } from '../../tables/staffs';

export default {
  /** Sends no real message, so the password from the invitation stays valid. */
  reSendActiveSms({ db, manager: { companyId } }, { accountId }: { accountId: string }) {
    const invited = { companyId, accountId: accountId ?? '', status: EStaffStatus.INVITED };
    if (!db.table(staffs).count(invited)) throw ERR.ACCOUNT_NOT_EXIST();
    return true;
  },
} satisfies Operations;
