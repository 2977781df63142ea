import { Injectable, inject } from '@angular/core';
import { API, getSession } from '@api/rpc/client';
import { getAuthDataStr } from '@api/signature';
import { ChengfanTokenService, type TokenCredentials, type TokenRecord, isRefusal } from '@api/token/token.service';
import { Staff } from '@models/staff/staff';
import { EventBus } from '@shared/event-bus';
import { currentStaffId, currentStaffName, lastLoginUser } from '@shared/login-keys';
import { userChanged } from '@shared/login-topics';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { CommonOperatorsService } from './common-operators.service';
import { tripKeys } from './trip-keys';

interface ActingStaff {
  id: string;
  name: string;
}

/** Who the user is: the current staff, the token for the booking, car and pay services, the company acted in. */
@Injectable({ providedIn: 'root' })
export class CommonDataService {
  private readonly msgbox = inject(MsgboxService);
  private readonly operators = inject(CommonOperatorsService);
  private readonly tokens = inject(ChengfanTokenService);
  private readonly bus = inject(EventBus);

  getCurrentStaff(): ReturnType<typeof Staff.getCurrent> {
    return Staff.getCurrent();
  }

  /**
   * The token, by a new login to the token service if need be. Null after a refusal, which logs the user out;
   * nothing when no token can be had just now. Never fails.
   */
  async getToken(): Promise<{ token: string } | null | undefined> {
    const login = () => this.getTokenByUserInfo(this.credentials(currentStaffId.get() ?? null));
    try {
      const stored = this.tokens.stored();
      if (stored && stored.name !== lastLoginUser.get()) {
        this.tokens.forget();
        return await login();
      }
      const token = await this.tokens.getToken();
      if (token) return token;
      try {
        return await login();
      } catch (error) {
        if (!isRefusal(error)) throw error;
        await this.operators.logout();
        return null;
      }
    } catch (error) {
      console.error('error', error);
      return undefined;
    }
  }

  getTokenByUserInfo(credentials: TokenCredentials): Promise<TokenRecord> {
    return this.tokens.getTokenByUserInfo(credentials);
  }

  /**
   * Makes the user act in another company. Resolves with false when it failed and the user was told; the user then
   * still acts in the former one.
   */
  async changeCompany(companyId: string): Promise<false | void> {
    const auth = API.module('auth');
    const session = getSession();
    const former = session.staffId;
    const failed = (message: string): false => {
      session.staffId = former;
      this.msgbox.log(message, '', 'waring');
      return false;
    };

    let current: ActingStaff | null;
    try {
      const staff = (await API.module('staff').getCompanyStaff({ companyId })) as ActingStaff | null;
      session.staffId = staff?.id;
      current = staff && ((await auth.setCurrentStaffId({ staffId: staff.id })) as ActingStaff | null);
    } catch (error) {
      session.staffId = former;
      throw error;
    }
    if (!current) return failed('切换失败，请重试');
    try {
      await this.getTokenByUserInfo(this.credentials(current.id));
    } catch {
      failed('获取token异常，切换企业失败');
      if (former) await auth.setCurrentStaffId({ staffId: former }).catch((error) => console.error(error));
      return false;
    }

    currentStaffId.set(current.id);
    currentStaffName.set(current.name);
    for (const key of tripKeys) key.remove();
    session.travellerIds = [];
    this.bus.publish(userChanged);
    this.msgbox.log('切换成功');
  }

  private credentials(staffId: string | null): TokenCredentials {
    const username = lastLoginUser.get();
    return { username, password: getAuthDataStr(), extra: staffId, type: 'staff' };
  }
}
