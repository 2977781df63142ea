import { Injectable } from '@angular/core';
import { storedConfig } from '@api/config';
import { API } from '@api/rpc/client';
import { ERR } from '@api/errors';
import { Staff } from '@models/staff/staff';

@Injectable({ providedIn: 'root' })
export class OwnAccountService {
  /** All companies of the user, including those that don't allow a login. */
  getCompanies() {
    return API.module('company').getSelfCompanies();
  }

  /** Uses only the user's id, so the staff record isn't loaded. */
  async getWaitApproveNumber(): Promise<number> {
    const id = await Staff.getCurrentId();
    if (!id) throw ERR.NEED_LOGIN();
    return new Staff({ id }).getWaitApproveTripNumber();
  }

  /** The number of the user's trips, and the money that these trips have saved. */
  getTripBudget() {
    return API.module('tripPlan').statisticTripBudget({ isStaff: true });
  }

  /** If the number is taken, throws the reason instead of returning false. */
  async isMobileFree(mobile: string): Promise<boolean> {
    return !!(await API.module('auth').checkEmailAndMobile({ mobile }));
  }

  /** Returns whether the server has sent the activation email to the new address. */
  async changeEmail(staff: Staff, email: string, pwd: string): Promise<boolean> {
    await staff.modifyEmail({ email, pwd });
    const link = { email, accountId: staff.id, origin: appAddress(), version: 2 } as const;
    return !!(await API.module('auth').reSendActiveLink(link));
  }
}

/** The installed app uses the configured web address, because its own address only works on this phone. */
function appAddress(): string {
  const update = storedConfig.get()?.update;
  return update?.includes('http') ? update : location.origin;
}
