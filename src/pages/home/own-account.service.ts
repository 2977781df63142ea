import { Injectable } from '@angular/core';
import { storedConfig } from '@api/config';
import { API } from '@api/rpc/client';
import { ERR } from '@api/errors';
import { Staff } from '@models/staff/staff';

/** Loads and changes data of the user that isn't in the staff record. */
@Injectable({ providedIn: 'root' })
export class OwnAccountService {
  /** All companies of the user, including those that don't allow a login. */
  getCompanies() {
    return API.module('company').getSelfCompanies();
  }

  /**
   * The number of approval requests that wait for the user. Only uses the user's id, so it doesn't load the staff
   * record.
   */
  async getWaitApproveNumber(): Promise<number> {
    const id = await Staff.getCurrentId();
    if (!id) throw ERR.NEED_LOGIN();
    return new Staff({ id }).getWaitApproveTripNumber();
  }

  /** The number of the user's trips, and the money that these have saved. */
  getTripBudget() {
    return API.module('tripPlan').statisticTripBudget({ isStaff: true });
  }

  /** Throws with the reason if the number is taken. */
  async isMobileFree(mobile: string): Promise<boolean> {
    return !!(await API.module('auth').checkEmailAndMobile({ mobile }));
  }

  /**
   * Changes the email address. The server sends an email to the new address, with a link that activates it. Returns
   * whether this email was sent.
   */
  async changeEmail(staff: Staff, email: string, pwd: string): Promise<boolean> {
    await staff.modifyEmail({ email, pwd });
    const link = { email, accountId: staff.id, origin: appAddress(), version: 2 } as const;
    return !!(await API.module('auth').reSendActiveLink(link));
  }
}

/**
 * The app's web address, for the link in the email. The installed app uses the configured web address, because its own
 * address only works on this phone.
 */
function appAddress(): string {
  const update = storedConfig.get()?.update;
  return update?.includes('http') ? update : location.origin;
}
