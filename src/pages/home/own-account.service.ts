import { Injectable } from '@angular/core';
import { storedConfig } from '@api/config';
import { API } from '@api/rpc/client';
import { ERR } from '@api/errors';
import { Staff } from '@models/staff/staff';

/** What the servers know of the signed-in person beyond the staff record. */
@Injectable({ providedIn: 'root' })
export class OwnAccountService {
  /** All that the user belongs to, those that forbid the login included. */
  getCompanies() {
    return API.module('company').getSelfCompanies();
  }

  /** How many requests wait for the user's decision. It takes their id, and not their record. */
  async getWaitApproveNumber(): Promise<number> {
    const id = await Staff.getCurrentId();
    if (!id) throw ERR.NEED_LOGIN();
    return new Staff({ id }).getWaitApproveTripNumber();
  }

  /** How many trips the user has made, and what they saved. */
  getTripBudget() {
    return API.module('tripPlan').statisticTripBudget({ isStaff: true });
  }

  /** Fails with the reason where the number is taken. */
  async isMobileFree(mobile: string): Promise<boolean> {
    return !!(await API.module('auth').checkEmailAndMobile({ mobile }));
  }

  /** Binds the address and has a link sent there that activates it. Tells whether the link was sent. */
  async changeEmail(staff: Staff, email: string, pwd: string): Promise<boolean> {
    await staff.modifyEmail({ email, pwd });
    const link = { email, accountId: staff.id, origin: appAddress(), version: 2 } as const;
    return !!(await API.module('auth').reSendActiveLink(link));
  }
}

/** Where the app's pages are, for the link in the e-mail. On a phone they have no address of their own. */
function appAddress(): string {
  const update = storedConfig.get()?.update;
  return update?.includes('http') ? update : location.origin;
}
