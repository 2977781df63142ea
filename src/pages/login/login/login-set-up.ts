import { Injectable, inject } from '@angular/core';
import { ApiInitService } from '@api/api-init.service';
import { API, getSession, isLoginAccepted } from '@api/rpc/client';
import { modulesReady } from '@api/rpc/client';
import { getAuthDataStr, isComplete } from '@api/signature';
import { Address, Navigation, pathTo } from '@app/navigation';
import { RegisterBookingService } from '@app/packages/register-booking.service';
import { RegisterTokenService } from '@app/packages/register-token.service';
import { CommonDataService } from '@app/services/common-data.service';
import { menuUsable } from '@app/services/frame-topics';
import { deepLinks, openDeepLink } from '@app/services/deep-links';
import { LoginPrompt } from '@app/services/login-prompt';
import { type Target } from '@app/services/messaging/automatic-logins';
import { OpenedFor } from '@app/services/opened-for';
import { EAllowLogin } from '@models/company/company.enums';
import { ModelsService } from '@models/models.service';
import { type LoginResponse } from '@models/staff/auth.api';
import { type Staff } from '@models/staff/staff';
import { tabIndexPage } from '@pages/home/pages';
import { CurrentLogin } from '@shared/current-login';
import { errorText, isTemporary } from '@shared/error-text';
import { EventBus } from '@shared/event-bus';
import { currentStaffId, storedStaff } from '@shared/login-keys';
import { loginSucceeded, userChanged } from '@shared/login-topics';
import { withRetry, withTimeout } from '@shared/timeouts';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { changePwdPage, loginPage } from '../pages';

type Membership = Pick<Staff, 'id' | 'name' | 'companyId' | 'company'>;

export interface LoginContext {
  /** What the user is called by at the token service. */
  userName: string;
  /** The account that used the app before the login page came up. */
  formerAccountId?: string;
  target?: Target;
  /** Whether the client has named the user, who has typed nothing. */
  isNamed?: boolean;
}

/** Pages that belong to signing in, registering and joining. Nobody is brought back to them. */
const loginFlow = new Set([
  'LoginPage',
  'ActivePage',
  'ChangePwdPage',
  'CompanyRegisterPage',
  'CompanyWelcomePage',
  'ForgetPwdPage',
  'FreeCompanyRegisterPage',
  'InvitedStaffOnePage',
  'InvitedStaffTwoPage',
  'InvitedStaffTwoThenNewPage',
  'InvitedStaffTwoThenOldPage',
  'InvitedStaffThreePage',
  'InvalidLinkPage',
  'ResetPwdPage',
  'SwitchConfigPage',
  'SwitchConfigSelectPage',
]);

/**
 * Turns the server's answer to a login into the signed-in state that the rest of the app relies on. A single call that
 * the main server could not answer keeps nobody out.
 */
@Injectable({ providedIn: 'root' })
export class LoginSetUp {
  private readonly connection = inject(ApiInitService);
  private readonly models = inject(ModelsService);
  private readonly data = inject(CommonDataService);
  private readonly booking = inject(RegisterBookingService);
  private readonly tokenServer = inject(RegisterTokenService);
  private readonly prompt = inject(LoginPrompt);
  private readonly stack = inject(Navigation).rootStack;
  private readonly address = inject(Address);
  private readonly bus = inject(EventBus);
  private readonly currentLogin = inject(CurrentLogin);
  private readonly openedFor = inject(OpenedFor);
  private readonly msgbox = inject(MsgboxService);

  /**
   * Resolves once the user has left the login page, or was told why not. What was done until then stays, and the
   * next login does it again. An answer that is no complete login changes nothing.
   */
  async saveAndGoBackUrl(login: LoginResponse | null, context: LoginContext): Promise<void> {
    if (!isComplete(login)) return;
    try {
      await this.signIn(login, context);
    } catch (error) {
      this.msgbox.log(errorText(error), '', 'waring');
    }
  }

  private async signIn(
    login: LoginResponse,
    { userName, formerAccountId, target, isNamed }: LoginContext,
  ): Promise<void> {
    void this.tokenServer.registerConfig();
    this.prompt.isFirst = true;
    const isFormer = login.accountId === formerAccountId;
    // What was opened with an expired login shows nothing yet.
    const hasPages = isFormer && this.connection.hasAccepted;
    // Also who gets no further than this page can't go back to what somebody else was at.
    if (formerAccountId && (!isFormer || login.is_need_change_pwd)) await this.stack.remove(0, this.loginIndex);
    this.openedFor.settle(login.accountId, !!isNamed);
    // Without room on the phone this fails with a reason of its own.
    this.currentLogin.begin(login);
    await orSay('模块加载错误，请重试', this.connect());

    const staffs = await this.usableStaffs();
    if (!staffs.length) {
      this.end();
      throw new Error('您所在的企业不允许登录，请联系企业管理员');
    }
    const staffId = await this.actAs(staffs);

    if (login.is_need_change_pwd) {
      if (target) this.prompt.link = pathTo(deepLinks, target.component, target.params);
      if (await this.stack.push(changePwdPage)) return;
      this.end();
      throw new Error('登录失败，请重试');
    }
    try {
      const password = getAuthDataStr();
      await this.data.getTokenByUserInfo({ username: userName, password, extra: staffId, type: 'staff' });
    } catch (error) {
      this.msgbox.log(errorText(error));
      return;
    }
    void this.booking.registerConfig();

    if (target) await this.start(() => this.stack.push(target.component, target.params));
    else if (!this.prompt.link && (isFormer || !formerAccountId)) await this.goBack(hasPages);
    else await this.start();
    // Until the login page has gone, one more may have come.
    const { link } = this.prompt;
    this.prompt.link = undefined;
    if (link && !target) void openDeepLink(link, this.stack);
  }

  /** Whether the servers refuse the stored login. No answer is no refusal. */
  isRefused(): Promise<boolean> {
    return API.connect().then(
      () => !isLoginAccepted(),
      () => false,
    );
  }

  /** Rebuilds the connection, signed with the new login. */
  private async connect(): Promise<void> {
    this.connection.needLogin = false;
    await API.reload_all_modules();
    await modulesReady('company', 'staff');
  }

  /** Nobody has asked for that: who is let in the next time finds what they were at. */
  private end(): void {
    this.currentLogin.turnAway();
    void API.reload_all_modules();
  }

  /** The user's memberships in companies that let them in. */
  private async usableStaffs(): Promise<Membership[]> {
    const inTimeOrSay = <T>(answer: Promise<T>) => withTimeout(orSay('getStaffsByAccountId error', answer));
    const staffs: Membership[] = await inTimeOrSay(API.module('staff').getStaffsByAccountId());
    const companies = await inTimeOrSay(
      Promise.all(staffs.map((staff) => staff.company ?? this.models.company.get(staff.companyId))),
    );
    return staffs.filter((_, at) => companies[at]?.allowLogin === EAllowLogin.ALLOWED);
  }

  /** Makes the membership of the last visit the current one, or the first. */
  private async actAs(staffs: Membership[]): Promise<string> {
    const preferred = currentStaffId.get();
    const staff = staffs.find(({ id }) => id === preferred) ?? staffs[0];
    // To do this twice changes no more than to do it once.
    const ask = () => API.module('auth').setCurrentStaffId({ staffId: staff.id });
    const current = await withTimeout(withRetry(ask)).catch((error) => {
      // The connection is signed with that of the last visit, so that nothing may have been left to change.
      if (isTemporary(error) && getSession().staffId === staff.id) return staff;
      throw error;
    });
    if (!current) throw new Error('登录失败，请重试');
    getSession().staffId = current.id;
    this.currentLogin.actAs(current);
    return current.id;
  }

  /** Where the login page stands on the stack; -1 when it has gone. */
  private get loginIndex(): number {
    return this.stack.pages.map(({ handle }) => handle).lastIndexOf(loginPage);
  }

  /** To the page that the login page came up on. Whose pages these are finds them as they were. */
  private async goBack(hasPages: boolean): Promise<void> {
    const { pages } = this.stack;
    const login = this.loginIndex;
    // Who was quick has left the login page already.
    const page = pages[(login < 0 ? pages.length : login) - 1];
    if (!page || loginFlow.has(page.handle.name) || location.href.includes('login/')) return this.start();

    const returned =
      hasPages && login >= 0 ? this.stack.popTo(login - 1) : this.stack.setRoot(page.handle, page.params);
    this.bus.publish(loginSucceeded);
    // The app's frame knows the former user still, but nobody who has just come, or whose record the phone has cleared.
    if (!hasPages || !storedStaff.get()) this.bus.publish(userChanged);
    if (!(await returned)) await this.start();
  }

  /** To the first page, and from there to the one that is wanted. */
  private async start(goOn?: () => unknown): Promise<void> {
    // Who opens the app at its address again wants the app, not the invitation or registration of today.
    if (location.hash.includes('login/')) this.address.dropLink();
    if (!(await this.stack.setRoot(tabIndexPage))) return;
    for (const topic of [loginSucceeded, menuUsable, userChanged]) this.bus.publish(topic);
    await goOn?.();
  }
}

/** Puts what to tell the user in the place of a failure's own reason. */
async function orSay<T>(message: string, work: Promise<T>): Promise<T> {
  try {
    return await work;
  } catch (error) {
    console.error(error);
    // As a server's text would come, so that it is shown whatever its language.
    throw Object.assign(new Error(message), { msg: message });
  }
}
