import { Injectable, inject } from '@angular/core';
import { hasLostCompany } from '@api/api-init.service';
import { ERR } from '@api/errors';
import { API, getSession, isLoginAccepted } from '@api/rpc/client';
import { getAuthDataStr } from '@api/signature';
import { ChengfanTokenService, type TokenCredentials, type TokenRecord, isRefusal } from '@api/token/token.service';
import { Navigation } from '@app/navigation';
import { EAllowLogin } from '@models/company/company.enums';
import { Staff } from '@models/staff/staff';
import { tabIndexPage } from '@pages/home/pages';
import { loginPage } from '@pages/login/pages';
import { CurrentLogin } from '@shared/current-login';
import { EventBus } from '@shared/event-bus';
import { inFront } from '@shared/is-shown';
import { currentStaffId, lastLoginUser, storedLogin } from '@shared/login-keys';
import { userChanged } from '@shared/login-topics';
import { inTime, patience } from '@shared/patience';
import { apart, newLoginCheck, toItsEnd } from '@shared/work';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { LogoutService } from './logout.service';

/** Who the user is: the current staff, the token for the booking, car and pay services, the company acted in. */
@Injectable({ providedIn: 'root' })
export class CommonDataService {
  private readonly msgbox = inject(MsgboxService);
  private readonly ending = inject(LogoutService);
  private readonly tokens = inject(ChengfanTokenService);
  private readonly bus = inject(EventBus);
  private readonly login = inject(CurrentLogin);
  private readonly navigation = inject(Navigation);
  /** Changes of company run one after another. */
  private lastChange: Promise<unknown> = Promise.resolve();
  private leaving?: Promise<void>;
  /** Companies to which the app has led the user by itself. One that refuses them, too, is not tried again. */
  private readonly refuges = new Set<string>();

  // Nothing in the app uses this yet.
  getCurrentStaff(): ReturnType<typeof Staff.getCurrent> {
    return Staff.getCurrent();
  }

  /**
   * The token, by a new login to the token service if need be. Null after a refusal, with which the login is lost;
   * nothing when no token can be had just now, or who asked is signed in no more. Never fails.
   */
  async getToken(): Promise<{ token: string } | null | undefined> {
    if (!storedLogin.get() || hasLostCompany()) return undefined;
    const checkLogin = newLoginCheck();
    try {
      const token = await this.tokens.getToken();
      return token ?? (await this.getTokenByUserInfo(this.credentials(currentStaffId.get() ?? null)));
    } catch (error) {
      console.error('error', error);
      if (!isRefusal(error)) return undefined;
      try {
        await API.reload_all_modules();
        checkLogin();
        // Whom the main servers refuse, too, or who has left the company, is led on by that connection.
        if (isLoginAccepted() && !hasLostCompany()) {
          apart(() => this.login.lose());
          await API.reload_all_modules();
        }
      } catch (failure) {
        console.error(failure);
      }
      return null;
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
    return this.inTurn(() => this.actIn(companyId));
  }

  private inTurn(act: () => Promise<false | void>): Promise<false | void> {
    const change = this.lastChange.then(act);
    this.lastChange = change.catch(() => {});
    return change;
  }

  /**
   * The company lets the user in no more. As at a login, they go on in another one of theirs, or hear why they can't and
   * get to the login page. All that is refused meanwhile means the same.
   */
  leaveCompany(): Promise<void> {
    const leave = async () => {
      // Nobody reads why behind another app, and of several tabs the one in use leads on.
      await inFront();
      await this.findCompany().catch((error) => {
        console.error(error);
        if (storedLogin.get()) this.msgbox.log(ERR.ACCOUNT_NOT_ALLOW_LOGIN.msg, '', 'waring');
      });
    };
    return (this.leaving ??= leave().finally(() => (this.leaving = undefined)));
  }

  private async findCompany(): Promise<void> {
    const { rootStack } = this.navigation;
    // Whoever is signing in hears of it there.
    if (!storedLogin.get() || rootStack.top?.handle === loginPage) return;
    await this.navigation.untilFree();
    const companies = await inTime(API.module('company').getSelfCompanies());
    const next = companies.find(({ id, allowLogin }) => allowLogin === EAllowLogin.ALLOWED && !this.refuges.has(id));
    if (next && (await this.inTurn(() => this.actIn(next.id, next.name))) !== false) {
      this.refuges.add(next.id);
      await rootStack.setRoot(tabIndexPage);
      return;
    }
    this.login.turnAway();
    // An open form is kept when something comes over it, and not when it is replaced. Nobody gets back to it in between.
    void rootStack.push(loginPage);
    await this.ending.toLogin();
    this.msgbox.log('您所在的企业不允许登录，请联系企业管理员', '', 'waring');
  }

  /**
   * Nothing of the user changes here before the servers have accepted all of it. Whoever has lost the former company
   * goes on in the `refuge` also while no token can be had: the app asks again. Of a failure they hear from the caller.
   */
  private async actIn(companyId: string, refuge?: string): Promise<false | void> {
    const session = getSession();
    const actAs = (staffId: string) => inTime(API.module('auth').setCurrentStaffId({ staffId }));
    const refuse = (message = '切换失败，请重试'): false => {
      if (!refuge) this.msgbox.log(message, '', 'waring');
      return false;
    };

    // A new connection ends a call that is never answered, and the servers return to the former staff record with it.
    const limit = setTimeout(() => void API.reload_all_modules(), patience);
    const current = await API.module('staff')
      .getCompanyStaff({ companyId })
      .then((staff) => staff && actAs(staff.id))
      .finally(() => clearTimeout(limit));
    if (!current) return refuse();

    const switched = API.connection;
    let token: TokenRecord | undefined;
    try {
      token = await this.tokens.ask(this.credentials(current.id));
    } catch (failure) {
      if (!refuge || isRefusal(failure)) {
        refuse('获取token异常，切换企业失败');
        const { staffId } = session;
        if (staffId) await toItsEnd(() => actAs(staffId)).catch((error) => console.error(error));
        return false;
      }
    }
    // A connection that was made meanwhile is signed with the staff record that is stored, the former one.
    if (API.connection !== switched && !(await actAs(current.id).catch(() => null))) return refuse();

    session.staffId = current.id;
    this.login.actAs(current);
    if (token) this.tokens.keep(token);
    this.bus.publish(userChanged);
    this.msgbox.log(refuge ? `您已不能进入原来的企业，已切换到${refuge}` : '切换成功');
  }

  private credentials(staffId: string | null): TokenCredentials {
    const username = lastLoginUser.get();
    return { username, password: getAuthDataStr(), extra: staffId, type: 'staff' };
  }
}
