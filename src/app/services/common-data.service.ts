import { Injectable, inject } from '@angular/core';
import { identity } from '@api/identity';
import { API, getSession } from '@api/rpc/client';
import { getAuthDataStr } from '@api/signature';
import {
  ChengfanTokenService,
  type TokenCredentials,
  type TokenRecord,
  isRefusal,
  storedToken,
} from '@api/token/token.service';
import { Staff } from '@models/staff/staff';
import { CurrentLogin } from '@shared/current-login';
import { EventBus } from '@shared/event-bus';
import { currentStaffId, lastLoginUser, storedLogin } from '@shared/login-keys';
import { userChanged } from '@shared/login-topics';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { CommonOperatorsService } from './common-operators.service';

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
  private readonly login = inject(CurrentLogin);
  /** Changes of company run one after another. */
  private lastChange: Promise<unknown> = Promise.resolve();

  getCurrentStaff(): ReturnType<typeof Staff.getCurrent> {
    return Staff.getCurrent();
  }

  /**
   * The token, by a new login to the token service if need be. Null after a refusal, which logs the user out;
   * nothing when no token can be had just now, or who asked is signed in no more. Never fails.
   */
  async getToken(): Promise<{ token: string } | null | undefined> {
    if (!storedLogin.get()) return undefined;
    const asker = identity();
    const replacesOther = (storedToken.get()?.owner ?? asker) !== asker;
    try {
      const token = await this.tokens.getToken();
      if (identity() !== asker) return undefined;
      if (token) return token;
      try {
        return await this.getTokenByUserInfo(this.credentials(currentStaffId.get() ?? null));
      } catch (error) {
        if (!isRefusal(error) || replacesOther) throw error;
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
  changeCompany(companyId: string): Promise<false | void> {
    const change = this.lastChange.then(() => this.actIn(companyId));
    this.lastChange = change.catch(() => {});
    return change;
  }

  private async actIn(companyId: string): Promise<false | void> {
    const auth = API.module('auth');
    const session = getSession();
    const former = session.staffId;
    const asker = identity();
    const stay = (message?: string): false => {
      // After a logout there is nothing to take back, and nobody to tell.
      if (identity() !== asker) return false;
      session.staffId = former;
      if (message) this.msgbox.log(message, '', 'waring');
      return false;
    };
    const actAs = (staffId: string) => auth.setCurrentStaffId({ staffId });

    let current: ActingStaff | null;
    try {
      const staff = await API.module('staff').getCompanyStaff({ companyId });
      session.staffId = staff?.id;
      current = staff && (await actAs(staff.id));
    } catch (error) {
      stay();
      throw error;
    }
    if (!current || identity() !== asker) return stay('切换失败，请重试');

    const switched = API.connection;
    try {
      await this.getTokenByUserInfo(this.credentials(current.id));
    } catch {
      stay('获取token异常，切换企业失败');
      if (former && identity() === asker) await actAs(former).catch((error) => console.error(error));
      return false;
    }
    // A connection that was made meanwhile is signed with the staff record that is stored, the former one.
    if (API.connection !== switched && (!(await actAs(current.id).catch(() => null)) || identity() !== asker)) {
      stay('切换失败，请重试');
      // The token at hand is that of the other company.
      void this.getToken();
      return false;
    }

    Object.assign(session, { staffId: current.id, travellerIds: [] });
    this.login.actAs(current);
    this.bus.publish(userChanged);
    this.msgbox.log('切换成功');
  }

  private credentials(staffId: string | null): TokenCredentials {
    const username = lastLoginUser.get();
    return { username, password: getAuthDataStr(), extra: staffId, type: 'staff' };
  }
}
