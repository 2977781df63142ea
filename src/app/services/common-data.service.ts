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
import { withTimeout, answerTimeout } from '@shared/timeouts';
import { runDetached, newLoginCheck, runToEnd } from '@shared/work';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { LogoutService } from './logout.service';

/** Switches the user's company, and gets the token for the packages (booking, pay, car). */
@Injectable({ providedIn: 'root' })
export class CommonDataService {
  private readonly msgbox = inject(MsgboxService);
  private readonly ending = inject(LogoutService);
  private readonly tokens = inject(ChengfanTokenService);
  private readonly bus = inject(EventBus);
  private readonly login = inject(CurrentLogin);
  private readonly navigation = inject(Navigation);
  /** The next change of company waits for this one. */
  private lastChange: Promise<unknown> = Promise.resolve();
  private leaving?: Promise<void>;
  /**
   * Companies to which the app has switched by itself, after another company had refused the user. The app tries each
   * company only once.
   */
  private readonly triedCompanies = new Set<string>();

  // Nothing in the app uses this yet.
  getCurrentStaff(): ReturnType<typeof Staff.getCurrent> {
    return Staff.getCurrent();
  }

  /**
   * Signs in to the token service if necessary. Null if the service refuses the login: the user must then sign in to
   * the app again. Undefined if there is no token at the moment, or if the user has signed out. Never rejects.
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
        // If the main server still accepts the login, only the token service has refused it, so end the login here.
        if (isLoginAccepted() && !hasLostCompany()) {
          runDetached(() => this.login.lose());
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
   * If the switch fails, the user stays in the former company. The promise then rejects with the server's error, or
   * resolves with false after a toast.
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
   * Called when the company no longer admits the user. Switches to another of the user's companies, or opens the login
   * page and says why. Several refusals at the same time cause this only once.
   */
  leaveCompany(): Promise<void> {
    const leave = async () => {
      // Wait until the app is visible, so that the user can read the message. Of several browser tabs, only the visible
      // one acts.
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
    // The login page itself chooses a company, or tells the user that none admits them.
    if (!storedLogin.get() || rootStack.top?.handle === loginPage) return;
    await this.navigation.untilFree();
    const companies = await withTimeout(API.module('company').getSelfCompanies());
    const next = companies.find(
      ({ id, allowLogin }) => allowLogin === EAllowLogin.ALLOWED && !this.triedCompanies.has(id),
    );
    if (next && (await this.inTurn(() => this.actIn(next.id, next.name))) !== false) {
      this.triedCompanies.add(next.id);
      await rootStack.setRoot(tabIndexPage);
      return;
    }
    this.login.turnAway();
    // Cover the current page before `toLogin` replaces all pages: forms save their input only when another page covers
    // them.
    void rootStack.push(loginPage);
    await this.ending.toLogin();
    this.msgbox.log('您所在的企业不允许登录，请联系企业管理员', '', 'waring');
  }

  /**
   * Nothing changes in the app before the servers have accepted the switch.
   *
   * `refuge` is the new company's name if the app itself switches, because the former company no longer admits the
   * user. The switch then succeeds even if the token service isn't available, and errors aren't shown here.
   */
  private async actIn(companyId: string, refuge?: string): Promise<false | void> {
    const session = getSession();
    const actAs = (staffId: string) => withTimeout(API.module('auth').setCurrentStaffId({ staffId }));
    const refuse = (message = '切换失败，请重试'): false => {
      if (!refuge) this.msgbox.log(message, '', 'waring');
      return false;
    };

    // If the servers don't answer in time, reconnect. This ends the waiting call, and the user stays in the former
    // company.
    const limit = setTimeout(() => void API.reload_all_modules(), answerTimeout);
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
        if (staffId) await runToEnd(() => actAs(staffId)).catch((error) => console.error(error));
        return false;
      }
    }
    // If the connection was replaced meanwhile, the new one still uses the former staff record, so switch again.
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
