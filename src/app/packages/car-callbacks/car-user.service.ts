import { Injectable } from '@angular/core';
import { ModelRegistry } from '@api/model';
import { Staff } from '@models/staff/staff';
import { storedStaff } from '@shared/login-keys';
import type { CarUser } from '../../../car/core/host-config';
import { storedCarUser } from '../cf-car-init.service';

type Person = Pick<Staff, 'id' | 'name' | 'mobile' | 'avatar' | 'companyId'>;

@Injectable({ providedIn: 'root' })
export class CarUserService {
  /**
   * `mobile` is the number of the user's account, which the driver calls. After any failure, returns the last known
   * user.
   */
  async getCurrentUserInfo(): Promise<CarUser> {
    try {
      const staff = await currentStaff();
      const account = await ModelRegistry.account.getResolved(staff.accountId!);
      if (!account) throw new Error('账号不存在');
      const user = { ...userOf(staff), mobile: account.mobile ?? '' };
      storedCarUser.set(user);
      return user;
    } catch (error) {
      const stored = storedCarUser.get();
      if (!stored) throw error;
      return stored;
    }
  }

  // Nothing in the app uses this yet.
  /** Loads the staff record only if none is stored. Its mobile number may differ from that of the user's account. */
  async getCurrentInfo(): Promise<CarUser> {
    const stored = storedStaff.get();
    if (stored) return userOf(stored as Person);
    const staff = await currentStaff();
    storedStaff.set(staff);
    return userOf(staff);
  }
}

async function currentStaff(): Promise<Staff> {
  const staff = await Staff.getCurrent();
  if (!staff) throw new Error('员工信息不存在');
  return staff;
}

function userOf({ id, name, mobile, avatar, companyId }: Person): CarUser {
  return { name: name ?? '', mobile: mobile ?? '', userId: id, userFace: avatar, companyId };
}
