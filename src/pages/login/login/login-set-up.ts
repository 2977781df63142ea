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
import { noteAnswer } from '@shared/work';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { changePwdPage, loginPage } from '../pages';

type Membership = Pick<Staff, 'id' | 'name' | 'companyId' | 'company'>;

export interface LoginContext {
  /** The user name for the request to the token service. */
  userName: string;
  /** The account that used the app before the login page opened. */
  formerAccountId?: string;
  target?: Target;
  /** Whether a link, a cookie or a messaging client has identified the user. */
  isNamed?: boolean;
}

/** After a login, the app never returns to these pages. */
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

/** Completes a login that the server has accepted: connects again, chooses the company and opens the next page. */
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
  /** True while a login replaces the connection. Meanwhile, the servers answer no other calls. */
  isConnecting = false;

  /**
   * Resolves when the next page is open, or when the user was told why the login has failed. After most failures, the
   * finished steps aren't undone, and the next login repeats them.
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
    // If the login had expired before the app was opened, the pages below the login page are still empty.
    const hasPages = isFormer && this.connection.hasAccepted;
    // Close the pages below the login page if they belong to another user, or if this user needs a new password first.
    // Otherwise, the user could go back to them even if this login fails.
    if (formerAccountId && (!isFormer || login.is_need_change_pwd)) await this.stack.remove(0, this.loginIndex);
    this.openedFor.settle(login.accountId, !!isNamed);
    // If the phone's storage is full, this throws an error with a text for the user.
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
    // The user may have opened a link while the login page was closing.
    const { link } = this.prompt;
    this.prompt.link = undefined;
    if (link && !target) void openDeepLink(link, this.stack);
  }

  /** Whether the servers refuse the stored login. False if they don't answer. */
  isRefused(): Promise<boolean> {
    return API.connect().then(
      () => !isLoginAccepted(),
      () => false,
    );
  }

  /** Connects again with the new login. */
  private async connect(): Promise<void> {
    this.connection.needLogin = false;
    this.isConnecting = true;
    try {
      await API.reload_all_modules();
      await modulesReady('company', 'staff');
    } finally {
      this.isConnecting = false;
      noteAnswer();
    }
  }

  /** The user's stored data is kept for their next login. */
  private end(): void {
    this.currentLogin.turnAway();
    void API.reload_all_modules();
  }

  /** The user's staff records in companies that allow login. */
  private async usableStaffs(): Promise<Membership[]> {
    const inTimeOrSay = <T>(answer: Promise<T>) => withTimeout(orSay('getStaffsByAccountId error', answer));
    const staffs: Membership[] = await inTimeOrSay(API.module('staff').getStaffsByAccountId());
    const companies = await inTimeOrSay(
      Promise.all(staffs.map((staff) => staff.company ?? this.models.company.get(staff.companyId))),
    );
    return staffs.filter((_, at) => companies[at]?.allowLogin === EAllowLogin.ALLOWED);
  }

  /**
   * Chooses the staff record, and with it the company: that of the last visit, or else the first one. Returns the
   * record's id.
   */
  private async actAs(staffs: Membership[]): Promise<string> {
    const preferred = currentStaffId.get();
    const staff = staffs.find(({ id }) => id === preferred) ?? staffs[0];
    // This call may be repeated, because the second call changes nothing.
    const ask = () => API.module('auth').setCurrentStaffId({ staffId: staff.id });
    const current = await withTimeout(withRetry(ask)).catch((error) => {
      // The connection already uses this staff record, so the failed call doesn't matter.
      if (isTemporary(error) && getSession().staffId === staff.id) return staff;
      throw error;
    });
    if (!current) throw new Error('登录失败，请重试');
    getSession().staffId = current.id;
    this.currentLogin.actAs(current);
    return current.id;
  }

  /** -1 if the login page is closed. */
  private get loginIndex(): number {
    return this.stack.pages.map(({ handle }) => handle).lastIndexOf(loginPage);
  }

  /** With `hasPages`, the pages below the login page already show this user's data, so they stay as they are. */
  private async goBack(hasPages: boolean): Promise<void> {
    const { pages } = this.stack;
    const login = this.loginIndex;
    // The user may have closed the login page already.
    const page = pages[(login < 0 ? pages.length : login) - 1];
    if (!page || loginFlow.has(page.handle.name) || location.href.includes('login/')) return this.start();

    const returned =
      hasPages && login >= 0 ? this.stack.popTo(login - 1) : this.stack.setRoot(page.handle, page.params);
    this.bus.publish(loginSucceeded);
    // `userChanged` makes the app load the user's data. If the same user has logged in again, the data is still there,
    // unless the phone has deleted it.
    if (!hasPages || !storedStaff.get()) this.bus.publish(userChanged);
    if (!(await returned)) await this.start();
  }

  /** `goOn` opens another page above the tabs. */
  private async start(goOn?: () => unknown): Promise<void> {
    // Remove a registration or invitation link. Otherwise, the next start of the app would open it again.
    if (location.hash.includes('login/')) this.address.dropLink();
    if (!(await this.stack.setRoot(tabIndexPage))) return;
    for (const topic of [loginSucceeded, menuUsable, userChanged]) this.bus.publish(topic);
    await goOn?.();
  }
}

/** If `work` fails, the new error has `message` as its text for the user. */
async function orSay<T>(message: string, work: Promise<T>): Promise<T> {
  try {
    return await work;
  } catch (error) {
    console.error(error);
    // `errorText` hides messages that aren't Chinese, unless they are in `msg`.
    throw Object.assign(new Error(message), { msg: message });
  }
}
