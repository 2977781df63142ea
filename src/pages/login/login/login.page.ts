import { Component, DestroyRef, type OnInit, inject } from '@angular/core';
import { ApiInitService } from '@api/api-init.service';
import { C } from '@api/config';
import { ERR, type ERROR_CODE_C } from '@api/errors';
import { getAuthData, isComplete } from '@api/signature';
import { type AnyPageHandle, Overlays, type PageHooks, PageStack, Tap } from '@app/navigation';
import { RegisterBookingService } from '@app/packages/register-booking.service';
import { PhoneShell } from '@app/platform/phone-shell';
import { AutomaticLogins, type Target } from '@app/services/messaging/automatic-logins';
import { getCookie } from '@app/services/opened-for';
import { hideRecommend } from '@app/services/trip-keys';
import { IonContent } from '@ionic/angular/ion-content';
import { type LoginResponse } from '@models/staff/auth.api';
import { switchConfigPage } from '@pages/shell/pages';
import { settings } from '@settings';
import { CurrentLogin } from '@shared/current-login';
import { errorText } from '@shared/error-text';
import { EventBus } from '@shared/event-bus';
import { currentStaffId, lastLoginUser, storedLogin } from '@shared/login-keys';
import { loginShared } from '@shared/login-topics';
import { Work, mayAct } from '@shared/work';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { AccountService } from '../account.service';
import { NightSeaComponent } from '../night-sea.component';
import { companyRegisterPage, forgetPwdPage } from '../pages';
import { PasswordEyeComponent } from '../password-eye.component';
import { LoginSetUp } from './login-set-up';

/** Milliseconds for which 登录 ignores taps after it has sent a login. */
const lockedFor = 5000;
/** Milliseconds after which the user is told that the login takes too long. */
const slowLoginTime = 60_000;
/**
 * If the servers accept the password, but then answer nothing for this many milliseconds, a tap on 登录 starts a new
 * login.
 */
const stuckAfter = 9000;

/** Also signs in users automatically if a link, a cookie or a messaging client identifies them. */
@Component({
  // This page is part of the first download, so it doesn't use Angular's large package for forms.
  selector: 'login-page',
  imports: [IonContent, NightSeaComponent, PasswordEyeComponent],
  templateUrl: './login.page.html',
  styleUrls: ['../night.scss', './login.page.scss'],
})
export class LoginPage implements OnInit, PageHooks {
  private readonly stack = inject(PageStack);
  private readonly overlays = inject(Overlays);
  private readonly phone = inject(PhoneShell);
  private readonly booking = inject(RegisterBookingService);
  private readonly accounts = inject(AccountService);
  private readonly msgbox = inject(MsgboxService);
  private readonly setUp = inject(LoginSetUp);
  private readonly automatic = inject(AutomaticLogins);
  private readonly connection = inject(ApiInitService);
  private readonly currentLogin = inject(CurrentLogin);
  private readonly owner = inject(DestroyRef);
  private readonly mailing = new Tap({ warn: true });
  /**
   * Ignores an automatic login while a login with a password is running. If the app was in use before, also ignores
   * another account, and a login that comes after the user has gone back, perhaps to a form.
   */
  private readonly finish: LoginPage['saveAndGoBackUrl'] = async (login, target) => {
    const isExpected = !this.isInUse || (login?.accountId === this.formerAccountId && !this.owner.destroyed);
    // If the user has gone back, the login with a password may run on a new login page.
    const loginPages = [this, ...this.stack.pages.map(({ instance }) => instance)];
    const isTyped = loginPages.some((page) => page instanceof LoginPage && page.typed);
    if (isExpected && !isTyped) await this.saveAndGoBackUrl(login, target, true);
  };

  userName = '';
  password = '';
  /** Despite the name, `true` hides the password. */
  isChangePwd = true;
  disableLogin = false;
  /** The number of running logins with a password. */
  private typed = 0;
  /** The user name of the latest login with a password. */
  private typedName = '';
  /** When the latest login with a password started or last got an answer, in milliseconds since 1970. */
  private heardAt = 0;
  /** The number of running logins, without automatic ones that the server hasn't accepted yet. */
  running = 0;
  /** Whether a later step of the login failed after the server had accepted the user. */
  private hasFailed = false;
  configName = '';
  showConfigName = false;
  readonly forgetPwdPage = forgetPwdPage;
  readonly companyRegisterPage = companyRegisterPage;

  /** The account that used the app until the servers refused its login. Undefined after a logout. */
  private readonly formerAccountId = this.currentLogin.lastAccountId;
  /** Whether the servers have accepted a login since the app was opened. */
  private readonly isInUse = this.connection.hasAccepted;
  /** False after a logout, because an automatic login would sign the user in again. */
  private readonly isAutomatic = !this.currentLogin.hasSignedOut;
  /**
   * Automatic logins run in this `Work`. A login with a password ends the `Work`, so answers that arrive later change
   * nothing.
   */
  private readonly automaticWork = new Work(undefined);

  constructor() {
    inject(EventBus).subscribe(loginShared, () => this.goOnAsInOtherTab(), this.owner);
    const isByOffice = this.isAutomatic && !this.automatic.named && !!getCookie('LtpaToken');
    if (!isByOffice) this.userName = String(lastLoginUser.get() ?? '');
  }

  ngOnInit(): void {
    const { named } = this.automatic;
    this.automatic.named = undefined;
    const signIn = async () => {
      if (named) await this.finish(named);
      else if (!(await this.resume()) && this.isAutomatic) await this.automatic.oauthLogin(this.finish);
    };
    this.automaticWork.run(signIn).catch((error) => console.error(error));
  }

  /** Continues a login that was interrupted because the app was closed. Such a login has no staff record yet. */
  private async resume(): Promise<boolean> {
    const login = getAuthData();
    if (!isComplete(login) || currentStaffId.get()) return false;
    this.running++;
    const isRefused = await this.setUp.isRefused();
    this.running--;
    if (isRefused) return false;
    if (!this.typed) await this.saveAndGoBackUrl(login);
    return true;
  }

  private async goOnAsInOtherTab(): Promise<void> {
    const login = getAuthData();
    if (!isComplete(login) || this.running || this.stack.top?.instance !== this) return;
    this.userName = lastLoginUser.get() ?? '';
    await this.saveAndGoBackUrl(login);
  }

  pageWillEnter(): void {
    this.phone.colourStatusBar('#2A2B36');
    void C.$ready.then(() => {
      this.configName = C.name ?? '';
      this.showConfigName = this.checkShowConfigName();
    });
  }

  pageWillLeave(): void {
    this.phone.colourStatusBar('#488aff');
    this.password = '';
  }

  async showValue(): Promise<void> {
    if (settings.environmentSwitch.userName && this.userName === settings.environmentSwitch.userName) {
      this.enterSwitchConfig();
      return;
    }
    if (!this.userName) return this.msgbox.log('请输入用户名', 'middle', 'loginToast');
    if (!this.password) return this.msgbox.log('密码不能为空', 'middle', 'loginToast');
    if (this.disableLogin || this.isLeadingIn) return;
    this.disableLogin = true;
    setTimeout(() => (this.disableLogin = false), lockedFor);

    const late = setTimeout(() => this.msgbox.log('连接超时，请重新登录', '', 'waring'), slowLoginTime);
    if (this.isInTheWay) {
      // End the earlier login first. Otherwise, the user would see errors when `stop()` cancels its requests.
      this.currentLogin.lose();
      stop();
    }
    this.typedName = this.userName.trim();
    const restart = () => (this.heardAt = Date.now());
    restart();
    Work.current?.context.timers.push({ restart });
    this.running++;
    this.typed++;
    try {
      await this.saveAndGoBackUrl(await this.login());
    } catch (error) {
      if (isNotActivated(error)) this.showEmailPopup();
      else this.msgbox.log(errorText(error), '', 'waring');
    } finally {
      clearTimeout(late);
      this.running--;
      this.typed--;
    }
  }

  /**
   * Whether this user's login is already running, and the servers still answer. 登录 then does nothing, because a new
   * login would only take longer.
   */
  private get isLeadingIn(): boolean {
    const isSame = !!storedLogin.get() && this.userName.trim() === lastLoginUser.get();
    const isAlive = this.setUp.isConnecting || Date.now() - this.heardAt < stuckAfter;
    return this.typed > 0 && isSame && isAlive;
  }

  /**
   * Whether the earlier login must end before the new one starts:
   * - If the server has accepted the earlier login: always. It may be another user's, or block other requests.
   * - If the server hasn't answered yet: only if the user has typed another name.
   */
  private get isInTheWay(): boolean {
    if (storedLogin.get()) return this.running > 0 || this.hasFailed;
    return this.typed > 0 && this.userName.trim() !== this.typedName;
  }

  /** Null if the user has left this page before the server has checked the password. */
  private async login(): Promise<LoginResponse | null> {
    this.userName = this.userName.trim();
    const { userName } = this;
    // The servers no longer accept the stored login. Remove it now, because a late refusal of an older request would
    // end the new login.
    if (this.connection.needLogin && storedLogin.get()) this.currentLogin.lose();
    const login = await this.accounts.login(userName, this.password);
    if (!isComplete(login)) throw new Error('登录失败，请重试');
    // Give the login up: the user may have gone back to a form, or somebody else may be signing in.
    if (!mayAct()) return null;
    lastLoginUser.set(userName);
    hideRecommend.remove();
    void this.booking.registerConfig();
    return login;
  }

  async saveAndGoBackUrl(login: LoginResponse | null, target?: Target, isNamed = false): Promise<void> {
    const { formerAccountId } = this;
    this.running++;
    await this.setUp.saveAndGoBackUrl(login, { userName: this.userName.trim(), formerAccountId, target, isNamed });
    this.running--;
    // If the server accepted the login, but this page is still open, a later step has failed.
    this.hasFailed = isComplete(login);
  }

  /** Whether the button ignores taps although no login is running. */
  protected get isResting(): boolean {
    return this.disableLogin && !this.running;
  }

  changePwd(): void {
    this.isChangePwd = !this.isChangePwd;
  }

  buttonSelect(page: AnyPageHandle): void {
    void this.stack.push(page);
  }

  enterSwitchConfig(): void {
    void this.stack.push(switchConfigPage);
  }

  /** Whether the app runs on a host for testing. */
  checkShowConfigName(): boolean {
    return settings.environmentSwitch.hosts.some((host) => location.host.startsWith(host));
  }

  showEmailPopup(): void {
    this.overlays.alert({
      title: '邮箱未激活',
      message: `${this.userName}尚未激活，请获取激活邮件进行激活`,
      buttons: ['手机登录', { text: '获取激活邮件', handler: () => void this.getData() }],
    });
  }

  async getData(): Promise<void> {
    await this.mailing.run(async () => {
      if (await this.accounts.sendActivationLink(this.userName)) this.showSendEmailSuccess();
    });
  }

  showSendEmailSuccess(): void {
    this.overlays.alert({
      title: '邮件发送成功',
      message: `请进入邮箱${this.userName}，点击邮件中的链接完成激活，即可点击下方立即登录按钮进入系统。链接有效期24小时`,
      buttons: ['确定'],
    });
  }
}

function isNotActivated(error: unknown): boolean {
  const { code, msg } = (error ?? {}) as Partial<ERROR_CODE_C>;
  const expected = ERR.NO_VALIDATE_EMAIL;
  return code === expected.code && !!msg?.includes(expected.msg);
}
